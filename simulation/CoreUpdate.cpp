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

// The systems that a tick runs. The battle's phase decides which of them run, and in which order.
class Systems
{
public:
    Systems(CoreState& core, const BattleSimulationDatabases& databases, TempState& temp)
        : _core(core), _databases(databases), _states(databases.stateDatabase), _temp(temp),
          _keyframes{&CurrentKeyframe(_states, core.battlers[0]), &CurrentKeyframe(_states, core.battlers[1])}
    {}

    // Automatic transitions: if the keyframe that a battler reached in the last tick names a next state, the battler
    // enters that state before this tick.
    void EnterNextStates()
    {
        for (int id = 0; id < 2; ++id)
            if (StateUpdate::EnterNextState(_core, _core.battlers[id], *_keyframes[id]))
                _keyframes[id] = &CurrentKeyframe(_states, _core.battlers[id]);
    }

    // Flattened, so that all systems are inlined: each forecast runs this up to 180 times.
    [[gnu::flatten]] void Run()
    {
        switch (_core.globalBattleState.tickType)
        {
        case TickType::Normal:
            ResetInNeutral();
            AdvanceBattlers();
            AdvanceProjectiles();
            Target();
            Move();
            RestrictPositions();
            Recover();
            SpawnProjectiles();
            DetectHits();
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
            break;
        case TickType::Startup:
        case TickType::OutroIdle:
        case TickType::Invalid:
            break;
        }
    }

private:
    void ResetInNeutral()
    {
        for (int id = 0; id < 2; ++id)
        {
            BattlerCoreState& battler = _core.battlers[id];
            if (!IsInNeutral(battler, *_keyframes[id]))
                continue;
            HitCounterReset::UpdateBattler(battler);
            if (_core.globalBattleState.isTrainingMode)
                LifeAndStaminaReset::UpdateBattler(battler);
        }
    }

    void Advance(int id) { _keyframes[id] = &StateUpdate::UpdateBattler(_core.battlers[id], _states); }
    void AdvanceBattlers()
    {
        Advance(0);
        Advance(1);
    }

    void AdvanceProjectiles() { StateUpdate::UpdateAllProjectiles(_core, _databases.projectileStateDatabase); }
    void Recover() { RecoverStaminaAndDodgeCharges::Update(_core, _states); }
    void RestrictPositions() { PositionUpdate::UpdatePositionRestrictions(_core.battlers[0], _core.battlers[1]); }

    void UpdateTargetable(int id) { TargetingUpdate::UpdateBattlerTargetable(_core.battlers[id], *_keyframes[id]); }
    void UpdateTargeter(int id)
    {
        BattlerCoreState& battler = _core.battlers[id];
        TargetingUpdate::UpdateBattlerTargeter(battler, *_keyframes[id], TargetOf(_core, battler));
    }
    void Target()
    {
        UpdateTargetable(0);
        UpdateTargetable(1);
        UpdateTargeter(0);
        UpdateTargeter(1);
    }

    void Move(int id) { PositionUpdate::UpdateBattlerPosition(_core.battlers[id], *_keyframes[id]); }
    void Move()
    {
        Move(0);
        Move(1);
    }

    void SpawnProjectiles()
    {
        BattlerSpawnProjectiles::UpdateBattler(_core, 0, *_keyframes[0]);
        BattlerSpawnProjectiles::UpdateBattler(_core, 1, *_keyframes[1]);
    }

    void DetectHits()
    {
        // Skipped in most ticks, because nothing could hit.
        if (_keyframes[0]->hitDef || _keyframes[1]->hitDef || !_core.projectiles.empty())
            BattlerHitDetection::Update(_core, _keyframes, _databases.projectileStateDatabase, _temp);
    }

    void HandleHits()
    {
        if (!_temp.hits.empty())
            HitHandler::Update(_core, _databases.hitReactionSetDatabase, _temp);
        CheckBattleEnd::Update(_core);
    }

    // The battler whose super runs. Only valid in the phases of a super.
    int SourceId() const { return _core.globalBattleState.superTimeSourceId; }

    void ActivateSuper()
    {
        Advance(SourceId());
        UpdateTargetable(SourceId());
        UpdateTargeter(SourceId());
        Move(SourceId());
    }

    void HoldSuperTarget()
    {
        UpdateTargetable(SourceId());
        UpdateTargeter(SourceId());
        const BattlerCoreState& source = _core.battlers[SourceId()];
        PositionUpdate::UpdateTargetBind(source, *_keyframes[SourceId()], TargetOf(_core, source));
    }

    void HitCinematically() { BattlerCinematicHit::Update(_core, SourceId(), *_keyframes[SourceId()], _temp); }

    CoreState& _core;
    const BattleSimulationDatabases& _databases;
    const StateDatabase& _states;
    TempState& _temp;
    CurrentKeyframes _keyframes;
};

void ChooseNextPhase(CoreState& core, const StateDatabase& states, const TempState& temp)
{
    GlobalBattleState& global = core.globalBattleState;
    const int ticksInPhase = global.globalTick - global.globalStateStartTick;
    const auto goOnAfter = [&](int duration, TickType next) {
        if (ticksInPhase >= duration)
            global.SetNextTickType(next);
    };
    const bool hasEnded = core.gameResult.gameEndReason != GameEndReason::None;

    switch (global.tickType)
    {
    case TickType::Normal:
        if (hasEnded)
            global.SetNextTickType(TickType::KOPause);
        else if (!temp.superStartRequests.empty())
            global.SetNextSuperHitPause(*std::ranges::max_element(temp.superStartRequests));
        break;
    case TickType::SuperHitPause:
        if (ticksInPhase >= k_superPauseDuration)
            global.SetNextSuperTime();
        break;
    case TickType::SuperTime:
    case TickType::SuperActivation: {
        const auto& state = core.battlers[global.superTimeSourceId].state;
        if (hasEnded && global.tickType == TickType::SuperTime)
            global.SetNextTickType(TickType::KOPause);
        else if (state.currentTick > states.Item(state.stateId).superDuration)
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
        goOnAfter(BattleConstants::KOFinishTicks, TickType::Outro);
        break;
    case TickType::Outro:
        goOnAfter(BattleConstants::OutroTicks, TickType::OutroIdle);
        break;
    case TickType::Startup:
    case TickType::OutroIdle:
    case TickType::Invalid:
        break;
    }
}

// Whether the time limit counts down in this phase: in supers it does, but not in the intro or after the end.
bool RunsClock(TickType tickType) { return tickType >= TickType::Normal && tickType <= TickType::SuperTime; }

} // namespace

void CoreUpdate::Update(CoreState& core, const BattleSimulationDatabases& databases, TempState& temp)
{
    GlobalBattleState& global = core.globalBattleState;
    Systems systems(core, databases, temp);
    systems.EnterNextStates();
    global.ApplyNextTickType();
    global.Tick();
    if (RunsClock(global.tickType))
        global.DecreaseTimeLimitTick();

    systems.Run();
    ChooseNextPhase(core, databases.stateDatabase, temp);
}

} // namespace ZUB
