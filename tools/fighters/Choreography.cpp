#include "tools/fighters/Choreography.h"

#include "tools/fighters/Poses.h"

#include <algorithm>
#include <cmath>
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
    std::string_view tap = ""; // smaller hits alternate between the blow and this
};

constexpr Blow k_blows[] = {
    {"DefaultJab", "JabWind", "Jab"},
    {"DefaultCross", "CrossWind", "Cross"},
    {"DefaultKnee", "KneeWind", "Knee"},
    {"DefaultRoundhouse", "RoundhouseWind", "Roundhouse"},

    {"StarterPalm", "JabWind", "PalmJab"},
    {"StarterLowKick", "KickWind", "LowKick"},
    {"StarterElbow", "ElbowWind", "Elbow"},
    {"StarterHook", "JabWind", "LeadHook"},
    {"StarterSweep", "SweepWind", "Sweep"},

    {"ArcherSnapKick", "KickWind", "SnapKick"},
    {"ArcherHeelKick", "~KickWind", "~SnapKick"},
    {"ArcherQuickShot", "Draw", "Loose"},
    {"ArcherAimedShot", "Draw", "Loose"},

    {"GreatswordCut", "CutWind", "Cut", "CutAfter"},
    {"GreatswordBackhand", "BackhandWind", "Backhand"},
    {"GreatswordCleave", "CleaveWind", "Cleave"},

    {"DuellistPunch", "JabWind", "Jab"},
    {"DuellistSlash", "CutWind", "Cut", "CutAfter"},
    {"DuellistPommel", "ElbowWind", "Hook"},
    {"DuellistRisingCut", "RiseWind", "Rise"},

    {"SteadyTackle", "BashWind", "Bash"},
    {"SwiftTackle", "KickWind", "Knee"},
    {"SturdyTackle", "BashWind", "Bash"},

    {"AxeKick", "KickWind AxeUp", "AxeDown"},
    {"SpinKick", "RoundhouseWind SpinBack", "Roundhouse"},
    {"DynamicEntry", "KickWind", "FlyKick"},
    {"LungePunch", "LungeWind", "Lunge"},
    {"PowerSmash", "SmashWind", "Smash"},
    {"GroundPound", "CrossWind PoundWind", "Pound"},
    {"Flurry", "CrossWind", "Cross", "", "Jab"},
    {"ShieldBash", "BashWind", "Bash"},
    {"Thrust", "ThrustWind", "Thrust"},
    {"JumpSlash", "LungeWind JumpWind", "Cleave"},
    {"UppercutSlash", "RiseWind", "Rise"},
    {"EnergyBall", "Gather", "Release"},
    {"ChargeShot", "Gather", "Release"},
    {"BackstepShot", "Backdash Draw", "Loose"},
    {"SpreadShot", "Draw", "Loose"},
    {"VolleyShot", "DrawHigh", "LooseHigh"},
};

const Blow* BlowOf(std::string_view state)
{
    const Blow* best = nullptr;
    for (const Blow& blow : k_blows)
        if (state.starts_with(blow.state) && (!best || blow.state.size() > best->state.size()))
            best = &blow;
    return best;
}

std::vector<Pose> Poses(std::string_view names)
{
    std::istringstream stream{std::string(names)};
    std::vector<Pose> poses;
    for (std::string name; stream >> name;)
        poses.push_back(FindPose(name));
    return poses;
}

// A held pose that isn't dead: it sinks a little farther into itself.
Pose Deeper(Pose pose, float amount = 1)
{
    pose.hips = pose.hips + Vector3{0, -0.03F, -0.025F} * amount;
    pose.chestTurn = pose.chestTurn * (1 + 0.08F * amount);
    return pose;
}

