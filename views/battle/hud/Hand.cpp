#include "views/battle/hud/Hand.h"

#include "platform/container/Scope.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Place.h"
#include "platform/tween/Tween.h"
#include "propagator/DelayedDisposalFactoryNodeFromKeys.h"
#include "propagator/ValueExtensions.h"
#include "views/battle/hud/CardInputHandler.h"
#include "views/battle/hud/HUDSound.h"
#include "views/elements/Card.h"
#include "views/framework/Instances.h"
#include "views/widgets/Touchable.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_way = 0.3F;   // seconds that a card takes to slide in or out
constexpr float k_below = -200; // where a new card slides in from
constexpr float k_thrown = 300; // how far a played card flies towards the fight
constexpr float k_sunk = -26;   // offset of a card that can't be played
constexpr float k_stir = 0.16F;
constexpr int k_pooledCards = 6;

} // namespace

SharedValue<bool> BattleHUDCardPresenter::Present(
    NodeGroupComposer& composer, const HandInput& input, int handIndex, int card,
    const SharedValue<bool>& shouldFadeOut, Scope& resolver)
{
    SceneObject& root = Object();
    root.SetLocalPosition({0, k_below, 0});
    root.SetLocalScale(1);
    root.SetActive(true);
    root.MoveFirst(); // behind the card that leaves

    const auto readyToDispose = composer.ReactiveProperty(false);
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (!view)
                return;
            readyToDispose->SetValue(false);
            if (shouldFadeOut->GetSilently())
            {
                if (view->slide)
                    view->slide->Play();
                Tween(view->Object(), k_localPosition, {0, k_thrown, 0}, k_way);
                Tween(view->Object(), k_scale, {0, 0, 0}, k_way).Easing(Ease::InBack).Then([=] {
                    readyToDispose->SetValue(true);
                });
            }
            else // slides in, or returns because a rollback has undone its play
            {
                Tween(view->Object(), k_localPosition, {}, k_way).Easing(Ease::OutBack, 1);
                Tween(view->Object(), k_scale, {1, 1, 1}, k_way);
            }
        },
        shouldFadeOut);

    const HandSlotInput& slot = input.slots.at(static_cast<std::size_t>(handIndex));
    PresentFace(composer, slot, card, resolver);

    // A card that is played is replaced at once. So if a card stops waiting, but is still there, it was refused. If a
    // card is waiting as soon as it appears, the press was meant for the card before it.
    composer.SmartFunctionNode(
        [=, handler = cardInputHandler, isNew = true, isRaised = false](auto& subscriptions) mutable {
            const bool isWaiting = GetValue(subscriptions, slot.isWaiting);
            if (GetValue(subscriptions, slot.card) != card || !handler)
                return;
            isNew = isNew && isWaiting;
            if (!isNew && isWaiting != std::exchange(isRaised, isWaiting))
                isWaiting ? handler->Wait() : handler->Refuse();
        });

    composer.FunctionNode(
        [=, handler = cardInputHandler, publisher = input.messageBusPublisher] {
            if (handler)
                handler->Initialize(handIndex, publisher->GetSilently());
        },
        input.messageBusPublisher);
    return composer.Convert(readyToDispose);
}

// A card that leaves the hand keeps its face, although its slot already contains the next card.
void BattleHUDCardPresenter::PresentFace(
    NodeGroupComposer& composer, const HandSlotInput& slot, int card, Scope& resolver)
{
    const auto cardId = composer.ReactiveProperty<std::string>();
    const auto disabled = composer.ReactiveProperty(false);
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const bool isDisabled = GetValue(subscriptions, slot.disabled);
        if (GetValue(subscriptions, slot.card) != card)
            return;
        disabled->SetValue(isDisabled);
        cardId->SetValue(GetValue(subscriptions, slot.cardId));
    });
    const auto cardIdValue = composer.Convert(cardId);
    const auto disabledValue = composer.Parallel().Convert(disabled);
    cardPresenter->Present(composer, {cardIdValue, disabledValue}, resolver);
    composer.FunctionNode(
        [=, face = cardPresenter, handler = cardInputHandler] {
            if (!face || !handler)
                return;
            const bool isDisabled = disabledValue->GetSilently();
            handler->isFitting = !isDisabled;
            Tween(face->Object(), k_anchoredY, isDisabled ? k_sunk : 0, k_stir)
                .Easing(isDisabled ? Ease::OutQuad : Ease::OutBack, 3);
        },
        disabledValue);
}

void HandPresenter::Present(NodeGroupComposer& composer, const HandInput& input, Scope& resolver)
{
    LoadSound(composer, "Refuse", refusal, resolver);
    LoadSound(composer, "CardSlide", slide, resolver);
    const auto pool = MakePool(composer, k_battleHUDCard, Object(), k_pooledCards);
    for (int i = 0; i < BattleConstants::HandSize; ++i)
    {
        const auto index = static_cast<std::size_t>(i);
        const auto cards = SelectToValue(input.slots[index].card, composer, [](int card) {
            return card < 0 ? SharedList<int>() : MakeSharedList({card});
        });
        composer.DelayedDisposalFactoryNode(
            cards,
            [=, slot = handCards[index], refusal = refusal, slide = slide, scope = resolver.shared_from_this()](
                NodeGroupComposer& child, const SharedValue<bool>& shouldDispose, int card) -> SharedValue<bool> {
                if (!slot)
                    return nullptr;
                auto& presenter = Borrow(child, pool, *slot);
                presenter.cardInputHandler->refusal = refusal;
                presenter.slide = slide;
                return presenter.Present(child, input, i, card, shouldDispose, *scope);
            });
    }
}

BattleHUDCardPresenter& BuildBattleHUDCard(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<Touchable>();
    auto& handler = root.Add<CardInputHandler>();
    SceneObject& draggable = root.AddChild("Draggable", Fill());
    handler.draggable = draggable;
    handler.draggableCanvas = draggable.Add<Canvas>();
    handler.draggableCanvasGroup = draggable.Add<CanvasGroup>();
    handler.draggableCanvasGroup->SetTakesTouches(false); // the root takes the touches, because it stays in its slot

    auto& presenter = root.Add<BattleHUDCardPresenter>();
    presenter.cardInputHandler = handler;
    presenter.cardPresenter = Instantiate(k_card, draggable);
    return presenter;
}

HandPresenter& BuildHand(SceneObject& root)
{
    Bottom(400).Apply(root);
    auto& hand = root.Add<HandPresenter>();
    hand.refusal = root.AddChild("Refusal").Add<AudioSource>();
    hand.slide = root.AddChild("Slide").Add<AudioSource>();
    hand.slide->SetVolume(0.5F); // quieter than the move that the card starts
    for (std::size_t i = 0; i < hand.handCards.size(); ++i)
    {
        const float aside = static_cast<float>(i) - 1.5F;
        const Place place{{0.5F, 0}, {0.5F, 0}, {0.5F, 0.5F}, {254 * aside, 218 - 8 * aside * aside}, {238, 334}};
        SceneObject& slot = root.AddChild("Slot", place);
        slot.SetLocalRotation(Quaternion::FromDegrees({0, 0, -3 * aside}));
        hand.handCards[i] = slot;
    }
    return hand;
}

} // namespace ZUB
