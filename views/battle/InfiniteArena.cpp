#include "views/battle/InfiniteArena.h"

#include "platform/cameras/CameraImpulses.h"
#include "views/entities/BattleCameraSettings.h"

#include <algorithm>

namespace ZUB
{

float StepDarkening(float factor, bool isDarkened)
{
    constexpr float k_step = 1.0F / 6;
    const float target = isDarkened ? 1 : 0;
    return std::abs(target - factor) <= k_step ? target : factor + (target > factor ? k_step : -k_step);
}

void InfiniteArenaView::OnCreate()
{
    Platform::CameraImpulses::Current().Clear();
    battleCamera->cameraActivated.Add([output = outputCamera](Platform::VirtualCamera& camera) {
        const auto* settings = camera.Object().Find<BattleCameraSettings>();
        if (output)
            output->SetLayers(settings ? settings->CullingMask() : BattleCameraSettings::BasicLayers);
    });
}

void InfiniteArenaView::OnDestroy() { Platform::CameraImpulses::Current().Clear(); }

void InfiniteArenaView::UpdateArena(float currentTick, float /*darkenArenaFactor*/)
{
    battleCamera->Update(currentTick / 60);
    outputCamera->SetFieldOfView(battleCamera->State().fieldOfView);
}

void InfiniteArenaPresenter::Present(Propagator::NodeGroupComposer& composer, const InfiniteArenaInput& input)
{
    composer.FunctionNode(
        [view = view, input, factor = std::make_shared<float>(0.0F)] {
            *factor = StepDarkening(*factor, input.darkenArena->GetSilently());
            if (view)
                view->UpdateArena(input.currentTick->GetSilently(), *factor);
        },
        input.currentTick, input.darkenArena);
}

} // namespace ZUB
