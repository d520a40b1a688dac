#include "flow/store/StoreNodes.h"

#include "framework/messaging/StoreMessages.h"
#include "framework/screens/MessageModel.h"
#include "framework/screens/Screens.h"
#include "framework/screens/StoreModel.h"
#include "metagame/IAPAndAdsPlayFabAPI.h"
#include "metagame/IPlayerData.h"
#include "metagame/IZUBApi.h"
#include "metagame/PlayFabErrorException.h"
#include "platform/async/Failure.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"

#include <nlohmann/json.hpp>

namespace ZUB
{
namespace
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::ScopeBuilder;
using Platform::Task;

void Request(Scope& container, std::string_view section)
{
    container.Resolve<IStoreModel>()->SetRequestedSection(std::string(section));
}

// Makes the command's parameter available to the hub's child nodes.
template <typename T>
void RegisterParameter(const NavigationCommand& command, ScopeBuilder& builder, const char* missing)
{
    const T* const parameter = command.TryGetParameter<T>();
    if (!parameter)
        throw std::logic_error(missing);
    builder.RegisterInstance(*parameter);
}

void LogError(const std::string& what, const std::exception& failure)
{
    Platform::Log::Error(what + ": " + failure.what());
}

} // namespace

StoreNode::StoreNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<OpenStoreSectionMessage>([](const auto& message, Scope& container) {
        Request(container, message.categoryId);
        return NavigationCommand();
    });
    AddMessageHandler<BuyCoinsMessage>([](const auto&, Scope& container) {
        Request(container, BuyCoinsMessage::categoryId);
        return NavigationCommand();
    });
    AddMessageHandler<BuyDropsMessage>([](const auto&, Scope& container) {
        Request(container, BuyDropsMessage::categoryId);
        return NavigationCommand();
    });
}

void StoreNode::ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<StoreModel>().As<IStoreModel, IObservableStoreModel>();
}

void StoreNode::OnStart(NodeExecutionEnvironment& environment) { environment.PushScreenAutoRelease<StoreScreen>(); }

Task<> StoreNode::HandleMessage(NodeExecutionEnvironment& environment, CancellationToken cancellation)
{
    if (const auto* section = environment.command.TryGetParameter<StoreSectionRequestData>())
        Request(environment.Container(), section->sectionId);
    return NavigationNode::HandleMessage(environment, std::move(cancellation));
}

void StoreItemPurchaseHubNode::Configure(const NavigationCommand& command, Scope&, ScopeBuilder& builder)
{
    RegisterParameter<StoreItemProductData>(
        command, builder, "StoreItemPurchaseNode requires StoreItemProductData parameter");
}

void StoreInAppPurchaseHubNode::Configure(const NavigationCommand& command, Scope&, ScopeBuilder& builder)
{
    RegisterParameter<IAPProductData>(command, builder, "StoreInAppPurchaseNode requires IAPProductData parameter");
}

void StoreDynamicInAppPurchaseHubNode::Configure(const NavigationCommand& command, Scope&, ScopeBuilder& builder)
{
    RegisterParameter<StoreItemProductData>(
        command, builder, "StoreDynamicInAppPurchaseHubNode requires StoreItemProductData parameter");
    RegisterParameter<IAPProductData>(
        command, builder, "StoreDynamicInAppPurchaseHubNode requires IAPProductData parameter");
}

Task<NavigationCommand> CheckSufficientFundsNode::Execute(NavigationCommand, Scope& container, CancellationToken)
{
    const auto product = container.Resolve<StoreItemProductData>();
    const auto player = container.Resolve<IPlayerData>();
    const bool lacksFunds = (product->currency == "HC" && player->GetHardCurrency() < product->price) ||
                            (product->currency == "SC" && player->GetSoftCurrency() < product->price);
    return Task<NavigationCommand>::FromResult(lacksFunds ? failCommandFactory() : nextCommandFactory());
}

