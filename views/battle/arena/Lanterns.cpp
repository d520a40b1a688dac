#include "views/battle/arena/Lanterns.h"

#include "platform/scene/SceneObject.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Scissors.h"
#include "views/battle/arena/Wind.h"

namespace ZUB
{
namespace
{

constexpr float k_apart = 70; // degrees between two lanterns that swing in phase

void CutLantern(Scissors& scissors, const Spot& spot, float top, float size)
{
    const float low = top - size * 1.3F;
    scissors.Cut(
        &Inks::lamp, spot,
        {{-size * 0.35F, low},
         {-size * 0.55F, low + size * 0.4F},
         {-size * 0.55F, top - size * 0.4F},
         {-size * 0.35F, top},
         {size * 0.35F, top},
         {size * 0.55F, top - size * 0.4F},
         {size * 0.55F, low + size * 0.4F},
         {size * 0.35F, low}});
    for (const float height : {low - size * 0.12F, top})
        scissors.CutBox(&Inks::crowd, spot, {-size * 0.3F, height}, {size * 0.3F, height + size * 0.12F});
}

} // namespace

std::vector<Spot> LanternSpots()
{
    constexpr int k_count = 12;
    std::vector<Spot> spots;
    for (int i = 0; i < k_count; ++i)
        spots.push_back({360.0F / k_count * (static_cast<float>(i) + 0.5F), 12});
    return spots;
}

void PrintLanternsOnPoles(Platform::SceneObject& near, Press& press, Wind& wind)
{
    constexpr float k_height = 3.3F;
    Scissors poles;
    for (const Spot& spot : LanternSpots())
    {
        poles.CutBox(&Inks::crowd, spot, {-0.06F, 0}, {0.06F, k_height});
        poles.CutBox(&Inks::crowd, spot, {-0.06F, k_height - 0.1F}, {0.75F, k_height});
    }
    press.Print(poles, near.AddChild("Poles"));
    wind.Print(near, press, [](Scissors& lanterns, float gust) {
        for (const Spot& spot : LanternSpots())
            CutLantern(
                lanterns, spot.Aside(0.6F + 0.05F * SwayOf(gust, spot.degrees / k_apart)), k_height - 0.2F, 0.6F);
    });
}

void PrintHangingLanterns(Platform::SceneObject& near, Press& press, Wind& wind)
{
    constexpr float k_height = 4.9F;
    constexpr float k_rope = 5;
    wind.Print(near, press, [](Scissors& lanterns, float gust) {
        for (const Spot& spot : LanternSpots())
        {
            const float way = 0.07F * SwayOf(gust, spot.degrees / k_apart);
            lanterns.Cut(
                &Inks::crowd, spot,
                {{way - 0.03F, k_height},
                 {-0.03F, k_height + k_rope},
                 {0.03F, k_height + k_rope},
                 {way + 0.03F, k_height}});
            CutLantern(lanterns, spot.Aside(way), k_height, 0.9F);
        }
    });
}

} // namespace ZUB
