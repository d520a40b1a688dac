#include "fighters/Shots.h"

#include "fighters/Moment.h"
#include "fighters/RecipeText.h"
#include "platform/scene/Turning.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cmath>
#include <iterator>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

using Json = nlohmann::ordered_json;

constexpr Shot k_shots[] = {
    {.card = "EnergyBall", .flying = "FlyingOrb", .isGathered = true},
    {.card = "ChargeShot", .flying = "FlyingBeam", .isGathered = true},
    {.card = "BackstepShot", .flying = "HeavyArrow"},
    {.card = "SpreadShot", .flying = "FannedArrow", .spread = 16},
    {.card = "VolleyShot", .flying = "FlyingArrow", .isFromAbove = true},
};

Json InRightPalm(Json pose)
{
    return {
        {"elementData", "Battler0"},
        {"transformTag", "RightPalm"},
        {"pose", std::move(pose)},
        {"rotationRelativeToPoseSource", true},
        {"rotationPoseSource", "Self"}};
}

std::vector<int> HitsOf(const Timing& timing)
{
    std::vector<int> hits = timing.taps;
    hits.push_back(timing.blow);
    return hits;
}

// The glow between the hands before a shot.
Json Gathering(const Timing& timing)
{
    const int ticks = timing.blow > 0 ? timing.ReleaseTick(timing.blow) - 3 : 0;
    return {
        {"class", "WeaponStep"},
        {"weaponBuilderData", "GatheredOrb"},
        {"intervals", Json::array({{4, ticks}})},
        {"trailIntervals", Json::array({{4, std::max(ticks - 6, 0)}})},
        {"parentAndPoseSource", InRightPalm({{"position", {0.04, -0.17, 0}}})}};
}

// Arrows on their way up, which later fall on the opponent.
Json Rising(int tick)
{
    return {
        {"class", "StaticElementStep"},
        {"elementData", "RisingArrows"},
        {"intervals", Json::array({{tick, 4}})},
        {"parentAndPoseSource", {{"pose", {{"position", {-0.1, 2.2, 0.5}}, {"degrees", {-62, 0, 0}}}}}}};
}

// In a super, a shot doesn't fly all the way: it's only visible just before it hits.
Json Arriving(const Shot& shot, int hit, int ticksBefore)
{
    const double way = 0.6 * ticksBefore;
    return {
        {"class", "WeaponStep"},
        {"weaponBuilderData", shot.flying},
        {"intervals", Json::array({{std::max(hit - ticksBefore, 0), 1}})},
        {"trailIntervals", Json::array({{0, 0}})},
        {"parentAndPoseSource",
         {{"poseSource", "Target"},
          {"pose", shot.isFromAbove ? Json{{"position", {0, 1.5 + way, 0.1}}, {"degrees", {85, 0, 0}}}
                                    : Json{{"position", {0, 1.3, 0.2 + way}}}},
          {"rotationRelativeToPoseSource", true},
          {"rotationPoseSource", "Self"}}}};
}

} // namespace

const Shot* ShotOf(std::string_view state)
{
    const auto* shot = std::ranges::find_if(k_shots, [&](const Shot& known) { return state.starts_with(known.card); });
    return shot == std::end(k_shots) ? nullptr : shot;
}

void AddShots(Json& steps, const Timing& timing)
{
    const Shot* shot = ShotOf(timing.id);
    if (!shot)
        return;
    if (shot->isGathered)
        steps.push_back(Gathering(timing));
    if (timing.blow == 0)
        return;
    const std::vector<int> hits = HitsOf(timing);
    if (shot->isFromAbove)
        for (const int hit : hits)
            steps.push_back(Rising(timing.ReleaseTick(hit)));
    if (!timing.kind.starts_with("Cinematic"))
        return;
    for (const int hit : hits)
        for (const int ticks : {4, 3, 2, 1})
            steps.push_back(Arriving(*shot, hit, ticks));
}

void AddNockedArrow(Json& steps, const Timing& timing, const FigureClip& clip, const Skeleton& body)
{
    constexpr int k_reach = 5; // ticks to take the next arrow
    const int last = timing.ReleaseTick(timing.blow);
    const Moment drawn(clip, body, last - 4);
    const Vector3 way = Unit(drawn.PlaceOf(Joint::LeftHand) - drawn.PlaceOf(Joint::RightHand));
    constexpr float k_degrees = 180 / std::numbers::pi_v<float>;

    Json intervals = Json::array();
    int start = 3;
    for (const int hit : HitsOf(timing))
    {
        const int leaving = timing.ReleaseTick(hit);
        if (leaving > start)
            intervals.push_back({start, leaving - start});
        start = leaving + k_reach;
    }
    const Shot* shot = ShotOf(timing.id);
    const float spread = shot ? shot->spread : 0;
    for (const float turn : spread > 0 ? std::vector{-spread, 0.0F, spread} : std::vector{0.0F})
    {
        Json step{{"class", "StaticElementStep"}, {"elementData", "NockedArrowModel"}};
        if (turn != 0)
            step["elementSuffix"] = turn < 0 ? "Left" : "Right";
        step["intervals"] = intervals;
        step["parentAndPoseSource"] = InRightPalm(
            {{"degrees",
              {Rounded(-std::asin(way.y) * k_degrees), Rounded(std::atan2(way.x, way.z) * k_degrees + turn), 0}}});
        steps.push_back(std::move(step));
    }
}

} // namespace Art
