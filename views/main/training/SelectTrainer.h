#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/main/training/TrainingFrame.h"

#include <string>

namespace Platform
{
class Image;
}

namespace ZUB
{

// A row for one kind of trainer that the player owns, or for no trainer.
class TrainerItemPresenter : public Platform::Component
{
public:
    Platform::Ref<ViewBase> screen;
    Platform::Ref<Platform::Image> figure;
    Platform::Ref<Platform::SceneObject> amount;
    std::string trainerItemId;

    void Present(Propagator::NodeGroupComposer& composer, const PresentedScreen& shown, const std::string& trainerId);

    void TrainerClicked();
};

TrainerItemPresenter& BuildTrainerItem(Platform::SceneObject& root);
inline constexpr Platform::Template<TrainerItemPresenter> k_trainerItem{"Trainer", BuildTrainerItem};

// The screen on which the player chooses a trainer for the next training.
class SelectTrainerPresenter : public ScreenPresenter
{
public:
    TrainingFrame frame;
    Platform::Ref<Platform::SceneObject> trainers;

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;
};

SelectTrainerPresenter& BuildSelectTrainer(Platform::SceneObject& root);
inline constexpr Platform::Template<SelectTrainerPresenter> k_selectTrainer{"SelectTrainer", BuildSelectTrainer};

} // namespace ZUB
