#include "views/main/loadout/LoadoutDeck.h"

#include "metagame/IPlayerData.h"
#include "platform/text/Text.h"
#include "views/binding/ObservableModel.h"
#include "views/main/loadout/LoadoutCard.h"
#include "views/main/loadout/Shake.h"
#include "views/widgets/Style.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void RequestCards(
    NodeGroupComposer& composer, const PresentedScreen& screen, const SharedValue<SharedList<std::string>>& cards,
    std::function<Slot(std::size_t)> slotAt, const SharedValue<std::optional<std::string>>& selectedCardItemId,
    bool isInUse)
{
    const auto shown = SelectToValue(cards, composer, [](const SharedList<std::string>& list) {
        std::vector<std::string> ids;
        if (list)
            for (const std::string& id : *list)
                if (!id.empty() && std::ranges::find(ids, id) == ids.end())
                    ids.push_back(id);
        return MakeSharedList(std::move(ids));
    });
    composer.FactoryNode(shown, [=](NodeGroupComposer& child, const std::string& id) {
        const auto place = child.ReactiveProperty<Slot>();
        child.FunctionNode(
            [=] {
                const auto list = cards->GetSilently();
                const auto found = std::ranges::find(*list, id);
                if (found != list->end())
                    place->SetValue(slotAt(static_cast<std::size_t>(found - list->begin())));
            },
            cards);
        const auto slot = child.Convert(place);
        const auto isSelected = SelectToValue(
            selectedCardItemId, child, [id](const std::optional<std::string>& selected) { return selected == id; });
        screen.Request(
            child,
            LoadoutCardInput{screen.instance, slot, screen.shouldFadeOut, isSelected, ConstantValue::Create(isInUse)},
            id);
    });
}

void LoadoutDeckPresenter::Present(
    NodeGroupComposer& composer, const LoadoutDeckInput& input, const std::shared_ptr<Scope>& resolver)
{
    PresentTransition(composer, Object(), Object().Find<CanvasGroup>(), input.shouldFadeOut, input.parent, 0.3F);
    composer.FunctionNode(
        [slots = cardSlots, shakes = input.shakeCards] {
            for (std::size_t i = 0; i < slots.size(); ++i)
                Shake(slots[i], shakes->GetSilently(), i % 2 == 0 ? 2.5F : -2.5F);
        },
        input.shakeCards);

    const auto player = ModelOf<IObservablePlayerData>(input.model, composer);
    const auto deck =
        ExtractFromNotNullToValue(player, composer, [](const auto& current) -> const auto& { return current->Deck(); });
    const PresentedScreen screen{
        .instance = input.model,
        .priority =
            SelectToValue(input.model, composer, [](const auto& current) { return current ? current->Priority() : 0; }),
        .shouldDispose = ConstantValue::False(),
        .shouldFadeOut = input.shouldFadeOut,
        .scope = resolver};
    RequestCards(
        composer, screen, deck, [slots = cardSlots](std::size_t i) { return i < slots.size() ? slots[i] : Slot(); },
        input.selectedCardItemId, true);
}

LoadoutDeckPresenter& BuildLoadoutDeck(SceneObject& root)
{
    Fill().Apply(root);
    root.Add<Canvas>();
    root.Add<CanvasGroup>();
    auto& deck = root.Add<LoadoutDeckPresenter>();
    Plate& panel = AddPanel(
        root, Fill(),
        {.fill = Area::cards.panel, // explicit, because the deck is created outside the object with these AreaColors
         .line = Palette::ink,
         .ink = Palette::bone,
         .lineWidth = Line::panel,
         .cut = 36});
    panel.SetTakesTouches(false);
    Text& title = AddText(panel, Top(116).Inset(40, 0).Down(4), Type::heading.Left(), "loadout.deck");
    title.SetWraps(false);

    constexpr Vector2 k_step{k_cardSize.x + 18, k_cardSize.y + 18};
    for (int i = 0; i < 8; ++i)
    {
        const float x = k_step.x * (static_cast<float>(i % 4) - 1.5F);
        SceneObject& slot = panel.Object().AddChild(
            "Slot",
            At({0.5F, 1}, k_cardSize.x, k_cardSize.y).Right(x).Down(126 + k_step.y * static_cast<float>(i / 4)));
        slot.SetPivot({0.5F, 0.5F});
        slot.SetAnchoredPosition(slot.AnchoredPosition() - Vector2{0, k_cardSize.y / 2});
        Plate& empty = AddPanel(
            slot, Fill().Inset(4, 4),
            {.fill = Area::cards.ground,
             .line = Palette::ink,
             .ink = Palette::bone,
             .lineWidth = Line::inner,
             .cut = 28});
        empty.SetTakesTouches(false);
        deck.cardSlots.emplace_back(slot);
    }
    return deck;
}

} // namespace ZUB
