#include "fighters/Choreography.h"

#include "fighters/Poses.h"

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

    {"DuellistPunch", "JabWind", "Jab"},
    {"DuellistSlash", "CutWind", "Cut", "CutAfter", "", "Jab"},
    {"DuellistPommel", "ElbowWind", "Hook", "", "", "CutAfter"},
    {"DuellistRisingCut", "RiseWind", "Rise"},

    {"SteadyTackle", "BashWind", "Bash"},
    {"SwiftTackle", "KickWind", "Knee"},
    {"SturdyTackle", "BashWind", "Bash"},

    {"AxeKick", "KickWind AxeUp", "AxeDown"},
    {"SpinKick", "RoundhouseWind SpinBack", "Roundhouse", "", "SnapKick"},
    {"DynamicEntry", "KickWind", "FlyKick"},
    {"LungePunch", "LungeWind", "Lunge"},
    {"PowerSmash", "SmashWind", "Smash"},
    {"GroundPound", "CrossWind PoundWind", "Pound"},
    {"Flurry", "CrossWind", "Cross", "", "Jab"},
    {"ShieldBash", "BashWind", "Bash"},
    {"Thrust", "ThrustWind", "Thrust"},
    {"JumpSlash", "LungeWind JumpWind", "Cleave", "CleaveAfter"},
    {"UppercutSlash", "RiseWind", "Rise"},
    {"EnergyBall", "Gather", "Release", "ReleaseAfter"},
    {"ChargeShot", "Gather", "Release", "ReleaseAfter"},
    {"BackstepShot", "Backdash Draw", "Loose", "LooseAfter"},
    {"SpreadShot", "Draw", "Loose", "LooseAfter", "LooseAfter"},
    {"VolleyShot", "DrawHigh", "LooseHigh", "", "DrawHigh"},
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

