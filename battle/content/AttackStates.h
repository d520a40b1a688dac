#pragma once

#include "battle/content/OffsetKeyframes.h"
#include "battle/content/Spawner.h"
#include "battle/content/Strike.h"

namespace ZUB
{

// The base of all attacks outside of supers.
class AttackState : public State
{
public:
    int duration = 60;
    int cancellableFromTick = 40; // from then on, follow-ups can cancel the attack; from `duration` on, any action can
    std::vector<OffsetKeyframe> offsetKeyframes;

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;

protected:
    AttackState(ActionType follows, Targeting targeting) : _follows(follows), _targeting(targeting) {}

private:
    ActionType _follows;
    Targeting _targeting;
};

// A step of the normal combo.
struct BaseNormalState : AttackState
{
    BaseNormalState()
        : AttackState(
              ActionType::NormalFollowUp | ActionType::Special | ActionType::SuperActivation, Targeting::TurnToTarget)
    {}
};

struct NormalStrikeState : StateWith<BaseNormalState, Strike<NormalHitDefData>>
{};

struct NormalSpawnerState : StateWith<BaseNormalState, Spawner<NormalProjectileState>>
{};

// The attack of a card that is played alone, not in a super.
struct BaseSpecialState : AttackState
{
    BaseSpecialState() : AttackState(ActionType::SuperActivation, Targeting::TurnToTarget) {}
};

struct SpecialStrikeState : StateWith<BaseSpecialState, Strike<NormalHitDefData>>
{
    int superArmorUntilTick = 0; // 0 for no super armour
    bool isGuarding = false;     // also blocks hits as long as the armour lasts

    StateTracks GenerateTracks(const IAssetIdToSimulationIdMapper& ids) const override;
    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

struct SpecialSpawnerState : StateWith<BaseSpecialState, FanSpawner<NormalProjectileState>>
{};

// The strike at the end of a dash. The attacker doesn't turn any more, and can begin the normal combo afterwards.
struct BaseDashState : AttackState
{
    BaseDashState()
        : AttackState(ActionType::Normal | ActionType::Special | ActionType::SuperActivation, Targeting::None)
    {}
};

struct DashStrikeState : StateWith<BaseDashState, Strike<NormalHitDefData>>
{};

} // namespace ZUB
