#pragma once

#include "platform/cameras/CameraBrain.h"
#include "platform/container/Scope.h"
#include "platform/stage/Stage.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"
#include "views/battle/Accent.h"

#include <memory>

namespace ZUB
{

struct InfiniteArenaInput
{
    SharedValue<float> currentTick;        // the simulation's tick that is shown, with its fraction
    SharedValue<Platform::Vector3> middle; // the point halfway between the fighters
    SharedValue<Accent> accent;
    SharedValue<bool> darkenArena; // true while a flat background replaces the arena
    SharedValue<bool> enableFloorObjects;
    SharedValue<bool> enableEffects;
};

class ArenaPicture;

// The endless ground of a fight, and its camera. The ground moves along, so that fighters never reach its edge.
class InfiniteArenaView final : public Platform::Component
{
public:
    Platform::Ref<Platform::CameraBrain> battleCamera;
    Platform::Ref<Platform::Camera> outputCamera;

    // All of these are optional.
    Platform::Ref<Platform::SceneObject> arenaBackgroundRoot;   // distant scenery; turns as the camera strafes
    Platform::Ref<Platform::SceneObject> arenaFloorRoot;        // follows the camera in steps of patternSize
    Platform::Ref<Platform::SceneObject> arenaFloorObjectsRoot; // each child wraps around, to stay near the camera
    Platform::Ref<ArenaPicture> picture;
    Platform::Ref<Platform::Sky> sky;

    float rotationPerStrafe = 1; // degrees per metre
    float floorSize = 20;        // metres; the size of the square in which floor objects wrap around
    float patternSize = 4;       // metres

    void UpdateArena(float currentTick, Platform::Vector3 middle, const Accent& accent, float darkenArenaFactor);
    // Effects are mist, light and shade on the floor, and impact flashes, which hurt some players' eyes. The flash of
    // the final blow always stays.
    void SetQualityLevel(bool enableFloorObjects, bool enableEffects);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    struct FloorObject
    {
        Platform::Vector3 position; // the authored position
        Platform::Ref<Platform::SceneObject> instance;
    };

    void CollectArena();
    void Turn();
    void Follow(Platform::Vector3 camera);

    bool _isCollected = false;
    std::vector<FloorObject> _floorObjects;
    Platform::Ref<Platform::VirtualCamera> _defaultCamera;
    Platform::Vector3 _lastPosition; // the default camera's position in the last frame
    float _currentRotation = 0;      // degrees
    float _shownRotation = 0;
    bool _enableFloorObjects = true;
    bool _enableEffects = true;
    float _fogNear = 0;
    float _fogFar = 0;
};

// Wraps a position into the square of this size around the centre.
Platform::Vector3 WrapAround(Platform::Vector3 position, Platform::Vector3 centre, float size);

// The factor for the next frame. A complete fade takes six frames.
float NextDarkenArenaFactor(float factor, bool darkenArena);

class InfiniteArenaPresenter final : public Platform::Component
{
public:
    Platform::Ref<InfiniteArenaView> view;

    void Present(Propagator::NodeGroupComposer& composer, const InfiniteArenaInput& input);
};

} // namespace ZUB
