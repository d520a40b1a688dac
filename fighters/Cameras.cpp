#include "fighters/Cameras.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace Art
{

using namespace Platform;

namespace
{

using Json = nlohmann::ordered_json;

// The close-up of a fighter who plays a card.
struct Film
{
    std::string_view card; // a prefix of the states' names
    bool isWhole = false;
    Vector2 from;        // as in Portrait::from, chosen so that no limb hides the face
    bool isAfar = false; // a ranged card
    float leeway = 60;   // as in Portrait::leeway
};

constexpr Film k_films[]{
    {"AxeKick", true, {-14, 32}},
    {"BackstepShot", false, {-6, 44}, true},
    {"ChargeShot", false, {-8, 35}, true, 15},
    {"DynamicEntry", true, {-12, 24}},
    {"EnergyBall", false, {-8, 35}, true, 15},
    {"Flurry", false, {-6, 18}},
    {"GroundPound", true, {-14, 24}},
    {"JumpSlash", true, {-12, 28}},
    {"LungePunch", false, {-6, 26}},
    {"PowerSmash", false, {-10, 20}},
    {"ShieldBash", false, {-6, 44}},
    {"SpinKick", true, {-10, 30}},
    {"SpreadShot", false, {-6, 44}, true},
    {"Thrust", false, {-6, 28}},
    {"UppercutSlash", true, {-8, 28}},
    {"VolleyShot", false, {-14, 30}, true},
};

const Film& FilmOf(std::string_view state)
{
    static constexpr Film k_default{"", false, {-6, 20}};
    const auto* film = std::ranges::find_if(k_films, [&](const Film& known) { return state.starts_with(known.card); });
    return film == std::end(k_films) ? k_default : *film;
}

} // namespace

void AddCameras(Json& steps, const Timing& timing, const NamedClip& clip, const Skeleton& body, const Held& held)
{
    constexpr int k_shortest = 12; // minimum length of a close-up, in ticks
    constexpr int k_flight = 8;    // ticks from a shot to its hit
    const Film& film = FilmOf(timing.id);
    int alone = 0;
    if (timing.kind == "SuperStrikeState" || timing.kind == "SuperSpawnerState" || timing.kind == "SuperStartupState")
        alone = std::max(timing.superTime, k_shortest) + 1;
    else if (film.isAfar && timing.kind == "CinematicPreState")
        alone = timing.duration;
    else if (film.isAfar && (timing.kind == "CinematicLinkerState" || timing.kind == "CinematicFinisherState"))
        alone = (timing.taps.empty() ? timing.blow : timing.taps.front()) - k_flight;
    if (alone >= k_shortest)
        AddPortrait(steps, {0, alone, film.isWhole, film.from, film.leeway}, clip, body, held);
}

} // namespace Art
