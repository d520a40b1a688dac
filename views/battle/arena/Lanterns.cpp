#include "views/battle/arena/Lanterns.h"

#include "platform/scene/SceneObject.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Scissors.h"

namespace ZUB
{
namespace
{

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

void PrintLanternsOnPoles(Platform::SceneObject& near, Press& press)
{
    constexpr float k_height = 3.3F;
    Scissors scissors;
    for (const Spot& spot : LanternSpots())
    {
        scissors.CutBox(&Inks::crowd, spot, {-0.06F, 0}, {0.06F, k_height});
        scissors.CutBox(&Inks::crowd, spot, {-0.06F, k_height - 0.1F}, {0.75F, k_height});
        CutLantern(scissors, spot.Aside(0.6F), k_height - 0.2F, 0.6F);
    }
    press.Print(scissors, near.AddChild("Lanterns"));
}

void PrintHangingLanterns(Platform::SceneObject& near, Press& press)
{
    constexpr float k_height = 4.9F;
    Scissors scissors;
    for (const Spot& spot : LanternSpots())
    {
        scissors.CutBox(&Inks::crowd, spot, {-0.03F, k_height}, {0.03F, k_height + 5});
        CutLantern(scissors, spot, k_height, 0.9F);
    }
    press.Print(scissors, near.AddChild("Lanterns"));
}

} // namespace ZUB
