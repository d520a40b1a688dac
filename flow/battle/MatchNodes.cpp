#include "flow/battle/MatchNodes.h"

#include "battle/content/Arenas.h"
#include "battle/content/OpponentDataDefinition.h"
#include "flow/battle/BattleCreation.h"
#include "flow/StartUpNodes.h"
#include "framework/screens/MessageModel.h"
#include "framework/screens/Screens.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "metagame/IZUBApi.h"
#include "metagame/PlayerLoadout.h"
#include "platform/assets/Assets.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"

namespace ZUB
{

void RunOfflineMatchNode::Configure(const NavigationCommand&, Platform::Scope&, Platform::ScopeBuilder& builder)
{
    builder.Register<PlayerBattles>();
    builder.Register<OfflineBattleCreator>().As<IOfflineBattleCreator>();
}

void RunTutorialMatchNode::Configure(const NavigationCommand&, Platform::Scope&, Platform::ScopeBuilder& builder)
{
    builder.Register<PlayerBattles>();
    builder.Register<TutorialBattleLoader>().As<ITutorialBattleLoader>();
}

void RunTutorialMatchNode::OnStart(NodeExecutionEnvironment& environment)
{
    WriteEvent(environment.Container(), "tutorial_start");
    environment.Resolve<Platform::IPreferences>()->Delete(k_pendingTutorialKey);
}

// Players never see this screen, because the node ends before the pre-battle scene becomes visible.
void CreateOfflineBattleNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<FallbackMatchScreen>();
}

Platform::Task<NavigationCommand>
CreateOfflineBattleNode::Execute(NavigationCommand, Platform::Scope& container, Platform::CancellationToken)
{
    container.Resolve<IOfflineBattleCreator>()->CreateBattle(_isTestBattle);
    return Platform::Task<NavigationCommand>::FromResult(nextCommandFactory());
}

Platform::Task<NavigationCommand>
CreateTutorialBattleNode::Execute(NavigationCommand, Platform::Scope& container, Platform::CancellationToken)
{
    co_await container.Resolve<ITutorialBattleLoader>()->LoadAndCreateAsync(_tutorialId);
    co_return nextCommandFactory();
}

Platform::Task<>
DeckAndStyleCheckNode::HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken)
{
    const auto player = environment.Resolve<IPlayerData>();
    if (!environment.command)
        return {};
    const bool hasMoveSet = !player->GetBasicStateSet().value_or("").empty();
    const auto& deck = player->GetDeck();
    if (hasMoveSet && deck && !HasEmptySlot(*deck))
        return {};
    environment.Resolve<IMessageModel>()->NewMessage(
        hasMoveSet ? Messages::DeckHasEmptySlot : Messages::StyleHasEmptySlot);
    environment.command = {};
    return {};
}

} // namespace ZUB
