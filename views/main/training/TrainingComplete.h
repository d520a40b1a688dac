#pragma once

#include "framework/screens/TrainingCompleteModel.h"
#include "platform/scene/Template.h"
#include "views/framework/ScreenPresenter.h"

namespace Platform
{
class Image;
class Particles;
struct AudioClip;
} // namespace Platform

namespace ZUB
{

// Reveals a training's rewards: the chest spins and bursts open, and the rewards pop up one after the other.
class TrainingCompletePresenter : public ScreenPresenter
{
public:
    using State = IObservableTrainingCompleteModel::State;

    Platform::Ref<Platform::Image> cardImage;
    Platform::Ref<Platform::Particles> cardImageParticleSystem;
    Platform::Ref<Platform::SceneObject> light; // glow behind the open chest
    Platform::Ref<Platform::SceneObject> rewards;
    Platform::Ref<Platform::SceneObject> hint; // shown when all rewards are visible and a tap continues

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    void PresentCard(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen);
    void PresentRewards(
        Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const SharedValue<float>& time);
};

TrainingCompletePresenter& BuildTrainingComplete(Platform::SceneObject& root);
inline constexpr Platform::Template<TrainingCompletePresenter> k_trainingComplete{
    "TrainingComplete", BuildTrainingComplete};

// The time since the reveal began, in seconds. It stops once all rewards are shown.
float RevealTime(TrainingCompletePresenter::State state, float timeSinceStart, int rewardCount);
bool IsRewardShown(int index, float revealTime);
// The reward's position relative to the middle of the grid, which is filled row by row, with at most three columns.
Platform::Vector2 RevealSlotPosition(int index, int count);

} // namespace ZUB
