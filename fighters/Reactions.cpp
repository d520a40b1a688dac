#include "fighters/Reactions.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>

namespace Art
{
namespace
{

// The victim trembles during the hit pause, because the views then alternate between two poses with this offset.
constexpr Vector3 k_shaken{0.05F, 0.02F, -0.1F};

void Hit(Choreography& moves, const Pose& impact)
{
    moves.Add(0, impact);
    Pose shaken = Moved(impact, k_shaken);
    shaken.feet = impact.feet;
    moves.Add(1, shaken);
}

// Interpolates between two poses: `low` is for the hips and legs, `high` for everything above.
Pose Between(const Pose& from, Pose to, float low, float high)
{
    to.hips = Mix(from.hips, to.hips, low);
    to.hipsTurn = Mix(from.hipsTurn, to.hipsTurn, low);
    to.chestTurn = Mix(from.chestTurn, to.chestTurn, high);
    to.look = Mix(from.look, to.look, high);
    for (const std::size_t side : {0U, 1U})
    {
        const Pose::Hand& hand = from.hands[side];
        Pose::Hand& otherHand = to.hands[side];
        otherHand.place = Mix(hand.place, otherHand.place, high);
        otherHand.elbow = Mix(hand.elbow, otherHand.elbow, high);
        otherHand.roll = std::lerp(hand.roll, otherHand.roll, high);
        otherHand.bend = std::lerp(hand.bend, otherHand.bend, high);
        const Pose::Foot& foot = from.feet[side];
        Pose::Foot& otherFoot = to.feet[side];
        otherFoot.place = Mix(foot.place, otherFoot.place, low);
        otherFoot.yaw = std::lerp(foot.yaw, otherFoot.yaw, low);
        otherFoot.pitch = std::lerp(foot.pitch, otherFoot.pitch, low);
        otherFoot.knee = Mix(foot.knee, otherFoot.knee, low);
    }
    return to;
}

// Where a blow hits, and the names of the victim's poses from then on.
struct Place
{
    std::string_view where; // suffix of the state's name
    std::string_view impact;
    std::string_view stumble;
    std::string_view caught;              // when he regains his balance
    std::string_view buckled = "Buckled"; // replaces `caught` after a heavy blow, when he nearly falls
};

constexpr Place k_struck[] = {
    {"Front", "StruckFace", "Reel", "ReelOver"},
    {"Right", "StruckRight", "Reel", "ReelOver"},
    {"Left", "StruckLeft", "~Reel", "~ReelOver", "~Buckled"},
    {"Chin", "StruckChin", "Reel", "ReelOver", "~Buckled"},
    {"Belly", "StruckBelly", "HoldBelly", "HoldBelly", "~BuckledBelly"},
    {"Down", "StruckDown", "HoldBelly", "ReelOver"},
    {"Leg", "StruckLeg", "Landed", "GuardLow"},
    {"Back", "StruckBack", "Lurch", "GuardLow", "Sprawl"},
    {"Spine", "StruckSpine", "Lurch", "HoldSpine", "Sprawl"},
    {"Nape", "StruckNape", "Lurch", "ReelOver", "~Sprawl"},
    {"Hocks", "StruckHocks", "Kneel", "Landed", "Sprawl"},
};

constexpr Place k_blocked[] = {
    {"Front", "BlockFace", "Block", "Block"},  {"Belly", "BlockBelly", "Block", "BlockLow"},
    {"Leg", "BlockLeg", "Block", "Block"},     {"Chin", "BlockChin", "Block", "Block"},
    {"Down", "BlockDown", "Landed", "Block"},  {"Left", "BlockLeft", "Block", "Block"},
    {"Right", "BlockRight", "Block", "Block"}, {"Back", "BlockBack", "Lurch", "Block"},
};

const Place& PlaceOf(std::span<const Place> places, std::string_view state)
{
    const auto place = std::ranges::find_if(places, [&](const Place& known) { return state.ends_with(known.where); });
    return place == places.end() ? places.front() : *place;
}

// A blocked hit drags the feet over the floor, but never lifts them.
Choreography Block(const Place& place, Weight weight)
{
    Pose impact = FindPose(place.impact);
    if (weight == Weight::Light)
        impact = Between(FindPose("Block"), impact, 0.5F, 0.5F);
    Choreography moves;
    Hit(moves, impact);
    moves.Add(4, Deeper(impact, weight == Weight::Heavy ? 3.0F : 1.6F), Easing::Arrive, true);
    if (weight == Weight::Heavy) // the guard breaks open
    {
        moves.Add(12, "BlockOpen", Easing::Arrive, true);
        moves.Add(20, Deeper(FindPose("BlockOpen"), 2), Easing::Arrive, true);
    }
    moves.Add(moves.End() + 8, place.caught, Easing::Arrive);
    moves.Add(moves.End() + 14, "Guard");
    return moves;
}

// Moves the victim farther away than the simulation does, out of the attacker's arms. Later poses bring him back.
void ThrowBack(Choreography& moves, float way)
{
    for (Beat& beat : moves.beats)
        beat.pose = Moved(beat.pose, {0, 0, way * std::clamp((beat.tick - 1) / 8, 0.0F, 1.0F)});
}

// Whether the blow presses the victim down, instead of lifting him off his feet.
bool IsFloored(const Pose& struck) { return struck.hips.y < 0.6F; }

// The victim stays on guard, and takes two quick steps back.
Choreography Flinch(const Place& place)
{
    const Pose struck = FindPose(place.impact);
    const Pose impact = Between(FindPose("Guard"), struck, IsFloored(struck) ? 0.6F : 0.3F, 0.75F);
    Pose wince = Deeper(FindPose("GuardLow"), 2);
    wince.face = impact.face;
    Choreography moves;
    Hit(moves, impact);
    moves.Add(12, wince);
    moves.Hold(20);
    return moves;
}

Choreography Stumble(const Place& place, bool isHeavy)
{
    constexpr float k_hop = 0.12F;
    const Pose impact = Deeper(FindPose(place.impact), isHeavy ? 1.2F : 0);
    const Pose hop = Raised(Deeper(impact, 1.6F), IsFloored(impact) ? 0 : k_hop);
    Choreography moves;
    Hit(moves, impact);
    if (isHeavy)
    {
        moves.Add(5, hop, Easing::Arrive);
        moves.Add(12, place.stumble);
        moves.Add(18, place.buckled, Easing::Strike);
        moves.Add(21, Deeper(FindPose(place.buckled), 1.5F), Easing::Arrive);
        moves.Add(26, place.buckled);
    }
    else
    {
        moves.Add(4, hop, Easing::Arrive);
        moves.Add(11, place.stumble);
        moves.Add(17, place.caught, Easing::Arrive);
        moves.Hold(21);
    }
    return moves;
}

// The victim recovers about when his hit stun ends: after 28 ticks, or 34 after a heavy hit.
Choreography Stagger(const Place& place, Weight weight, bool isFromBehind)
{
    constexpr float k_thrown[] = {0.1F, 0.2F, 0.34F}; // metres, by the hit's weight
    Choreography moves = weight == Weight::Light ? Flinch(place) : Stumble(place, weight == Weight::Heavy);
    ThrowBack(moves, k_thrown[static_cast<std::size_t>(weight)] * (isFromBehind ? 1 : -1));
    moves.Add(moves.End() + 8, "GuardLow", weight == Weight::Heavy ? Easing::Even : Easing::Arrive);
    moves.Add(moves.End() + 8, "Guard");
    return moves;
}

constexpr float k_landed = 17; // the tick at which a falling fighter hits the floor

// Bounces off the floor, hips first, then once more a little, and lies still.
void Bounce(Choreography& moves, bool isOnBack, int duration, float height = 0)
{
    const Pose lying = FindPose(isOnBack ? "LieBack" : "LieFront");
    moves.Add(22, Raised(FindPose(isOnBack ? "BounceBack" : "BounceFront"), height), Easing::Arrive);
    moves.Add(27, lying, Easing::Strike);
    moves.Add(30, Raised(lying, 0.05F), Easing::Arrive);
    moves.Add(33, lying, Easing::Strike);
    moves.Add(static_cast<float>(std::max(duration, 34)), lying);
}

} // namespace

float UsualPushback(std::string_view state) { return state.starts_with("Block") ? 0.74F : 0.62F; }

bool IsFromBehind(std::string_view state)
{
    // These states are named for how the fighter lies, not for where he was hit.
    if (state.starts_with("Fall") || state.starts_with("GetUp"))
        return state == "FallOnFront";
    return std::ranges::any_of(
        std::array<std::string_view, 4>{"Back", "Spine", "Nape", "Hocks"},
        [&](std::string_view place) { return state.ends_with(place); });
}

Choreography TakeBlow(std::string_view state, Weight weight)
{
    if (state.starts_with("Block"))
        return Block(PlaceOf(k_blocked, state), weight);
    return Stagger(PlaceOf(k_struck, state), weight, IsFromBehind(state));
}

// Staggers from side to side, dazed.
Choreography Daze(const Timing& timing)
{
    const auto end = static_cast<float>(timing.duration);
    Choreography moves;
    Hit(moves, FindPose("StruckFace"));
    moves.Add(5, Deeper(FindPose("StruckFace"), 1.6F), Easing::Arrive);
    moves.Add(end * 0.25F, "TotterOver");
    moves.Add(end * 0.45F, "Totter");
    moves.Add(end * 0.65F, "~TotterOver");
    moves.Add(end * 0.86F, "Dazed", Easing::Arrive);
    moves.Add(end, "GuardLow");
    return moves;
}

Choreography Fall(const Timing& timing)
{
    const std::string_view id = timing.id;
    Choreography moves;
    if (id == "FallSpinning") // spins around his long axis, and lands flat on his face
    {
        Hit(moves, Moved(FindPose("StruckLeft"), {0.06F, 0.16F, -0.22F}));
        moves.Add(5, Turned(FindPose("~FlySpin"), -120), Easing::Fly);
        moves.Add(9, Turned(Raised(FindPose("~FlySpin"), 0.1F), -230), Easing::Fly);
        moves.Add(13, Turned(FindPose("~FlySpin"), -325), Easing::Fly);
        moves.Add(k_landed, Turned(FindPose("LieFront"), -360), Easing::Strike);
        Bounce(moves, false, timing.duration);
    }
    else if (id == "FallSmashed") // straight into the floor, off which he bounces
    {
        Hit(moves, FindPose("Smashed"));
        moves.Add(4, "LieFront", Easing::Strike);
        moves.Add(11, "FlyOver", Easing::Fly);
        moves.Add(k_landed, "Slam", Easing::Strike);
        Bounce(moves, true, timing.duration);
    }
    else if (id == "FallLaunched") // straight up, over, and down
    {
        Hit(moves, FindPose("Launched"));
        Pose rising = Raised(FindPose("Launched"), 0.42F);
        rising.hipsTurn.x = -48;
        moves.Add(5, rising, Easing::Arrive);
        moves.Add(12, Raised(FindPose("FlyOpen"), 0.36F), Easing::Fly);
        moves.Add(k_landed, "Slam", Easing::Strike);
        Bounce(moves, true, timing.duration, 0.1F);
    }
    else if (id.ends_with("Back"))
    {
        Hit(moves, FindPose("FlyBack"));
        moves.Add(4, Raised(FindPose("FlyBack"), 0.16F), Easing::Arrive);
        moves.Add(11, "FlyOpen", Easing::Fly);
        moves.Add(k_landed, "Slam", Easing::Strike);
        Bounce(moves, true, timing.duration);
    }
    else
    {
        Hit(moves, FindPose("FlyFront"));
        moves.Add(4, Raised(FindPose("FlyFront"), 0.16F), Easing::Arrive);
        moves.Add(11, "Dive", Easing::Fly);
        moves.Add(k_landed, "LieFront", Easing::Strike);
        Bounce(moves, false, timing.duration);
    }
    return moves;
}

bool NeedsRangedClip(const Timing& timing)
{
    if (timing.kind != "VariableStunHitState")
        return timing.id == "FallOnBack" || timing.id == "FallLaunched" || timing.id == "FallSmashed";
    return std::ranges::any_of(
        std::array<std::string_view, 4>{"Front", "Belly", "Down", "Nape"},
        [&](std::string_view place) { return timing.id.ends_with(place); });
}

Choreography TakeRangedHit(const Timing& timing)
{
    constexpr float k_wrung = 62; // degrees by which the victim is turned towards the camera
    constexpr float k_back = 24;  // ticks that he takes to turn back by this angle
    if (timing.kind == "KnockdownState")
    {
        Choreography moves = Fall(timing);
        for (Beat& beat : moves.beats)
            if (beat.tick < k_landed)
                beat.pose = Mirrored(beat.pose);
        return moves;
    }
    Choreography moves = TakeBlow(timing.id, Weight::Solid);
    for (Beat& beat : moves.beats)
        beat.pose = Turned(beat.pose, k_wrung * std::clamp(1.3F - beat.tick / k_back, 0.0F, 1.0F));
    return moves;
}

Choreography GetUp(const Timing& timing)
{
    const auto end = static_cast<float>(timing.duration);
    Choreography moves;
    if (timing.id.ends_with("Back"))
    {
        moves.Add(0, "LieBack");
        moves.Add(end * 0.17F, "Tuck", Easing::Arrive);
        moves.Add(end * 0.31F, "Kip", Easing::Strike);
    }
    else
    {
        moves.Add(0, "LieFront");
        moves.Add(end * 0.24F, "PushUp", Easing::Arrive);
    }
    moves.Add(end * 0.46F, "Landed", Easing::Arrive);
    moves.Hold(end * 0.62F);
    moves.Add(end, "Guard");
    return moves;
}

} // namespace Art
