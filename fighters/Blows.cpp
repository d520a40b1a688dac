#include "fighters/Blows.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <sstream>
#include <stdexcept>

namespace Art
{
namespace
{

// All moves that hit or shoot: the poses that lead to the blow, the blow, and where it ends. A row holds for all states
// whose names begin with it; the longest name wins.
struct Blow
{
    std::string_view state;
    std::string_view before; // divided by spaces
    std::string_view blow;
    std::string_view after = "";
    std::string_view tap = "";       // smaller hits alternate between the blow and this
    std::string_view from = "Guard"; // what the blow before it in a combination leaves
};

constexpr Blow k_blows[] = {
    {"DefaultJab", "JabWind", "Jab"},
    {"DefaultCross", "CrossWind", "Cross", "", "", "Jab"},
    {"DefaultKnee", "KneeWind", "Knee", "", "", "Cross"},
    {"DefaultRoundhouse", "RoundhouseWind", "Roundhouse", "", "", "Landed"},

    {"StarterPalm", "JabWind", "PalmJab"},
    {"StarterLowKick", "KickWind", "LowKick", "", "", "PalmJab"},
    {"StarterElbow", "ElbowWind", "Elbow"},
    {"StarterHook", "JabWind", "LeadHook", "", "", "Elbow"},
    {"StarterSweep", "SweepWind", "Sweep", "", "", "LeadHook"},

    {"ArcherSnapKick", "KickWind", "SnapKick"},
    {"ArcherHeelKick", "~KickWind", "~SnapKick"},
    {"ArcherQuickShot", "Draw", "Loose", "LooseAfter"},
    {"ArcherAimedShot", "Draw", "Loose", "LooseAfter"},

    {"GreatswordCut", "CutWind", "Cut", "CutAfter"},
    {"GreatswordBackhand", "BackhandWind", "Backhand", "BackhandAfter", "", "CutAfter"},
    {"GreatswordCleave", "CleaveWind", "Cleave", "CleaveAfter", "", "BackhandAfter"},

    {"DuellistPunch", "FencerJabWind", "FencerJab"},
    {"DuellistSlash", "CutWind", "Cut", "CutAfter", "", "FencerJab"},
    {"DuellistPommel", "ElbowWind", "Hook", "", "", "CutAfter"},
    {"DuellistRisingCut", "RiseWind", "Rise"},

    {"SteadyTackle", "DashWind", "Ram"},
    {"SwiftTackle", "KickWind", "RamKnee"},
    {"SturdyTackle", "BashWind", "Ram"},
};

const Blow* BlowOf(std::string_view state)
{
    const Blow* best = nullptr;
    for (const Blow& blow : k_blows)
        if (state.starts_with(blow.state) && (!best || blow.state.size() > best->state.size()))
            best = &blow;
    return best;
}

bool IsInTheAir(const Pose& pose) { return pose.feet[0].place.y > 0.2F && pose.feet[1].place.y > 0.2F; }

// The blow itself takes few ticks, however long the wind-up: that is held, and power gathers, until it breaks.
void WindUp(Choreography& moves, const Blow& move, float blow)
{
    const Pose hit = FindPose(move.blow);
    const float start = moves.End();
    const float room = blow - start;
    const float strike = IsArmed(hit) ? std::clamp(room * 0.4F, 3.0F, 6.0F) : std::clamp(room * 0.3F, 2.0F, 4.0F);
    const float wound = std::max(blow - strike, start + 1);

    std::istringstream names{std::string(move.before)};
    const std::vector<std::string> before{std::istream_iterator<std::string>(names), {}};
    const auto count = static_cast<float>(before.size());
    const float length = std::min(wound - start, std::max(room * 0.42F, 9 * count)) / count;
    for (std::size_t i = 0; i < before.size(); i++)
        moves.Add(std::round(start + length * static_cast<float>(i + 1)), before[i], Way::Arrive);
    constexpr float k_longHold = 6;
    if (wound > moves.End() + k_longHold)
        moves.Gather(wound);
    else if (wound > moves.End() + 2)
        moves.Hold(wound, 2);
    moves.Add(blow, hit, IsArmed(hit) ? Way::Swing : Way::Strike);
}

// Through the target, held there as long as it can be, then back at once, too far, and at rest.
void ComeBack(Choreography& moves, const Blow& move, float end)
{
    const Pose hit = moves.beats.back().pose;
    const float blow = moves.End();
    const float left = end - blow;
    const float hold = std::clamp(left * 0.3F, 5.0F, 16.0F);
    moves.Add(
        blow + std::min(left * 0.12F, 3.0F), move.after.empty() ? Through(hit) : FindPose(move.after), Way::Arrive);
    if (IsInTheAir(hit)) // nobody hangs there
    {
        moves.Add(blow + std::min(left * 0.4F, 9.0F), "Landed", Way::Strike);
        moves.Hold(moves.End() + std::min(left * 0.15F, 4.0F), 2);
    }
    else
    {
        moves.Add(blow + hold, move.after.empty() ? Through(hit, 0.6F) : Deeper(FindPose(move.after), 1.4F));
        if (hit.feet[1].place.y > 0.3F && move.after.empty()) // a leg comes back the way it went
            moves.Add(blow + hold + std::min((left - hold) * 0.35F, 8.0F), "KickWind", Way::Arrive);
    }
    moves.Add(
        std::max(blow + hold + (left - hold) * 0.6F, moves.End() + 2), Deeper(Back("GuardLow", hit), 2), Way::Arrive);
    moves.Add(end, Back("Guard", hit));
}

// A blow hits from farther away than limbs are long: the fighter lunges into it, and comes back after it.
void Lunge(Choreography& moves, const Pose& hit, const Timing& timing)
{
    constexpr float k_longest = 0.8F; // metres
    constexpr float k_early = 14;     // ticks
    const float length = std::clamp(timing.reach - ReachOf(hit), 0.0F, k_longest);
    const auto blow = static_cast<float>(timing.blow);
    const float back = 0.6F * (moves.End() - blow);
    for (Beat& beat : moves.beats)
    {
        const float after = beat.tick - blow;
        const float share = after < 0 ? 1 + after / std::min(k_early, blow) : 1 - std::max(after - 3, 0.0F) / back;
        beat.pose = Moved(beat.pose, {0, 0, length * std::clamp(share, 0.0F, 1.0F)});
    }
}

// A state that only prepares, and hands over to the next.
Choreography Prepare(const Blow& move, float end)
{
    Choreography moves;
    moves.Add(0, "Guard");
    moves.Add(std::min(end * 0.4F, 10.0F), move.before.substr(0, move.before.find(' ')), Way::Spring);
    moves.Gather(end);
    return moves;
}

} // namespace

bool IsArmed(const Pose& pose) { return pose.hands[1].point != Vector3(); }

Pose Back(std::string_view name, const Pose& hit)
{
    Pose pose = FindPose(name);
    if (IsArmed(hit))
        pose.hands[1].point = {0.3F, 0.8F, 0.6F};
    return pose;
}

float ReachOf(const Pose& hit)
{
    float reach = 0;
    for (const Pose::Hand& hand : hit.hands)
    {
        constexpr float k_pulled = 0.4F; // whoever reaches for something leans after it
        const bool isBlade = hand.point != Vector3() && hand.held == k_blade;
        reach = std::max(reach, hand.place.z + (isBlade ? std::max(Unit(hand.point).z, 0.4F) : k_pulled));
    }
    for (const Pose::Foot& foot : hit.feet)
        if (foot.place.y > 0.1F)
            reach = std::max(reach, foot.place.z + 0.2F);
    return reach;
}

Choreography Strike(const Timing& timing)
{
    const Blow* move = BlowOf(timing.id);
    if (!move)
        throw std::runtime_error(
            "No fighter knows a move for the state " + timing.id + ": Blows.cpp and CardMoves.cpp give them.");
    if (timing.blow == 0)
        return Prepare(*move, static_cast<float>(timing.duration));

    Choreography moves;
    moves.Add(0, Back(move->from, FindPose(move->blow)));
    if (!move->tap.empty())
        for (std::size_t i = 0; i < timing.taps.size(); i++)
            moves.Add(static_cast<float>(timing.taps[i]), i % 2 == 0 ? move->tap : move->blow, Way::Strike);
    // What flies to its target in a super's cinematic leaves a little earlier.
    const bool isShot = move->blow.starts_with("Release") || move->blow.starts_with("Loose");
    const int early = isShot && timing.kind.starts_with("Cinematic") ? 5 : 0;
    WindUp(moves, *move, static_cast<float>(timing.blow - early));
    ComeBack(moves, *move, static_cast<float>(std::max(timing.duration, timing.blow + 12)));
    if (!isShot)
        Lunge(moves, FindPose(move->blow), timing);
    return moves;
}

} // namespace Art
