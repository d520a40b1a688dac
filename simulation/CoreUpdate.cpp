#include "simulation/CoreUpdate.h"

#include "simulation/BattlerRecovery.h"
#include "simulation/BattlerSpawnProjectiles.h"
#include "simulation/HitDetection.h"
#include "simulation/HitHandler.h"
#include "simulation/PositionUpdate.h"
#include "simulation/StateUpdate.h"
#include "simulation/TargetingUpdate.h"

#include <algorithm>

namespace ZUB
{
namespace
{

constexpr int k_superPauseDuration = 30;
constexpr int k_introDuration = 180;
constexpr int k_koPauseDuration = 60;
constexpr int k_koFinishDuration = 120;
constexpr int k_outroDuration = 30;

// The systems of a tick, which its phase puts in order.
class Systems
{
public:
    Systems(CoreState& core, const BattleSimulationDatabases& databases, TempState& temp)
        : _core(core), _databases(databases), _states(databases.StateDatabase), _temp(temp)
    {}

    void Run()
    {
        switch (_core.GlobalBattleState.TickType)
        {
        case TickType::Normal:
            ResetInNeutral();
            AdvanceBattlers();
            AdvanceProjectiles();
            Target();
            Move();
            RestrictPositions();
            MoveProjectiles();
            Recover();
            SpawnProjectiles();
            BattlerHitDetection::Update(_core, _databases, _temp);
            HandleHits();
            break;
        case TickType::SuperActivation:
            ActivateSuper();
            RestrictPositions();
            Recover();
            break;
        case TickType::SuperHitPause:
        case TickType::KOPause:
            StateUpdate::PauseAll(_core);
            break;
        case TickType::SuperTime:
            AdvanceBattlers();
            HoldSuperTarget();
            Move();
            Recover();
            HitCinematically();
            HandleHits();
            break;
        case TickType::Intro:
            AdvanceBattlers();
            Target();
            Move();
            RestrictPositions();
            break;
        case TickType::KOFinish:
        case TickType::Outro:
            AdvanceBattlers();
            AdvanceProjectiles();
            Target();
            Move();
            RestrictPositions();
            MoveProjectiles();
            break;
        case TickType::Startup:
        case TickType::OutroIdle:
        case TickType::Invalid:
            break;
        }
    }

private:
    const StateKeyframe& Keyframe(const BattlerCoreState& battler) const { return CurrentKeyframe(_states, battler); }

    void ResetInNeutral()
    {
        for (BattlerCoreState& battler : _core.Battlers)
        {
            if (!IsInNeutral(battler, Keyframe(battler)))
                continue;
            HitCounterReset::UpdateBattler(battler);
            if (_core.GlobalBattleState.IsTrainingMode)
                LifeAndStaminaReset::UpdateBattler(battler);
        }
    }

    void AdvanceBattlers()
    {
        for (BattlerCoreState& battler : _core.Battlers)
            StateUpdate::UpdateBattler(battler, _states);
    }

    void AdvanceProjectiles() { StateUpdate::UpdateAllProjectiles(_core, _databases.ProjectileStateDatabase); }
    void MoveProjectiles() { PositionUpdate::UpdateProjectiles(_core, _databases.ProjectileStateDatabase); }
    void Recover() { RecoverStaminaAndDodgeCharges::Update(_core, _states); }
    void RestrictPositions() { PositionUpdate::UpdatePositionRestrictions(_core.Battlers[0], _core.Battlers[1]); }

    void Target()
    {
        for (BattlerCoreState& battler : _core.Battlers)
            TargetingUpdate::UpdateBattlerTargetable(battler, Keyframe(battler));
        for (BattlerCoreState& battler : _core.Battlers)
            TargetingUpdate::UpdateBattlerTargeter(battler, Keyframe(battler), TargetOf(_core, battler));
    }

    void Move()
    {
        for (BattlerCoreState& battler : _core.Battlers)
            PositionUpdate::UpdateBattlerPosition(battler, Keyframe(battler));
    }

    void SpawnProjectiles()
    {
        for (int id = 0; id < 2; ++id)
            BattlerSpawnProjectiles::UpdateBattler(_core, id, Keyframe(_core.Battlers[id]));
    }