Task<NavigationCommand> ExecuteStoreItemPurchaseNode::Execute(NavigationCommand, Scope& container, CancellationToken)
{
    const auto product = container.Resolve<StoreItemProductData>();
    if (product->itemId.empty())
        co_return failCommandFactory();
    try
    {
        co_await container.Resolve<IZUBAppApi>()->PurchaseItem(
            product->storeId, product->itemId, product->currency, product->price);
    }
    catch (const std::exception& failure)
    {
        LogError(
            Platform::Format(
                "Failed to purchase item {0} from store {1} for {2} {3}", product->itemId, product->storeId,
                product->price, product->currency),
            failure);
        co_return failCommandFactory();
    }
    co_return nextCommandFactory();
}

void ExecuteStoreInAppPurchaseNode::ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.RegisterInstance(_dialog);
}

void ExecuteStoreInAppPurchaseNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<OptionsDialogScreen>();
}

Task<NavigationCommand>
ExecuteStoreInAppPurchaseNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    constexpr double k_minTime = 0.5; // seconds, so that the player can read the dialog
    const std::string productId = container.Resolve<IAPProductData>()->productId;
    if (productId.empty())
        co_return failCommandFactory();
    co_await container.Resolve<Platform::FrameLoop>()->Delay(k_minTime, std::move(cancellation));
    const auto shop = container.Resolve<IAPAndAdsPlayFabAPI>();
    try
    {
        // Skips the payment if the player still has the currency from an earlier payment, whose item was never granted.
        const auto item = container.TryResolve<StoreItemProductData>();
        if (item && co_await shop->HasBalance(item->currency, item->price))
            co_return nextCommandFactory();
        const bool isBought = co_await shop->BuyProductID(productId);
        co_return isBought ? nextCommandFactory() : failCommandFactory();
    }
    catch (const std::exception& failure)
    {
        LogError("Failed to purchase product " + productId, failure);
    }
    co_return failCommandFactory();
}

Task<NavigationCommand>
PurchaseStoreItemWithRandomRewardsNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    const std::string itemId = container.Resolve<StoreItemProductData>()->itemId;
    if (itemId.empty())
        co_return failCommandFactory();
    AwaitRewards(container);
    std::vector<Reward> rewards;
    try
    {
        const auto result = co_await container.Resolve<IZUBAppApi>()->PurchaseItemWithRandomRewards(itemId);
        rewards = result.ToRewards();
    }
    catch (const std::exception& failure)
    {
        LogError("Failed to purchase item " + itemId, failure);
        co_return failCommandFactory();
    }
    co_await Reveal(container, std::move(rewards), std::move(cancellation));
    co_return nextCommandFactory();
}

Task<NavigationCommand> ClaimDailyGiftNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    const auto refuse = [&] {
        container.Resolve<IMessageModel>()->NewMessage(Messages::DailyGiftNotAvailable);
        WriteEvent(container, "player_daily_gift_claimed_failed", {{"Reason", "AlreadyClaimed"}});
    };
    const auto dayOf = [](DateTime time) { return std::chrono::floor<std::chrono::days>(time); };
    if (dayOf(container.Resolve<IPlayerData>()->GetLastDailyGiftClaimTime()) ==
        dayOf(container.Resolve<Platform::FrameLoop>()->UtcNow()))
    {
        refuse();
        co_return nextCommandFactory();
    }
    AwaitRewards(container);
    std::vector<Reward> rewards;
    try
    {
        const auto result = co_await container.Resolve<IZUBAppApi>()->ClaimDailyGift();
        rewards = result.ToRewards();
    }
    catch (const ChangeRefused&)
    {
        refuse(); // the gift was already claimed on another device
    }
    catch (const std::exception& failure)
    {
        LogError("Failed to claim daily gift", failure);
        co_return failCommandFactory();
    }
    co_await Reveal(container, std::move(rewards), std::move(cancellation));
    co_return nextCommandFactory();
}

} // namespace ZUB
