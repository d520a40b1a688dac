#include "fighters/MoveEffects.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace Art
{
namespace
{

using Json = nlohmann::ordered_json;

void AddSounds(Json& steps, const Timing& timing, Attack attack)
{
    const auto add = [&](const char* sound, int tick) {
        steps.push_back(
            {{"class", "StaticElementStep"},
             {"elementData", sound},
             {"intervals", Json::array({{std::max(tick, 1), 1}})}});
    };
    if (timing.kind.starts_with("Super") && timing.kind != "SuperTriggerState" && timing.kind != "SuperChaseState")
        add("IgniteSound", 1);
    if (timing.kind == "KnockdownState")
        add("FallSound", 17);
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

// It flies off behind the fighter, or all around.
void AddDust(Json& steps, const Timing& timing)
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
    if (timing.kind == "KnockdownState")
        add("FallDust", 17, {-90, 0, 0});
}

} // namespace

void AddMoveEffects(Json& steps, const Timing& timing, Attack attack)
{
    AddSounds(steps, timing, attack);
    AddDust(steps, timing);
}

} // namespace Art
