#include "views/battle/arena/Sun.h"

#include "platform/scene/SceneObject.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Scissors.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{
namespace
{

constexpr float k_distance = 54;

Platform::Vector3 Rim(float turn, float radius, float distance)
{
    const float angle = turn * 2 * std::numbers::pi_v<float>;
    return {radius * std::sin(angle), radius * std::cos(angle), distance};
}

} // namespace

SunLook SunOf(Mood mood)
{
    static constexpr SunLook k_suns[]{{1, 4, 0},        {0.62F, 7, -4}, {0.74F, 6, 4}, {0.5F, 8, -3},
                                      {0.85F, 4.5F, 3}, {0, 4, 0},      {0.55F, 7, 4}};
    return RowOf(mood, k_suns);
}

void PrintSun(Platform::SceneObject& sun, Press& press)
{
    constexpr int k_corners = 96;
    constexpr float k_radius = 11.5F;
    std::vector<Platform::Vector3> corners;
    for (int i = 0; i < k_corners; ++i)
        corners.push_back(Rim(static_cast<float>(i) / k_corners, k_radius, k_distance - 1));
    Scissors disc;
    disc.Cut(&Inks::sun, corners);
    press.Print(disc, sun.AddChild("Disc"));

    constexpr int k_rays = 14;
    constexpr float k_length = 200;
    Scissors rays;
    for (int ray = 0; ray < k_rays; ++ray)
    {
        const float turn = (static_cast<float>(ray) + 0.5F) / k_rays;
        rays.Cut(
            &Inks::rays,
            {{0, 0, k_distance}, Rim(turn, k_length, k_distance), Rim(turn + 0.5F / k_rays, k_length, k_distance)});
    }
    press.Print(rays, sun);
}

void ScaleSun(Platform::SceneObject& sun, float size, float rays)
{
    const float length = std::max(rays, 0.001F);
    sun.SetLocalScale({length, length, 1});
    Platform::SceneObject& disc = *sun.Children().front();
    disc.SetActive(size > 0);
    disc.SetLocalScale({size / length, size / length, 1});
}

void PrintBeams(Platform::SceneObject& beams, Press& press)
{
    constexpr int k_beams = 3;         // beams on each side of the middle beam
    constexpr float k_turn = 25;       // degrees between neighbouring beams, as seen by the camera
    constexpr float k_eye = 0.9F;      // assumed height of the camera above the floor, in metres
    constexpr float k_depth = -0.009F; // above the plain floor, and below the ring
    constexpr float k_near = -2;
    constexpr float k_far = 60;
    const auto aside = [](float turn) { return k_eye * std::tan(turn * k_turn * std::numbers::pi_v<float> / 180); };
    Scissors scissors;
    for (int beam = -k_beams; beam <= k_beams; ++beam)
    {
        const float left = aside(static_cast<float>(beam) - 0.25F);
        const float right = aside(static_cast<float>(beam) + 0.25F);
        scissors.Cut(
            &Inks::beams,
            {{left, k_depth, k_near}, {left, k_depth, k_far}, {right, k_depth, k_far}, {right, k_depth, k_near}});
    }
    press.Print(scissors, beams);
}

} // namespace ZUB
