#include "app/LoadoutTree.h"

#include "flow/DialogNodes.h"
#include "flow/loadout/CardNodes.h"
#include "flow/loadout/LoadoutNodes.h"
#include "flow/loadout/ShareDeckNodes.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/navigation/NavigationHubNode.h"
#include "framework/screens/CardInfoModel.h"
#include "framework/screens/NavigationParameters.h"
#include "platform/container/Scope.h"

// Child nodes are created before their parents, so read each function from its end.
namespace ZUB
{
namespace
{

using Builder = NavigationTree::Builder;

// Adds an action that replaces or clears the deck. The player has to confirm it unless the deck is empty.
template <typename TAction>
NavigationHubNode& AddDeckChange(Builder& builder, const char* confirmationId)
{
    auto& action = builder.Add<TAction>();
    auto& confirmation = AddDialog(builder, confirmationId);
    confirmation.nextCommandFactory = CommandTo{action};
    auto& check = builder.Add<CheckDeckEmptyNode>();
    check.nextCommandFactory = CommandTo{action};
    check.failCommandFactory = CommandTo{confirmation};
    return builder.Add<NavigationHubNode>({check, confirmation, action});
}

CardInfoNode& AddCardInfo(Builder& builder)
{
    auto& upgrade = builder.Add<CardUpgradeNode>();
    // After a quick second tap, the card's page may already be closed. Without this check, the player would pay for an
    // upgrade without seeing it.
    builder.AddMessageHandler<UpgradeCardMessage>([&](const auto& message, Platform::Scope& container) {
        return container.TryResolve<ICardInfoModel>() ? upgrade.CreateCommand(message.cardItemId, message.initialLevel)
                                                      : NavigationCommand();
    });
    auto& info = builder.Add<CardInfoNode>({builder.Add<CardUpgradeCheckNode>({upgrade})});
    builder.AddMessageHandler<OpenCardInfoMessage>(
        [&](const auto& message) { return info.CreateCommand(message.cardItemId); });
    return info;
}

DeckInventoryNode& AddDeck(Builder& builder)
{
    auto& addCard = builder.Add<AddCardToDeckNode>();
    builder.AddMessageHandler<AddCardToDeckMessage>(
        [&](const auto& message) { return addCard.CreateCommand(message.cardItemId); });
    auto& menu = builder.Add<DeckMenuNode>();
    builder.AddMessageHandler<DeckMenuClickedMessage>(
        [&](const auto& message) { return menu.CreateCommand(DeckMenuData(message.uiPosition)); });
    auto& share = builder.Add<ShareDeckNode>();
    builder.AddMessageHandler<ShareDeckMessage>(CommandTo{share});
    auto& paste = AddDeckChange<PasteDeckNode>(builder, "PasteDeckConfirmationDialog");
    builder.AddMessageHandler<PasteDeckMessage>(CommandTo{paste});
    auto& clear = AddDeckChange<ClearDeckNode>(builder, "ClearDeckConfirmationDialog");
    builder.AddMessageHandler<ClearDeckMessage>(CommandTo{clear});

    auto& deck = builder.Add<DeckInventoryNode>({addCard, AddCardInfo(builder), menu, share, paste, clear});
    deck.addCardToDeckCommandFactory = [&](std::string card) { return addCard.CreateCommand(std::move(card)); };
    builder.AddMessageHandler<OpenCardTabMessage>(CommandTo{deck});
    return deck;
}

StyleInventoryNode& AddStyle(Builder& builder)
{
    auto& addMoveSet = builder.Add<AddBasicStateSetToStyleNode>();
    builder.AddMessageHandler<AddBasicStateSetToStyleMessage>(
        [&](const auto& message) { return addMoveSet.CreateCommand(message.basicStateSetItemId); });
    auto& menu = builder.Add<BasicStateSetMenuNode>();
    menu.addBasicStateSetToStyleCommandFactory = [&](std::string id) {
        return addMoveSet.CreateCommand(std::move(id));
    };

    auto& style = builder.Add<StyleInventoryNode>({menu, addMoveSet});
    style.openBasicStateSetMenuCommandFactory = [&](std::string id, Platform::Vector2 position) {
        return menu.CreateCommand(BasicStateSetMenuData(std::move(id), position));
    };
    builder.AddMessageHandler<OpenStyleTabMessage>(CommandTo{style});
    return style;
}

} // namespace

NavigationNodeBase& AddLoadout(Builder& builder)
{
    auto& deck = AddDeck(builder);
    auto& loadout = builder.Add<NavigationHubNode>({deck, AddStyle(builder)});
    builder.AddMessageHandler<OpenLoadoutMessage>(CommandTo{loadout});
    return loadout;
}

} // namespace ZUB
