#include "views/battle/arena/Horizon.h"

#include "platform/scene/SceneObject.h"
#include "views/battle/arena/Chance.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Scissors.h"

namespace ZUB
{
namespace
{

constexpr float k_hills = 42;
constexpr float k_mountains = 46;
constexpr float k_clouds = 49; // metres from the centre; in front of the sun

void CutPagoda(Scissors& scissors, const Spot& spot)
{
    constexpr int k_floors = 4;
    for (int floor = 0; floor < k_floors; ++floor)
    {
        const float low = 2.1F * static_cast<float>(floor);
        const float half = 1.5F - 0.22F * static_cast<float>(floor);
        scissors.CutBox(&Inks::near, spot, {-half, low - 1}, {half, low + 1.5F});
        for (const float side : {-1.0F, 1.0F}) // the eaves bend upwards
            scissors.Cut(
                &Inks::near, spot,
                {{0, low + 1.3F},
                 {0, low + 2.2F},
                 {side * half * 0.8F, low + 2.1F},
                 {side * (half + 1.2F), low + 1.55F},
                 {side * half, low + 1.3F}});
    }
    scissors.Cut(&Inks::near, spot, {{-0.12F, 8}, {0, 11}, {0.12F, 8}});
}

// A flat band with round ends.
void CutBand(Scissors& scissors, const Spot& spot, float height, float half)
{
    constexpr float k_thick = 0.42F;
    scissors.Cut(
        &Inks::cloud, spot,
        {{-half, height - k_thick},
         {-half - k_thick, height - k_thick * 0.4F},
         {-half - k_thick, height + k_thick * 0.4F},
         {-half, height + k_thick},
         {half, height + k_thick},
         {half + k_thick, height + k_thick * 0.4F},
         {half + k_thick, height - k_thick * 0.4F},
         {half, height - k_thick}});
}

} // namespace

void PrintHills(Platform::SceneObject& far, Press& press)
{
    constexpr float k_step = 8;
    Chance chance(9);
    Scissors scissors;
    const float first = chance(2.5F, 5.5F);
    float height = first;
    for (Spot spot{0, k_hills}; spot.degrees < 360; spot.degrees += k_step)
    {
        const Spot next{spot.degrees + k_step, spot.distance};
        const float nextHeight = next.degrees >= 360 ? first : chance(2.5F, 5.5F);
        scissors.Cut(&Inks::far, {spot.At(0, -1), spot.At(0, height), next.At(0, nextHeight), next.At(0, -1)});
        height = nextHeight;
    }
    press.Print(scissors, far.AddChild("Hills"));
}

void PrintPagodas(Platform::SceneObject& far, Press& press)
{
    Scissors scissors;
    for (const float angle : {20.0F, 110.0F, 200.0F, 290.0F})
        CutPagoda(scissors, {angle, 39});
    press.Print(scissors, far);
}

void PrintMountains(Platform::SceneObject& far, Press& press)
{
    constexpr float k_top = 13.5F;
    constexpr float k_snow = 9.6F;
    Scissors scissors;
    for (const float angle : {0.0F, 72.0F, 144.0F, 216.0F, 288.0F})
    {
        const Spot spot{angle, k_mountains};
        const Spot cap = spot.Nearer(0.3F);
        for (const float side : {-1.0F, 1.0F}) // steeper towards the top
        {
            scissors.Cut(
                &Inks::peak, spot, {{0, 0}, {0, k_snow}, {side * 3.9F, k_snow}, {side * 9, 4.5F}, {side * 17, 0}});
            scissors.Cut(&Inks::peak, spot, {{0, k_snow}, {0, k_top}, {side * 1.5F, k_top}, {side * 3.9F, k_snow}});
            scissors.Cut(
                &Inks::cloud, cap, {{0, k_snow + 1}, {0, k_top}, {side * 1.5F, k_top}, {side * 3.3F, k_snow + 1}});
            scissors.Cut(
                &Inks::cloud, cap,
                {{side * 3.3F, k_snow + 1}, {side * 1.6F, k_snow + 1}, {side * 3.6F, k_snow - 0.8F}});
        }
        scissors.Cut(&Inks::cloud, cap, {{-1.4F, k_snow + 1}, {1.2F, k_snow + 1}, {-0.3F, k_snow - 0.7F}});
    }
    press.Print(scissors, far);
}

void PrintClouds(Platform::SceneObject& far, Press& press)
{
    constexpr int k_count = 15;
    Chance chance(25);
    Scissors scissors;
    for (int i = 0; i < k_count; ++i)
    {
        const Spot spot{360.0F / k_count * static_cast<float>(i) + chance(-5, 5), k_clouds};
        const float height = chance(7.5F, 14);
        CutBand(scissors, spot, height, chance(2.5F, 4.5F));
        CutBand(scissors, spot.Aside(chance(-3, 3)), height + 0.8F, chance(1.2F, 2.6F));
        if (i % 2 == 0)
            CutBand(scissors, spot.Aside(chance(2, 5)), height - 0.8F, chance(1.5F, 3));
    }
    press.Print(scissors, far);
}

void PrintStars(Platform::SceneObject& far, Press& press)
{
    constexpr int k_count = 130;
    Chance chance(27);
    Scissors scissors;
    for (int i = 0; i < k_count; ++i)
    {
        const Spot spot{chance(0, 360), k_clouds + 2};
        const float height = chance(7, 26);
        const float size = chance(0.08F, 0.24F);
        scissors.Cut(&Inks::lamp, spot, {{-size, height}, {0, height + size}, {size, height}, {0, height - size}});
    }
    press.Print(scissors, far);
}

} // namespace ZUB
