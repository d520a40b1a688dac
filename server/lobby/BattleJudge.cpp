#include "server/lobby/BattleJudge.h"

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BasicStateSetSimulationData.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/content/CardSimulationData.h"
#include "battle/runtime/BattleTokens.h"
#include "server/relay/RelayedBattle.h"
#include "simulation/BattleModel.h"
#include "simulation/GameInputActions.h"
#include "simulation/IBattleInputs.h"

#include <limits>

namespace ZUB
{
namespace
{

class RelayedInputs final : public IBattleInputs
{
public:
    explicit RelayedInputs(const RelayedBattle& battle) : _inputs(battle.inputs) {}

    int GetInput(int frame, int player) const override
    {
        const auto& inputs = _inputs.at(static_cast<std::size_t>(player));
        return frame < std::ssize(inputs) ? inputs[static_cast<std::size_t>(frame)]
                                          : static_cast<int>(GameInputActions::Idle);
    }
    int GetFirstUnconfirmedIndex() const override { return std::numeric_limits<int>::max(); }

private:
    const std::array<std::vector<std::uint8_t>, 2>& _inputs;
};

BattleOutcome OutcomeFor(int player, const GameResult& result, const BattleSettings& settings)
{
    using enum BattleResult::ResultTypes;
    return {
        .result = result.winnerId == -1       ? Draw
                  : result.winnerId == player ? Victory
                                              : Defeat,
        .tokens = CountBattleTokens(settings, result.GetScoreData(player), player)};
}

} // namespace

BattleVerdict BattleJudge::Judge(const RelayedBattle& battle)
{
    const BattleSettings settings = ToBattleSettings(battle.settings);
    AssetsDatabase assets;
    for (const BattlerDefinition& battler : settings.battleDefinition.battlers)
    {
        assets.Add(_content.Get(battler.basicStateSet));
        for (const BattlerCard& card : battler.deck)
            if (_content.Has(card.cardId))
                assets.Add(_content.Get(card.cardId));
    }

    BattleModel model(
        std::make_shared<const BattleSimulationDatabases>(
            BattleSimulationDatabasesCreator().Create(settings.battleDefinition, assets)),
        settings.battleInitialSettings, std::make_shared<RelayedInputs>(battle));
    const CoreState& state = model.BattleState().coreState;
    while (state.globalBattleState.tickType != TickType::OutroIdle)
        model.Tick(false);
    return {
        .endTick = state.globalBattleState.globalTick,
        .outcomes = {OutcomeFor(0, state.gameResult, settings), OutcomeFor(1, state.gameResult, settings)}};
}

} // namespace ZUB