    void HandleHits()
    {
        if (!_temp.Hits.empty())
            HitHandler::Update(_core, _databases.HitReactionSetDatabase, _temp);
        CheckBattleEnd::Update(_core);
    }

    // Whoever's super it is. In the phases of supers there is always one.
    int SourceId() const { return _core.GlobalBattleState.SuperTimeSourceId; }
    BattlerCoreState& Source() { return _core.Battlers[SourceId()]; }

    void TargetFromSource()
    {
        BattlerCoreState& source = Source();
        TargetingUpdate::UpdateBattlerTargetable(source, Keyframe(source));
        TargetingUpdate::UpdateBattlerTargeter(source, Keyframe(source), TargetOf(_core, source));
    }

    void ActivateSuper()
    {
        StateUpdate::UpdateBattler(Source(), _states);
        TargetFromSource();
        PositionUpdate::UpdateBattlerPosition(Source(), Keyframe(Source()));
    }

    void HoldSuperTarget()
    {
        TargetFromSource();
        PositionUpdate::UpdateTargetBind(Source(), Keyframe(Source()), TargetOf(_core, Source()));
    }

    void HitCinematically() { BattlerCinematicHit::Update(_core, SourceId(), Keyframe(Source()), _temp); }

    CoreState& _core;
    const BattleSimulationDatabases& _databases;
    const StateDatabase& _states;
    TempState& _temp;
};

void ChooseNextPhase(CoreState& core, const StateDatabase& states, const TempState& temp)
{
    GlobalBattleState& global = core.GlobalBattleState;
    const int ticksInPhase = global.GlobalTick - global.GlobalStateStartTick;
    const auto goOnAfter = [&](int duration, TickType next) {
        if (ticksInPhase >= duration)
            global.SetNextTickType(next);
    };
    const bool hasEnded = core.GameResult.GameEndReason != GameEndReason::None;

    switch (global.TickType)
    {
    case TickType::Normal:
        if (hasEnded)
            global.SetNextTickType(TickType::KOPause);
        else if (!temp.SuperStartRequests.empty())
            global.SetNextSuperHitPause(*std::ranges::max_element(temp.SuperStartRequests));
        break;
    case TickType::SuperHitPause:
        if (ticksInPhase >= k_superPauseDuration)
            global.SetNextSuperTime();
        break;
    case TickType::SuperTime:
    case TickType::SuperActivation: {
        const auto& state = core.Battlers[global.SuperTimeSourceId].State;
        if (hasEnded && global.TickType == TickType::SuperTime)
            global.SetNextTickType(TickType::KOPause);
        else if (state.CurrentTick > states.Item(state.StateId).SuperDuration)
            global.SetNextTickType(TickType::Normal);
        break;
    }
    case TickType::Intro:
        goOnAfter(k_introDuration, TickType::Normal);
        break;
    case TickType::KOPause:
        goOnAfter(k_koPauseDuration, TickType::KOFinish);
        break;
    case TickType::KOFinish:
        goOnAfter(k_koFinishDuration, TickType::Outro);
        break;
    case TickType::Outro:
        goOnAfter(k_outroDuration, TickType::OutroIdle);
        break;
    case TickType::Startup:
    case TickType::OutroIdle:
    case TickType::Invalid:
        break;
    }
}

// The clock runs through supers, but neither through the intro nor after the end.
bool RunsClock(TickType tickType) { return tickType >= TickType::Normal && tickType <= TickType::SuperTime; }

} // namespace

void CoreUpdate::Update(CoreState& core, const BattleSimulationDatabases& databases, TempState& temp)
{
    GlobalBattleState& global = core.GlobalBattleState;
    StateUpdate::EnterNextStates(core, databases.StateDatabase);
    global.ApplyNextTickType();
    global.Tick();
    if (RunsClock(global.TickType))
        global.DecreaseTimeLimitTick();

    Systems(core, databases, temp).Run();
    ChooseNextPhase(core, databases.StateDatabase, temp);
}

} // namespace ZUB
