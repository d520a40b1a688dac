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
        : _core(core), _databases(databases), _states(databases.StateDatabase), _temp(temp),
          _keyframes{&CurrentKeyframe(_states, core.Battlers[0]), &CurrentKeyframe(_states, core.Battlers[1])}
    {}

    // Automatic transitions: a keyframe that was reached in the last tick hands over before this one.
    void EnterNextStates()
    {
        for (int id = 0; id < 2; ++id)
            if (StateUpdate::EnterNextState(_core, _core.Battlers[id], *_keyframes[id]))
                _keyframes[id] = &CurrentKeyframe(_states, _core.Battlers[id]);
    }

    // Flat, because a forecast runs it hundreds of times.
    [[gnu::flatten]] void Run()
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
            BattlerCoreState& battler = _core.Battlers[id];
            if (!IsInNeutral(battler, *_keyframes[id]))
                continue;
            HitCounterReset::UpdateBattler(battler);
            if (_core.GlobalBattleState.IsTrainingMode)
                LifeAndStaminaReset::UpdateBattler(battler);
        }
    }

    void Advance(int id) { _keyframes[id] = &StateUpdate::UpdateBattler(_core.Battlers[id], _states); }
    void AdvanceBattlers()
    {
        Advance(0);
        Advance(1);
    }

    void AdvanceProjectiles() { StateUpdate::UpdateAllProjectiles(_core, _databases.ProjectileStateDatabase); }
    void Recover() { RecoverStaminaAndDodgeCharges::Update(_core, _states); }
    void RestrictPositions() { PositionUpdate::UpdatePositionRestrictions(_core.Battlers[0], _core.Battlers[1]); }

    void UpdateTargetable(int id) { TargetingUpdate::UpdateBattlerTargetable(_core.Battlers[id], *_keyframes[id]); }
    void UpdateTargeter(int id)
    {
        BattlerCoreState& battler = _core.Battlers[id];
        TargetingUpdate::UpdateBattlerTargeter(battler, *_keyframes[id], TargetOf(_core, battler));
    }
    void Target()
    {
        UpdateTargetable(0);
        UpdateTargetable(1);
        UpdateTargeter(0);
        UpdateTargeter(1);
    }

    void Move(int id) { PositionUpdate::UpdateBattlerPosition(_core.Battlers[id], *_keyframes[id]); }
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
        // Most ticks have nothing that could hit.
        if (_keyframes[0]->HitDef || _keyframes[1]->HitDef || !_core.Projectiles.empty())
            BattlerHitDetection::Update(_core, _keyframes, _databases.ProjectileStateDatabase, _temp);
    }

    void HandleHits()
    {
        if (!_temp.Hits.empty())
            HitHandler::Update(_core, _databases.HitReactionSetDatabase, _temp);
        CheckBattleEnd::Update(_core);
    }

    // Whose super it is. In the phases of supers there is always one.
    int SourceId() const { return _core.GlobalBattleState.SuperTimeSourceId; }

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
        const BattlerCoreState& source = _core.Battlers[SourceId()];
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
    Systems systems(core, databases, temp);
    systems.EnterNextStates();
    global.ApplyNextTickType();
    global.Tick();
    if (RunsClock(global.TickType))
        global.DecreaseTimeLimitTick();

    systems.Run();
    ChooseNextPhase(core, databases.StateDatabase, temp);
}

} // namespace ZUB
