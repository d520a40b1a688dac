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

// Shows a running training's remaining time, with buttons that shorten it. Afterwards, the training can be opened.
class RunningTrainingPresenter : public Platform::Component
{
public:
    Platform::Ref<ViewBase> screen;
    Platform::Ref<Platform::Image> trainer;
    Platform::Ref<Platform::SceneObject> contents;
    Platform::Ref<Platform::SceneObject> runningRoot;
    Platform::Ref<Platform::SceneObject> completedRoot;
    std::string trainingItemInstanceId;
    Platform::Ref<Platform::Button> ad;
    int accelerationHC = 0; // price in hard currency, as shown on the button

    void Present(
        Propagator::NodeGroupComposer& composer, const PresentedScreen& shown,
        const TrainingExtensions::OwnedTrainingValue& training);

    void SetTrainingItemInstanceId(const std::string& id) { trainingItemInstanceId = id; }
    void SetAccelerationHC(int cost) { accelerationHC = cost; }
    void SetHasAds(bool hasAds);
    void SetRemainingTime(const Platform::TimeSpan& time);

    void CompleteTrainingButtonClicked();
    void AccelerateTrainingButtonClicked();
    void WatchAdButtonClicked();
};

RunningTrainingPresenter& BuildRunningTraining(Platform::SceneObject& root);
inline constexpr Platform::Template<RunningTrainingPresenter> k_runningTraining{
    "RunningTraining", BuildRunningTraining};

} // namespace ZUB
