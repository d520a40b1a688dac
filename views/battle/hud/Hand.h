#pragma once

#include "framework/messaging/IMessageBusPublisher.h"
#include "platform/audio/AudioSource.h"
#include "platform/scene/Template.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"
#include "views/battle/hud/BattleHUDState.h"

#include <array>
#include <memory>

namespace Platform
{
class Scope;
}

namespace ZUB
{

class CardInputHandler;
class CardPresenter;

struct HandInput
{
    std::array<HandSlotInput, BattleConstants::HandSize> slots;
    SharedValue<std::shared_ptr<IMessageBusPublisher>> messageBusPublisher;
};

// A card in the hand. It slides up into its slot, and shrinks when another card takes its place.
class BattleHUDCardPresenter : public Platform::Component
{
public:
    Platform::Ref<CardPresenter> cardPresenter;
    Platform::Ref<CardInputHandler> cardInputHandler;
    Platform::Ref<Platform::AudioSource> slide; // the sound of a card that leaves

    // The result becomes true once the card has left the hand.
    SharedValue<bool> Present(
        Propagator::NodeGroupComposer& composer, const HandInput& input, int handIndex, int card,
        const SharedValue<bool>& shouldFadeOut, Platform::Scope& resolver);

private:
    void PresentFace(
        Propagator::NodeGroupComposer& composer, const HandSlotInput& slot, int card, Platform::Scope& resolver);
};

BattleHUDCardPresenter& BuildBattleHUDCard(Platform::SceneObject& root);
inline constexpr Platform::Template<BattleHUDCardPresenter> k_battleHUDCard{"Hand card", BuildBattleHUDCard};

// The player's current hand of cards.
class HandPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::AudioSource> refusal;
    Platform::Ref<Platform::AudioSource> slide;
    std::array<Platform::Ref<Platform::SceneObject>, BattleConstants::HandSize> handCards; // the slots

    void Present(Propagator::NodeGroupComposer& composer, const HandInput& input, Platform::Scope& resolver);
};

// Builds fanned slots for the cards, at the lower edge of the parent.
HandPresenter& BuildHand(Platform::SceneObject& root);
inline constexpr Platform::Template<HandPresenter> k_hand{"Hand", BuildHand};

} // namespace ZUB
