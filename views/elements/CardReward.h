#pragma once

#include "views/elements/Card.h"
#include "views/elements/Reward.h"

namespace ZUB
{

class RarityBorder;
class UIFilledBar;

// Shows how many copies of a card the player has, counting up from the number before the reward. The count starts after
// half a second and takes one second.
class CardRewardPresenter final : public RewardPresenter
{
public:
    Platform::Ref<CardPresenter> cardPresenter;
    Platform::Ref<RarityBorder> rarityBorder;
    Platform::Ref<Platform::LocalizedText> levelLocalizer;
    Platform::Ref<Platform::LocalizedText> receivedAmountLocalizer;
    Platform::Ref<UIFilledBar> amountBar;
    Platform::Ref<Plate> amountFill;
    Platform::Ref<Platform::LocalizedText> amountLocalizer;
    Platform::Ref<Platform::SceneObject> sufficientAmountRoot; // shown when the card can be upgraded

    void Present(Propagator::NodeGroupComposer& composer, const RewardInput& input, Platform::Scope& resolver) override;

    void SetLevel(int level);
    void SetReceivedAmount(int amount);
    void SetAmount(int amount, int requiredAmount);

private:
    void SetAmountSufficient(bool isSufficient);
};

RewardPresenter& BuildCardReward(Platform::SceneObject& root);

} // namespace ZUB
