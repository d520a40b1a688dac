#include "views/battle/arena/Hall.h"

#include "platform/scene/SceneObject.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Scissors.h"
#include "views/battle/arena/Wind.h"

namespace ZUB
{
namespace
{

constexpr float k_wall = 21;
constexpr int k_bays = 18; // sections of the wall, each between two posts
constexpr float k_bay = 360.0F / k_bays;
constexpr int k_panes = 4; // panes per bay
constexpr float k_sill = 1.7F;
constexpr float k_lintel = 8.4F;
constexpr Ink k_wood = &Inks::gate;

void CutDummy(Scissors& scissors, const Spot& spot)
{
    scissors.CutBox(k_wood, spot, {-0.22F, 0}, {0.22F, 3.1F});
    for (const float height : {2.6F, 2.1F, 1.5F})
        scissors.CutBox(k_wood, spot, {-1 + height * 0.1F, height}, {0.9F, height + 0.14F});
}

void CutBag(Scissors& scissors, const Spot& spot)
{
    scissors.CutBox(&Inks::crowd, spot, {-0.03F, 3.9F}, {0.03F, 10});
    scissors.Cut(
        &Inks::cloth, spot,
        {{-0.4F, 1.6F},
         {-0.47F, 2},
         {-0.47F, 3.6F},
         {-0.2F, 3.9F},
         {0.2F, 3.9F},
         {0.47F, 3.6F},
         {0.47F, 2},
         {0.4F, 1.6F}});
    scissors.CutBox(&Inks::lamp, spot.Nearer(0.1F), {-0.48F, 2.7F}, {0.48F, 2.95F});
}

void CutStaffs(Scissors& scissors, const Spot& spot)
{
    for (const float x : {-0.9F, -0.45F, 0.0F, 0.45F, 0.9F})
        scissors.Cut(k_wood, spot, {{x - 0.05F, 0}, {x - 0.01F, 3.5F}, {x + 0.09F, 3.5F}, {x + 0.05F, 0}});
    scissors.CutBox(k_wood, spot, {-1.2F, 1.9F}, {1.2F, 2.05F});
}

// A drum as tall as a man, on a stand.
void CutDrum(Scissors& scissors, const Spot& spot)
{
    const auto disc = [&](Ink ink, const Spot& place, float radius) {
        constexpr float k_middle = 2.3F;
        const float corner = radius * 0.42F;
        scissors.Cut(
            ink, place,
            {{-corner, k_middle - radius},
             {-radius, k_middle - corner},
             {-radius, k_middle + corner},
             {-corner, k_middle + radius},
             {corner, k_middle + radius},
             {radius, k_middle + corner},
             {radius, k_middle - corner},
             {corner, k_middle - radius}});
    };
    for (const float side : {-1.0F, 1.0F})
        scissors.Cut(k_wood, spot, {{side * 1.3F, 0}, {side * 0.8F, 1.7F}, {side * 1.05F, 1.7F}, {side * 1.6F, 0}});
    disc(k_wood, spot, 1.25F);
    disc(&Inks::lamp, spot.Nearer(0.1F), 1);
}

// A hanging scroll with three brush strokes.
void CutScroll(Scissors& scissors, const Spot& spot)
{
    scissors.CutBox(&Inks::cloth, spot, {-0.75F, 2.6F}, {0.75F, 7.2F});
    const Spot brush = spot.Nearer(0.1F);
    scissors.Cut(&Inks::crowd, brush, {{-0.45F, 6.1F}, {-0.4F, 6.35F}, {0.5F, 6.5F}, {0.4F, 6.15F}});
    scissors.Cut(&Inks::crowd, brush, {{-0.12F, 3.3F}, {-0.15F, 5.8F}, {0.14F, 5.9F}, {0.05F, 3.3F}});
    scissors.Cut(&Inks::crowd, brush, {{-0.5F, 4.3F}, {-0.45F, 4.6F}, {0.5F, 4.75F}, {0.45F, 4.4F}});
}

// A horizontal band around the whole hall.
void CutBand(Scissors& scissors, Ink ink, float distance, float low, float high)
{
    for (int i = 0; i < 2 * k_bays; ++i)
    {
        const Spot from{k_bay / 2 * static_cast<float>(i), distance};
        const Spot to{from.degrees + k_bay / 2, distance};
        scissors.Cut(ink, {from.At(0, low), from.At(0, high), to.At(0, high), to.At(0, low)});
    }
}

} // namespace

void PrintEquipment(Platform::SceneObject& near, Press& press, Wind& wind)
{
    constexpr void (*k_standing[])(Scissors&, const Spot&){CutDummy, CutStaffs, CutDrum};
    constexpr void (*k_hanging[])(Scissors&, const Spot&){CutScroll, CutBag, CutScroll};
    const auto spot = [](int bay) { return Spot{k_bay * (static_cast<float>(bay) + 0.5F), k_wall - 2.5F}; };
    Scissors scissors;
    for (int bay = 0; bay < k_bays; bay += 2)
        k_standing[bay / 2 % std::size(k_standing)](scissors, spot(bay));
    press.Print(scissors, near.AddChild("Equipment"));
    wind.Print(near, press, [&](Scissors& moving, float gust) {
        for (int bay = 1; bay < k_bays; bay += 2)
            k_hanging[bay / 2 % std::size(k_hanging)](
                moving, spot(bay).Aside(0.06F * SwayOf(gust, 0.3F * static_cast<float>(bay))));
    });
}

void PrintWalls(Platform::SceneObject& near, Press& press)
{
    Scissors scissors;
    CutBand(scissors, &Inks::crowd, k_wall - 0.5F, k_lintel, k_lintel + 0.9F);
    for (int i = 0; i < k_bays; ++i)
        scissors.CutBox(&Inks::crowd, {k_bay * static_cast<float>(i), k_wall - 0.5F}, {-0.35F, -1}, {0.35F, 12});
    CutBand(scissors, &Inks::near, k_wall, k_lintel, 22);
    press.Print(scissors, near);
}

void PrintWindows(Platform::SceneObject& near, Press& press)
{
    Scissors scissors;
    CutBand(scissors, &Inks::near, k_wall, -0.5F, k_sill);
    for (const float height : {3.3F, 5.0F, 6.7F})
        CutBand(scissors, &Inks::near, k_wall, height, height + 0.1F);
    for (int i = 0; i < k_bays * k_panes; ++i)
        scissors.CutBox(
            &Inks::near, {k_bay / k_panes * static_cast<float>(i), k_wall}, {-0.05F, k_sill}, {0.05F, k_lintel});
    press.Print(scissors, near);
}

void PrintRailing(Platform::SceneObject& near, Press& press, Wind& wind)
{
    Scissors scissors;
    CutBand(scissors, &Inks::near, k_wall, -0.5F, 1);
    CutBand(scissors, &Inks::near, k_wall, 1.7F, 1.85F);
    for (int i = 0; i < k_bays * k_panes; ++i)
        scissors.CutBox(&Inks::near, {k_bay / k_panes * static_cast<float>(i), k_wall}, {-0.07F, 0}, {0.07F, 1.85F});
    press.Print(scissors, near);
    wind.Print(near, press, [](Scissors& curtains, float gust) {
        constexpr float k_half = 0.72F;
        for (int i = 0; i < k_bays * k_panes; ++i)
            if (i % k_panes != 0) // no curtain where a post stands
            {
                const float way = 0.14F * SwayOf(gust, 0.13F * static_cast<float>(i));
                curtains.Cut(
                    k_wood, {k_bay / k_panes * static_cast<float>(i), k_wall - 0.2F},
                    {{way - k_half, k_lintel - 1.7F},
                     {-k_half, k_lintel},
                     {k_half, k_lintel},
                     {way + k_half, k_lintel - 1.7F}});
            }
    });
}

} // namespace ZUB