std::vector<Beat> Strike(const Timing& timing, const Blow& move)
{
    // What flies to its target in a super's cinematic leaves a little earlier.
    const bool isShot = move.blow.starts_with("Release") || move.blow.starts_with("Loose");
    const auto blow = static_cast<float>(timing.blow - (isShot && timing.kind.starts_with("Cinematic") ? 5 : 0));
    const auto end = static_cast<float>(std::max(timing.duration, timing.blow + 12));
    const Pose hit = FindPose(move.blow);
    Pose guard = FindPose("Guard");
    if (hit.hands[1].point != Vector3()) // armed
        guard.hands[1].point = {0.1F, 0.8F, 0.6F};
    const std::vector<Pose> before = Poses(move.before);
    std::vector<Beat> beats{{0, guard}};

    float tick = 0;
    if (!timing.taps.empty() && !move.tap.empty())
    {
        const Pose other = FindPose(move.tap);
        for (std::size_t i = 0; i < timing.taps.size(); i++)
        {
            tick = static_cast<float>(timing.taps[i]);
            beats.push_back({tick, i % 2 == 0 ? other : hit, Way::Strike});
        }
    }
    // The blow itself takes few ticks, however long the wind-up.
    const float room = blow - tick;
    const float strike = std::clamp(room * 0.34F, 2.0F, 5.0F);
    const float wound = std::max(blow - strike, tick + 1);
    const auto count = static_cast<float>(before.size());
    const float arrive = std::min(wound, tick + std::max(room * 0.5F, 14 * count));
    for (std::size_t i = 0; i < before.size(); i++)
    {
        const float at = tick + (arrive - tick) * static_cast<float>(i + 1) / count;
        beats.push_back({std::max(std::round(at), beats.back().tick + 1), before[i], Way::Arrive});
    }
    if (wound > beats.back().tick + 2)
        beats.push_back({wound, Deeper(before.back())});
    beats.push_back({blow, hit, Way::Strike});

    // A little too far, then it gives way; the simulation holds the blow itself long enough.
    const float left = end - blow;
    const Pose after = move.after.empty() ? Deeper(hit, -1) : FindPose(move.after);
    beats.push_back({blow + std::min(left * 0.12F, 3.0F), after, Way::Arrive});
    beats.push_back({blow + std::clamp(left * 0.26F, 5.0F, 12.0F), Deeper(after, 1.4F)});
    // A leg comes back the way it went.
    if (hit.feet[1].place.y > 0.5F && move.after.empty())
        beats.push_back({blow + left * 0.5F, FindPose("KickWind"), Way::Arrive});
    beats.push_back({blow + left * 0.78F, FindPose("GuardLow")});
    if (hit.hands[1].point != Vector3())
        beats.back().pose.hands[1].point = guard.hands[1].point;
    beats.push_back({std::max(end, beats.back().tick + 1), guard});
    return beats;
}

// Runs until the battle says stop.
std::vector<Beat> Run()
{
    std::vector<Beat> beats{{0, FindPose("Guard")}, {3, FindPose("LungeWind"), Way::Arrive}};
    constexpr float k_stride = 8;
    for (int i = 0; i < 14; i++)
        beats.push_back({8 + k_stride * static_cast<float>(i), FindPose(i % 2 == 0 ? "Run" : "~Run")});
    return beats;
}

Choreography Struck(std::string_view impact, std::string_view after)
{
    const Pose hit = FindPose(impact);
    const Pose then = FindPose(after);
    return {
        {{0, hit},
         {3, Deeper(hit, 1.6F), Way::Arrive},
         {12, then},
         {26, FindPose("GuardLow")},
         {40, FindPose("Guard")}}};
}

Choreography Sway(std::string_view one, std::string_view other, float length)
{
    const Pose first = FindPose(one);
    return {{{0, first}, {length / 2, FindPose(other)}, {length, first}}, true};
}

// Up into the air, down, and a small bounce.
Choreography Fall(std::string_view flying, std::string_view lying, int duration)
{
    const Pose fly = FindPose(flying);
    const Pose lie = FindPose(lying);
    Pose high = fly;
    high.hips.y += 0.16F;
    for (Pose::Foot& foot : high.feet)
        foot.place.y += 0.16F;
    Pose bounce = lie;
    bounce.hips.y += 0.1F;
    bounce.hipsTurn.x *= 0.9F;
    return {
        {{0, fly},
         {7, high, Way::Arrive},
         {17, lie, Way::Strike},
         {22, bounce, Way::Arrive},
         {27, lie, Way::Strike},
         {static_cast<float>(std::max(duration, 28)), lie}}};
}

Choreography GetUp(std::string_view lying, int duration)
{
    const auto end = static_cast<float>(duration);
    return {
        {{0, FindPose(lying)},
         {end * 0.5F, FindPose("Rising")},
         {end * 0.85F, FindPose("GuardLow"), Way::Arrive},
         {end, FindPose("Guard")}}};
}

Choreography Dodge(std::string_view pose, int duration)
{
    const auto end = static_cast<float>(duration);
    const Pose away = FindPose(pose);
    return {
        {{0, FindPose("Guard")},
         {end * 0.16F, away, Way::Arrive},
         {end * 0.5F, Deeper(away, 0.5F)},
         {end * 0.8F, FindPose("GuardLow"), Way::Arrive},
         {end, FindPose("Guard")}}};
}

// A state that only prepares, and hands over to the next.
Choreography Prepare(std::string_view pose, int duration)
{
    const auto end = static_cast<float>(duration);
    const Pose ready = FindPose(pose);
    return {{{0, FindPose("Guard")}, {std::min(end * 0.4F, 10.0F), ready, Way::Spring}, {end, Deeper(ready)}}};
}

