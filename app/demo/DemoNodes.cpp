#include "app/demo/DemoNodes.h"

#include "app/demo/ZUBBasicOfflineApi.h"
#include "avatars/ReadyPlayerMeSystem.h"
#include "battle/content/Arenas.h"
#include "battle/content/OpponentDataDefinition.h"
#include "battle/online/GameClientWaitingForBattleSettings.h"
#include "battle/runtime/AISettings.h"
#include "flow/battle/BattleCreation.h"
#include "framework/screens/FriendsSystemModel.h"
#include "framework/screens/Screens.h"
#include "framework/screens/SelectTrainerModel.h"
#include "metagame/EmptyFriendsSystemNodeGroup.h"
#include "metagame/PlayerData.h"
#include "metagame/PlayerInventory.h"
#include "metagame/PlayFabPlayerStore.h"
#include "metagame/TitleCatalog.h"
#include "metagame/TitleData.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"
#include "player/accounts/AuthConfig.h"
#include "player/settings/DebugBattleSettings.h"
#include "player/settings/DemoConnectionSettings.h"
#include "propagator/ConstantValue.h"

namespace ZUB
{
namespace
{

constexpr const char* k_readyPlayerMeUrls[] = {
    "DefaultAvatar0", "DefaultAvatar1", "DefaultAvatar2", "DefaultAvatar3", "DefaultAvatar4"};

class EmptyPlayerStore final : public IObservablePlayerStore
{
public:
    const SharedValue<std::shared_ptr<const IStoreDefinition>>& StoreDefinition() const override
    {
        return Propagator::ConstantValue::Create<std::shared_ptr<const IStoreDefinition>>();
    }
};

PlayerProperties PropertiesOfPlayer(Platform::Scope& container)
{
    const auto player = container.Resolve<IPlayerData>();
    auto fighter = container.Resolve<PlayerBattles>()->CreatePlayer();
    return {
        .name = player->GetDisplayName(),
        .seed = static_cast<std::int32_t>(fighter.randomSeed),
        .level = fighter.level,
        .trophies = fighter.trophies,
        .basicStateSet = std::move(fighter.basicStateSet),
        .deck = std::move(fighter.deck),
        .readyPlayerMeUrl = player->GetReadyPlayerMeUrl().value_or("")};
}

} // namespace

void DemoNode::Configure(const NavigationCommand&, Platform::Scope&, Platform::ScopeBuilder& builder)
{
    builder.Register<AuthConfig>().As<IAuthConfig, IObservableAuthConfig>();
    builder.Register<TitleData>().As<ITitleData, IObservableTitleData>();
    builder.Register<TitleCatalog>().As<ITitleCatalog, IObservableTitleCatalog>();
    builder.Register<PlayerData>().As<IPlayerData, IObservablePlayerData>();
    builder.Register<PlayerInventory>().As<IPlayerInventory, IObservablePlayerInventory>();
    builder.Register<SelectTrainerModel>().As<ISelectTrainerModel, IObservableSelectTrainerModel>();
    builder.Register<EmptyPlayerStore>().As<IObservablePlayerStore>();
    builder.Register<ReadyPlayerMeSystem>().As<IReadyPlayerMeSystem, IObservableReadyPlayerMeSystem>();
    builder.Register<ZUBBasicOfflineApi>().As<IZUBBasicApi, IZUBGameApi, IZUBEventApi, IObservableZUBApi>();
    builder.Register<FriendsSystemModel>().As<IFriendsSystemModel, IObservableFriendsSystemModel>();
    builder.Register<DebugBattleSettingsState>().As<IDebugBattleSettingsState>();
    builder.Register<AISettings>().As<IAISettings, AISettings>();
    builder.Register<PlayerBattles>();
}

void DemoExecutionNode::Configure(const NavigationCommand&, Platform::Scope&, Platform::ScopeBuilder& builder)
{
    builder.Register<EmptyFriendsSystemNodeGroup>()
        .As<IFriendsSystemNodeGroup, IObservableFriendsSystem, IObservableChallengePending>();
}

void DemoLoadPlayerDataNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<LoadPlayerDataScreen>();
}

Platform::Task<NavigationCommand>
DemoLoadPlayerDataNode::Execute(NavigationCommand, Platform::Scope& container, Platform::CancellationToken)
{
    co_await container.Resolve<IZUBGameApi>()->GetFullPlayerInfo();
    co_return nextCommandFactory();
}

void DemoMatchmakingNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<RandomMatchmakerScreen>();
}

Platform::Task<NavigationCommand>
DemoMatchmakingNode::Execute(NavigationCommand, Platform::Scope& container, Platform::CancellationToken)
{
    const auto settings = container.Resolve<DemoConnectionSettings>();
    MatchmakingResult found;
    found.ip = settings->serverIP;
    found.port = settings->port;
    return Platform::Task<NavigationCommand>::FromResult(successCommandFactory(std::move(found)));
}

Platform::Task<>
DemoCreateOnlineBattleNode::CreateBattle(Platform::Scope& container, Platform::CancellationToken cancellation)
{
    const std::string playerId = container.Resolve<DemoConnectionSettings>()->playerId;
    co_await WaitForBattleSettings(
        container, playerId,
        std::make_unique<GameClientWaitingForBattleSettings>(playerId, PropertiesOfPlayer(container)),
        std::move(cancellation));
}

Platform::Task<NavigationCommand>
HandleOpenAvatarEditorNode::Execute(NavigationCommand, Platform::Scope& container, Platform::CancellationToken)
{
    if (!container.Resolve<DemoConnectionSettings>()->disableReadyPlayerMe)
        co_return nextCommandFactory();
    const auto player = container.Resolve<IPlayerData>();
    const auto current = std::ranges::find(k_readyPlayerMeUrls, player->GetReadyPlayerMeUrl());
    const bool isLast = current == std::end(k_readyPlayerMeUrls) || current + 1 == std::end(k_readyPlayerMeUrls);
    player->LoadBattlerViewData(isLast ? k_readyPlayerMeUrls[0] : current[1]);
    co_return NavigationCommand::Back();
}

} // namespace ZUB
