#pragma once

#include "simulation/Flags.h"
#include "simulation/Float2.h"
#include "simulation/HitDefData.h"

#include <optional>
#include <vector>

namespace ZUB
{

enum class ActionType
{
    None = 0,
    Idle = 1,
    Guard = 2,
    Dodge = 4,
    HomingDash = 8,
    Normal = 16,
    NormalFollowUp = 32,
    Special = 64,
    SuperActivation = 128,
    Cinematic = 256, // not an input: a running super can go on to its next card
    All = -1,
};
template <>
inline constexpr bool k_isFlags<ActionType> = true;

enum class Targeting
{
    None = 0,
    EscapeTracking = 1,
    UpdateTracking = 2,
    TurnToTarget = 4,
};
template <>
inline constexpr bool k_isFlags<Targeting> = true;

enum class OffsetReference
{
    Self = 0,
    Target = 1,
};

// An action of a battler: the state to enter, and the level that scales the damage of its hits.
struct ActionData
{
    int stateId = -1;
    int level = 0;
};

struct CancellableInto
{
    ActionType actionType = ActionType::None;
};

struct HitImmunity
{
    bool isImmune = false;
    bool isJuggling = false;
    bool isGuarding = false;
    bool isSuperArmor = false; // takes damage, but neither knockback nor a reaction
};

struct NextStateData
{
    int stateId = -1;              // -1: stays in the current state
    float conditionalDistance = 0; // if above 0, waits until the target is at least this near
};

struct CreateProjectileData
{
    int id = 0; // unique among the projectiles that a state spawns
    int projectileInitialStateId = -1;
    ZUB::OffsetReference offsetReference = ZUB::OffsetReference::Self;
    Float2 offset;    // in the owner's local frame
    Float2 direction; // in the owner's local frame
};

struct BindTargetData
{
    Float2 offset; // in the attacker's local frame
};

// Applies from its tick until the tick of the next keyframe.
struct StateKeyframe
{
    int tick = 0;
    Float2 position; // movement on every unpaused tick, in the battler's local frame
    ZUB::Targeting targeting = ZUB::Targeting::None;
    ZUB::CancellableInto cancellableInto;
    ZUB::HitImmunity hitImmunity;
    NextStateData nextState;
    std::optional<HitDefData> hitDef;
    std::vector<CreateProjectileData> projectiles; // spawned on every unpaused tick
    std::optional<BindTargetData> bindTarget;
};

struct StateData
{
    int superDuration = 0;                // ticks in this state after which a super's phase ends
    int staminaRechargeModifier = 0;      // added to the 1 that stamina.value gains in every unpaused tick
    std::vector<StateKeyframe> keyframes; // in ascending order of ticks; the first is at tick 0
};

struct ProjectileStateKeyframe
{
    int tick = 0;
    Float2 position;
    std::optional<HitDefData> hitDef;
};

struct ProjectileStateData
{
    int duration = 0;
    std::vector<ProjectileStateKeyframe> keyframes;
};

} // namespace ZUB
