#include "views/battle/arena/Crowd.h"

#include "platform/scene/SceneObject.h"
#include "views/battle/arena/Chance.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Scissors.h"

#include <array>
#include <cmath>

namespace ZUB
{
namespace
{

constexpr std::size_t k_groupsOfRow = 3;
constexpr float k_below = -0.5F; // metres; bodies start below the floor, so that jumps leave no gap

struct Person
{
    Ink ink;
    Spot spot;
    float height; // metres up to the top of the head
    bool isSeated;
    float kind; // 0 to 1; determines the clothes and the raised arms
};

void CutArm(Scissors& scissors, const Person& person, float side, float reach)
{
    const float shoulder = person.height - 0.42F;
    scissors.Cut(
        person.ink, person.spot,
        {{side * 0.16F, shoulder - 0.06F},
         {side * (0.3F + reach * 0.1F), shoulder + 0.4F + reach * 0.4F},
         {side * (0.42F + reach * 0.1F), shoulder + 0.36F + reach * 0.4F},
         {side * 0.35F, shoulder - 0.1F}});
}

void CutFan(Scissors& scissors, const Spot& spot, Platform::Vector2 middle)
{
    const auto [x, y] = middle;
    scissors.CutBox(&Inks::lamp, spot, {x - 0.02F, y - 0.34F}, {x + 0.02F, y});
    scissors.Cut(
        &Inks::lamp, spot,
        {{x - 0.08F, y - 0.16F},
         {x - 0.18F, y},
         {x - 0.08F, y + 0.17F},
         {x + 0.08F, y + 0.17F},
         {x + 0.18F, y},
         {x + 0.08F, y - 0.16F}});
}

void CutBody(Scissors& scissors, const Person& person)
{
    const auto& [ink, spot, height, isSeated, kind] = person;
    const float hip = isSeated ? 0.55F : 0.36F;
    scissors.Cut(
        ink, spot,
        {{-hip, k_below},
         {-0.33F, height - 0.42F},
         {-0.18F, height - 0.27F},
         {0.18F, height - 0.27F},
         {0.33F, height - 0.42F},
         {hip, k_below}});
    scissors.Cut(
        ink, spot,
        {{-0.12F, height - 0.3F},
         {-0.15F, height - 0.08F},
         {-0.07F, height + 0.03F},
         {0.07F, height + 0.03F},
         {0.15F, height - 0.08F},
         {0.12F, height - 0.3F}});
    if (kind < 0.16F && !isSeated) // a straw hat
        scissors.Cut(ink, spot, {{-0.34F, height - 0.08F}, {0, height + 0.2F}, {0.34F, height - 0.08F}});
    else if (kind < 0.26F)
        scissors.CutBox(
            &Inks::cloth, spot.Nearer(0.05F), {-0.16F, height - 0.11F}, {0.16F, height - 0.03F}); // a headband
    if (kind > 0.2F && kind < 0.55F)
        scissors.Cut(
            &Inks::coat, spot.Nearer(0.05F),
            {{-0.3F, k_below},
             {-0.29F, height - 0.44F},
             {-0.12F, height - 0.3F},
             {0.12F, height - 0.3F},
             {0.29F, height - 0.44F},
             {0.3F, k_below}});
    if (kind > 0.4F && kind < 0.5F)
        CutFan(scissors, spot.Nearer(0.1F), {0.3F, height - 0.35F});
}

void CutWatching(Scissors& scissors, const Person& person)
{
    CutBody(scissors, person);
    if (person.kind > 0.9F && !person.isSeated)
        CutArm(scissors, person, 1, 0.5F);
}

void CutCheering(Scissors& scissors, const Person& person)
{
    CutBody(scissors, person);
    if (person.kind < 0.75F)
        CutArm(scissors, person, -1, person.kind);
    if (person.kind > 0.35F)
        CutArm(scissors, person, 1, 1 - person.kind);
}

// A closed band behind a row, as if more people stood there.
void CutThrong(Scissors& scissors, Ink ink, float distance, float height)
{
    constexpr float k_step = 10;
    for (Spot spot{0, distance}; spot.degrees < 360; spot.degrees += k_step)
    {
        const Spot next{spot.degrees + k_step, distance};
        scissors.Cut(ink, {spot.At(0, k_below), spot.At(0, height), next.At(0, height), next.At(0, k_below)});
    }
}

} // namespace

void Crowd::Gather(Platform::SceneObject& place, Press& press, bool areSeated, int rows)
{
    Chance chance(1);
    for (int row = 0; row < rows; ++row)
    {
        std::array<Scissors, k_groupsOfRow> watching;
        std::array<Scissors, k_groupsOfRow> cheering;
        const float distance = 13.5F + 2 * static_cast<float>(row);
        const float rise = areSeated ? 0.35F * static_cast<float>(row) : 0;
        const float width = areSeated ? 1.15F : 0.78F;
        std::size_t number = 0;
        for (Spot spot{0, distance}; spot.degrees < 360; spot = spot.Aside(width * chance(0.8F, 1.2F)))
        {
            const Person person{
                row == 0 ? &Inks::crowd : &Inks::behind, spot,
                areSeated ? chance(1.05F, 1.25F) + rise : chance(1.35F, 1.85F), areSeated, chance(0, 1)};
            const std::size_t group = number++ * 7 / 3 % k_groupsOfRow;
            CutWatching(watching[group], person);
            CutCheering(cheering[group], person);
        }
        Scissors throng;
        CutThrong(throng, row == 0 ? &Inks::crowd : &Inks::behind, distance + 0.2F, areSeated ? 0.45F + rise : 1.15F);
        press.Print(throng, place.AddChild("Throng"));
        for (std::size_t group = 0; group < k_groupsOfRow; ++group)
        {
            Group& added = _groups.emplace_back(place.AddChild("Watching"), place.AddChild("Cheering"));
            press.Print(watching[group], *added.watching);
            press.Print(cheering[group], *added.cheering);
        }
    }
}

void PrintUmbrellas(Platform::SceneObject& people, Press& press)
{
    constexpr Ink k_inks[] = {&Inks::cloth, &Inks::gate, &Inks::lamp, &Inks::near};
    Chance chance(31);
    Scissors scissors;
    std::size_t number = 0;
    for (Spot spot{0, 13.2F}; spot.degrees < 360; spot = spot.Aside(chance(1, 2.6F)))
    {
        const float low = chance(1.75F, 2.3F);
        const float half = chance(0.5F, 0.7F);
        const float lean = chance(-0.15F, 0.15F);
        const Ink ink = k_inks[number++ % std::size(k_inks)];
        scissors.Cut(
            ink, spot,
            {{-half, low - lean},
             {-half * 0.6F, low + 0.24F - lean / 2},
             {0, low + 0.38F},
             {half * 0.6F, low + 0.24F + lean / 2},
             {half, low + lean}});
        scissors.CutBox(&Inks::crowd, spot, {-0.02F, low - 0.8F}, {0.02F, low + 0.46F});
    }
    press.Print(scissors, people);
}

// Animates the crowd at a few drawings per second, like hand-drawn animation.
void Crowd::Show(float tick, float excitement) const
{
    constexpr int k_idleTicks = 14;
    constexpr int k_jumpTicks = 4; // ticks that each drawing of a jump is shown
    constexpr std::array k_jump{0.0F, 0.6F, 1.0F, 0.8F, 0.3F};
    for (std::size_t i = 0; i < _groups.size(); ++i)
    {
        const auto& [watching, cheering] = _groups[i];
        if (!watching || !cheering)
            continue;
        const std::size_t time = static_cast<std::size_t>(std::max(tick, 0.0F));
        const bool isCheering = excitement > 0.12F * static_cast<float>(i % k_groupsOfRow); // not all calm down at once
        watching->SetActive(!isCheering);
        cheering->SetActive(isCheering);
        const float stir = (time / k_idleTicks + i) % 2 == 0 ? 0.0F : -0.07F;
        const float jump = 0.45F * excitement * k_jump[(time / k_jumpTicks + 2 * i) % k_jump.size()];
        (isCheering ? cheering : watching)->SetLocalPosition({0, isCheering ? jump : stir, 0});
    }
}

} // namespace ZUB
