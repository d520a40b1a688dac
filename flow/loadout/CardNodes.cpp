#include "flow/loadout/CardNodes.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/CardInfoModel.h"
#include "framework/screens/CardUpgradeModel.h"
#include "framework/screens/MessageModel.h"
#include "framework/screens/Screens.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "metagame/IZUBApi.h"
#include "metagame/ProgressionData.h"
#include "platform/container/ScopeBuilder.h"

#include <nlohmann/json.hpp>

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::ScopeBuilder;
using Platform::Task;

std::string UpgradeCardParameters::ToJson() const
{
    return nlohmann::ordered_json{{"CardItemId", cardItemId}, {"InitialLevel", initialLevel}}.dump();
}

CardInfoNode::CardInfoNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<OpenCardInfoTabMessage>([](const auto& message, Scope& container) {
        const bool isThere = message.tabType >= CardInfoTabs::Special && message.tabType <= CardInfoTabs::Finisher;
        if (isThere) // scripted tests may send any number
            container.Resolve<ICardInfoModel>()->GoToTab(message.tabType);
        return NavigationCommand();
    });
}

void CardInfoNode::Configure(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<CardInfoModel>().As<ICardInfoModel, IObservableCardInfoModel>();
}

void CardInfoNode::OnStart(NodeExecutionEnvironment& environment)
{
    if (const auto* card = environment.command.TryGetParameter<SelectedCard>())
        environment.Resolve<ICardInfoModel>()->SetCardItemId(card->cardItemId);
    environment.PushScreenAutoRelease<CardInfoScreen>();
}

Task<> CardUpgradeCheckNode::HandleMessage(NodeExecutionEnvironment& environment, CancellationToken)
{
    const auto* upgrade = environment.command.TryGetParameter<UpgradeCardParameters>();
    const auto* card = upgrade ? environment.Resolve<ITitleCatalog>()->Cards().Find(upgrade->cardItemId) : nullptr;
    if (!card)
        return {};

    const auto owned = environment.Resolve<IPlayerInventory>()->GetCardData(upgrade->cardItemId);
    const auto requirement =
        owned ? environment.Resolve<ITitleData>()->GetLevelUpRequirement(card->rarity, owned->level) : std::nullopt;
    // Drops an upgrade that the backend would refuse, because the client stops saving after a refusal.
    if (!requirement || owned->level != upgrade->initialLevel)
        environment.command = {};
    else if (const bool lacksCards = owned->AvailableAmount() < requirement->amount;
             lacksCards || environment.Resolve<IPlayerData>()->GetSoftCurrency() < requirement->cost)
    {
        environment.Resolve<IMessageModel>()->NewMessage(
            lacksCards ? Messages::CardUpgradeNotEnoughCards : Messages::CardUpgradeNotEnoughCurrency);
        environment.command = {};
    }
    return {};
}

void CardUpgradeNode::ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<CardUpgradeModel>().As<ICardUpgradeModel, IObservableCardUpgradeModel>();
}

void CardUpgradeNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<CardUpgradeScreen>();
}

Task<NavigationCommand>
CardUpgradeNode::Execute(NavigationCommand command, Scope& container, CancellationToken cancellation)
{
    const auto* upgrade = command.TryGetParameter<UpgradeCardParameters>();
    if (!upgrade)
        co_return nextCommandFactory();
    const auto model = container.Resolve<ICardUpgradeModel>();
    model->StartUpgradingCard(upgrade->cardItemId, upgrade->initialLevel);
    const int formerXP =
        co_await container.Resolve<IZUBAppApi>()->UpgradeCard(upgrade->cardItemId, upgrade->initialLevel);
    cancellation.ThrowIfCancellationRequested();
    model->StartUpgradingAnimation(formerXP);
    co_await WaitForSimpleMessage<BackgroundClickedMessage>(
        *container.Resolve<IMessageBusSubscriber>(), std::move(cancellation));
    co_return nextCommandFactory();
}

} // namespace ZUB
