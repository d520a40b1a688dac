#include "fighters/MoveEffects.h"

#include "fighters/Moment.h"
#include "fighters/RecipeText.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace Art
{
namespace
{

using Json = nlohmann::ordered_json;

// The tick at which the hips or shoulders of a falling fighter reach the floor; 0 if he doesn't fall.
int LandingOf(const Timing& timing, const Platform::FigureClip& clip, const Platform::Skeleton& body)
{
    constexpr float k_lying = 0.3F; // metres: the height of hips or neck at which a fighter lies
    if (timing.kind != "KnockdownState")
        return 0;
    for (int tick = 1; tick < timing.duration; ++tick)
    {
        const Moment moment(clip, body, tick);
        if (std::min(moment.PlaceOf(Platform::Joint::Hips).y, moment.PlaceOf(Platform::Joint::Neck).y) < k_lying)
            return tick;
    }
    return 0;
}

void AddSounds(Json& steps, const Timing& timing, Attack attack, int landing)
{
    const auto add = [&](const char* sound, int tick) {
        steps.push_back(
            {{"class", "StaticElementStep"},
             {"elementData", sound},
             {"intervals", Json::array({{std::max(tick, 1), 1}})}});
    };
    if (timing.kind.starts_with("Super") && timing.kind != "SuperTriggerState" && timing.kind != "SuperChaseState")
        add("IgniteSound", 1);
    if (landing > 0)
        add("FallSound", landing);
    if (timing.blow <= 0)
        return;
    switch (attack)
    {
    case Attack::Limb:
        return add("SwingSound", timing.blow - 5);
    case Attack::Blade:
        return add("BladeSwingSound", timing.blow - 5);
    case Attack::Bow:
        return add("BowstringSound", timing.blow);
    case Attack::Energy:
        return add("LaunchSound", timing.blow);
    }
}

// Dust flies off behind a dash, and rolls away all around a fall.
void AddDust(Json& steps, const Timing& timing, int landing)
{
    const auto add = [&](const char* dust, int tick, const Json& degrees) {
        steps.push_back(
            {{"class", "StaticElementStep"},
             {"elementData", dust},
             {"intervals", Json::array({{tick, 1}})},
             {"parentAndPoseSource", {{"pose", {{"position", {0, 0.08, 0}}, {"degrees", degrees}}}}}});
    };
    if (timing.kind == "DodgeState" || timing.kind.ends_with("ChaseState"))
        add("DashDust", 2, {-25, 180, 0});
    if (landing > 0)
        add("FallDust", landing, {-90, 0, 0});
}

// Adds a crater where a fist strikes the floor.
void AddCrater(Json& steps, const Timing& timing, const Platform::FigureClip& clip, const Platform::Skeleton& body)
{
    if (timing.blow == 0)
        return;
    const Platform::Vector3 fist = Moment(clip, body, timing.blow).PlaceOf(Platform::Joint::RightHand);
    constexpr float k_floor = 0.3F;
    if (fist.y > k_floor || fist.z < k_floor)
        return;
    steps.push_back(
        {{"class", "StaticElementStep"},
         {"elementData", "FloorBurst"},
         {"intervals", Json::array({{timing.blow, 1}})},
         {"parentAndPoseSource", {{"pose", {{"position", {0, 0.05, Rounded(fist.z)}}, {"degrees", {-90, 0, 0}}}}}}});
}

} // namespace

void AddMoveEffects(
    Json& steps, const Timing& timing, Attack attack, const Platform::FigureClip& clip, const Platform::Skeleton& body)
{
    const int landing = LandingOf(timing, clip, body);
    AddSounds(steps, timing, attack, landing);
    AddDust(steps, timing, landing);
    AddCrater(steps, timing, clip, body);
}

} // namespace Art
