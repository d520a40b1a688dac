#include "views/battle/arena/Flags.h"

#include "platform/scene/SceneObject.h"
#include "views/battle/arena/Chance.h"
#include "views/battle/arena/Landmarks.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Scissors.h"
#include "views/battle/arena/Wind.h"

namespace ZUB
{
namespace
{

constexpr float k_mastsApart = 30; // degrees
constexpr float k_poles = 18.5F;

void CutBanner(Scissors& scissors, const Spot& spot, float height, Ink cloth, float gust)
{
    constexpr int k_parts = 5;
    constexpr float k_part = 0.54F;
    const auto edge = [&](int part) {
        return 0.86F + 0.014F * static_cast<float>(part * part) * SwayOf(gust, 0.14F * static_cast<float>(part));
    };
    const Spot emblem = spot.Nearer(0.1F);
    for (int part = 0; part < k_parts; ++part)
    {
        const float top = height - k_part * static_cast<float>(part);
        scissors.Cut(
            cloth, spot, {{0.05F, top - k_part}, {0.05F, top}, {edge(part), top}, {edge(part + 1), top - k_part}});
        if (part == 1 || part == 3)
            scissors.CutBox(&Inks::crowd, emblem, {edge(part) - 0.61F, top - 0.45F}, {edge(part) - 0.21F, top});
    }
}

// A carp streamer whose head is on the left.
void CutCarp(Scissors& scissors, const Spot& spot, float height, float length, Ink scales, float gust)
{
    constexpr int k_parts = 6;
    constexpr float k_halves[k_parts + 1] = {0.3F, 0.36F, 0.33F, 0.27F, 0.2F, 0.12F, 0.36F};
    const auto x = [&](int part) { return 0.1F + length / k_parts * static_cast<float>(part); };
    const auto y = [&](int part) {
        const auto way = static_cast<float>(part);
        return height - 0.03F * way + 0.035F * way * SwayOf(gust, 0.12F * way);
    };
    for (int part = 0; part < k_parts; ++part)
    {
        const float half = k_halves[part] * length / 2;
        const float next = k_halves[part + 1] * length / 2;
        scissors.Cut(
            part == 0 ? &Inks::cloud : scales, spot,
            {{x(part), y(part) - half},
             {x(part), y(part) + half},
             {x(part + 1), y(part + 1) + next},
             {x(part + 1), y(part + 1) - next}});
    }
    const Spot eye = spot.Nearer(0.1F);
    scissors.CutBox(&Inks::crowd, eye, {x(0) + 0.12F, y(0) + 0.02F}, {x(0) + 0.27F, y(0) + 0.18F});
    for (const int part : {2, 3, 4}) // its scales
        scissors.CutBox(&Inks::cloud, eye, {x(part), y(part) - 0.12F}, {x(part) + 0.07F, y(part) + 0.12F});
}

struct Ropes
{
    float top = 4.9F;
    float sag = 0.9F;

