#include "battle/runtime/ScoreAIUpdater.h"

#include "battle/runtime/CircularPlayerInputs.h"
#include "platform/base/Random.h"
#include "simulation/BattleModel.h"
#include "simulation/Float2Extensions.h"
#include "simulation/GameInputActions.h"

#include <algorithm>
#include <array>
#include <cstdlib>

namespace ZUB
{
namespace
{

constexpr int k_minAggressiveness = 1;
constexpr int k_maxAggressiveness = 10000;
constexpr float k_closeDistance = 2;
constexpr float k_farDistance = 5;

constexpr int k_idle = static_cast<int>(GameInputActions::Idle);

// Counts the ticks in which the target can act, plus those in which it is idle. Such ticks at the forecast's end only
// count if there are no others, because the exchange of blows is over by then.
int TargetFreeTicks(const PredictionResult& result)
{
    const auto before = [](int ticks, int ticksAtEnd) { return ticks > ticksAtEnd ? ticks - ticksAtEnd : ticks; };
    return before(result.targetCanActTicks, result.targetCanActTicksAtEnd) +
           before(result.targetIsIdleTicks, result.targetIsIdleTicksAtEnd);
}

int Score(const PredictionResult& result)
{
    const int selfAhead = result.selfCanActTicksAtEnd + result.selfIsIdleTicksAtEnd - result.targetCanActTicksAtEnd -
                          result.targetIsIdleTicksAtEnd;
    return selfAhead * 10 + result.superTriggered * 400 + result.targetHealthLost - result.selfHealthLost;
}

// The value of an action. The more aggressive the AI is, and the farther away the opponent, the more it values rewards
// and the less it fears risks.
float Value(const PredictionResult& result, float aggressiveness, float distanceFactor)
{
    const auto freeTicks = static_cast<float>(TargetFreeTicks(result));
    const float confidence = std::clamp((aggressiveness - freeTicks) / aggressiveness, 0.0f, 1.0f);
    const float weight = confidence + distanceFactor * (1 - confidence);
    const int score = Score(result);
    const int staminaGained = result.targetStaminaTicksSpent - result.selfStaminaTicksSpent;
    return static_cast<float>(std::abs(score)) * weight + static_cast<float>(std::min(score, 0)) +
           static_cast<float>(staminaGained);
}

} // namespace

ScoreAIUpdater::ScoreAIUpdater(
    CircularBattleInputs& battleInputs, int aiPlayerIndex, AIStrength strength, Platform::Random& random)
    : _battleInputs(battleInputs), _aiPlayerIndex(aiPlayerIndex), _strength(strength), _random(random)
{
    _battleInputs.GetPlayerInputs(_aiPlayerIndex)->SetInput(0, k_idle);
}

void ScoreAIUpdater::Update(const BattleModel& battleModel)
{
    const int tick = battleModel.BattleState().coreState.globalBattleState.globalTick;
    _battleInputs.GetPlayerInputs(_aiPlayerIndex)->SetInput(tick, Decide(battleModel));
}

int ScoreAIUpdater::Decide(const BattleModel& battleModel)
{
    const TempState& forecasts = battleModel.TempState();
    if (forecasts.predictionRequests.empty() || _random.Range(0, _strength.ticksPerInput) != 0)
    {
        IncreaseAggressiveness();
        return k_idle;
    }

    const auto& battlers = battleModel.BattleState().coreState.battlers;
    const int health = battlers[static_cast<std::size_t>(_aiPlayerIndex)].health.value;
    if (_previousHealth > health)
        _aggressiveness = k_minAggressiveness;
    _previousHealth = health;

    int input = ChooseAction(forecasts, Length(battlers[0].position.value - battlers[1].position.value));
    if (input >= static_cast<int>(AIAction::Super0))
        input = ChooseSuper(battleModel, input);
    if (input <= static_cast<int>(GameInputActions::HomingDash))
        IncreaseAggressiveness();
    else
        _aggressiveness = std::max(_aggressiveness / 4, k_minAggressiveness);
    return input;
}

int ScoreAIUpdater::ChooseAction(const TempState& forecasts, float distance) const
{
    const float aggressiveness = static_cast<float>(_aggressiveness) / 10;
    const float distanceFactor =
        std::clamp((distance - k_closeDistance) / (k_farDistance - k_closeDistance), 0.0f, 1.0f);
    float best = 0;
    int chosen = k_idle;
    for (std::size_t i = 0; i < forecasts.predictionRequests.size(); i++)
    {
        const PredictionRequest& request = forecasts.predictionRequests[i];
        const int action = static_cast<int>(request.aiAction);
        if (request.battlerId != _aiPlayerIndex || action > _strength.maxInput)
            continue;
        const float value = Value(forecasts.predictionResults[i], aggressiveness, distanceFactor);
        if (value > best)
        {
            best = value;
            chosen = action;
        }
    }
    return chosen;
}

// A forecast of a super only names the first card, so this chooses a random second card that fits.
int ScoreAIUpdater::ChooseSuper(const BattleModel& battleModel, int action)
{
    const auto& input = battleModel.BattleState().inputState.battlers[static_cast<std::size_t>(_aiPlayerIndex)];
    const int firstSlot = action - static_cast<int>(AIAction::Super0);
    std::array<int, 3> codes{};
    int count = 0;
    for (int i = 0; i < 3; i++)
        if (const int code = static_cast<int>(GameInputActions::Super01) + 3 * firstSlot + i;
            input.validInput.Has(code))
            codes[static_cast<std::size_t>(count++)] = code;
    return count == 0 ? k_idle : codes[static_cast<std::size_t>(_random.Range(0, count))];
}

void ScoreAIUpdater::IncreaseAggressiveness()
{
    _aggressiveness = std::min(_aggressiveness + (_aggressiveness + 9) / 10, k_maxAggressiveness);
}

} // namespace ZUB
