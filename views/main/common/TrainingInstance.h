#pragma once

#include "platform/localization/TimeText.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/framework/WidgetTransition.h"

#include <optional>
#include <string>

namespace Platform
{
class Image;
}

namespace ZUB
{

class TrainingPresenter;

// One of the player's trainings, in a slot of a screen. In its WidgetChannel, the key is the instance id.
struct TrainingInstanceInput
{
    SharedValue<Slot> parent;
    SharedValue<bool> shouldFadeOut;
    SharedValue<ScreenInstance> model;
    SharedValue<std::string> trainingInstanceId;
    SharedValue<std::string> trainingId;
    SharedValue<std::string> trainerId; // may be empty
    SharedValue<bool> isRunning;
    SharedValue<std::optional<Platform::TimeSpan>> timeToOpen; // the full duration if the training hasn't started

    // Reads the training's values from the screen's models.
    static TrainingInstanceInput FromModel(
        Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Slot& parent,
        const std::string& trainingInstanceId);
};

class TrainingInstancePresenter : public ViewBase
{
public:
    Platform::Ref<TrainingPresenter> trainingPresenter;
    Platform::Ref<Platform::Image> trainer;
    std::string trainingItemInstanceId;

    void
    Present(Propagator::NodeGroupComposer& composer, const TrainingInstanceInput& input, Platform::Scope& resolver);

    void TrainingClicked();
};

TrainingInstancePresenter& BuildTrainingInstance(Platform::SceneObject& root);
inline constexpr Platform::Template<TrainingInstancePresenter> k_trainingInstance{
    "Training instance", BuildTrainingInstance};

} // namespace ZUB
