#include "app/AppNodes.h"

#include "avatars/ReadyPlayerMeSystem.h"
#include "battle/runtime/AISettings.h"
#include "framework/screens/FriendsSystemModel.h"
#include "framework/screens/LeaderboardsModel.h"
#include "framework/screens/PendingAnimationModel.h"
#include "framework/screens/SelectTrainerModel.h"
#include "framework/screens/TimeProvider.h"
#include "metagame/FriendsSystemNodeGroup.h"
#include "metagame/IAPAndAdsPlayFabAPI.h"
#include "metagame/LeaderboardsSystemNodeGroup.h"
#include "metagame/OnlineStatusProvider.h"
#include "metagame/PlayerData.h"
#include "metagame/PlayerInventory.h"
#include "metagame/PlayFabPlayerStore.h"
#include "metagame/ProductDataProvider.h"
#include "metagame/TitleCatalog.h"
#include "metagame/TitleData.h"
#include "metagame/ZUBPlayFabApi.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"
#include "player/accounts/AuthConfig.h"
#include "player/notifications/LocalNotificationsSystemNodeGroup.h"
#include "player/settings/DebugBattleSettings.h"
#include "player/settings/LocalizationConfig.h"
#include "services/Analytics.h"
#include "services/BackendClient.h"
#include "services/Notifications.h"
#include "services/Purchasing.h"
#include "services/RewardedAds.h"

namespace ZUB
{

void AppNode::Configure(const NavigationCommand&, Platform::Scope&, Platform::ScopeBuilder& builder)
{
    builder.Register<AuthConfig>().As<IAuthConfig, IObservableAuthConfig>();
    builder.Register<TitleData>().As<ITitleData, IObservableTitleData>();
    builder.Register<TitleCatalog>().As<ITitleCatalog, IObservableTitleCatalog>();
    builder.Register<PlayerData>().As<IPlayerData, IObservablePlayerData>();
    builder.Register<PlayerInventory>().As<IPlayerInventory, IObservablePlayerInventory>();
    builder.Register<SelectTrainerModel>().As<ISelectTrainerModel, IObservableSelectTrainerModel>();
    builder.Register<PendingAnimationModel>().As<IPendingAnimationModel, IObservablePendingAnimationModel>();
    builder.Register<PlayFabPlayerStore>().As<IPlayFabPlayerStore, IObservablePlayerStore>();
    builder.Register<ZUBPlayFabApi>()
        .As<IZUBAppApi, IZUBGameApi, IZUBMetagameApi, IZUBEventApi, IObservableZUBApi>()
        .AsEntryPoint();
    builder.Register<IAPAndAdsPlayFabAPI>().As<IAPAndAdsPlayFabAPI, IAdsAPI>();
    builder.Register<ProductDataProvider>().As<IProductDataProvider>();
    builder.Register<FriendsSystemModel>().As<IFriendsSystemModel, IObservableFriendsSystemModel>();
    builder.Register<LeaderboardsModel>().As<ILeaderboardsModel, IObservableLeaderboardsModel>();
    builder.Register<LocalNotificationsSystemNodeGroup>().As<ILocalNotificationsSystemNodeGroup>();
    builder.Register<DebugBattleSettingsState>().As<IDebugBattleSettingsState>();
    builder.Register<AISettings>().As<IAISettings>();
    builder.Register<ReadyPlayerMeSystem>().As<IReadyPlayerMeSystem, IObservableReadyPlayerMeSystem>();
}

Platform::Task<> AppNode::HandleMessage(NodeExecutionEnvironment&, Platform::CancellationToken) { return {}; }

void AppExecutionNode::Configure(const NavigationCommand&, Platform::Scope&, Platform::ScopeBuilder& builder)
{
    builder.Register<OnlineStatusProvider>().As<IOnlineStatusProvider>();
    builder.Register<FriendsSystemNodeGroup>()
        .As<IFriendsSystemNodeGroup, IObservableFriendsSystem, IObservableChallengePending>();
    builder.Register<LeaderboardsSystemNodeGroup>().As<IObservableLeaderboardsSystem>();
}

void AppExecutionNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.Container().Resolve<IObservableLeaderboardsSystem>(); // preloads the ranking
}

} // namespace ZUB
