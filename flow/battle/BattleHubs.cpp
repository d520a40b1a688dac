#include "flow/battle/BattleHubs.h"

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/online/NetworkTimeProvider.h"
#include "battle/online/TransportInputAndTimeUpdater.h"
#include "battle/runtime/BattleControllers.h"
#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/BattleInputModel.h"
#include "battle/runtime/BattleSimulationModel.h"
#include "battle/runtime/BattleTutorialStepModel.h"
#include "battle/runtime/CircularPlayerInputs.h"
#include "battle/runtime/ClientServerPlayerInputs.h"
#include "battle/runtime/LocalPlayerInputUpdater.h"
#include "battle/runtime/MirrorInputUpdater.h"
#include "battle/runtime/OfflineBattleNetworkAndTimeUpdater.h"
#include "battle/runtime/PlayerInputs.h"
#include "battle/runtime/ScoreAIUpdater.h"
#include "battle/runtime/ScoreModel.h"
#include "battle/runtime/TimeProviders.h"
#include "battle/runtime/TutorialAIUpdater.h"
#include "flow/battle/BattleCreation.h"
#include "flow/battle/ScriptedBattleNetworkAndTimeUpdater.h"
#include "metagame/IZUBApi.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/container/ScopeBuilder.h"

namespace ZUB
{
namespace
{

using Platform::Scope;
using Platform::ScopeBuilder;

// Registers what all kinds of battle share. `source` must outlive the scope.
template <typename TTimeProvider = EngineTimeProvider>
void RegisterBattle(ScopeBuilder& builder, const IBattleSource& source, bool canQuit)
{
    builder.RegisterInstance(source.BattleSettings());
    builder.RegisterInstance(BattleLocalSettings{source.LocalPlayerIndex()});
    builder.Register<BattleDefinitionModel>().As<IBattleDefinitionModel, IObservableBattleDefinitionModel>();
    builder.Register<AssetsDatabase>()
        .As<IAssetsDatabaseLoader, IAssetsDatabase, ISimulationIdToAssetIdMapper, IAssetIdToSimulationIdMapper>();
    builder.Register<BattleSimulationModel>().As<IBattleSimulationModel, IObservableBattleSimulationModel>();
    builder.Register<ScoreModel>().As<IScoreModel, IObservableScoreModel>();
    builder.Register<BattleSimulationDatabasesCreator>().As<IBattleSimulationDatabasesCreator>();
    builder.Register<BattleInputModel>().As<IBattleInputModel, IObservableBattleInputModel>();
    builder.Register<TTimeProvider>().template As<ITimeProvider>();
    builder.Register<Platform::Random>();
    builder.OnBuilt([canQuit](Scope& scope) {
        const auto settings = scope.Resolve<BattleSettings>();
        scope.Resolve<IBattleDefinitionModel>()->SetBattleView(
            {settings, &settings->battleViewDefinition}, scope.Resolve<BattleLocalSettings>()->localPlayerIndex,
            canQuit);
    });
}

template <typename TInputs>
void RegisterInputs(ScopeBuilder& builder)
{
    builder.RegisterFactory([](Scope&) { return std::make_shared<TInputs>(2); }).template As<TInputs, IBattleInputs>();
}

template <typename TInputs>
std::shared_ptr<LocalPlayerInputUpdater> MakeLocalInput(Scope& scope)
{
    const int player = scope.Resolve<BattleLocalSettings>()->localPlayerIndex;
    return std::make_shared<LocalPlayerInputUpdater>(*scope.Resolve<TInputs>()->GetPlayerInputs(player));
}

// Registers the player's touch input, a local clock, and ring buffers for the inputs.
void RegisterOffline(ScopeBuilder& builder)
{
    RegisterInputs<CircularBattleInputs>(builder);
    builder.Register<OfflineBattleNetworkAndTimeUpdater>().As<IBattleNetworkAndTimeUpdater>();
    builder.RegisterFactory(MakeLocalInput<CircularBattleInputs>).As<IBattleInputsUpdater, ILocalPlayerInputSetter>();
}

} // namespace

void BattleHubNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<BattleController>();
}

