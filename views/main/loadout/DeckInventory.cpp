#include "views/main/loadout/DeckInventory.h"

#include "framework/messaging/LoadoutMessages.h"
#include "framework/screens/DeckInventoryModel.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleData.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/ui/ScrollView.h"
#include "views/main/loadout/CardMenu.h"
#include "views/main/loadout/LoadoutCard.h"
#include "views/main/loadout/LoadoutDeck.h"
#include "views/main/loadout/PopupMenu.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

#include <algorithm>
#include <limits>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr Vector2 k_step{k_cardSize.x + 22, k_cardSize.y + 26};
constexpr float k_listTop = LoadoutDeckPresenter::k_height + Space::wide;

// Making a hundred cards takes longer than a frame. The first rows fill the tallest screen; the next frames add the
// rest below them.
constexpr std::size_t k_firstCards = 16;
constexpr std::size_t k_cardsPerFrame = 12;
constexpr std::size_t k_noLimit = std::numeric_limits<std::size_t>::max();

// The cards that aren't in the deck: first the owned ones, then the others, both in the order of the title data.
SharedValue<SharedList<std::string>> ListCards(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto titleData = screen.Model<IObservableTitleData>(composer);
    const auto playerData = screen.Model<IObservablePlayerData>(composer);
    const auto playerInventory = screen.Model<IObservablePlayerInventory>(composer);
    const auto cards = composer.ReactiveProperty(MakeSharedList(std::vector<std::string>()));
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const auto title = GetValue(subscriptions, titleData);
        const auto player = GetValue(subscriptions, playerData);
        const auto inventory = GetValue(subscriptions, playerInventory);
        if (!title || !player || !inventory)
            return;
        const auto deck = GetValue(subscriptions, player->Deck());
        const auto owned = GetValue(subscriptions, inventory->Cards());
        const auto holds = [](const SharedList<std::string>& list, const std::string& id) {
            return list && std::ranges::find(*list, id) != list->end();
        };
        std::vector<std::string> listed;
        for (const bool isOwned : {true, false})
            std::ranges::copy_if(title->AllCards(), std::back_inserter(listed), [&](const std::string& id) {
                return !holds(deck, id) && holds(owned, id) == isOwned;
            });
        if (listed != *cards->Value())
            cards->SetValue(MakeSharedList(std::move(listed)));
    });
    return composer.Convert(cards);
}

SharedValue<SharedList<std::string>> FirstOf(
    NodeGroupComposer& composer, const SharedValue<SharedList<std::string>>& cards,
    const SharedValue<std::size_t>& limit)
{
    const auto first = composer.ReactiveProperty<SharedList<std::string>>();
    composer.FunctionNode(
        [=] {
            const auto all = cards->GetSilently();
            const std::size_t count = limit->GetSilently();
            first->SetValue(count < all->size() ? MakeSharedList(std::vector(all->data(), all->data() + count)) : all);
        },
        cards, limit);
    return composer.Convert(first);
}

} // namespace

void DeckInventoryPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto cards = ListCards(composer, screen);
    composer.FunctionNode(
        [view = Ref(*this), cards] {
            if (view)
                view->CreateCardSlots(static_cast<int>(cards->GetSilently()->size()));
        },
        cards);
    _cardsLimit = composer.ReactiveProperty(k_firstCards);
    RememberScroll(composer, screen);
    const auto made = FirstOf(composer, cards, composer.Convert(_cardsLimit));

    const auto selected =
        ExtractToValue(screen.Model<IObservableDeckInventoryModel>(composer), composer, [](const auto& model) {
            return model ? model->SelectedCardItemId() : nullptr;
        });
    screen.Request(
        composer, LoadoutDeckInput{
                      screen.instance, ConstantValue::Create(Slot(deckRoot)), screen.shouldFadeOut,
                      ConstantValue::False(), selected});
    RequestCards(
        composer, screen, made,
        [view = Ref(*this)](std::size_t i) { return view && i < view->cardSlots.size() ? view->cardSlots[i] : Slot(); },
        selected, false);
}

