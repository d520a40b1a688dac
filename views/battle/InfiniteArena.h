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

// The endless ground of a fight, and the camera that sees it.
class InfiniteArenaView final : public Platform::Component
{
public:
    Platform::Ref<Platform::CameraBrain> battleCamera;
    Platform::Ref<Platform::Camera> outputCamera;

    // The darkening goes from 0 to 1.
    void UpdateArena(float currentTick, float darkenArenaFactor);

protected:
    void OnCreate() override;
    void OnDestroy() override;
};

class InfiniteArenaPresenter final : public Platform::Component
{
public:
    Platform::Ref<InfiniteArenaView> view;

    void Present(Propagator::NodeGroupComposer& composer, const InfiniteArenaInput& input);
};

// From one step to the next, towards dark or light: six steps take it all the way.
float StepDarkening(float factor, bool isDarkened);

} // namespace ZUB