void RunOfflineBattleNode::Configure(const NavigationCommand&, Scope& parent, ScopeBuilder& builder)
{
    const auto creator = parent.Resolve<IOfflineBattleCreator>();
    RegisterBattle(builder, *creator, creator->IsTraining());
    RegisterOffline(builder);
    builder
        .RegisterFactory([player = creator->AIPlayerIndex(), strength = creator->Strength()](Scope& scope) {
            return std::make_shared<ScoreAIUpdater>(
                *scope.Resolve<CircularBattleInputs>(), player, strength, *scope.Resolve<Platform::Random>());
        })
        .As<IBattleAIUpdater>();
}

void RunOnlineBattleNode::Configure(const NavigationCommand&, Scope& parent, ScopeBuilder& builder)
{
    RegisterBattle<NetworkTimeProvider>(builder, *parent.Resolve<IOnlineBattleSettings>(), false);
    builder.Register<ClientServerBattleInputs>().As<ClientServerBattleInputs, IBattleInputs>();
    builder.Register<TransportInputAndTimeUpdater>().As<IBattleNetworkAndTimeUpdater>();
    builder.RegisterFactory(MakeLocalInput<ClientServerBattleInputs>)
        .As<IBattleInputsUpdater, ILocalPlayerInputSetter>();
    builder.Register<NullBattleAIUpdater>().As<IBattleAIUpdater>();
}

void RunTutorialBattleNode::Configure(const NavigationCommand&, Scope& parent, ScopeBuilder& builder)
{
    const auto loader = parent.Resolve<ITutorialBattleLoader>();
    RegisterBattle(builder, *loader, true);
    builder.RegisterInstance(loader->BattleTutorialData());
    RegisterOffline(builder);
    builder.Register<BattleTutorialStepModel>().As<IBattleTutorialStepModel, IObservableBattleTutorialStepModel>();
    builder
        .RegisterFactory([player = 1 - loader->LocalPlayerIndex()](Scope& scope) {
            return std::make_shared<TutorialAIUpdater>(
                *scope.Resolve<CircularBattleInputs>(), player, *scope.Resolve<Platform::Random>());
        })
        .As<IBattleAIUpdater, TutorialAIUpdater>();
}

void RunScriptedBattleNode::Configure(const NavigationCommand&, Scope& parent, ScopeBuilder& builder)
{
    const auto loader = parent.Resolve<IScriptedBattleLoader>();
    RegisterBattle(builder, *loader, true);
    builder.RegisterInstance(loader->BattleInputs()).As<IBattleInputs, ScriptedBattleInputs>();
    builder.Register<DisconnectedLocalPlayerInputUpdater>()
        .As<IBattleInputsUpdater, ILocalPlayerInputSetter, ILocalPlayerInput>();
    builder.Register<ScriptedBattleNetworkAndTimeUpdater>().As<IBattleNetworkAndTimeUpdater>();
    builder.Register<NullBattleAIUpdater>().As<IBattleAIUpdater>();
}

void RunMirrorAIOfflineBattleNode::Configure(const NavigationCommand&, Scope& parent, ScopeBuilder& builder)
{
    const auto creator = parent.Resolve<IOfflineBattleCreator>();
    RegisterBattle(builder, *creator, true);
    RegisterInputs<BattleInputs>(builder);
    builder.Register<OfflineBattleNetworkAndTimeUpdater>().As<IBattleNetworkAndTimeUpdater>();
    builder.RegisterFactory(MakeLocalInput<BattleInputs>).As<ILocalPlayerInputSetter, LocalPlayerInputUpdater>();
    builder
        .RegisterFactory([player = creator->LocalPlayerIndex(), opponent = creator->AIPlayerIndex()](Scope& scope) {
            auto group = std::make_shared<BattleInputsUpdaterGroup>();
            group->AddUpdater(scope.Resolve<LocalPlayerInputUpdater>());
            group->AddUpdater(std::make_shared<MirrorInputUpdater>(*scope.Resolve<BattleInputs>(), player, opponent));
            return group;
        })
        .As<IBattleInputsUpdater>();
    builder.Register<NullBattleAIUpdater>().As<IBattleAIUpdater>();
}

} // namespace ZUB
