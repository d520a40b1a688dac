#include "flow/battle/RunBattleNodes.h"

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleSettings.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/content/IBattleSimulationModel.h"
#include "battle/online/GameClient.h"
#include "battle/runtime/BattleControllers.h"
#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/BattleDrivers.h"
#include "battle/runtime/BattleInputController.h"
#include "battle/runtime/BattleInputModel.h"
#include "battle/runtime/LocalPlayerInputUpdater.h"
#include "flow/battle/MatchInterruptions.h"
#include "flow/battle/TutorialLessons.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/GameConnectionModel.h"
#include "framework/screens/MessageModel.h"
#include "framework/screens/Screens.h"
#include "metagame/IZUBApi.h"
#include "platform/async/When.h"
#include "platform/frame/FrameLoop.h"
#include "player/settings/QualityConfig.h"
#include "simulation/IBattleInputs.h"

#include <nlohmann/json.hpp>

namespace ZUB
{
namespace
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::Task;

BattleInputController MakeInputController(Scope& container)
{
    return {
        *container.Resolve<IBattleInputModel>(),
        *container.Resolve<IBattleDefinitionModel>(),
        *container.Resolve<IBattleSimulationModel>(),
        *container.Resolve<IMessageModel>(),
        *container.Resolve<IMessageBusSubscriber>(),
        [setter = container.Resolve<ILocalPlayerInputSetter>()](int input) { setter->SetLocalPlayerInput(input); }};
}

// While it exists, tells the player when the game server of an online match doesn't respond.
class ConnectionWatch
{
public:
    explicit ConnectionWatch(Scope& container)
        : _client(container.TryResolve<GameClient>()), _connection(container.TryResolve<GameConnectionModel>())
    {}
    ~ConnectionWatch() { Tell(false); }
    ConnectionWatch(const ConnectionWatch&) = delete;
    ConnectionWatch& operator=(const ConnectionWatch&) = delete;

    void Look() const { Tell(_client && _client->IsSilent()); }

private:
    void Tell(bool isSearching) const
    {
        if (_connection)
            _connection->SetIsSearching(isSearching);
    }

    const std::shared_ptr<GameClient> _client; // null offline
    const std::shared_ptr<GameConnectionModel> _connection;
};

// Steps the battle once per frame, until it is over, the player has quit, or goesOn returns false.
Task<> RunFrames(Scope& container, CancellationToken quit, CancellationToken cancellation, std::function<bool()> goesOn)
{
    auto inputController = MakeInputController(container);
    const auto model = container.Resolve<IBattleSimulationModel>();
    const auto clock = container.Resolve<IBattleNetworkAndTimeUpdater>();
    const auto quality = container.Resolve<IQualityConfig>();
    const auto ai = container.Resolve<IBattleAIUpdater>();
    const auto frames = container.Resolve<Platform::FrameLoop>();
    const ConnectionWatch connection(container);
    while (!quit.IsCancellationRequested())
    {
        connection.Look();
        const auto inputs = container.Resolve<IBattleInputsUpdater>();
        const int inputDelay = quality->GetInputDelayFrames();
        model->UpdateSimulation(*clock, inputs.get(), ai.get(), inputDelay);
        inputController.Update(inputDelay);
        if (!goesOn() || model->GetCurrentTickType() == TickType::OutroIdle)
            break;
        co_await frames->NextUpdate(cancellation);
    }
}

} // namespace

void LoadBattleNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<BattleLoadingController>();
}

Task<NavigationCommand> LoadBattleNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    return UnlessOpponentIsMissing(container, std::move(cancellation), [this, &container](CancellationToken token) {
        return Load(container, std::move(token));
    });
}

Task<NavigationCommand> LoadBattleNode::Load(Scope& container, CancellationToken cancellation) const
{
    const auto assets = container.Resolve<IAssetsDatabaseLoader>();
    const auto settings = container.Resolve<BattleSettings>();
    co_await Platform::Cancellable(assets->PreloadFromBattleDefinition(settings->battleDefinition), cancellation);

    const auto model = container.Resolve<IBattleSimulationModel>();
    model->SetSimulationIdToAssetIdMapper(assets);
    model->CreateBattleModel(
        settings->battleDefinition, settings->battleInitialSettings, container.Resolve<IBattleInputs>(), *assets,
        *container.Resolve<IBattleSimulationDatabasesCreator>());

    const auto clock = container.Resolve<IBattleNetworkAndTimeUpdater>();
    const auto frames = container.Resolve<Platform::FrameLoop>();
    const ConnectionWatch connection(container);
    while (!model->UpdateAndCheckIfBattleStarted(*clock))
    {
        connection.Look();
        co_await frames->NextUpdate(cancellation);
    }
    co_return nextCommandFactory();
}

void RunBattleSimulationNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<BattleScreen>();
}

Task<NavigationCommand>
RunBattleSimulationNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    return UnlessServerIsLost(container, Fight(container, std::move(cancellation)));
}

Task<NavigationCommand> RunBattleSimulationNode::Fight(Scope& container, CancellationToken cancellation) const
{
    WriteEvent(container, "start_battle", {{"type", _battleType}});
    const auto quit =
        WrapWithMessageCancellation<QuitMessage>(*container.Resolve<IMessageBusSubscriber>(), cancellation);
    co_await RunFrames(container, quit.token, cancellation, [] { return true; });
    co_return quit.token.IsCancellationRequested() ? failCommandFactory() : nextCommandFactory();
}

void RunTutorialBattleSimulationNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<BattleScreen>();
}

Task<NavigationCommand>
RunTutorialBattleSimulationNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    WriteEvent(container, "start_tutorial_battle", {{"type", _tutorialBattleType}});
    const auto quit =
        WrapWithMessageCancellation<QuitMessage>(*container.Resolve<IMessageBusSubscriber>(), cancellation);
    TutorialLessons lessons(container);
    co_await RunFrames(container, quit.token, cancellation, [&] { return lessons.Update(); });
    if (!quit.token.IsCancellationRequested())
        co_return nextCommandFactory();
    WriteEvent(container, "quit_tutorial_battle", {{"type", _tutorialBattleType}});
    co_return failCommandFactory();
}

} // namespace ZUB
