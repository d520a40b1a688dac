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
    {"EnergyBall", "OrbModel", true}, {"ChargeShot", "BeamModel", true}, {"BackstepShot", "ArrowModel"},
    {"SpreadShot", "ArrowModel"},     {"VolleyShot", "ArrowModel"},
};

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
        steps.push_back(
            {{"class", "StaticElementStep"},
             {"elementData", "OrbModel"},
             {"elementSuffix", "Gathered"},
             {"intervals", Json::array({{4, timing.blow > 0 ? timing.LeavingTick(timing.blow) - 3 : 0}})},
             {"parentAndPoseSource",
              {{"elementData", "Battler0"},
               {"transformTag", "RightPalm"},
               {"pose", {{"position", {0.04, -0.17, 0}}}},
               {"rotationRelativeToPoseSource", true},
               {"rotationPoseSource", "Self"}}}}); // its tail flies off behind him, not before his face
    if (!timing.kind.starts_with("Cinematic") || timing.blow == 0)
        return;
    std::vector<int> hits = timing.taps;
    hits.push_back(timing.blow);
    for (const int hit : hits)
        for (const int ticks : {4, 3, 2, 1}) // before it
            steps.push_back(
                {{"class", "StaticElementStep"},
                 {"elementData", shot->model},
                 {"intervals", Json::array({{std::max(hit - ticks, 0), 1}})},
                 {"parentAndPoseSource",
                  {{"poseSource", "Target"},
                   {"pose", {{"position", {0, 1.3, 0.2 + 0.6 * ticks}}}},
                   {"rotationRelativeToPoseSource", true},
                   {"rotationPoseSource", "Self"}}}});
}

void AddNockedArrow(Json& steps, const Timing& timing, const FigureClip& clip, const Skeleton& body)
{
    constexpr int k_reach = 5; // ticks to take the next one
    const int last = timing.LeavingTick(timing.blow);
    const Moment drawn(clip, body, last - 4);
    const Vector3 way = Unit(drawn.PlaceOf(Joint::LeftHand) - drawn.PlaceOf(Joint::RightHand));
    constexpr float k_degrees = 180 / std::numbers::pi_v<float>;

    std::vector<int> hits = timing.taps;
    hits.push_back(timing.blow);
    Json intervals = Json::array();
    int start = 3;
    for (const int hit : hits)
    {
        const int leaving = timing.LeavingTick(hit);
        if (leaving > start)
            intervals.push_back({start, leaving - start});
        start = leaving + k_reach;
    }
    steps.push_back(
        {{"class", "StaticElementStep"},
         {"elementData", "NockedArrowModel"},
         {"intervals", std::move(intervals)},
         {"parentAndPoseSource",
          {{"elementData", "Battler0"},
           {"transformTag", "RightPalm"},
           {"pose",
            {{"degrees", {Rounded(-std::asin(way.y) * k_degrees), Rounded(std::atan2(way.x, way.z) * k_degrees), 0}}}},
           {"rotationRelativeToPoseSource", true},
           {"rotationPoseSource", "Self"}}}});
}

} // namespace Art
