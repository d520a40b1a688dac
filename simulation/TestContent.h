#pragma once

#include "simulation/BattleConstants.h"
#include "simulation/BattleSimulationDatabases.h"
#include "simulation/GameInputActions.h"
#include "simulation/IBattleInitialSettings.h"
#include "simulation/IBattleInputs.h"
#include "simulation/Trigonometry.h"

#include <array>
#include <memory>

// A small set of battle data with at least one of everything, for tests and benchmarks. Recorded hashes depend on it,
// so additions must not change them.
namespace ZUB::TestContent
{

enum StateIds
{
    Idle,
    Intro,
    Guard,
    DodgeLeft, // one state for each of the three staling tiers
    DodgeRight = DodgeLeft + 3,
    Backdash = DodgeRight + 3,
    HomingDash,
    DashStrike,
    Combo, // one state for each of the three hits
    Special = Combo + 3,
    SpecialSpawner,
    Activation,
    ActivationSpawner,
    Starter,
    PreLinker,
    Linker,
    PreFinisher,
    Finisher,
    HitFront,
    HitBack,
    Blocked,
    KnockedDown,
    KnockedOut,
    CinematicStun,
    StateCount,
};

enum ProjectileStateIds
{
    Bolt,
    TriggerOrb,
    ProjectileStateCount,
};

enum HitReactionSetIds
{
    ReactToHit,
    ReactToBlock,
    ReactToKO,
    ReactToCinematic,
    ReactToKnockdown,
    HitReactionSetCount,
};

inline HitDefData CreateHit(int damage, int priority, float reach, int reaction = ReactToHit)
{
    const KnockbackData push{KnockbackData::Type::Parallel, {0, 1.5f}};
    HitDefData hit;
    hit.hitBox = HitBox({0, 0.25f}, 60, 0, reach);
    hit.hitBoxEffect.effectOnHit = {false, true, priority, damage, 8, 24, push, 1, reaction};
    hit.hitBoxEffect.effectOnJuggle = {false, true, priority, damage / 2, 6, 30, push, 2, ReactToKnockdown};
    hit.hitBoxEffect.effectOnBlock = {false, false, priority, damage / 10, 4, 10, {}, 3, ReactToBlock};
    hit.hitBoxEffect.overrideOnKo = {{KnockbackData::Type::Parallel, {0, 4}}, ReactToKO};
    return hit;
}

// The hit that starts a super's cinematic, unless it is blocked.
inline HitDefData CreateTrigger(float reach)
{
    HitDefData hit = CreateHit(0, 100, reach, ReactToCinematic);
    hit.hitBoxEffect.effectOnHit.isCinematicSequenceStarter = true;
    hit.hitBoxEffect.effectOnJuggle = hit.hitBoxEffect.effectOnHit;
    hit.hitBoxEffect.effectOnBlock.priority = 0;
    hit.hitBoxEffect.effectOnBlock.damage = 20;
    return hit;
}

inline HitDefData CreateCinematicHit(int damage, KnockbackData::Type knockback)
{
    HitDefData hit = CreateHit(damage, 1, 0, ReactToCinematic);
    hit.hitBoxEffect.effectOnHit.knockback = {knockback, {0, 0.5f}};
    return hit;
}

// A state that moves, hits once at `hitTick`, and can be cancelled into any action from tick `end` on.
inline StateData CreateStrike(int hitTick, int end, ActionType cancellableInto, Float2 movement, const HitDefData& hit)
{
    return {
        .keyframes = {
            {.tick = 0, .position = movement, .targeting = Targeting::UpdateTracking | Targeting::TurnToTarget},
            {.tick = hitTick, .position = movement, .hitDef = hit},
            {.tick = hitTick + 1},
            {.tick = (hitTick + end) / 2, .cancellableInto = {cancellableInto}},
            {.tick = end, .cancellableInto = {ActionType::All}, .nextState = {Idle}},
        }};
}

inline StateData CreateSpawner(int tick, int end, int projectileStateId, int superDuration, std::vector<float> angles)
{
    std::vector<CreateProjectileData> projectiles;
    for (const float angle : angles)
        projectiles.push_back(
            {.id = static_cast<int>(projectiles.size()),
             .projectileInitialStateId = projectileStateId,
             .offset = {0, 0.5f},
             .direction = {SineOfDegrees(angle), CosineOfDegrees(angle)}});
    return {
        .superDuration = superDuration,
        .keyframes = {
            {.tick = 0, .targeting = Targeting::TurnToTarget},
            {.tick = tick, .projectiles = projectiles},
            {.tick = tick + 1},
            {.tick = end, .cancellableInto = {ActionType::All}},
        }};
}

inline StateData CreateDodge(int vulnerableTicks, float sideways)
{
    return {
        .staminaRechargeModifier = -1,
        .keyframes = {
            {.tick = 0, .position = {sideways, 0}, .targeting = Targeting::EscapeTracking, .hitImmunity = {true}},
            {.tick = 20, .position = {sideways / 2, 0}, .targeting = Targeting::TurnToTarget},
            {.tick = 20 + vulnerableTicks, .cancellableInto = {ActionType::All}},
        }};
}

inline StateData CreateReaction(int end, HitImmunity immunity, int superDuration = 0)
{
    return {
        .superDuration = superDuration,
        .keyframes = {
            {.tick = 0, .hitImmunity = immunity},
            {.tick = end, .cancellableInto = {ActionType::All}, .nextState = {Idle}},
        }};
}

inline StateData CreateCinematic(int damage, int end, KnockbackData::Type knockback, ActionType cancellableInto)
{
    StateData state{
        .superDuration = end + 1,
        .keyframes = {
            {.tick = 0,
             .position = {0, 0.01f},
             .targeting = Targeting::TurnToTarget,
             .bindTarget = BindTargetData{{0, 1.5f}}},
            {.tick = end / 2, .hitDef = CreateCinematicHit(damage, knockback)},
            {.tick = end / 2 + 1},
            {.tick = end, .cancellableInto = {cancellableInto}},
        }};
    return state;
}

inline StateDatabase CreateStates()
{
    using Into = ActionType;
    const auto tracking = Targeting::UpdateTracking | Targeting::TurnToTarget;

    std::vector<StateData> states(StateCount);
    states[Idle] = {.keyframes = {{.targeting = tracking, .cancellableInto = {Into::All}}}};
    states[Intro] = {.keyframes = {{.targeting = tracking}, {.tick = 120, .cancellableInto = {Into::All}}}};
    states[Guard] = {
        .staminaRechargeModifier = -2,
        .keyframes = {{.targeting = tracking, .cancellableInto = {Into::All}, .hitImmunity = {.isGuarding = true}}}};
    for (int tier = 0; tier < 3; ++tier)
    {
        states[DodgeLeft + tier] = CreateDodge(15 + 15 * tier, -0.09f);
        states[DodgeRight + tier] = CreateDodge(15 + 15 * tier, 0.09f);
    }
    states[Backdash] = {
        .keyframes = {
            {.position = {0, -0.11f}, .targeting = Targeting::EscapeTracking},
            {.tick = 25, .cancellableInto = {Into::All}}}};
    states[HomingDash] = {
        .keyframes = {
            {.position = {0, 0.2f}, .targeting = tracking, .nextState = {DashStrike, 1.6f}},
            {.tick = 40, .cancellableInto = {Into::All}}}};
    states[DashStrike] = CreateStrike(6, 40, Into::Special | Into::SuperActivation, {0, 0.05f}, CreateHit(40, 1, 2));
    states[Combo] = CreateStrike(8, 40, Into::NormalFollowUp | Into::Special, {0, 0.03f}, CreateHit(50, 1, 2));
    states[Combo + 1] = CreateStrike(9, 44, Into::NormalFollowUp | Into::Special, {0, 0.04f}, CreateHit(60, 1, 2));
    states[Combo + 2] = CreateStrike(14, 60, Into::Special, {0, 0.05f}, CreateHit(90, 2, 2.2f, ReactToKnockdown));
    states[Special] = CreateStrike(20, 60, Into::SuperActivation, {0, 0.08f}, CreateHit(160, 3, 2.5f));
    for (StateKeyframe& keyframe : states[Special].keyframes)
        keyframe.hitImmunity.isSuperArmor = keyframe.tick < 20;
    states[SpecialSpawner] = CreateSpawner(18, 55, Bolt, 0, {0, -25, 25});
    states[Activation] = CreateStrike(34, 70, Into::None, {0, 0.06f}, CreateTrigger(3));
    states[Activation].superDuration = 30;
    states[ActivationSpawner] = CreateSpawner(36, 70, TriggerOrb, 30, {0, -15});
    states[Starter] = CreateCinematic(100, 50, KnockbackData::Type::TargetNextInSequence, Into::Cinematic);
    states[PreLinker] = CreateCinematic(20, 20, KnockbackData::Type::None, Into::Cinematic);
    states[Linker] = CreateCinematic(120, 45, KnockbackData::Type::TargetNextInSequence, Into::Cinematic);
    states[PreFinisher] = CreateCinematic(30, 25, KnockbackData::Type::Parallel, Into::Cinematic);
    states[Finisher] = CreateCinematic(250, 60, KnockbackData::Type::Parallel, Into::All);
    states[Finisher].superDuration = 50;
    states[HitFront] = CreateReaction(26, {.isJuggling = false});
    states[HitBack] = CreateReaction(30, {.isJuggling = false});
    states[Blocked] = CreateReaction(12, {.isGuarding = true});
    states[KnockedDown] = CreateReaction(45, {.isJuggling = true});
    states[KnockedOut] = {.keyframes = {{.tick = 0, .hitImmunity = {.isImmune = true}}}};
    states[CinematicStun] = CreateReaction(400, {.isJuggling = true});
    return {states};
}

inline ProjectileStateDatabase CreateProjectileStates()
{
    std::vector<ProjectileStateData> states(ProjectileStateCount);
    states[Bolt] = {.duration = 70, .keyframes = {{0, {0, 0.12f}, {}}, {5, {0, 0.15f}, CreateHit(70, 1, 0.9f)}}};
    states[TriggerOrb] = {.duration = 50, .keyframes = {{0, {0, 0.16f}, CreateTrigger(0.9f)}}};
    return {states};
}

inline HitReactionSetDatabase CreateHitReactionSets()
{
    const Float2 front{0, 1};
    const Float2 back{0, -1};
    std::vector<HitReactionSetData> sets(HitReactionSetCount);
    sets[ReactToHit] = {true, {{HitFront, front}, {HitBack, back}}};
    sets[ReactToBlock] = {true, {{Blocked, front}}};
    sets[ReactToKO] = {true, {{KnockedOut, front}}};
    sets[ReactToCinematic] = {true, {{CinematicStun, front}}};
    sets[ReactToKnockdown] = {false, {{KnockedDown, front}}};
    return {sets};
}

// Eight cards that go through three stances: each card's final stance is the one after its initial stance.
inline CardDatabase CreateCards()
{
    std::vector<CardData> cards;
    for (int i = 0; i < BattleConstants::DeckSize; ++i)
    {
        const bool isSpawner = i % 2 == 1;
        cards.push_back(
            {.cost = 1 + i / 3,
             .initialStanceId = i % 3,
             .finalStanceId = (i + 1) % 3,
             .cinematicRequiredDistance = 1 + 0.25f * static_cast<float>(i),
             .specialAction = {isSpawner ? SpecialSpawner : Special},
             .activationAction = {isSpawner ? ActivationSpawner : Activation},
             .cinematicStarterAction = {Starter},
             .cinematicPreLinkerAction = {i % 4 == 0 ? PreLinker : -1},
             .cinematicLinkerAction = {Linker},
             .cinematicPreFinisherAction = {i % 4 == 1 ? PreFinisher : -1},
             .cinematicFinisherAction = {Finisher}});
    }
    return {cards};
}

inline BattlerData CreateBattler(int level, std::uint32_t seed)
{
    BattlerData battler{.randomSeed = seed, .level = level};
    for (int i = 0; i < BattleConstants::DeckSize * BattleConstants::CardCopies; ++i)
        battler.deck.push_back({i % BattleConstants::DeckSize, level + i % BattleConstants::DeckSize});
    battler.idleAction = {Idle, level};
    battler.introAction = {Intro, level};
    battler.guardAction = {Guard, level};
    for (int tier = 0; tier < 3; ++tier)
        battler.dodgeActions.push_back({{DodgeLeft + tier, level}, {DodgeRight + tier, level}});
    battler.backdashAction = {Backdash, level};
    battler.homingDashAction = {HomingDash, level};
    for (int step = 0; step < 3; ++step)
        battler.mainComboActions.push_back({Combo + step, level});
    return battler;
}

inline BattleSimulationDatabases CreateDatabases(std::uint32_t seed0 = 12345, std::uint32_t seed1 = 67890)
{
    return {
        BattlerDatabase{{CreateBattler(0, seed0), CreateBattler(0, seed1)}}, CreateStates(), CreateProjectileStates(),
        CreateHitReactionSets(), CreateCards()};
}

struct Settings final : IBattleInitialSettings
{
    bool isTraining = false;
    bool isFixedDeckOrder = false;
    int health = BattleConstants::InitialHealth;
    int stamina = BattleConstants::InitialStamina;
    int timeLimitTicks = BattleConstants::TimeLimitTicks;

