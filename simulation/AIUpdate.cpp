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

constexpr int k_limit = 150;
constexpr int k_superLimit = 180;
constexpr int k_projectileTime = 30; // projectiles get this long to arrive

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
        const CardData& card = cards.Item(instance.CardId);
        add(static_cast<AIAction>(static_cast<int>(first) + slot), {(card.*action).StateId, instance.Level}, card.Cost);
    };
    const auto isValid = [&](GameInputActions code, int next = 0) {
        return input.ValidInput.Has(static_cast<int>(code) + next);
    };

    if (input.ValidInput.IsEmpty())
        return;
    add(AIAction::Idle, isValid(GameInputActions::Idle) ? data.IdleAction : ActionData{});
    if (isValid(GameInputActions::Guard))
        add(AIAction::Guard, data.GuardAction);
    if (isValid(GameInputActions::DodgeLeft))
        add(AIAction::DodgeLeft, data.DodgeActions[DodgeTier(core)].DodgeLeftAction);
    if (isValid(GameInputActions::DodgeRight))
        add(AIAction::DodgeRight, data.DodgeActions[DodgeTier(core)].DodgeRightAction);
    if (isValid(GameInputActions::Backdash))
        add(AIAction::Backdash, data.BackdashAction);
    if (isValid(GameInputActions::HomingDash))
        add(AIAction::HomingDash, data.HomingDashAction);
    if (isValid(GameInputActions::Normal))
        add(AIAction::Normal, data.MainComboActions[NextComboStep(data, input)]);

    for (int slot = 0; slot < BattleConstants::HandSize; ++slot)
        if (isValid(GameInputActions::Card0, slot))
            addCard(AIAction::Special0, slot, &CardData::SpecialAction);
    for (int slot = 0; slot < BattleConstants::HandSize; ++slot)
        for (int second = 0; second < BattleConstants::HandSize - 1; ++second)
            if (isValid(GameInputActions::Super01, 3 * slot + second))
            {
                addCard(AIAction::Super0, slot, &CardData::ActivationAction);
                break;
            }
}

} // namespace

void AIUpdate::CreateRequests(
    const BattleState& battle, const BattleSimulationDatabases& databases, std::vector<PredictionRequest>& requests)
{
    for (int id = 0; id < databases.BattlerCount(); ++id)
        CreateRequestsOf(
            id, battle.CoreState.Battlers[id], battle.InputState.Battlers[id], databases.BattlerDatabase->Item(id),
            databases.CardDatabase, requests);
}

PredictionResult
AIUpdate::Predict(const CoreState& now, const BattleSimulationDatabases& databases, const PredictionRequest& request)
{
    const ExactFloatingPoint exact;
    thread_local struct
    {
        CoreState core;
        TempState temp;
    } kept; // so that its lists needn't grow anew
    CoreState& core = kept.core;
    TempState& temp = kept.temp;

    core = now;
    BattlerCoreState& self = core.Battlers[request.BattlerId];
    BattlerCoreState& target = core.Battlers[1 - request.BattlerId];
    if (request.Action.StateId >= 0)
        EnterState(self, request.Action.StateId, request.Action.Level);
    self.Stamina.Value -= request.StaminaCost * BattleConstants::TicksPerStamina;

    PredictionResult result;
    Counters selfCounters;
    Counters targetCounters;
    const auto count = [&](const BattlerCoreState& battler, Counters& counters) {
        const StateKeyframe& keyframe = CurrentKeyframe(databases.StateDatabase, battler);
        const bool isIdle = IsInNeutral(battler, keyframe);
        counters.canAct.Update(CanAct(battler, keyframe));
        counters.isIdle.Update(isIdle);
        return isIdle;
    };

    const int limit = request.AIAction >= AIAction::Super0 ? k_superLimit : k_limit;
    for (result.Ticks = 1; result.Ticks <= limit; ++result.Ticks)
    {
        temp.Clear();
        CoreUpdate::Update(core, databases, temp);
        if (core.GameResult.GameEndReason != GameEndReason::None)
        {
            for (Counters* counters : {&selfCounters, &targetCounters})
                counters->canAct.atEnd = counters->isIdle.atEnd = 0;
            break;
        }
        if (!temp.SuperStartRequests.empty())
        {
            if (temp.SuperStartRequests.size() == 1)
                result.SuperTriggered = temp.SuperStartRequests[0] == request.BattlerId ? 1 : -1;
            break;
        }
        if (core.GlobalBattleState.GetNextUpdateTickType() != TickType::Normal)
            continue;

        const bool isSelfIdle = count(self, selfCounters);
        const bool isTargetIdle = count(target, targetCounters);
        if (isSelfIdle && isTargetIdle && (result.Ticks >= k_projectileTime || core.Projectiles.empty()))
            break;
    }

    const BattlerCoreState& selfBefore = now.Battlers[request.BattlerId];
    const BattlerCoreState& targetBefore = now.Battlers[1 - request.BattlerId];
    result.SelfStaminaTicksSpent = selfBefore.Stamina.Value - self.Stamina.Value;
    result.TargetStaminaTicksSpent = targetBefore.Stamina.Value - target.Stamina.Value;
    result.SelfHealthLost = selfBefore.Health.Value - self.Health.Value;
    result.TargetHealthLost = targetBefore.Health.Value - target.Health.Value;
    result.SelfCanActTicks = selfCounters.canAct.total;
    result.SelfCanActTicksAtEnd = selfCounters.canAct.atEnd;
    result.SelfIsIdleTicks = selfCounters.isIdle.total;
    result.SelfIsIdleTicksAtEnd = selfCounters.isIdle.atEnd;
    result.TargetCanActTicks = targetCounters.canAct.total;
    result.TargetCanActTicksAtEnd = targetCounters.canAct.atEnd;
    result.TargetIsIdleTicks = targetCounters.isIdle.total;
    result.TargetIsIdleTicksAtEnd = targetCounters.isIdle.atEnd;
    return result;
}

} // namespace ZUB
