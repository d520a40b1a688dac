#pragma once

#include "platform/localization/TimeText.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/variables/TrainingExtensions.h"

namespace Platform
{
class Button;
class Image;
}

namespace ZUB
{

// Shows a training that hasn't started: its rewards, and the trainer who helps.
class StartTrainingPresenter : public Platform::Component
{
public:
    Platform::Ref<ViewBase> screen;
    Platform::Ref<Platform::SceneObject> contents;
    Platform::Ref<Platform::Image> trainer;
    Platform::Ref<Platform::SceneObject> start;
    Platform::Ref<Platform::Button> busy; // replaces `start` while another training is running
    int accelerationHC = 0;               // price in hard currency, as shown on the button

    void Present(
        Propagator::NodeGroupComposer& composer, const PresentedScreen& shown,
        const TrainingExtensions::OwnedTrainingValue& training);

    void SetBusyFor(const Platform::TimeSpan& time);
    void SetAccelerationHC(int cost) { accelerationHC = cost; }
    void AccelerateTrainingButtonClicked();
};

StartTrainingPresenter& BuildStartTraining(Platform::SceneObject& root);
inline constexpr Platform::Template<StartTrainingPresenter> k_startTraining{"StartTraining", BuildStartTraining};

} // namespace ZUB
