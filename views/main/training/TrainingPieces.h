// Pieces of the trainings' pages.
#pragma once

#include "platform/scene/Place.h"
#include "platform/ui/Button.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"
#include "views/framework/ScreenPresenter.h"
#include "views/variables/TrainingExtensions.h"

#include <string>

namespace Platform
{
class Image;
class Scope;
} // namespace Platform

namespace ZUB
{

// An empty id stands for nobody, who has a figure, too.
void ShowTrainer(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::Image>& figure,
    const SharedValue<std::string>& trainerId, Platform::Scope& resolver);

// The cards that a training yields, side by side.
void ShowContents(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::SceneObject>& contents,
    const PresentedScreen& shown, const TrainingExtensions::OwnedTrainingValue& training);

// Lets a button shine only while the player can pay. Whoever presses the quiet one is told.
class DropPrice : public Platform::Component
{
public:
    void SetCost(int cost)
    {
        _cost = cost;
        Update();
    }
    void SetDrops(int drops)
    {
        _drops = drops;
        Update();
    }

private:
    void Update();

    int _cost = 0;
    int _drops = 0;
};

// Says what it costs to have the training done at once.
Platform::Button&
AddAccelerationButton(Platform::SceneObject& parent, const Platform::Place& place, Platform::Click click);

} // namespace ZUB
