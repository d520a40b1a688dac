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
    SharedValue<float> currentTick;        // of the simulation, as it is shown: with the part of the last one
    SharedValue<Platform::Vector3> middle; // between the fighters
    SharedValue<Accent> accent;
    SharedValue<bool> darkenArena; // while it is a poster
    SharedValue<bool> enableFloorObjects;
    SharedValue<bool> enableEffects;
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

    void UpdateArena(float currentTick, Platform::Vector3 middle, const Accent& accent, float darkenArenaFactor);
    // Effects are mist, light and shade on the floor, and impacts: they hurt some players' eyes. The last one stays.
    void SetQualityLevel(bool enableFloorObjects, bool enableEffects);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    struct FloorObject
    {
        Platform::Vector3 position; // as it was authored
        Platform::Ref<Platform::SceneObject> instance;
    };

    void CollectArena();
    void Turn();
    void Follow(Platform::Vector3 camera);

    bool _isCollected = false;
    std::vector<FloorObject> _floorObjects;
    Platform::Ref<Platform::VirtualCamera> _usualCamera;
    Platform::Vector3 _lastPosition; // of that one
    float _currentRotation = 0;      // degrees
    float _shownRotation = 0;
    bool _enableFloorObjects = true;
    bool _enableEffects = true;
    float _fogNear = 0;
    float _fogFar = 0;
};

// Where something that repeats in a square of that size, with the centre in its middle, is seen.
Platform::Vector3 WrapAround(Platform::Vector3 position, Platform::Vector3 centre, float size);

// Comes and goes in six frames.
float NextDarkenArenaFactor(float factor, bool darkenArena);

class InfiniteArenaPresenter final : public Platform::Component
{
public:
    Platform::Ref<InfiniteArenaView> view;

    void Present(Propagator::NodeGroupComposer& composer, const InfiniteArenaInput& input);
};

} // namespace ZUB
