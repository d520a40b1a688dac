#pragma once

#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"
#include "views/main/training/TrainingFrame.h"

namespace ZUB
{

// Shows one of the player's trainings: its rewards before the start, and its remaining time afterwards.
class TrainingInfoPresenter : public ScreenPresenter
{
public:
    TrainingFrame frame;
    std::vector<Platform::Ref<Platform::SceneObject>> slotMarkers; // one per slot; only the training's own is visible

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    void SetTrainingSlotIndex(int index);
};

TrainingInfoPresenter& BuildTrainingInfo(Platform::SceneObject& root);
inline constexpr Platform::Template<TrainingInfoPresenter> k_trainingInfo{"TrainingInfo", BuildTrainingInfo};

} // namespace ZUB
