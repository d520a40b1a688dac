#include "views/battle/arena/Forest.h"

#include "platform/scene/SceneObject.h"
#include "views/battle/arena/Chance.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Scissors.h"

namespace ZUB
{
namespace
{

void CutGate(Scissors& scissors, const Spot& spot)
{
    constexpr Ink k_ink = &Inks::gate;
    for (const float side : {-1.0F, 1.0F})
        scissors.Cut(
            k_ink, spot,
            {{side * 2.35F - 0.27F, 0},
             {side * 2.05F - 0.23F, 5.1F},
             {side * 2.05F + 0.23F, 5.1F},
             {side * 2.35F + 0.27F, 0}});
    scissors.CutBox(k_ink, spot, {-2.9F, 3.75F}, {2.9F, 4.2F});
    scissors.CutBox(k_ink, spot, {-0.25F, 4.2F}, {0.25F, 5.1F});
    for (const float side : {-1.0F, 1.0F}) // the top bends upwards
    {
        scissors.Cut(k_ink, spot, {{0, 5}, {0, 5.55F}, {side * 2, 5.65F}, {side * 2, 5.1F}});
        scissors.Cut(k_ink, spot, {{side * 2, 5.1F}, {side * 2, 5.65F}, {side * 3.6F, 6.05F}, {side * 3.4F, 5.45F}});
    }
}

void CutBanner(Scissors& scissors, const Spot& spot, float height, Ink cloth)
{
    scissors.CutBox(&Inks::crowd, spot, {-0.05F, 0}, {0.05F, height + 0.2F});
    const Spot emblem = spot.Nearer(0.1F);
    scissors.CutBox(&Inks::crowd, emblem, {0.25F, height - 0.95F}, {0.65F, height - 0.5F});
    scissors.CutBox(&Inks::crowd, emblem, {0.25F, height - 1.7F}, {0.65F, height - 1.25F});
    scissors.Cut(
        cloth, spot,
        {{0.05F, height - 2.7F}, {0.05F, height}, {0.85F, height}, {0.9F, height - 1.4F}, {0.82F, height - 2.6F}});
}

void CutFir(Scissors& scissors, const Spot& spot, float height)
{
    constexpr int k_tiers = 4;
    for (int tier = 0; tier < k_tiers; ++tier)
    {
        const auto share = static_cast<float>(tier);
        const float low = height * (0.08F + 0.2F * share);
        const float half = height * 0.24F * (1 - 0.21F * share);
        scissors.Cut(&Inks::near, spot, {{-half, low}, {0, low + height * 0.34F}, {half, low}});
    }
    scissors.CutBox(&Inks::near, spot, {-0.2F, -1}, {0.2F, height * 0.2F});
}

} // namespace

void PrintFeast(Platform::SceneObject& near, Press& press)
{
    constexpr int k_count = 24;
    Chance chance(5);
    Scissors scissors;
    for (int i = 0; i < k_count; ++i)
    {
        const Spot spot{static_cast<float>(i) * 360 / k_count + chance(-2, 2), 19};
        if (i % 4 == 0)
            CutGate(scissors, spot);
        else
            CutBanner(scissors, spot, chance(4, 5.6F), i % 2 == 0 ? &Inks::cloth : &Inks::far);
    }
    press.Print(scissors, near.AddChild("Feast"));
}

void PrintTrees(Platform::SceneObject& far, Press& press)
{
    Chance chance(7);
    Scissors scissors;
    for (float angle = 0; angle < 360; angle += chance(2, 9))
        CutFir(scissors, {angle, chance(27, 33)}, chance(2.5F, 6));
    press.Print(scissors, far.AddChild("Trees"));
}

void PrintHills(Platform::SceneObject& far, Press& press)
{
    constexpr float k_step = 8;
    Chance chance(9);
    Scissors scissors;
    const float first = chance(2.5F, 5.5F);
    float height = first;
    for (Spot spot{0, 42}; spot.degrees < 360; spot.degrees += k_step)
    {
        const Spot next{spot.degrees + k_step, spot.distance};
        const float nextHeight = next.degrees >= 360 ? first : chance(2.5F, 5.5F);
        scissors.Cut(&Inks::far, {spot.At(0, -1), spot.At(0, height), next.At(0, nextHeight), next.At(0, -1)});
        height = nextHeight;
    }
    press.Print(scissors, far.AddChild("Hills"));
}

} // namespace ZUB