    bool IsTraining() const override { return isTraining; }
    bool FixedDeckOrder() const override { return isFixedDeckOrder; }
    int Health() const override { return health; }
    int Stamina() const override { return stamina; }
    int TimeLimitTicks() const override { return timeLimitTicks; }
};

// Both players' inputs by tick. In ticks without an input, a player is idle.
struct Inputs final : IBattleInputs
{
    std::array<std::vector<int>, 2> players;

    void Set(int player, int tick, GameInputActions code)
    {
        auto& codes = players[player];
        if (static_cast<int>(codes.size()) <= tick)
            codes.resize(tick + 1);
        codes[tick] = static_cast<int>(code);
    }

    int GetInput(int frame, int player) const override
    {
        const auto& codes = players[player];
        return frame < static_cast<int>(codes.size()) ? codes[frame] : 0;
    }
    int GetFirstUnconfirmedIndex() const override { return 0; }
};

struct Random
{
    std::uint32_t state;

    int Below(int count)
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return static_cast<int>(std::uint64_t{state} * static_cast<std::uint64_t>(count) >> 32);
    }
};

// Random inputs of two players who press about five times a second, and sometimes hold their guard for a while.
inline std::shared_ptr<Inputs> CreateFight(std::uint32_t seed, int ticks)
{
    Random random{seed * 2654435761u + 1};
    auto inputs = std::make_shared<Inputs>();
    for (int player = 0; player < 2; ++player)
        for (int tick = 0; tick < ticks; tick += 1 + random.Below(24))
        {
            const auto code = static_cast<GameInputActions>(random.Below(23));
            inputs->Set(player, tick, code);
            if (code == GameInputActions::Guard)
                for (const int end = tick + 40; tick < end; ++tick)
                    inputs->Set(player, tick, code);
        }
    return inputs;
}

} // namespace ZUB::TestContent
