#include "app/MenuTree.h"

#include "flow/DialogNodes.h"
#include "flow/RequestNotificationsPermissionNode.h"
#include "flow/social/SocialNodes.h"
#include "flow/store/StoreNodes.h"
#include "flow/trainings/TrainingNodes.h"
#include "framework/messaging/FriendsMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/messaging/StoreMessages.h"
#include "framework/messaging/TrainingMessages.h"

// Child nodes are created before their parents, so read each function from its end.
namespace ZUB
{
namespace
{

using Builder = NavigationTree::Builder;

void AddTrainings(Builder& builder, NavigationNodes& menus)
{
    auto& complete = builder.Add<TrainingCompleteNode>();
    auto& daily = builder.Add<DailyTrainingCompleteNode>();
    builder.AddMessageHandler<CompleteDailyTrainingMessage>(CommandTo{daily});

    auto& selectTrainer = builder.Add<SelectTrainerNode>();
    builder.AddMessageHandler<OpenSelectTrainerMessage>(CommandTo{selectTrainer});
    auto& requestPermission = builder.Add<RequestNotificationsPermissionNode>();
    auto& askForPermission = AddDialog(builder, "RequestNotificationsPermissionDialog");
    askForPermission.nextCommandFactory = CommandTo{requestPermission};
    auto& info = builder.Add<TrainingInfoNode>({selectTrainer, askForPermission, requestPermission});
    info.completeTrainingMessageFactory = [&](std::string id, bool isInstant, int accelerationHC) {
        return complete.CreateCommand(std::move(id), isInstant, accelerationHC);
    };
    info.requestPermissionMessageFactory = CommandTo{askForPermission};
    builder.AddMessageHandler<OpenTrainingInfoMessage>(
        [&](const auto& message) { return info.CreateCommand(message.trainingItemInstanceId); });
    menus.insert(menus.end(), {info, complete, daily});
}

ExecuteStoreInAppPurchaseNode& AddInAppPurchase(Builder& builder)
{
    return builder.Add<ExecuteStoreInAppPurchaseNode>(
        {}, DialogViewData{.id = "ProcessingInAppPurchaseDialog", .allowCancel = false});
}

StoreNode& AddStore(Builder& builder)
{
    auto& inApp = builder.Add<StoreInAppPurchaseHubNode>({AddInAppPurchase(builder)});
    builder.AddMessageHandler<BuyInAppMessage>(
        [&](const auto& message) { return inApp.CreateCommand(IAPProductData(message.productId)); });

    auto& buy = builder.Add<ExecuteStoreItemPurchaseNode>();
    auto& lacksFunds = AddDialog(builder, "InsufficientFundsDialog");
    auto& checkFunds = builder.Add<CheckSufficientFundsNode>();
    checkFunds.nextCommandFactory = CommandTo{buy};
    checkFunds.failCommandFactory = CommandTo{lacksFunds};
    auto& confirm = AddDialog(builder, "ItemPurchaseConfirmationDialog");
    confirm.nextCommandFactory = CommandTo{checkFunds};
    auto& item = builder.Add<StoreItemPurchaseHubNode>({confirm, checkFunds, lacksFunds, buy});
    const auto productOf = [](const auto& message) {
        return StoreItemProductData(message.storeId, message.itemId, message.currency, message.price);
    };
    builder.AddMessageHandler<BuyItemMessage>(
        [&item, productOf](const auto& message) { return item.CreateCommand(productOf(message)); });

    auto& reveal = builder.Add<PurchaseStoreItemWithRandomRewardsNode>();
    auto& pay = AddInAppPurchase(builder);
    pay.nextCommandFactory = CommandTo{reveal};
    auto& dynamic = builder.Add<StoreDynamicInAppPurchaseHubNode>({pay, reveal});
    builder.AddMessageHandler<BuyDynamicInAppMessage>([&dynamic, productOf](const auto& message) {
        return dynamic.CreateCommand(productOf(message), IAPProductData(message.productId));
    });

    auto& gift = builder.Add<ClaimDailyGiftNode>();
    builder.AddMessageHandler<ClaimDailyGiftMessage>(CommandTo{gift});

    auto& store = builder.Add<StoreNode>({inApp, item, dynamic, gift});
    lacksFunds.nextCommandFactory = CommandTo{store};
    builder.AddMessageHandler<OpenStoreMessage>(CommandTo{store});
    builder.AddMessageHandler<BuyCoinsMessage>(
        [&](const auto&) { return store.CreateCommand(std::string(BuyCoinsMessage::categoryId)); });
    builder.AddMessageHandler<BuyDropsMessage>(
        [&](const auto&) { return store.CreateCommand(std::string(BuyDropsMessage::categoryId)); });
    return store;
}

void AddPeople(Builder& builder, NavigationNodes& menus, NavigationNodeBase& friendlyFight)
{
    auto& remove = builder.Add<RemoveFriendNode>();
    builder.AddMessageHandler<RemoveFriendMessage>(
        [&](const auto& message) { return remove.CreateCommand(RemoveFriendParameters(message.friendId)); });
    auto& friends = builder.Add<FriendsListNode>({friendlyFight, remove});
    builder.AddMessageHandler<OpenFriendsListMessage>(CommandTo{friends});
    auto& claim = builder.Add<ClaimDiscordCampaignRewardsNode>();
    auto& rankings = builder.Add<LeaderboardNode>({claim});
    rankings.claimDiscordCampaignRewardsCommandFactory = CommandTo{claim};
    builder.AddMessageHandler<OpenRankingsMessage>(CommandTo{rankings});
    menus.insert(menus.end(), {friends, rankings});
}

} // namespace

NavigationNodes AddMenus(Builder& builder, NavigationNodeBase& friendlyFight)
{
    NavigationNodes menus{AddStore(builder)};
    AddTrainings(builder, menus);
    AddPeople(builder, menus, friendlyFight);
    return menus;
}

} // namespace ZUB
