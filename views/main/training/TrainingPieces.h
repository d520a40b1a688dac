// Elements that the training screens share.
#pragma once

#include "platform/scene/Place.h"
#include "platform/ui/Button.h"
#include "propagator/NodeGroupComposer.h"
#include "views/framework/ScreenPresenter.h"
#include "views/variables/TrainingExtensions.h"

namespace ZUB
{

// Shows the cards that a training yields, side by side.
void ShowContents(
    Propagator::NodeGroupComposer& composer, const Platform::Ref<Platform::SceneObject>& contents,
    const PresentedScreen& shown, const TrainingExtensions::OwnedTrainingValue& training);

// Highlights a button while the player has enough drops, the hard currency. It stays clickable, because a click
// tells the player what is missing.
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

// Adds the button that completes the training at once, with its price.
Platform::Button&
AddAccelerationButton(Platform::SceneObject& parent, const Platform::Place& place, Platform::Click click);

} // namespace ZUB
