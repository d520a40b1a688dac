#include "fighters/Choreography.h"

#include "fighters/Blows.h"
#include "fighters/CardMoves.h"
#include "fighters/Reactions.h"

#include <algorithm>
#include <iterator>

namespace Art
{
namespace
{

// The idle animation of a stance.
Choreography Wait(std::string_view id)
{
    if (id == "CraneStand")
        return Sway({{0, "Crane"}, {26, "CraneUp"}, {38, "CraneUp"}, {52, "Crane"}, {70, "Crane"}});
    if (id == "TigerStand")
        return Sway({{0, "Tiger"}, {32, "TigerOver"}, {42, "TigerOver"}, {74, "Tiger"}, {84, "Tiger"}});
    if (id == "BullStand")
        return Sway({{0, "Bull"}, {34, "BullUp"}, {42, "BullUp"}, {80, "Bull"}});
    if (id == "FencerStand")
        return Sway({{0, "Fencer"}, {14, "FencerAhead"}, {22, "FencerAhead"}, {40, "Fencer"}, {54, "Fencer"}});
    return Sway({{0, "GuardLow"}, {10, "GuardHigh"}, {20, "GuardDeep"}, {30, "GuardHigh"}, {40, "GuardLow"}});
}

// An entrance: poses at equal intervals. "=" holds the previous pose, and "!" marks the end of a blow.
struct Arrival
{
    std::string_view state;
    std::string_view poses;
};

constexpr Arrival k_arrivals[] = {
    {"Enter", "Stand = GuardHigh GuardDeep GuardHigh JabWind Jab! CrossWind Cross! = GuardDeep GuardHigh"},
    {"CraneEnter", "Stand Crane = RoundhouseWind Roundhouse! = = KickWind CraneUp Crane"},
    {"TigerEnter", "Salute = SweepWind Sweep! = Landed TigerOver Tiger TigerOver Tiger"},
    {"GreatswordEnter", "Kneel = Landed CleaveWind Cleave! CleaveAfter = = BullUp Bull"},
    {"DuellistEnter", "Stand Rise = CutWind Cut! CutAfter ThrustWind = Thrust! = Fencer"},
};

Choreography Enter(const Timing& timing)
{
    const auto* arrival = std::ranges::find(k_arrivals, timing.id, &Arrival::state);
    const auto words = Words((arrival == std::end(k_arrivals) ? k_arrivals : arrival)->poses);
    const float length = static_cast<float>(timing.duration) / static_cast<float>(words.size());
    Choreography moves;
    float tick = 0;
    for (std::string_view word : words)
    {
        const bool isStruck = word.ends_with('!');
        if (isStruck)
        {
            word.remove_suffix(1);
            moves.Hold(tick - length * 0.4F, 2);
        }
        if (word == "=")
            moves.Hold(tick, 0.6F);
        else
            moves.Add(tick, word, isStruck ? Easing::Strike : Easing::Arrive);
        tick += length;
    }
    moves.Add(static_cast<float>(timing.duration), moves.beats.back().pose);
    return moves;
}

// Jumps off one foot, just above the ground, and lands on both, which slide a little. An exhausted fighter only steps.
Choreography Dodge(const Timing& timing)
{
    const bool isLeft = timing.id.ends_with("Left");
    const auto pose = [isLeft](const char* name) { return isLeft ? Mirrored(FindPose(name)) : FindPose(name); };
    const auto end = static_cast<float>(timing.duration);
    Choreography moves;
    moves.Add(0, "Guard");
    if (timing.id.find("Spent") != std::string::npos)
    {
        constexpr int k_steps = 4;
        for (int i = 1; i <= k_steps; i++)
        {
            Pose weary = i % 2 == 0 ? FindPose("Weary") : pose("WearyOver");
            weary.hands[1].point = {0.6F, -0.55F, 0.3F}; // a blade is dragged along
            moves.Add(end * 0.2F * static_cast<float>(i), weary);
        }
        moves.Add(end, "Guard");
        return moves;
    }
    const bool isBack = timing.id.ends_with("Backdash");
    moves.Add(end * 0.1F, isBack ? FindPose("BackdashPush") : pose("DodgePush"), Easing::Arrive);
    moves.Add(end * 0.3F, isBack ? FindPose("Backdash") : pose("Dodge"), Easing::Arrive);
    moves.Hold(end * 0.45F);
    moves.Add(end * 0.6F, isBack ? FindPose("BackdashSlide") : pose("DodgeSlide"), Easing::Strike);
    moves.Add(end * 0.72F, Deeper(moves.beats.back().pose, 0.8F), Easing::Arrive, true);
    moves.Add(end * 0.88F, "GuardLow", Easing::Arrive);
    moves.Add(end, "Guard");
    return moves;
}

// Repeats the running steps until the last tick that the state can reach.
Choreography Run(const Timing& timing)
{
    constexpr float k_stride = 8;
    constexpr float k_onGround = 3;
    const auto end = static_cast<float>(timing.way.empty() ? timing.duration : timing.way.back().first);
    Choreography moves;
    moves.Add(0, "Guard");
    moves.Add(3, "DashWind", Easing::Arrive);
    for (int i = 0; moves.End() < end; i++)
    {
        const float tick = 7 + k_stride * static_cast<float>(i);
        moves.Add(tick, i % 2 == 0 ? "DashLand" : "~DashLand");
        moves.Add(tick + k_onGround, i % 2 == 0 ? "DashPush" : "~DashPush");
    }
    return moves;
}

} // namespace

Choreography Choreograph(const Timing& timing)
{
    const auto is = [&](std::string_view kind) { return timing.kind == kind; };
    if (is("IdleState"))
        return Wait(timing.id);
    if (is("GuardState"))
        return Sway({{0, "Block"}, {30, "BlockLow"}, {60, "Block"}});
    if (is("IntroState"))
        return Enter(timing);
    if (is("DodgeState"))
        return Dodge(timing);
    if (is("HitState"))
        return Daze(timing);
    if (timing.kind.ends_with("HitState"))
        return TakeBlow(timing.id, Weight::Solid);
    if (is("CinematicStunState"))
        return Sway({{0, "Dazed"}, {24, "DazedOver"}, {48, "Dazed"}});
    if (is("KnockdownState"))
        return Fall(timing);
    if (is("GetUpState"))
        return GetUp(timing);
    if (timing.kind.ends_with("ChaseState") || timing.id == "DynamicEntryRunUp")
        return Run(timing);
    if (auto moves = PlayCard(timing))
        return *std::move(moves);
    return Strike(timing);
}

} // namespace Art
