#include "flow/loadout/LoadoutNodes.h"

#include "flow/loadout/Deck.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/screens/AddBasicStateSetToStyleModel.h"
#include "framework/screens/AddCardToDeckModel.h"
#include "framework/screens/DeckInventoryModel.h"
#include "framework/screens/NavigationParameters.h"
#include "framework/screens/Screens.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/IZUBApi.h"
#include "platform/container/ScopeBuilder.h"

#include <algorithm>

namespace ZUB
{
namespace
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::ScopeBuilder;
using Platform::Task;

void Select(Scope& container, std::optional<std::string> cardItemId)
{
    container.Resolve<IDeckInventoryModel>()->SetSelectedCardItemId(std::move(cardItemId));
}

std::string MoveSetOf(Scope& container) { return container.Resolve<IPlayerData>()->GetBasicStateSet().value_or(""); }

void SetMoveSet(Scope& container, std::string basicStateSet)
{
    container.Resolve<IZUBGameApi>()->SetBasicStateSet(std::move(basicStateSet)).Forget();
}

// Registers the command's parameter, if there is one, so that the view can read where to open the menu.
template <typename T>
void RegisterParameter(const NavigationCommand& command, ScopeBuilder& builder)
{
    if (const T* const parameter = command.TryGetParameter<T>())
        builder.RegisterInstance(*parameter);
}

} // namespace

DeckInventoryNode::DeckInventoryNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<BackgroundClickedMessage>([](const auto&, Scope& container) {
        Select(container, {});
        return NavigationCommand();
    });
    AddMessageHandler<CardClickedMessage>([](const auto& message, Scope& container) {
        const bool isSelected = container.Resolve<IDeckInventoryModel>()->GetSelectedCardItemId() == message.cardItemId;
        Select(container, isSelected ? std::nullopt : std::optional(message.cardItemId));
        return NavigationCommand();
    });
    AddMessageHandler<UseCardMessage>([this](const auto& message, Scope& container) {
        Select(container, {});
        const auto deck = DeckOf(container);
        if (std::ranges::find(deck, message.cardItemId) != deck.end() || Replace(container, "", message.cardItemId))
            return NavigationCommand();
        return addCardToDeckCommandFactory(message.cardItemId);
    });
    AddMessageHandler<RemoveCardMessage>([](const auto& message, Scope& container) {
        Select(container, {});
        Replace(container, message.cardItemId, "");
        return NavigationCommand();
    });
}

void DeckInventoryNode::ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<DeckInventoryModel>().As<DeckInventoryModel, IDeckInventoryModel, IObservableDeckInventoryModel>();
}

void DeckInventoryNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<DeckInventoryScreen>();
}

void DeckInventoryNode::OnWillEnterChild(NodeExecutionEnvironment& environment) { Select(environment.Container(), {}); }

AddCardToDeckNode::AddCardToDeckNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<CardClickedMessage>([this](const auto& message, Scope& container) {
        const auto card = container.Resolve<IAddCardToDeckModel>()->GetCardItemIdToAdd();
        if (card && *card != message.cardItemId)
            Replace(container, message.cardItemId, *card);
        return exitCommandFactory();
    });
    AddMessageHandler<BackgroundClickedMessage>([this](const auto&) { return exitCommandFactory(); });
}

void AddCardToDeckNode::ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<AddCardToDeckModel>().As<IAddCardToDeckModel, IObservableAddCardToDeckModel>();
}

void AddCardToDeckNode::OnStart(NodeExecutionEnvironment& environment)
{
    if (const auto* card = environment.command.TryGetParameter<SelectedCard>())
        environment.Resolve<IAddCardToDeckModel>()->SetCardItemIdToAdd(card->cardItemId);
    environment.PushScreenAutoRelease<AddCardToDeckScreen>();
}

void DeckMenuNode::ConfigureLocal(const NavigationCommand& command, Scope&, ScopeBuilder& builder)
{
    RegisterParameter<DeckMenuData>(command, builder);
}

void DeckMenuNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<DeckMenuScreen>();
}

Task<NavigationCommand> CheckDeckEmptyNode::Execute(NavigationCommand, Scope& container, CancellationToken)
{
    const bool isEmpty = std::ranges::all_of(DeckOf(container), &std::string::empty);
    return Task<NavigationCommand>::FromResult(isEmpty ? nextCommandFactory() : failCommandFactory());
}

Task<NavigationCommand> ClearDeckNode::Execute(NavigationCommand, Scope& container, CancellationToken)
{
    SetDeck(container, FullDeck(nullptr));
    return Task<NavigationCommand>::FromResult({});
}

StyleInventoryNode::StyleInventoryNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<BasicStateSetClickedMessage>([this](const auto& message, Scope& container) {
        const auto* moveSet = container.Resolve<ITitleCatalog>()->BasicStateSets().Find(message.basicStateSetItemId);
        const auto inventory = container.Resolve<IPlayerInventory>();
        const bool isUsable = moveSet && std::ranges::all_of(moveSet->requirements, [&](const std::string& card) {
                                  return inventory->HasCard(card);
                              });
        return isUsable ? openBasicStateSetMenuCommandFactory(message.basicStateSetItemId, message.uiPosition)
                        : NavigationCommand();
    });
}

void StyleInventoryNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<StyleInventoryScreen>();
}

BasicStateSetMenuNode::BasicStateSetMenuNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<UseBasicStateSetMessage>([this](const auto& message, Scope& container) {
        const std::string equipped = MoveSetOf(container);
        if (!equipped.empty() && equipped != message.basicStateSetItemId)
            return addBasicStateSetToStyleCommandFactory(message.basicStateSetItemId);
        if (equipped.empty())
            SetMoveSet(container, message.basicStateSetItemId);
        return NavigationCommand::Back();
    });
    AddMessageHandler<RemoveBasicStateSetMessage>([](const auto& message, Scope& container) {
        if (MoveSetOf(container) == message.basicStateSetItemId)
            SetMoveSet(container, "");
        return NavigationCommand::Back();
    });
}

void BasicStateSetMenuNode::ConfigureLocal(const NavigationCommand& command, Scope&, ScopeBuilder& builder)
{
    RegisterParameter<BasicStateSetMenuData>(command, builder);
}

void BasicStateSetMenuNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<BasicStateSetMenuScreen>();
}

AddBasicStateSetToStyleNode::AddBasicStateSetToStyleNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<BasicStateSetClickedMessage>([this](const auto& message, Scope& container) {
        const auto moveSet = container.Resolve<IAddBasicStateSetToStyleModel>()->GetBasicStateSetItemIdToAdd();
        if (moveSet && message.basicStateSetItemId != *moveSet && message.basicStateSetItemId == MoveSetOf(container))
            SetMoveSet(container, *moveSet);
        return exitCommandFactory();
    });
    AddMessageHandler<BackgroundClickedMessage>([this](const auto&) { return exitCommandFactory(); });
}

void AddBasicStateSetToStyleNode::ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<AddBasicStateSetToStyleModel>()
        .As<IAddBasicStateSetToStyleModel, IObservableAddBasicStateSetToStyleModel>();
}

void AddBasicStateSetToStyleNode::OnStart(NodeExecutionEnvironment& environment)
{
    if (const auto* moveSet = environment.command.TryGetParameter<SelectedBasicStateSet>())
        environment.Resolve<IAddBasicStateSetToStyleModel>()->SetBasicStateSetItemIdToAdd(moveSet->basicStateSetItemId);
    environment.PushScreenAutoRelease<AddBasicStateSetToStyleScreen>();
}

} // namespace ZUB