Choreography Enter(int duration)
{
    const auto end = static_cast<float>(duration);
    return {
        {{0, FindPose("Stand")},
         {end * 0.2F, FindPose("Stand")},
         {end * 0.32F, FindPose("Salute"), Way::Arrive},
         {end * 0.52F, FindPose("Salute")},
         {end * 0.64F, FindPose("StandProud")},
         {end * 0.74F, FindPose("StandProud")},
         {end * 0.84F, FindPose("GuardLow"), Way::Arrive},
         {end, FindPose("Guard")}}};
}

} // namespace

Choreography Choreograph(const Timing& timing)
{
    const std::string_view id = timing.id;
    const auto is = [&](std::string_view kind) { return timing.kind == kind; };

    if (is("IdleState"))
        return Sway("Guard", "GuardLow", 44);
    if (is("GuardState"))
        return Sway("Block", "BlockLow", 60);
    if (is("IntroState"))
        return Enter(timing.duration);
    if (is("DodgeState"))
        return Dodge(
            id.ends_with("Backdash") ? "Backdash"
            : id.ends_with("Left")   ? "~Dodge"
                                     : "Dodge",
            timing.duration);

    if (id == "BlockFront" || id == "BlockBack")
        return {
            {{0, FindPose("BlockHit")},
             {3, Deeper(FindPose("BlockHit")), Way::Arrive},
             {14, FindPose("Block")},
             {30, FindPose("Guard")}}};
    if (id == "StaggerFront" || id == "StruckFront")
        return Struck("StruckFace", "StruckFaceAfter");
    if (id == "StaggerBack" || id == "StruckBack")
        return Struck("StruckBack", "GuardLow");
    if (id == "Dazed" || is("CinematicStunState"))
        return Sway("Dazed", "DazedOver", 48);
    if (is("KnockdownState"))
        return id.ends_with("Back") ? Fall("FlyBack", "LieBack", timing.duration)
                                    : Fall("FlyFront", "LieFront", timing.duration);
    if (is("GetUpState"))
        return GetUp(id.ends_with("Back") ? "LieBack" : "LieFront", timing.duration);

    if (is("NormalChaseState") || id == "DynamicEntryRun" || id == "DynamicEntrySuperRun" || id == "DynamicEntryRunUp")
        return {Run()};
    const Blow* blow = BlowOf(id);
    if (!blow)
        throw std::runtime_error(
            "No fighter knows a move for the state " + timing.id + ": Choreography.cpp gives it one.");
    if (timing.blow == 0)
        return Prepare(std::string_view(blow->before).substr(0, blow->before.find(' ')), timing.duration);
    return {Strike(timing, *blow)};
}

std::vector<std::pair<std::string, Choreography>> MenuChoreographies()
{
    // Breathes, then can't wait any longer and hits the air.
    const Pose proud = FindPose("StandProud");
    const Pose deep = FindPose("StandProudDeep");
    const Pose guard = FindPose("Guard");
    return {
        {"HomeBattler",
         {{{0, proud},
           {45, deep},
           {90, proud},
           {135, deep},
           {180, proud},
           {225, deep},
           {262, proud},
           {276, guard, Way::Arrive},
           {290, FindPose("JabWind"), Way::Arrive},
           {294, FindPose("Jab"), Way::Strike},
           {299, FindPose("Jab")},
           {306, FindPose("CrossWind"), Way::Arrive},
           {311, FindPose("Cross"), Way::Strike},
           {320, FindPose("Cross")},
           {332, guard},
           {346, guard},
           {375, proud}},
          true}},
        {"AvatarCreator", Sway("StandProud", "StandProudDeep", 100)},
        {"Wave",
         {{{0, FindPose("StandProud")},
           {16, FindPose("Wave"), Way::Spring},
           {26, FindPose("WaveOut")},
           {36, FindPose("Wave")},
           {46, FindPose("WaveOut")},
           {56, FindPose("Wave")},
           {80, FindPose("StandProud")},
           {120, FindPose("StandProudDeep")},
           {160, FindPose("StandProud")}},
          true}},
        {"Cheer",
         {{{0, FindPose("StandProud")},
           {10, FindPose("UppercutWind"), Way::Arrive},
           {18, FindPose("Cheer"), Way::Spring},
           {50, Deeper(FindPose("Cheer"), 0.5F)},
           {80, FindPose("Cheer")},
           {104, FindPose("StandProud")},
           {150, FindPose("StandProudDeep")},
           {190, FindPose("StandProud")}},
          true}},
        {"Win",
         {{{0, FindPose("Guard")},
           {16, FindPose("UppercutWind"), Way::Arrive},
           {24, FindPose("Cheer"), Way::Spring},
           {90, Deeper(FindPose("Cheer"), 0.5F)}}}},
    };
}

} // namespace Art
