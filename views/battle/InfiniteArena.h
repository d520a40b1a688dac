#pragma once

#include "platform/cameras/CameraBrain.h"
#include "platform/container/Scope.h"
#include "platform/stage/Stage.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"

#include <memory>

namespace ZUB
{

struct InfiniteArenaInput
{
    SharedValue<float> currentTick; // of the simulation, as it is shown: with the part of the last one
    SharedValue<bool> darkenArena;
    SharedValue<bool> enableFloorObjects;
    SharedValue<bool> enableFog;
};

// A moment that the whole picture answers to. Follows from the battle's state alone, so it can be rolled back.
struct Accent
{
    enum class Kind
    {
        None,
        Blow,
        Super,
        KO
    };
    Kind kind = Kind::None;
    int tick = 0;             // since it began
    Platform::Vector3 place;  // of who is struck
    Platform::Color color;    // of the card
    Platform::Vector3 middle; // between the fighters
    bool isImpact = false;    // for a few ticks, the blow is all that there is

    static Accent& Current() // PROTOTYPE: should come along with the input, as darkenArena does
    {
        static Accent s_accent;
        return s_accent;
    }
};

class ArenaPicture;

// The endless ground of a fight, and the camera that sees it. Nobody ever gets to its end: it comes along.
class InfiniteArenaView final : public Platform::Component
{
public:
    Platform::Ref<Platform::CameraBrain> battleCamera;
    Platform::Ref<Platform::Camera> outputCamera;

    // All of these may be missing.
    Platform::Ref<Platform::SceneObject> arenaBackgroundRoot; // far away all around; turns as the camera goes sideways
    Platform::Ref<Platform::SceneObject> arenaFloorRoot;      // comes along by whole pieces of its pattern
    Platform::Ref<Platform::SceneObject> arenaFloorObjectsRoot; // each child comes back on the other side
    Platform::Ref<ArenaPicture> picture;
    Platform::Ref<Platform::Sky> sky;

    float rotationPerStrafe = 1; // degrees a unit
    float floorSize = 20;        // of the square in which the floor's objects repeat
    float patternSize = 4;

    // The darkening goes from 0 to 1.
    void UpdateArena(float currentTick, float darkenArenaFactor);
    void SetQualityLevel(bool enableFloorObjects, bool enableFog);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    struct FloorObject
    {
        Platform::Vector3 position; // as it was authored
        Platform::Ref<Platform::SceneObject> instance;
    };
    struct ArenaMaterial
    {
        Platform::Ref<Platform::MeshRenderer> renderer;
        Platform::Color color;
    };

    void CollectArena();
    void Turn();
    void Follow(Platform::Vector3 camera);
    void Recolor(float darkenArenaFactor);

    bool _isCollected = false;
    std::vector<FloorObject> _floorObjects;
    std::vector<ArenaMaterial> _arenaMaterials;
    Platform::Ref<Platform::VirtualCamera> _usualCamera;
    Platform::Vector3 _lastPosition; // of that one
    float _currentRotation = 0;      // degrees
    float _shownRotation = 0;
    bool _enableFloorObjects = true;
    Platform::Color _horizon;
    Platform::Color _zenith;
    float _fogNear = 0;
    float _fogFar = 0;
};

// Where something that repeats in a square of that size, with the centre in its middle, is seen.
Platform::Vector3 WrapAround(Platform::Vector3 position, Platform::Vector3 centre, float size);

class InfiniteArenaPresenter final : public Platform::Component
{
public:
    Platform::Ref<InfiniteArenaView> view;

    void Present(Propagator::NodeGroupComposer& composer, const InfiniteArenaInput& input);
};

// From one step to the next, towards dark or light: six steps take it all the way.
float StepDarkening(float factor, bool isDarkened);

} // namespace ZUB
