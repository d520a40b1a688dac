#include "fighters/Clips.h"

#include "fighters/ArmRoom.h"
#include "fighters/Choreography.h"
#include "fighters/Motion.h"
#include "fighters/Performances.h"
#include "fighters/Reactions.h"
#include "fighters/SecondaryMotion.h"
#include "fighters/WeaponClearance.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Art
{

using namespace Platform;

namespace
{

// A weapon shouldn't point at the opponent in moves that don't attack with it. For these moves, returns where the
// opponent is: 1 is ahead, -1 behind. Returns 0 for all other moves.
float Spared(const Timing& timing)
{
    const bool isUnarmed = timing.kind.ends_with("HitState") || timing.kind.ends_with("ChaseState") ||
                           timing.id.ends_with("Tackle") ||
                           std::ranges::any_of(
                               std::array<std::string_view, 5>{
                                   "KnockdownState", "GetUpState", "DodgeState", "GuardState", "CinematicStunState"},
                               [&](std::string_view kind) { return timing.kind == kind; });
    return !isUnarmed ? 0.0F : IsFromBehind(timing.id) ? -1.0F : 1.0F;
}

std::shared_ptr<const FigureClip> Play(Choreography moves, const Timing& timing, const PoseSolver& bender)
{
    const bool isLooping = moves.isLooping;
    const bool isStance = isLooping && Spared(timing) == 0; // stance poses already aim the weapon correctly
    if (!isStance)
        HoldAside(moves, Spared(timing), bender);
    const Motion motion(std::move(moves), timing, bender);

    std::vector<Joint> joints;
    for (std::size_t i = 0; i < k_jointCount; i++)
        joints.push_back(static_cast<Joint>(i));
    std::vector<FigureClip::Key> keys;
    const int length = static_cast<int>(std::lround(motion.End()));
    SecondaryMotion swing(bender);
    // Hair and clothes are simulated from before the start, so that they have settled by then. Meanwhile, the figure
    // holds the first pose or, in a loop, plays the previous cycle.
    for (int tick = -std::max(length, 40); tick <= length; tick++)
    {
        const int moment = tick >= 0 ? tick : isLooping ? (tick % length + length) % length : 0;
        SolvedPose bent = motion.At(static_cast<float>(moment));
        GiveArmsRoom(bent, bender);
        if (!isStance)
            KeepOut(bent, bender);
        LiftBlade(bent, bender);
        swing.Step(bent, timing.PlaceAt(static_cast<float>(std::max(tick, 0))), static_cast<float>(tick) / 60);
        if (tick < 0)
            continue;
        const auto now = bender.Keys(bent);
        keys.insert(keys.end(), now.begin(), now.end());
    }
    return std::make_shared<const FigureClip>(std::move(joints), std::move(keys));
}

} // namespace

std::vector<NamedClip> MakeClips(const std::vector<Timing>& timings, const Skeleton& referenceBody)
{
    const PoseSolver bender(referenceBody);
    std::vector<NamedClip> clips;
    for (const Timing& timing : timings)
    {
        const Choreography moves = Choreograph(timing);
        clips.push_back({timing.id, Play(moves, timing, bender), moves.isLooping});
        if (timing.kind == "VariableStunHitState")
            for (const auto& [name, weight] : {std::pair("Light", Weight::Light), {"Heavy", Weight::Heavy}})
                clips.push_back({timing.id + name, Play(TakeBlow(timing.id, weight), timing, bender), false, true});
        if (NeedsRangedClip(timing))
            clips.push_back({timing.id + "Far", Play(TakeRangedHit(timing), timing, bender), false, true});
    }
    for (const auto& [name, moves] : AllPerformances())
        clips.push_back({name, Play(moves, {}, bender), moves.isLooping});
    return clips;
}

} // namespace Art