    static Spot At(int mast, float way) { return {k_mastsApart * (static_cast<float>(mast) + way), 16}; }
    float Height(float way) const { return top - 4 * sag * way * (1 - way); }
};

// Draws a rope between all masts, and hangs something from it at each step.
template <typename Hang>
void CutRopes(Scissors& scissors, int steps, const Hang& hang)
{
    const Ropes ropes;
    for (int mast = 0; mast < static_cast<int>(360 / k_mastsApart); ++mast)
        for (int i = 0; i < steps; ++i)
        {
            const float start = static_cast<float>(i) / static_cast<float>(steps);
            const float end = static_cast<float>(i + 1) / static_cast<float>(steps);
            const Spot from = Ropes::At(mast, start);
            const Spot to = Ropes::At(mast, end);
            scissors.Cut(
                &Inks::crowd, {from.At(0, ropes.Height(start)), from.At(0, ropes.Height(start) + 0.04F),
                               to.At(0, ropes.Height(end) + 0.04F), to.At(0, ropes.Height(end))});
            const float middle = (start + end) / 2;
            hang(Ropes::At(mast, middle), ropes.Height(middle) + 0.02F, i);
        }
}

void PrintMasts(Platform::SceneObject& near, Press& press)
{
    Scissors scissors;
    for (int mast = 0; mast < static_cast<int>(360 / k_mastsApart); ++mast)
        scissors.CutBox(&Inks::crowd, Ropes::At(mast, 0), {-0.05F, 0}, {0.05F, 5.1F});
    press.Print(scissors, near);
}

} // namespace

void PrintBanners(Platform::SceneObject& near, Press& press, Wind& wind)
{
    struct Banner
    {
        Spot spot;
        float height;
    };
    Chance chance(5);
    std::vector<Banner> banners;
    for (float angle = k_betweenLandmarks / 2; angle < 360; angle += k_betweenLandmarks)
        for (const float side : {-3.5F, 3.5F})
            banners.push_back({{angle + side + chance(-2, 2), k_poles}, chance(4, 5.6F)});

    Scissors poles;
    for (const auto& [spot, height] : banners)
        poles.CutBox(&Inks::crowd, spot, {-0.05F, 0}, {0.05F, height + 0.2F});
    press.Print(poles, near);
    wind.Print(near, press, [&](Scissors& scissors, float gust) {
        for (std::size_t i = 0; i < banners.size(); ++i)
            CutBanner(
                scissors, banners[i].spot, banners[i].height, i % 3 == 1 ? &Inks::cloth : &Inks::far,
                gust + 0.3F * static_cast<float>(i));
    });
}

void PrintCarps(Platform::SceneObject& near, Press& press, Wind& wind)
{
    constexpr int k_poleCount = 15;
    const auto spot = [](int pole) { return Spot{360.0F / k_poleCount * static_cast<float>(pole), k_poles}; };
    const auto height = [](int pole) { return pole % 2 == 0 ? 6.4F : 5.2F; };
    Scissors poles;
    for (int pole = 0; pole < k_poleCount; ++pole)
        poles.CutBox(&Inks::crowd, spot(pole), {-0.05F, 0}, {0.05F, height(pole) + 0.3F});
    press.Print(poles, near);
    wind.Print(near, press, [&](Scissors& scissors, float gust) {
        constexpr Ink k_scales[] = {&Inks::cloth, &Inks::crowd, &Inks::near};
        for (int pole = 0; pole < k_poleCount; ++pole)
            for (int i = 0; i < 3; ++i)
            {
                const auto number = static_cast<float>(i);
                CutCarp(
                    scissors, spot(pole), height(pole) - 0.95F * number, 2.5F - 0.4F * number, k_scales[(i + pole) % 3],
                    gust + 0.27F * static_cast<float>(i + pole));
            }
    });
}

void PrintPennants(Platform::SceneObject& near, Press& press, Wind& wind)
{
    PrintMasts(near, press);
    wind.Print(near, press, [](Scissors& scissors, float gust) {
        constexpr float k_half = 0.19F;
        CutRopes(scissors, 13, [&](const Spot& spot, float height, int number) {
            scissors.Cut(
                number % 2 == 0 ? &Inks::cloth : &Inks::lamp, spot,
                {{-k_half, height},
                 {k_half, height},
                 {0.09F * SwayOf(gust, 0.3F * static_cast<float>(number)), height - 0.46F}});
        });
    });
}

void PrintStringsOfLanterns(Platform::SceneObject& near, Press& press, Wind& wind)
{
    PrintMasts(near, press);
    wind.Print(near, press, [](Scissors& scissors, float gust) {
        CutRopes(scissors, 8, [&](const Spot& spot, float height, int number) {
            const Spot hung = spot.Aside(0.04F * SwayOf(gust, 0.2F * static_cast<float>(number)));
            scissors.Cut(
                number % 2 == 0 ? &Inks::lamp : &Inks::gate, hung,
                {{-0.12F, height - 0.5F},
                 {-0.2F, height - 0.36F},
                 {-0.2F, height - 0.16F},
                 {-0.12F, height - 0.03F},
                 {0.12F, height - 0.03F},
                 {0.2F, height - 0.16F},
                 {0.2F, height - 0.36F},
                 {0.12F, height - 0.5F}});
        });
    });
}

} // namespace ZUB
