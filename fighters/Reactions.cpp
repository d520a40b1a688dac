#include "fighters/Reactions.h"

#include <algorithm>
#include <array>
#include <ranges>
#include <span>

namespace Art
{
namespace
{

// Between a blow's first moment and the second, whoever is struck trembles while time stands still.
constexpr Vector3 k_shaken{0.05F, 0.02F, -0.1F};

void Hit(Choreography& moves, const Pose& impact)
{
    moves.Add(0, impact);
    moves.Add(1, Moved(impact, k_shaken));
}

struct Place
{
    std::string_view where; // how the state's name ends
    std::string_view impact;
    std::string_view stumble;
    std::string_view caught;
    std::string_view second = "Reel"; // a heavy blow's longer way to its feet
};

constexpr Place k_struck[] = {
    {"Front", "StruckFace", "Reel", "ReelOver", "~Reel"},
    {"Right", "StruckRight", "Reel", "ReelOver", "~Reel"},
    {"Left", "StruckLeft", "~Reel", "~ReelOver"},
    {"Chin", "StruckChin", "Reel", "ReelOver", "~Reel"},
    {"Belly", "StruckBelly", "HoldBelly", "HoldBelly", "ReelOver"},
    {"Down", "StruckDown", "HoldBelly", "ReelOver"},
    {"Leg", "StruckLeg", "Landed", "GuardLow", "ReelOver"},
    {"Back", "StruckBack", "Lurch", "GuardLow", "~Lurch"},
    {"Spine", "StruckSpine", "Lurch", "HoldSpine", "~Lurch"},
    {"Nape", "StruckNape", "~Lurch", "ReelOver", "Lurch"},
    {"Hocks", "StruckHocks", "Kneel", "Landed", "Lurch"},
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

// Behind a guard, nobody loses the ground: the feet are dragged over it.
Choreography Block(const Place& place, bool isHeavy)
{
    const Pose impact = FindPose(place.impact);
    Choreography moves;
    Hit(moves, impact);
    moves.Add(4, Deeper(impact, isHeavy ? 3.0F : 1.6F), Way::Arrive, true);
    if (isHeavy) // the guard breaks open
    {
        moves.Add(12, "BlockOpen", Way::Arrive, true);
        moves.Add(20, Deeper(FindPose("BlockOpen"), 2), Way::Arrive, true);
    }
    moves.Add(moves.End() + 8, place.caught, Way::Arrive);
    moves.Add(moves.End() + 14, "Guard");
    return moves;
}

// Whoever holds a blade holds it away from himself, and from whoever struck him.
void HoldBladesAside(Choreography& moves, bool isFromBehind)
{
    const float away = isFromBehind ? 1.0F : -1.0F;
    for (Pose& pose : moves.beats | std::views::transform(&Beat::pose))
    {
        const Vector3 right =
            Platform::Quaternion::FromDegrees({0, pose.hipsTurn.y + pose.chestTurn.y, 0}) * Vector3{1, 0, 0};
        const bool isBeforeBelly = pose.hands[1].place.x < 0.2F;
        Vector3 way = right + Vector3{0, 0.1F, (isBeforeBelly ? 0.3F : 0.7F) * away};
        if (way.z * away < 0.15F) // turned so that his right side is the other one's
            way = {way.x, 0.9F, 0.3F * away};
        pose.hands[1].point = way;
    }
}

Choreography Stumble(const Place& place, bool isHeavy, bool isFromBehind)
{
    const Pose impact = FindPose(place.impact);
    Choreography moves;
    Hit(moves, impact);
    moves.Add(4, Deeper(impact, isHeavy ? 2.4F : 1.6F), Way::Arrive);
    moves.Add(11, place.stumble);
    if (isHeavy)
    {
        moves.Add(19, place.second, Way::Arrive);
        moves.Add(26, Deeper(FindPose(place.caught), 3), Way::Arrive);
        moves.Hold(34, 2);
    }
    else
    {
        moves.Add(18, place.caught, Way::Arrive);
        moves.Hold(23);
    }
    HoldBladesAside(moves, isFromBehind);
    moves.Add(moves.End() + 9, "GuardLow", Way::Arrive);
    moves.Add(moves.End() + 10, "Guard");
    return moves;
}

// Down on the floor at a tick, up again, and down.
void Bounce(Choreography& moves, std::string_view lying, int duration, float height = 0.2F)
{
    const Pose lie = FindPose(lying);
    Pose up = Raised(lie, height);
    up.hipsTurn.x *= 0.86F;
    moves.Add(22, up, Way::Arrive);
    moves.Add(27, lie, Way::Strike);
    moves.Add(30, Raised(lie, height * 0.2F), Way::Arrive);
    moves.Add(33, lie, Way::Strike);
    moves.Add(static_cast<float>(std::max(duration, 34)), lie);
}

} // namespace

bool TakesBlow(const Timing& timing)
{
    return timing.kind == "VariableStunHitState" || timing.kind == "CinematicHitState";
}

bool IsFromBehind(std::string_view state)
{
    if (state.starts_with("Fall") || state.starts_with("GetUp")) // these are named for how he lies
        return state == "FallOnFront";
    return std::ranges::any_of(
        std::array<std::string_view, 4>{"Back", "Spine", "Nape", "Hocks"},
        [&](std::string_view place) { return state.ends_with(place); });
}

Choreography TakeBlow(std::string_view state, bool isHeavy)
{
    if (state.starts_with("Block"))
        return Block(PlaceOf(k_blocked, state), isHeavy);
    return Stumble(PlaceOf(k_struck, state), isHeavy, IsFromBehind(state));
}

Choreography Fall(const Timing& timing)
{
    const std::string_view id = timing.id;
    Choreography moves;
    if (id == "FallSpinning") // round its own length, and flat on the face
    {
        Hit(moves, Raised(FindPose("StruckRight"), 0.16F));
        moves.Add(5, Turned(FindPose("FlySpin"), 130), Way::Arrive);
        moves.Add(9, Turned(Raised(FindPose("FlySpin"), 0.1F), 250));
        moves.Add(13, Turned(FindPose("FlySpin"), 340));
        moves.Add(17, Turned(FindPose("LieFront"), 360), Way::Strike);
        Bounce(moves, "LieFront", timing.duration);
    }
    else if (id == "FallSmashed") // into the floor at once, which throws it up again
    {
        Hit(moves, FindPose("StruckDown"));
        moves.Add(4, "LieFront", Way::Strike);
        moves.Add(11, Raised(FindPose("FlyOpen"), -0.1F), Way::Arrive);
        moves.Add(17, "Slam", Way::Strike);
        Bounce(moves, "LieBack", timing.duration);
    }
    else if (id == "FallLaunched") // straight up, over, and down
    {
        Hit(moves, FindPose("StruckChin"));
        moves.Add(7, Raised(FindPose("FlyOpen"), 0.45F), Way::Arrive);
        moves.Add(17, "Slam", Way::Strike);
        Bounce(moves, "LieBack", timing.duration, 0.28F);
    }
    else if (id.ends_with("Back"))
    {
        Hit(moves, FindPose("FlyBack"));
        moves.Add(4, Raised(FindPose("FlyBack"), 0.16F), Way::Arrive);
        moves.Add(11, "FlyOpen");
        moves.Add(17, "Slam", Way::Strike);
        Bounce(moves, "LieBack", timing.duration);
    }
    else
    {
        Hit(moves, FindPose("FlyFront"));
        moves.Add(7, Raised(FindPose("FlyFront"), 0.16F), Way::Arrive);
        moves.Add(17, "LieFront", Way::Strike);
        Bounce(moves, "LieFront", timing.duration);
    }
    HoldBladesAside(moves, IsFromBehind(id));
    return moves;
}

Choreography GetUp(const Timing& timing)
{
    const auto end = static_cast<float>(timing.duration);
    Choreography moves;
    if (timing.id.ends_with("Back"))
    {
        moves.Add(0, "LieBack");
        moves.Add(end * 0.17F, "Tuck", Way::Arrive);
        moves.Add(end * 0.31F, "Kip", Way::Strike);
    }
    else
    {
        moves.Add(0, "LieFront");
        moves.Add(end * 0.24F, "PushUp", Way::Arrive);
    }
    moves.Add(end * 0.46F, "Landed", Way::Arrive);
    moves.Hold(end * 0.62F);
    moves.Add(end, "Guard");
    return moves;
}

} // namespace Art