// Where its own weight carries a blow, once it has landed.
Pose Through(Pose pose, float amount = 1)
{
    pose.hips = pose.hips + Vector3{0, -0.03F, 0.07F} * amount;
    pose.hipsTurn = pose.hipsTurn * (1 + 0.12F * amount);
    pose.chestTurn = pose.chestTurn * (1 + 0.18F * amount);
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
    Pose start = FindPose(move.from);
    if (hit.hands[1].point != Vector3())
        start.hands[1].point = guard.hands[1].point = {0.1F, 0.8F, 0.6F};
    const std::vector<Pose> before = Poses(move.before);
    std::vector<Beat> beats{{0, start}};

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
    // The blow itself takes few ticks, however long the wind-up: that is held, and drawn still farther, until it
    // breaks.
    const float room = blow - tick;
    const bool isArmed = hit.hands[1].point != Vector3();
    const float strike = isArmed ? std::clamp(room * 0.4F, 3.0F, 6.0F) : std::clamp(room * 0.3F, 2.0F, 4.0F);
    const float wound = std::max(blow - strike, tick + 1);
    const auto count = static_cast<float>(before.size());
    const float arrive = std::min(wound, tick + std::max(room * 0.42F, 9 * count));
    for (std::size_t i = 0; i < before.size(); i++)
    {
        const float at = tick + (arrive - tick) * static_cast<float>(i + 1) / count;
        beats.push_back({std::max(std::round(at), beats.back().tick + 1), before[i], Way::Arrive});
    }
    if (wound > beats.back().tick + 2)
        beats.push_back({wound, Deeper(before.back(), 2)});
    beats.push_back({blow, hit, isArmed ? Way::Swing : Way::Strike});

    // Through the target, held there as long as it can be, then back at once, too far, and at rest.
    const float left = end - blow;
    const Pose after = move.after.empty() ? Through(hit) : FindPose(move.after);
    const float hold = std::clamp(left * 0.3F, 5.0F, 16.0F);
    beats.push_back({blow + std::min(left * 0.12F, 3.0F), after, Way::Arrive});
    beats.push_back({blow + hold, move.after.empty() ? Through(hit, 0.6F) : Deeper(after, 1.4F)});
    // Nobody hangs in the air; and a leg comes back the way it went.
    if (hit.feet[0].place.y > 0.2F && hit.feet[1].place.y > 0.2F)
    {
        beats.back() = {blow + std::min(left * 0.4F, 9.0F), FindPose("Landed"), Way::Strike};
        beats.push_back({beats.back().tick + std::min(left * 0.15F, 4.0F), Deeper(FindPose("Landed"), 2), Way::Arrive});
    }
    else if (hit.feet[1].place.y > 0.5F && move.after.empty())
        beats.push_back({blow + hold + std::min((left - hold) * 0.35F, 8.0F), FindPose("KickWind"), Way::Arrive});
    Pose settle = Deeper(FindPose("GuardLow"), 2);
    settle.hands[1].point = guard.hands[1].point;
    beats.push_back({std::max(blow + hold + (left - hold) * 0.6F, beats.back().tick + 2), settle, Way::Arrive});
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

// A pose around the vertical, from above against the clock.
Pose Turned(Pose pose, float degrees)
{
    const Platform::Quaternion turn = Platform::Quaternion::FromDegrees({0, degrees, 0});
    pose.hips = turn * pose.hips;
    pose.hipsTurn.y += degrees;
    pose.look.y += degrees;
    for (const std::size_t side : {0U, 1U})
    {
        pose.hands[side].place = turn * pose.hands[side].place;
        Pose::Foot& foot = pose.feet[side];
        foot.place = turn * foot.place;
        foot.yaw += side == 0 ? -degrees : degrees;
        const float mirror = side == 0 ? -1 : 1;
        foot.knee = turn * Vector3{foot.knee.x * mirror, foot.knee.y, foot.knee.z};
        foot.knee.x *= mirror;
    }
    return pose;
}

Pose Moved(Pose pose, Vector3 way)
{
    pose.hips = pose.hips + way;
    for (Pose::Hand& hand : pose.hands)
        hand.place = hand.place + way;
    for (Pose::Foot& foot : pose.feet)
        foot.place = foot.place + way;
    return pose;
}
Pose Raised(const Pose& pose, float height) { return Moved(pose, {0, height, 0}); }
// Between a blow's first moment and this one, whoever is struck trembles while time stands still.
Pose Shaken(const Pose& pose) { return Moved(pose, {0.05F, 0.02F, -0.1F}); }

// The first moment is the strongest: a blow stands still on it, and trembles between it and the second. Then the body
// stumbles until it has its feet again.
Choreography Struck(std::string_view impact, std::string_view stumble, std::string_view caught)
{
    const Pose hit = FindPose(impact);
    return {
        {{0, hit},
         {1, Shaken(hit)},
         {4, Deeper(hit, 1.6F), Way::Arrive},
         {11, FindPose(stumble)},
         {18, FindPose(caught), Way::Arrive},
         {24, Deeper(FindPose(caught))},
         {34, FindPose("GuardLow"), Way::Arrive},
         {44, FindPose("Guard")}}};
}

Choreography Sway(std::string_view one, std::string_view other, float length)
{
    const Pose first = FindPose(one);
    return {{{0, first}, {length / 2, FindPose(other)}, {length, first}}, true};
}

// Down on the floor at a tick, up again, and down.
std::vector<Beat> Bounce(std::string_view lying, int duration, float height = 0.2F)
{
    const Pose lie = FindPose(lying);
    Pose up = Raised(lie, height);
    up.hipsTurn.x *= 0.86F;
    return {
        {22, up, Way::Arrive},
        {27, lie, Way::Strike},
        {30, Raised(lie, height * 0.2F), Way::Arrive},
        {33, lie, Way::Strike},
        {static_cast<float>(std::max(duration, 34)), lie}};
}

Choreography Fall(std::vector<Beat> beats, std::string_view lying, int duration, float height = 0.2F)
{
    for (Beat& beat : Bounce(lying, duration, height))
        beats.push_back(std::move(beat));
    return {std::move(beats)};
}

Choreography FallOf(std::string_view id, int duration)
{
    if (id == "FallSpinning") // round its own length, and flat on the face
        return Fall(
            {{0, Raised(FindPose("StruckRight"), 0.16F)},
             {1, Shaken(Raised(FindPose("StruckRight"), 0.16F))},
             {5, Turned(FindPose("FlySpin"), 130), Way::Arrive},
             {9, Turned(Raised(FindPose("FlySpin"), 0.1F), 250)},
             {13, Turned(FindPose("FlySpin"), 340)},
             {17, Turned(FindPose("LieFront"), 360), Way::Strike}},
            "LieFront", duration);
    if (id == "FallSmashed") // into the floor at once, which throws it up again
        return Fall(
            {{0, FindPose("StruckDown")},
             {1, Shaken(FindPose("StruckDown"))},
             {4, FindPose("LieFront"), Way::Strike},
             {11, Raised(FindPose("FlyOpen"), -0.1F), Way::Arrive},
             {17, FindPose("Slam"), Way::Strike}},
            "LieBack", duration);
    if (id == "FallLaunched") // straight up, over, and down
        return Fall(
            {{0, FindPose("StruckChin")},
             {1, Shaken(FindPose("StruckChin"))},
             {7, Raised(FindPose("FlyOpen"), 0.45F), Way::Arrive},
             {17, FindPose("Slam"), Way::Strike}},
            "LieBack", duration, 0.28F);
    if (id.ends_with("Back"))
        return Fall(
            {{0, FindPose("FlyBack")},
             {1, Shaken(FindPose("FlyBack"))},
             {4, Raised(FindPose("FlyBack"), 0.16F), Way::Arrive},
             {11, FindPose("FlyOpen")},
             {17, FindPose("Slam"), Way::Strike}},
            "LieBack", duration);
    return Fall(
        {{0, FindPose("FlyFront")},
         {7, Raised(FindPose("FlyFront"), 0.16F), Way::Arrive},
         {17, FindPose("LieFront"), Way::Strike}},
        "LieFront", duration);
}

Choreography GetUp(bool isOnBack, int duration)
{
    const auto end = static_cast<float>(duration);
    if (isOnBack)
        return {
            {{0, FindPose("LieBack")},
             {end * 0.17F, FindPose("Tuck"), Way::Arrive},
             {end * 0.31F, FindPose("Kip"), Way::Strike},
             {end * 0.46F, FindPose("Landed"), Way::Arrive},
             {end * 0.62F, Deeper(FindPose("Landed"))},
             {end, FindPose("Guard")}}};
    return {
        {{0, FindPose("LieFront")},
         {end * 0.24F, FindPose("PushUp"), Way::Arrive},
         {end * 0.46F, FindPose("Landed"), Way::Arrive},
         {end * 0.62F, Deeper(FindPose("Landed"))},
         {end, FindPose("Guard")}}};
}

Choreography Dodge(std::string_view pose, std::string_view slide, int duration)
{
    const auto end = static_cast<float>(duration);
    return {
        {{0, FindPose("Guard")},
         {end * 0.13F, FindPose(pose), Way::Arrive},
         {end * 0.26F, Deeper(FindPose(pose))},
         {end * 0.42F, FindPose(slide), Way::Arrive},
         {end * 0.6F, Deeper(FindPose(slide), 0.6F)},
         {end * 0.84F, FindPose("GuardLow"), Way::Arrive},
         {end, FindPose("Guard")}}};
}

// A state that only prepares, and hands over to the next.
Choreography Prepare(std::string_view pose, int duration)
{
    const auto end = static_cast<float>(duration);
    const Pose ready = FindPose(pose);
    return {{{0, FindPose("Guard")}, {std::min(end * 0.4F, 10.0F), ready, Way::Spring}, {end, Deeper(ready)}}};
}

// Beats between standing about and the guard, each at a share of the entrance.
struct Arrival
{
    std::string_view state;
    std::string_view poses; // one after the other: a pose, then = to hold it, ! to strike it
};

constexpr Arrival k_arrivals[] = {
    {"Enter", "Stand = GuardHigh GuardDeep GuardHigh JabWind Jab! CrossWind Cross! = GuardDeep GuardHigh"},
    {"CraneEnter", "Stand Salute = RoundhouseWind Roundhouse! = = KickWind CraneUp Crane"},
    {"TigerEnter", "Salute = SweepWind Sweep! = Landed TigerOver Tiger TigerOver Tiger"},
    {"GreatswordEnter", "Kneel = Landed CleaveWind Cleave! CleaveAfter = = BullUp Bull"},
    {"DuellistEnter", "Stand Rise = CutWind Cut! CutAfter = ThrustWind Thrust! Fencer"},
};

Choreography Enter(std::string_view state, int duration)
{
    const auto* arrival = std::ranges::find(k_arrivals, state, &Arrival::state);
    if (arrival == std::end(k_arrivals))
        arrival = k_arrivals;
    std::istringstream names{std::string(arrival->poses)};
    std::vector<std::string> words{std::istream_iterator<std::string>(names), {}};
    const float length = static_cast<float>(duration) / static_cast<float>(words.size());
    std::vector<Beat> beats;
    for (std::string& word : words)
    {
        const float tick = static_cast<float>(beats.size()) * length;
        if (word == "=")
        {
            beats.push_back({tick, Deeper(beats.back().pose, 0.6F)});
            continue;
        }
        const bool isStruck = word.ends_with('!');
        if (isStruck)
        {
            word.pop_back();
            beats.back().tick += length * 0.6F;
        }
        beats.push_back({tick, FindPose(word), isStruck ? Way::Strike : Way::Arrive});
    }
    beats.push_back({static_cast<float>(duration), beats.back().pose});
    return {std::move(beats)};
}

// How somebody waits who fights in that way.
Choreography Idle(std::string_view id)
{
    const auto sway = [](std::initializer_list<std::pair<float, std::string_view>> beats) {
        Choreography moves{{}, true};
        for (const auto& [tick, pose] : beats)
            moves.beats.push_back({tick, FindPose(pose)});
        return moves;
    };
    if (id == "CraneStand")
        return sway({{0, "Crane"}, {26, "CraneUp"}, {38, "CraneUp"}, {52, "Crane"}, {70, "Crane"}});
    if (id == "TigerStand")
        return sway({{0, "Tiger"}, {32, "TigerOver"}, {42, "TigerOver"}, {74, "Tiger"}, {84, "Tiger"}});
    if (id == "BullStand")
        return sway({{0, "Bull"}, {34, "BullUp"}, {42, "BullUp"}, {80, "Bull"}});
    if (id == "FencerStand")
        return sway({{0, "Fencer"}, {14, "FencerAhead"}, {22, "FencerAhead"}, {40, "Fencer"}, {54, "Fencer"}});
    return sway({{0, "GuardLow"}, {10, "GuardHigh"}, {20, "GuardDeep"}, {30, "GuardHigh"}, {40, "GuardLow"}});
}

} // namespace

