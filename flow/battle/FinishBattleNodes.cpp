#include "flow/battle/FinishBattleNodes.h"

#include "battle/content/IBattleSimulationModel.h"
#include "battle/online/GameClient.h"
#include "battle/runtime/BattleTokens.h"
#include "battle/runtime/FriendlyMatchModel.h"
#include "battle/runtime/ScoreModel.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/PendingAnimationModel.h"
#include "framework/screens/Screens.h"
#include "metagame/IPlayerData.h"
#include "metagame/IZUBApi.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"

#include <nlohmann/json.hpp>

namespace ZUB
{
namespace
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::Task;

constexpr const char* k_resultNames[] = {"Victory", "Defeat", "Draw"};

BattleResult ResultOf(const GameResult& result, int localPlayerIndex)
{
    const ScoreData& score = result.GetScoreData(localPlayerIndex);
    return {
        .resultType = result.winnerId == -1                 ? BattleResult::ResultTypes::Draw
                      : result.winnerId == localPlayerIndex ? BattleResult::ResultTypes::Victory
                                                            : BattleResult::ResultTypes::Defeat,
        .health = score.health,
        .damage = score.damage,
        .overkill = score.overkill};
}

// Shows who has won, without tokens and rewards.
BattleResult::ResultTypes ShowPlainResult(Scope& container)
{
    const int player = container.Resolve<BattleLocalSettings>()->localPlayerIndex;
    const BattleResult result = ResultOf(container.Resolve<IBattleSimulationModel>()->GetGameResult(), player);
    container.Resolve<IScoreModel>()->SetBattleResult(result);
    return result.resultType;
}

std::string ToText(const std::vector<Reward>& rewards)
{
    std::string text;
    for (const Reward& reward : rewards)
        text += (text.empty() ? "" : ", ") + Platform::Format("{0}={1}", reward.rewardItemId, reward.amount);
    return text;
}

} // namespace

void BattleResultNodeBase::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<BattleResultScreen>();
}

Task<NavigationCommand>
BattleResultNodeBase::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    const Platform::CancellationSource leaving(cancellation);
    const Platform::DisposableHandle endsWait([leaving] { leaving.Cancel(); });
    const auto choice =
        WaitForMessage<AcceptMessage, RematchMessage>(*container.Resolve<IMessageBusSubscriber>(), leaving.Token());

    if (const auto server = container.TryResolve<GameClient>())
        server->Dispose(); // the opponent's client gets the same result without further messages
    WriteEvent(container, "finish_battle", {{"type", _battleType}});
    co_await ShowResult(container);
    co_return (co_await choice)->As<AcceptMessage>() ? nextCommandFactory() : rematchCommandFactory();
}

Task<> FinishBattleNode::ShowResult(Scope& container)
{
    const int player = container.Resolve<BattleLocalSettings>()->localPlayerIndex;
    const auto settings = container.Resolve<BattleSettings>();
    const auto score = container.Resolve<IScoreModel>();
    const GameResult gameResult = container.Resolve<IBattleSimulationModel>()->GetGameResult();
    BattleResult result = ResultOf(gameResult, player);
    result.dailyTrainingProgress = CountBattleTokens(*settings, gameResult.GetScoreData(player), player);
    score->SetBattleResult(result);

    const auto playerData = container.TryResolve<IPlayerData>();
    const int formerProgress = playerData ? playerData->GetDailyTrainingProgress() : 0;
    const int opponentTrophies = settings->battleDefinition.battlers.at(static_cast<std::size_t>(1 - player)).trophies;
    Platform::Log::Info(Platform::Format(
        "Sending battle finished result: ResultType={0}, OpponentTrophies={1}, DailyTrainingProgress={2}",
        k_resultNames[static_cast<int>(result.resultType)], opponentTrophies, result.dailyTrainingProgress));
    const BattleFinishedResult answer = co_await container.Resolve<IZUBGameApi>()->BattleFinished(
        result.resultType, opponentTrophies, result.dailyTrainingProgress);
    if (!answer.modifyUserTrophiesResult)
        throw std::runtime_error("The backend didn't say what the battle did to the trophies.");

    const int trophies = answer.modifyUserTrophiesResult->trophiesChange;
    const std::vector<Reward> rewards = answer.ToRewards();
    score->SetTrophiesDeltaAndRewards(trophies, rewards);
    if (const auto pending = container.TryResolve<IPendingAnimationModel>())
        pending->SetPendingTokens(answer.dailyTrainingProgress - formerProgress);
    WriteEvent(
        container, "received_battle_rewards",
        {{"type", BattleType()}, {"trophies_delta", trophies}, {"rewards", ToText(rewards)}});
}

Task<> FriendlyFinishBattleNode::ShowResult(Scope& container)
{
    container.Resolve<IFriendlyMatchModel>()->AddResult(ShowPlainResult(container));
    return {};
}

Task<> EmptyFinishBattleNode::ShowResult(Scope& container)
{
    ShowPlainResult(container);
    return {};
}

void BattleTutorialCompleteNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<BattleTutorialCompleteScreen>();
}

Task<NavigationCommand>
BattleTutorialCompleteNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    WriteEvent(container, "finish_battle", {{"type", _battleType}});
    co_await WaitForSimpleMessage<AcceptMessage>(*container.Resolve<IMessageBusSubscriber>(), std::move(cancellation));
    co_return nextCommandFactory();
}

} // namespace ZUB
