#include "views/main/loadout/AddCardToDeck.h"

#include "framework/screens/AddCardToDeckModel.h"
#include "platform/text/Text.h"
#include "views/main/loadout/LoadoutCard.h"
#include "views/main/loadout/LoadoutDeck.h"
#include "views/widgets/Style.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void AddCardToDeckPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto& nothing = ConstantValue::Create<std::optional<std::string>>();
    screen.Request(
        composer, LoadoutDeckInput{
                      screen.instance, ConstantValue::Create(Slot(deckRoot)), screen.shouldFadeOut,
                      ConstantValue::True(), nothing});

    const auto cardToAdd = ExtractFromNotNullToValue(
        screen.Model<IObservableAddCardToDeckModel>(composer), composer,
        [](const auto& model) -> const auto& { return model->CardItemIdToAdd(); });
    const auto cards = SelectToValue(cardToAdd, composer, [](const std::optional<std::string>& id) {
        return MakeSharedList(std::vector<std::string>{id.value_or("")});
    });
    RequestCards(composer, screen, cards, [root = cardToAddRoot](std::size_t) { return root; }, nothing, false);
}

AddCardToDeckPresenter& BuildAddCardToDeck(SceneObject& root)
{
    constexpr float k_below = LoadoutDeckPresenter::k_height;
    auto& view = AddScreen<AddCardToDeckPresenter>(root);
    view.deckRoot = root.AddChild("Deck", At({0.5F, 1}, LoadoutDeckPresenter::k_width, k_below));
    SceneObject& rest = root.AddChild(
        "Rest", {{0.5F, 0}, {0.5F, 1}, {0.5F, 0.5F}, {0, -k_below / 2}, {LoadoutDeckPresenter::k_width, -k_below}});
    Text& hint = AddText(rest, {{0, 0}, {1, 1}, {0.5F, 0.5F}, {140, 0}, {-320, 0}}, Type::heading, "loadout.add-card");
    hint.SetSmallestSize(Type::body.size);
    view.cardToAddRoot = rest.AddChild("Card", At({0, 0.5F}, k_cardSize.x, k_cardSize.y).Right(40));
    view.slots = {view.deckRoot, view.cardToAddRoot};
    return view;
}

} // namespace ZUB
