#include "fighters/Blows.h"

#include "fighters/Recovery.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

namespace Art
{
namespace
{

// A blow of a move set, as the names of its poses before, at and after the hit.
struct Blow
{
    std::string_view state;
    std::string_view before;
    std::string_view blow;
    std::string_view after = "";
    std::string_view from = "Guard"; // the last pose of the previous blow in a combo
};

constexpr Blow k_blows[] = {
    {"DefaultJab", "JabWind", "Jab"},
    {"DefaultCross", "CrossWind", "Cross", "", "Jab"},
    {"DefaultKnee", "KneeWind", "Knee", "", "Cross"},
    {"DefaultRoundhouse", "RoundhouseWind", "Roundhouse", "", "Landed"},

    {"StarterPalm", "JabWind", "PalmJab"},
    {"StarterLowKick", "KickWind", "LowKick", "", "PalmJab"},
    {"StarterElbow", "ElbowWind", "Elbow"},
    {"StarterHook", "JabWind", "LeadHook", "", "Elbow"},
    {"StarterSweep", "SweepWind", "Sweep", "", "LeadHook"},

    {"ArcherSnapKick", "KickWind", "SnapKick"},
    {"ArcherHeelKick", "~KickWind", "~SnapKick"},
    {"ArcherQuickShot", "Draw", "Loose", "LooseAfter"},
    {"ArcherAimedShot", "Draw", "Loose", "LooseAfter"},

    {"GreatswordCut", "CutWind", "Cut", "CutAfter"},
    {"GreatswordBackhand", "BackhandWind", "Backhand", "BackhandAfter", "CutAfter"},
    {"GreatswordCleave", "CleaveWind", "Cleave", "CleaveAfter", "BackhandAfter"},

    {"DuellistPunch", "FencerJabWind", "FencerJab"},
    {"DuellistSlash", "CutWind", "Cut", "CutAfter", "FencerJab"},
    {"DuellistPommel", "ElbowWind", "Hook", "", "CutAfter"},
    {"DuellistRisingCut", "RiseWind", "Rise"},

    {"SteadyTackle", "DashWind", "Ram"},
    {"SwiftTackle", "KickWind", "RamKnee"},
    {"SturdyTackle", "BashWind", "Ram"},
};

// The distance in front of the fighter at which a blow lands without a lunge.
float ReachOf(const Pose& hit)
{
    float reach = 0;
    for (const Pose::Hand& hand : hit.hands)
    {
        constexpr float k_pulled = 0.4F; // metres that leaning into the blow adds
        const bool isBlade = hand.point != Vector3() && hand.held == k_blade;
        reach = std::max(reach, hand.place.z + (isBlade ? std::max(Unit(hand.point).z, 0.4F) : k_pulled));
    }
    for (const Pose::Foot& foot : hit.feet)
        if (foot.place.y > 0.1F)
            reach = std::max(reach, foot.place.z + 0.2F);
    return reach;
}

// The follow-through, held as long as there is time, and a quick recovery to the guard.
void ComeBack(Choreography& moves, const Blow& move, float end)
{
    const Pose hit = moves.beats.back().pose;
    const float blow = moves.End();
    const float left = end - blow;
    const float hold = std::clamp(left * 0.3F, 5.0F, 16.0F);
    moves.Add(
        blow + std::min(left * 0.12F, 3.0F), move.after.empty() ? FollowThrough(hit) : FindPose(move.after),
        Easing::Arrive);
    if (IsInTheAir(hit)) // no pose can be held in the air
    {
        moves.Add(blow + std::min(left * 0.4F, 9.0F), "Landed", Easing::Strike);
        moves.Hold(moves.End() + std::min(left * 0.15F, 4.0F), 2);
    }
    else
    {
        moves.Add(blow + hold, move.after.empty() ? FollowThrough(hit, 0.6F) : Deeper(FindPose(move.after), 1.4F));
        if (hit.feet[1].place.y > 0.3F && move.after.empty()) // after a kick, the leg returns through the wind-up pose
            moves.Add(blow + hold + std::min((left - hold) * 0.35F, 8.0F), "KickWind", Easing::Arrive);
    }
    constexpr float k_back = 10; // maximum ticks until the fighter stands on both feet again
    Recover(moves, hit, moves.End() + std::min((end - moves.End()) * 0.6F, k_back), end);
}

// The hitbox reaches farther than limbs do: the fighter lunges into the blow, and comes back after it.
void Lunge(Choreography& moves, const Pose& hit, const Timing& timing)
{
    // After a run, the lunge starts late: otherwise, the fighter would wind up inside the opponent.
    const float early = timing.kind == "DashStrikeState" ? 4 : 14; // ticks
    const float length = LungeOf(hit, timing);
    const auto blow = static_cast<float>(timing.blow);
    const float back = std::min(0.6F * (moves.End() - blow), 26.0F);
    for (Beat& beat : moves.beats)
    {
        const float after = beat.tick - blow;
        const float share = after < 0 ? 1 + after / std::min(early, blow) : 1 - std::max(after - 3, 0.0F) / back;
        beat.pose = Moved(beat.pose, {0, 0, length * std::clamp(share, 0.0F, 1.0F)});
    }
}

} // namespace

float LungeOf(const Pose& hit, const Timing& timing)
{
    constexpr float k_longest = 0.8F; // metres that a fighter lunges, at most
    return std::clamp(timing.reach - ReachOf(hit), 0.0F, k_longest);
}

Choreography Strike(const Timing& timing)
{
    const auto* move = std::ranges::find(k_blows, timing.id, &Blow::state);
    if (move == std::end(k_blows))
        throw std::runtime_error(
            "No fighter knows a move for the state " + timing.id + ": Blows.cpp and CardMoves.cpp give them.");

    const Pose hit = FindPose(move->blow);
    const auto blow = static_cast<float>(timing.blow);
    Choreography moves;
    moves.Add(0, Back(move->from, hit));
    // The blow itself takes few ticks, however long the wind-up.
    const float strike = HoldsBlade(hit) ? std::clamp(blow * 0.4F, 3.0F, 6.0F) : std::clamp(blow * 0.3F, 2.0F, 4.0F);
    moves.WindUp(move->before, std::max(blow - strike, 1.0F));
    moves.Add(blow, hit, HoldsBlade(hit) ? Easing::Swing : Easing::Strike);
    ComeBack(moves, *move, static_cast<float>(timing.End()));
    if (!move->blow.starts_with("Loose"))
        Lunge(moves, hit, timing);
    return moves;
}

} // namespace Art