void DeckInventoryPresenter::RememberScroll(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    composer.SingleFactoryNode(
        screen.Model<IObservableDeckInventoryModel>(composer),
        [list = scrollView,
         limit = _cardsLimit](NodeGroupComposer& child, const std::shared_ptr<IObservableDeckInventoryModel>& model) {
            if (!model || !list)
                return;
            list->SetNormalizedPosition(Axis::Vertical, model->scrollPosition);
            if (model->scrollPosition < 1)
                limit->SetValue(k_noLimit); // scrolled down, so the first rows may not be the visible ones
            const int listener =
                list->onValueChanged.Add([model](Vector2 position) { model->scrollPosition = position.y; });
            child.RegisterOnDispose([=] {
                if (list)
                    list->onValueChanged.Remove(listener);
            });
        });
}

void DeckInventoryPresenter::OnUpdate()
{
    if (!_cardsLimit || _cardsLimit->Value() == k_noLimit)
        return;
    const std::size_t limit = _cardsLimit->Value() + k_cardsPerFrame;
    _cardsLimit->SetValue(limit < cardSlots.size() ? limit : k_noLimit);
}

void DeckInventoryPresenter::CreateCardSlots(int count)
{
    // Surplus slots stay, invisibly, because the cards in them still have to move to other slots of the list.
    for (int i = static_cast<int>(cardSlots.size()); i < count; ++i)
    {
        const float x = k_step.x * (static_cast<float>(i % k_columnsCount) - 0.5F * (k_columnsCount - 1));
        const Place place =
            At({0.5F, 1}, k_cardSize.x, k_cardSize.y).Right(x).Down(k_step.y * static_cast<float>(i / k_columnsCount));
        cardSlots.emplace_back(content->AddChild("Slot " + std::to_string(i), place));
        slots.push_back(cardSlots.back());
    }
    const int rows = (count + k_columnsCount - 1) / k_columnsCount;
    const float height = k_step.y * static_cast<float>(rows);
    content->SetHeight(height);
    scrollView->content->SetHeight(k_listTop + height + CardMenuPresenter::k_height + Space::wide);
}

void DeckInventoryPresenter::DeckMenuClicked()
{
    Click();
    Publish(DeckMenuClickedMessage{deckMenuButton->WorldPosition().XY()});
}

namespace
{

// Adds the buttons to the right of the deck's title. The second and third deck can't be used yet.
void AddDeckButtons(SceneObject& deck, DeckInventoryPresenter& view)
{
    constexpr float k_size = 104;
    const auto placeOf = [](int fromRight) {
        return At({1, 1}, k_size, k_size).Left(28 + (k_size + 10) * static_cast<float>(fromRight)).Down(12);
    };
    for (int i = 0; i < 3; ++i)
    {
        const bool isActive = i == 0;
        Plate& slot = AddPanel(
            deck, placeOf(3 - i),
            {.fill = isActive ? Palette::bone : Area::cards.ground,
             .line = Palette::ink,
             .ink = Palette::ink,
             .lineWidth = isActive ? Line::touch : Line::inner,
             .lean = k_lean});
        slot.Object().SetName("DeckSlot " + std::to_string(i + 1));
        slot.Object().Add<Button>().onClick.Add(Publish(view, SetActiveDeckSlotMessage{i}));
        if (isActive)
            AddText(slot, Fill(), Type::heading).SetText("1");
        else
            AddPicture(slot, Centre(64, 64), "Lock");
    }
    Button& menu = AddButton(deck, placeOf(0), Look::quiet, "", Call<&DeckInventoryPresenter::DeckMenuClicked>(view));
    AddMoreDots(FaceOf(menu));
    menu.Object().AddChild("Reach", Centre(Space::touch, Space::touch).Right(18)).Add<Touchable>();
    view.deckMenuButton = deck.AddChild("Menu corner", At({1, 1}, 0, 0).Left(28).Down(12 + k_size));
}

} // namespace

DeckInventoryPresenter& BuildDeckInventory(SceneObject& root)
{
    auto& view = AddScreen<DeckInventoryPresenter>(root);
    ScrollView& list = AddScrollView(root, Fill());
    view.scrollView = list;
    SceneObject& content = *list.content;
    view.deckRoot =
        content.AddChild("Deck", At({0.5F, 1}, LoadoutDeckPresenter::k_width, LoadoutDeckPresenter::k_height));
    AddDeckButtons(content.AddChild("Deck buttons", At({0.5F, 1}, LoadoutDeckPresenter::k_width, 128)), view);
    view.content = content.AddChild("Cards", Top(0).Down(k_listTop));
    view.slots = {view.deckRoot};
    return view;
}

} // namespace ZUB
