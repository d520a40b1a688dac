#include "views/battle/hud/SuperSequence.h"

#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "platform/scene/Canvas.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "propagator/ValueExtensions.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/content/OrEmpty.h"
#include "views/elements/Card.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr Vector2 k_cardSize{96, 134};
constexpr float k_step = 104;      // distance from one card to the next
constexpr float k_edge = 28;       // margin at the screen's edge
constexpr float k_away = 240;      // how far beyond the screen's edge the hidden cards wait
constexpr float k_way = 0.2F;      // seconds that the cards take to slide in or out
constexpr float k_holdTime = 0.4F; // seconds that a finished super stays

// A slot goes on showing its card after the super has ended.
SharedValue<std::string> KeepLast(NodeGroupComposer& composer, const SharedValue<std::string>& cardId)
{
    const auto last = composer.ReactiveProperty<std::string>();
    composer.FunctionNode(
        [=] {
            if (std::string id = cardId->GetSilently(); !id.empty())
                last->SetValue(std::move(id));
        },
        cardId);
    return composer.Convert(last);
}

} // namespace

void SequenceCardPresenter::Present(NodeGroupComposer& composer, const SequenceCardInput& input, Scope& resolver) const
{
    const auto card = resolver.Resolve<IAssetLoaderCreator<CardBasicViewData>>()->LoadAsset(composer, input.cardId);
    if (input.isNextCardPlaceholder)
    {
        composer.FunctionNode(
            [stance = stance, card] {
                const auto loaded = card->GetSilently();
                if (stance)
                    stance->SetSprite(OrEmpty(OrEmpty(loaded).finalStance).symbol);
            },
            card);
        return;
    }
    composer.FunctionNode(
        [view = view, card] {
            if (!view)
                return;
            const auto loaded = card->GetSilently();
            const CardBasicViewData& data = OrEmpty(loaded);
            view->SetCardImage(data.texture);
            view->SetCost(data.cost);
            view->SetInitialStance(OrEmpty(data.initialStance));
            view->SetFinalStance(OrEmpty(data.finalStance));
        },
        card);
}

void SequencePresenter::Present(NodeGroupComposer& composer, const SequenceInput& input, Scope& resolver)
{
    for (std::size_t i = 0; i < cardPresenters.size(); ++i)
        cardPresenters[i]->Present(composer, {KeepLast(composer, input.cards[i])}, resolver);

    const auto newest = composer.ReactiveProperty<std::string>();
    composer.SmartFunctionNode([=](auto& subscriptions) {
        if (const int count = GetValue(subscriptions, input.cardCount); count > 0)
            newest->SetValue(GetValue(subscriptions, input.cards.at(static_cast<std::size_t>(count) - 1)));
    });
    nextCardPresenter->Present(composer, {composer.Convert(newest), true}, resolver);

    composer.FunctionNode(
        [=, view = Ref(*this)] {
            const int count = input.cardCount->GetSilently();
            if (!view)
                return;
            if (count > 0)
                view->Show(count, input.continuable->GetSilently());
            else
                view->Hide();
        },
        input.cardCount, input.continuable);
}

void SequencePresenter::Show(int cardCount, bool continuable)
{
    StopTweens(Object()); // the cards may be sliding out
    Object().SetActive(true);
    for (std::size_t i = 0; i < cardPresenters.size(); ++i)
        cardPresenters[i]->Object().SetActive(static_cast<int>(i) < cardCount);
    SceneObject& next = nextCardPresenter->Object();
    next.SetActive(continuable);
    next.SetAnchoredPosition({k_step * static_cast<float>(cardCount), 0});

    const int places = cardCount + (continuable ? 1 : 0);
    Tween(Object(), k_anchoredX, -k_edge - k_step * static_cast<float>(places), k_way).Easing(Ease::OutCubic);

    if (std::exchange(_currentCardCount, cardCount) == cardCount)
        return;
    countText->Object().SetActive(cardCount > 1);
    countText->SetText(std::to_string(cardCount) + "X");
    for (SceneObject* fresh :
         {&countText->Object(), &cardPresenters.at(static_cast<std::size_t>(cardCount) - 1)->Object()})
    {
        fresh->SetLocalScale(1.5F);
        Tween(*fresh, k_scale, {1, 1, 1}, 0.25F).Easing(Ease::OutBack);
    }
}

void SequencePresenter::Hide()
{
    _currentCardCount = 0;
    if (Object().IsActive())
        Tween(Object(), k_anchoredX, k_away, k_way)
            .After(k_holdTime)
            .Easing(Ease::InQuad)
            .Then([object = Ref(Object())] { object->SetActive(false); });
}

SequencePresenter& AddSequence(SceneObject& parent, float fromTop)
{
    const Building building;
    // Positioned by its left edge, which moves with the number of cards.
    SceneObject& root = parent.AddChild("Super", Place{{1, 1}, {1, 1}, {0, 1}, {k_away, -fromTop}, k_cardSize});
    auto& presenter = root.Add<SequencePresenter>();
    const auto addCard = [&](std::size_t place) -> SequenceCardPresenter& {
        SceneObject& object = root.AddChild("Card", Fill().Right(k_step * static_cast<float>(place)));
        object.Add<CanvasGroup>().SetTakesTouches(false);
        return object.Add<SequenceCardPresenter>();
    };
    presenter.nextCardPresenter = addCard(0);
    Plate& blank = AddPanel(
        presenter.nextCardPresenter->Object(), Fill().Inset(2, 2),
        {.fill = Palette::dusk, .line = Palette::gold, .ink = Palette::bone, .lineWidth = Line::panel});
    presenter.nextCardPresenter->stance = AddPicture(blank, Centre(78, 78));
    for (std::size_t i = 0; i < presenter.cardPresenters.size(); ++i)
    {
        presenter.cardPresenters[i] = addCard(i);
        presenter.cardPresenters[i]->view = Instantiate(k_card, presenter.cardPresenters[i]->Object()).view;
    }

    Text& count =
        AddText(root, Place{{0, 0.5F}, {0, 0.5F}, {0.5F, 0.5F}, {-74, 0}, {140, 130}}, {Type::Face::Display, 104});
    count.SetColor(Palette::gold);
    count.SetOutline(8, Palette::ink);
    count.SetWraps(false);
    presenter.countText = count;
    root.SetActive(false);
    return presenter;
}

} // namespace ZUB
