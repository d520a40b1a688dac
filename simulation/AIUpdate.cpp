#include "simulation/AIUpdate.h"

#include "simulation/ActionStart.h"
#include "simulation/BattlerRecovery.h"
#include "simulation/CoreUpdate.h"
#include "simulation/ExactFloatingPoint.h"
#include "simulation/GameInputActions.h"

namespace ZUB
{
namespace
{

constexpr int k_lookAheadTicks = 150;
constexpr int k_superLookAheadTicks = 180;
constexpr int k_projectileTime = 30; // minimum length of a forecast while projectiles are in flight, in ticks

struct Counter
{
    int total = 0;
    int atEnd = 0;

    void Update(bool value)
    {
        total += value;
        atEnd = value ? atEnd + 1 : 0;
    }
};

struct Counters
{
    Counter canAct;
    Counter isIdle;
};

void CreateRequestsOf(
    int battlerId, const BattlerCoreState& core, const BattlerInputState& input, const BattlerData& data,
    const CardDatabase& cards, std::vector<PredictionRequest>& requests)
{
    const auto add = [&](AIAction aiAction, const ActionData& action, int cost = 0) {
        requests.push_back({battlerId, aiAction, action, cost});
    };
    const auto addCard = [&](AIAction first, int slot, CardActionData CardData::* action) {
        const CardInstanceData instance = GetCardInstance(data, input, slot);
        const CardData& card = cards.Item(instance.cardId);
        add(static_cast<AIAction>(static_cast<int>(first) + slot), {(card.*action).stateId, instance.level}, card.cost);
    };
    const auto isValid = [&](GameInputActions code, int next = 0) {
        return input.validInput.Has(static_cast<int>(code) + next);
    };

    if (input.validInput.IsEmpty())
        return;
    add(AIAction::Idle, isValid(GameInputActions::Idle) ? data.idleAction : ActionData{});
    if (isValid(GameInputActions::Guard))
        add(AIAction::Guard, data.guardAction);
    if (isValid(GameInputActions::DodgeLeft))
        add(AIAction::DodgeLeft, data.dodgeActions[DodgeTier(core)].dodgeLeftAction);
    if (isValid(GameInputActions::DodgeRight))
        add(AIAction::DodgeRight, data.dodgeActions[DodgeTier(core)].dodgeRightAction);
    if (isValid(GameInputActions::Backdash))
        add(AIAction::Backdash, data.backdashAction);
    if (isValid(GameInputActions::HomingDash))
        add(AIAction::HomingDash, data.homingDashAction);
    if (isValid(GameInputActions::Normal))
        add(AIAction::Normal, data.mainComboActions[NextComboStep(data, input)]);

    for (int slot = 0; slot < BattleConstants::HandSize; ++slot)
        if (isValid(GameInputActions::Card0, slot))
            addCard(AIAction::Special0, slot, &CardData::specialAction);
    for (int slot = 0; slot < BattleConstants::HandSize; ++slot)
        for (int second = 0; second < BattleConstants::HandSize - 1; ++second)
            if (isValid(GameInputActions::Super01, 3 * slot + second))
            {
                addCard(AIAction::Super0, slot, &CardData::activationAction);
                break;
            }
}

} // namespace

void AIUpdate::CreateRequests(
    const BattleState& battle, const BattleSimulationDatabases& databases, std::vector<PredictionRequest>& requests)
{
    for (int id = 0; id < databases.BattlerCount(); ++id)
        CreateRequestsOf(
            id, battle.coreState.battlers[id], battle.inputState.battlers[id], databases.battlerDatabase->Item(id),
            databases.cardDatabase, requests);
}

PredictionResult
AIUpdate::Predict(const CoreState& now, const BattleSimulationDatabases& databases, const PredictionRequest& request)
{
    const ExactFloatingPoint exact;
    thread_local struct
    {
        CoreState core;
        TempState temp;
    } kept; // reused, to avoid allocations
    CoreState& core = kept.core;
    TempState& temp = kept.temp;

    core = now;
    BattlerCoreState& self = core.battlers[request.battlerId];
    BattlerCoreState& target = core.battlers[1 - request.battlerId];
    if (request.action.stateId >= 0)
        EnterState(self, request.action.stateId, request.action.level);
    self.stamina.value -= request.staminaCost * BattleConstants::TicksPerStamina;

    PredictionResult result;
    Counters selfCounters;
    Counters targetCounters;
    const auto count = [&](const BattlerCoreState& battler, Counters& counters) {
        const StateKeyframe& keyframe = CurrentKeyframe(databases.stateDatabase, battler);
        const bool isIdle = IsInNeutral(battler, keyframe);
        counters.canAct.Update(CanAct(battler, keyframe));
        counters.isIdle.Update(isIdle);
        return isIdle;
    };

    const int limit = request.aiAction >= AIAction::Super0 ? k_superLookAheadTicks : k_lookAheadTicks;
    for (result.ticks = 1; result.ticks <= limit; ++result.ticks)
    {
        temp.Clear();
        CoreUpdate::Update(core, databases, temp);
        if (core.gameResult.gameEndReason != GameEndReason::None)
        {
            for (Counters* counters : {&selfCounters, &targetCounters})
                counters->canAct.atEnd = counters->isIdle.atEnd = 0;
            break;
        }
        if (!temp.superStartRequests.empty())
        {
            if (temp.superStartRequests.size() == 1)
                result.superTriggered = temp.superStartRequests[0] == request.battlerId ? 1 : -1;
            break;
        }
        if (core.globalBattleState.GetNextUpdateTickType() != TickType::Normal)
            continue;

        const bool isSelfIdle = count(self, selfCounters);
        const bool isTargetIdle = count(target, targetCounters);
        if (isSelfIdle && isTargetIdle && (result.ticks >= k_projectileTime || core.projectiles.empty()))
            break;
    }

    const BattlerCoreState& selfBefore = now.battlers[request.battlerId];
    const BattlerCoreState& targetBefore = now.battlers[1 - request.battlerId];
    result.selfStaminaTicksSpent = selfBefore.stamina.value - self.stamina.value;
    result.targetStaminaTicksSpent = targetBefore.stamina.value - target.stamina.value;
    result.selfHealthLost = selfBefore.health.value - self.health.value;
    result.targetHealthLost = targetBefore.health.value - target.health.value;
    result.selfCanActTicks = selfCounters.canAct.total;
    result.selfCanActTicksAtEnd = selfCounters.canAct.atEnd;
    result.selfIsIdleTicks = selfCounters.isIdle.total;
    result.selfIsIdleTicksAtEnd = selfCounters.isIdle.atEnd;
    result.targetCanActTicks = targetCounters.canAct.total;
    result.targetCanActTicksAtEnd = targetCounters.canAct.atEnd;
    result.targetIsIdleTicks = targetCounters.isIdle.total;
    result.targetIsIdleTicksAtEnd = targetCounters.isIdle.atEnd;
    return result;
}

} // namespace ZUB
