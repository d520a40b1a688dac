#include "views/battle/arena/Trees.h"

#include "platform/scene/SceneObject.h"
#include "views/battle/arena/Chance.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Scissors.h"

#include <cmath>
#include <numbers>

namespace ZUB
{
namespace
{

void CutFir(Scissors& scissors, Ink ink, const Spot& spot, float height, bool isSnowy)
{
    constexpr int k_tiers = 4;
    for (int tier = 0; tier < k_tiers; ++tier)
    {
        const auto share = static_cast<float>(tier);
        const float low = height * (0.08F + 0.2F * share);
        const float top = low + height * 0.34F;
        const float half = height * 0.24F * (1 - 0.21F * share);
        scissors.Cut(ink, spot, {{-half, low}, {0, top}, {half, low}});
        if (isSnowy)
            scissors.Cut(
                &Inks::crowns, spot.Nearer(0.1F + 0.05F * share),
                {{-half * 0.8F, low + height * 0.07F}, {0, top}, {half * 0.3F, low + height * 0.2F}});
    }
    scissors.CutBox(ink, spot, {-0.2F, -1}, {0.2F, height * 0.2F});
}

void CutFirs(Platform::SceneObject& far, Press& press, Ink ink, bool areSnowy)
{
    Chance chance(7);
    Scissors scissors;
    for (float angle = 0; angle < 360; angle += chance(2, 9))
        CutFir(scissors, ink, {angle, chance(32, 38)}, chance(3, 7), areSnowy);
    press.Print(scissors, far);
}

void CutLeaf(Scissors& scissors, const Spot& spot, float height, float length)
{
    scissors.Cut(
        &Inks::crowns, spot,
        {{0, height}, {length * 0.45F, height + 0.08F}, {length, height - 0.45F}, {length * 0.4F, height - 0.22F}});
}

void CutCrown(Scissors& scissors, const Spot& spot, Platform::Vector2 middle, float radius)
{
    constexpr int k_corners = 13;
    std::vector<Platform::Vector3> corners;
    for (int i = 0; i < k_corners; ++i)
    {
        const float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / k_corners;
        const float up = std::cos(angle) * (std::cos(angle) < 0 ? 0.7F : 0.95F); // flatter at the bottom
        corners.push_back(spot.At(middle.x + radius * std::sin(angle), middle.y + radius * up));
    }
    scissors.Cut(&Inks::crowns, corners);
}

} // namespace

void PrintFirs(Platform::SceneObject& far, Press& press, Ink ink) { CutFirs(far, press, ink, false); }

void PrintSnowyFirs(Platform::SceneObject& far, Press& press, Ink ink) { CutFirs(far, press, ink, true); }

void PrintBamboo(Platform::SceneObject& far, Press& press, Ink ink)
{
    constexpr float k_joint = 1.6F;
    Chance chance(21);
    Scissors scissors;
    for (float angle = 0; angle < 360; angle += chance(3, 8))
    {
        const Spot spot{angle, chance(32, 37)};
        const float height = chance(9, 15);
        const float lean = chance(-0.5F, 0.5F);
        for (float low = -0.5F; low < height; low += k_joint)
        {
            const float x = lean * low / height;
            scissors.Cut(
                ink, spot,
                {{x - 0.13F, low},
                 {x - 0.11F, low + k_joint - 0.1F},
                 {x + 0.11F, low + k_joint - 0.1F},
                 {x + 0.13F, low}});
            if (low > 2.5F)
                for (const float side : {-1.0F, 1.0F})
                    CutLeaf(scissors, spot.Nearer(0.1F), low + chance(0, 0.8F), side * chance(0.7F, 1.5F));
        }
    }
    press.Print(scissors, far);
}

void PrintCherries(Platform::SceneObject& far, Press& press, Ink ink)
{
    Chance chance(23);
    Scissors scissors;
    for (float angle = 0; angle < 360; angle += chance(7, 15))
    {
        const Spot spot{angle, chance(32, 38)};
        const float height = chance(3.8F, 6);
        scissors.Cut(ink, spot, {{-0.35F, -1}, {-0.16F, height}, {0.16F, height}, {0.35F, -1}});
        for (const float side : {-1.0F, 1.0F})
            scissors.Cut(
                ink, spot, {{0, height * 0.45F}, {side * 1.5F, height}, {side * 1.7F, height}, {0, height * 0.62F}});
        const Spot crown = spot.Nearer(0.2F);
        CutCrown(scissors, crown, {-1.5F, height + 0.2F}, chance(1.1F, 1.5F));
        CutCrown(scissors, crown, {1.6F, height + 0.1F}, chance(1, 1.4F));
        CutCrown(scissors, crown, {chance(-0.4F, 0.4F), height + 1.1F}, chance(1.3F, 1.8F));
    }
    press.Print(scissors, far);
}

} // namespace ZUB