Choreography Choreograph(const Timing& timing)
{
    const std::string_view id = timing.id;
    const auto is = [&](std::string_view kind) { return timing.kind == kind; };

    if (is("IdleState"))
        return Idle(id);
    if (is("GuardState"))
        return Sway("Block", "BlockLow", 60);
    if (is("IntroState"))
        return Enter(id, timing.duration);
    if (is("DodgeState"))
    {
        if (id.ends_with("Backdash"))
            return Dodge("Backdash", "Landed", timing.duration);
        return id.ends_with("Left") ? Dodge("~Dodge", "~DodgeSlide", timing.duration)
                                    : Dodge("Dodge", "DodgeSlide", timing.duration);
    }

    if (id == "BlockFront" || id == "BlockBack")
        return {
            {{0, FindPose("BlockHit")},
             {3, Deeper(FindPose("BlockHit")), Way::Arrive},
             {14, FindPose("Block")},
             {30, FindPose("Guard")}}};
    if (id.starts_with("Stagger") || id.starts_with("Struck"))
    {
        const std::string_view where = id.substr(id.starts_with("Stagger") ? 7 : 6);
        if (where == "Back")
            return Struck("StruckBack", "ReelOver", "GuardLow");
        if (where == "Belly")
            return Struck("StruckBelly", "HoldBelly", "ReelOver");
        if (where == "Leg")
            return Struck("StruckLeg", "Landed", "GuardLow");
        if (where == "Down")
            return Struck("StruckDown", "HoldBelly", "ReelOver");
        if (where == "Chin")
            return Struck("StruckChin", "Reel", "ReelOver");
        return Struck(
            where == "Right"  ? "StruckRight"
            : where == "Left" ? "StruckLeft"
                              : "StruckFace",
            where == "Front" ? "ReelOver" : "Reel", "ReelOver");
    }
    if (id == "Dazed" || is("CinematicStunState"))
        return Sway("Dazed", "DazedOver", 48);
    if (is("KnockdownState"))
        return FallOf(id, timing.duration);
    if (is("GetUpState"))
        return GetUp(id.ends_with("Back"), timing.duration);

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
        {"Win", // jumps for joy, and has a fist for whoever watches
         {{{0, guard},
           {12, FindPose("UppercutWind"), Way::Arrive},
           {16, Deeper(FindPose("UppercutWind"), 2)},
           {26, FindPose("Leap"), Way::Arrive},
           {32, Deeper(FindPose("Leap"))},
           {40, FindPose("Landed"), Way::Strike},
           {45, Deeper(FindPose("Landed"), 2), Way::Arrive},
           {58, FindPose("Cheer"), Way::Spring},
           {76, Deeper(FindPose("Cheer"), 0.7F)},
           {84, FindPose("CrossWind"), Way::Arrive},
           {89, Deeper(FindPose("CrossWind"), 2)},
           {92, FindPose("Cross"), Way::Strike},
           {95, Through(FindPose("Cross")), Way::Arrive},
           {170, Through(FindPose("Cross"), 0.5F)}}}},
        {"Lose", // the knees give way
         {{{0, guard},
           {14, FindPose("Dazed")},
           {26, FindPose("Kneel"), Way::Strike},
           {30, Deeper(FindPose("Kneel"), 2), Way::Arrive},
           {40, FindPose("Kneel")},
           {90, Deeper(FindPose("Kneel"))},
           {140, FindPose("Kneel")}}}},
    };
}

} // namespace Art
