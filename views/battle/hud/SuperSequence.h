#pragma once

#include "platform/scene/Template.h"
#include "views/battle/hud/BattleHUDState.h"

namespace Platform
{
class Image;
class Scope;
class Text;
} // namespace Platform

namespace ZUB
{

class CardView;

struct SequenceCardInput
{
    SharedValue<std::string> cardId;
    bool isNextCardPlaceholder = false; // shows a blank card with the stance in which the next card has to begin
};

class SequenceCardPresenter : public Platform::Component
{
public:
    Platform::Ref<CardView> view;          // for a card that was played
    Platform::Ref<Platform::Image> stance; // the symbol on a blank card

    void
    Present(Propagator::NodeGroupComposer& composer, const SequenceCardInput& input, Platform::Scope& resolver) const;
};

// The cards of the player's running super. While there is time to add another card, a blank card shows its place.
class SequencePresenter : public Platform::Component
{
public:
    std::array<Platform::Ref<SequenceCardPresenter>, BattleConstants::QueueSize> cardPresenters;
    Platform::Ref<SequenceCardPresenter> nextCardPresenter;
    Platform::Ref<Platform::Text> countText; // the number of cards, "2X" to "6X"

    void Present(Propagator::NodeGroupComposer& composer, const SequenceInput& input, Platform::Scope& resolver);

    void Show(int cardCount, bool continuable);
    void Hide();

private:
    int _currentCardCount = 0;
};

SequencePresenter& AddSequence(Platform::SceneObject& parent, float fromTop);

} // namespace ZUB
