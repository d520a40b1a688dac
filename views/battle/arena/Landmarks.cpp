#include "views/battle/arena/Landmarks.h"

#include "platform/scene/SceneObject.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Scissors.h"

#include <cmath>

namespace ZUB
{
namespace
{

void CutGate(Scissors& scissors, const Spot& spot, bool isSnowy)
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
        if (isSnowy)
            scissors.Cut(
                &Inks::crowns, spot.Nearer(0.1F),
                {{0, 5.5F},
                 {0, 5.75F},
                 {side * 2, 5.87F},
                 {side * 3.65F, 6.3F},
                 {side * 3.6F, 6.03F},
                 {side * 2, 5.6F}});
    }
}

void CutTower(Scissors& scissors, const Spot& spot)
{
    constexpr Ink k_ink = &Inks::gate;
    constexpr float k_floor = 3.1F;
    for (const float side : {-1.0F, 1.0F})
    {
        scissors.Cut(
            k_ink, spot,
            {{side * 1.75F - 0.12F, 0},
             {side * 1.35F - 0.12F, 5},
             {side * 1.35F + 0.12F, 5},
             {side * 1.75F + 0.12F, 0}});
        scissors.Cut(
            k_ink, spot,
            {{side * 1.6F, 0.3F}, {side * 1.6F, 0.6F}, {side * -1.5F, k_floor}, {side * -1.5F, k_floor - 0.3F}});
        scissors.Cut(
            k_ink, spot, {{0, 4.9F}, {0, 6.3F}, {side * 0.5F, 6.1F}, {side * 2.3F, 5.2F}, {side * 2.2F, 4.9F}});
    }
    scissors.CutBox(k_ink, spot, {-1.8F, k_floor}, {1.8F, k_floor + 0.2F});
    constexpr int k_stripes = 8;
    for (int i = 0; i < k_stripes; ++i)
        scissors.CutBox(
            i % 2 == 0 ? &Inks::cloth : &Inks::lamp, spot.Nearer(0.1F),
            {-1.7F + 3.4F / k_stripes * static_cast<float>(i), k_floor - 0.5F},
            {-1.7F + 3.4F / k_stripes * static_cast<float>(i + 1), k_floor + 0.5F});
    scissors.Cut(
        &Inks::lamp, spot,
        {{-0.25F, 3.5F},
         {-0.55F, 3.8F},
         {-0.55F, 4.2F},
         {-0.25F, 4.5F},
         {0.25F, 4.5F},
         {0.55F, 4.2F},
         {0.55F, 3.8F},
         {0.25F, 3.5F}});
}

void CutBridge(Scissors& scissors, const Spot& spot)
{
    constexpr Ink k_ink = &Inks::gate;
    constexpr int k_parts = 10;
    constexpr float k_part = 1.05F;
    const auto rise = [](float x) { return 3.1F - 0.085F * x * x; };
    const auto beam = [&](float x, float low, float high) {
        const float next = x + k_part;
        scissors.Cut(
            k_ink, spot,
            {{x, rise(x) + low}, {x, rise(x) + high}, {next, rise(next) + high}, {next, rise(next) + low}});
    };
    for (int i = 0; i < k_parts; ++i)
    {
        const float x = k_part * (static_cast<float>(i) - 0.5F * k_parts);
        beam(x, -0.4F, 0);
        beam(x, 0.85F, 1);
        scissors.CutBox(k_ink, spot, {x - 0.08F, rise(x)}, {x + 0.08F, rise(x) + 1.2F});
        if (i % 3 == 2)
            scissors.CutBox(k_ink, spot, {x - 0.15F, 0}, {x + 0.15F, rise(x)});
    }
}

template <typename Cut>
void PrintAround(Platform::SceneObject& near, Press& press, float first, const Cut& cut)
{
    constexpr float k_distance = 19;
    Scissors scissors;
    for (float angle = first; angle < 360; angle += 2 * k_betweenLandmarks)
        cut(scissors, Spot{angle, k_distance});
    press.Print(scissors, near);
}

} // namespace

void PrintGates(Platform::SceneObject& near, Press& press, float first)
{
    PrintAround(near, press, first, [](Scissors& scissors, const Spot& spot) { CutGate(scissors, spot, false); });
}

void PrintSnowyGates(Platform::SceneObject& near, Press& press, float first)
{
    PrintAround(near, press, first, [](Scissors& scissors, const Spot& spot) { CutGate(scissors, spot, true); });
}

void PrintTowers(Platform::SceneObject& near, Press& press, float first) { PrintAround(near, press, first, CutTower); }

void PrintBridges(Platform::SceneObject& near, Press& press, float first)
{
    PrintAround(near, press, first, CutBridge);
}

} // namespace ZUB
