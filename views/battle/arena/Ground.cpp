#include "views/battle/arena/Ground.h"

#include "platform/scene/SceneObject.h"
#include "views/battle/arena/Chance.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Scissors.h"
#include "views/battle/arena/Wind.h"

#include <cmath>
#include <numbers>

namespace ZUB
{
namespace
{

using Platform::Vector3;

constexpr float k_seen = 24; // metres; markings farther away would be too thin to be seen

void CutRectangle(Scissors& scissors, Ink ink, Vector3 least, Vector3 most)
{
    scissors.Cut(ink, {least, {least.x, least.y, most.z}, most, {most.x, most.y, least.z}});
}

void CutStroke(Scissors& scissors, Ink ink, Vector3 at, float length)
{
    constexpr float k_width = 0.035F;
    for (int x = -1; x <= 1; ++x)
        for (int z = -1; z <= 1; ++z)
        {
            const Vector3 place = at + Vector3{static_cast<float>(x), 0, static_cast<float>(z)} * k_groundSize;
            if (Length(place) < k_seen)
                scissors.Cut(
                    ink, {place + Vector3{-length, 0, 0}, place + Vector3{-length * 0.2F, 0, k_width},
                          place + Vector3{length, 0, 0}, place + Vector3{length * 0.2F, 0, -k_width}});
        }
}

struct Puddle
{
    Vector3 middle;
    float radius;
};

std::vector<Puddle> ScatterPuddles()
{
    constexpr float k_height = -0.002F; // slightly below the floor, because surfaces above it get no shadows
    constexpr float k_apart = k_groundSize / 3;
    Chance chance(29);
    std::vector<Puddle> puddles;
    for (const float z : {-k_apart, 0.0F, k_apart})
        for (const float x : {-k_apart, 0.0F, k_apart})
        {
            const Vector3 middle{x + chance(-1.2F, 1.2F), k_height, z + chance(-1.2F, 1.2F)};
            const float radius = chance(0.4F, 0.85F);
            for (const float left : {-k_groundSize, 0.0F, k_groundSize})
                for (const float near : {-k_groundSize, 0.0F, k_groundSize})
                    if (const Vector3 place = middle + Vector3{left, 0, near}; Length(place) < k_seen)
                        puddles.push_back({place, radius});
        }
    return puddles;
}

constexpr int k_puddleCorners = 18;

Vector3 RimOfPuddle(int corner, float radius)
{
    const Vector3 way = Spot{360.0F / k_puddleCorners * static_cast<float>(corner), radius}.At(0, 0);
    return {way.x * 1.5F, 0, way.z};
}

void CutPuddle(Scissors& scissors, const Puddle& puddle)
{
    std::vector<Vector3> corners{puddle.middle};
    for (int i = 0; i <= k_puddleCorners; ++i)
    {
        const float bulge = 0.09F * std::sin(static_cast<float>(i) * std::numbers::pi_v<float> / 3);
        corners.push_back(puddle.middle + RimOfPuddle(i, puddle.radius * (1 + bulge)));
    }
    scissors.Cut(&Inks::sky, corners);
}

void CutRipple(Scissors& scissors, const Puddle& puddle, float gust)
{
    // Each puddle ripples in its own phase.
    const float size = 0.05F + 0.4F * puddle.radius * std::fmod(gust + 5 * puddle.radius, 1.0F);
    const Vector3 middle = puddle.middle + Vector3{0, 0.001F, 0};
    for (int i = 0; i < k_puddleCorners; ++i)
        scissors.Cut(
            &Inks::falling, {middle + RimOfPuddle(i, size), middle + RimOfPuddle(i, size + 0.02F),
                             middle + RimOfPuddle(i + 1, size + 0.02F), middle + RimOfPuddle(i + 1, size)});
}

} // namespace

void PrintPlain(Platform::SceneObject& floor, Press& press)
{
    constexpr float k_horizon = 64;
    constexpr float k_depth = -0.012F; // below everything that lies on the floor
    Scissors scissors;
    CutRectangle(scissors, &Inks::floor, {-k_horizon, k_depth, -k_horizon}, {k_horizon, k_depth, k_horizon});
    press.Print(scissors, floor.AddChild("Plain"));
}

void PrintStrokes(Platform::SceneObject& floor, Press& press)
{
    constexpr int k_groups = 48;
    Chance chance(3);
    Scissors scissors;
    for (int group = 0; group < k_groups; ++group)
    {
        const Vector3 place{
            chance(-k_groundSize / 2, k_groundSize / 2), 0, chance(-k_groundSize / 2, k_groundSize / 2)};
        for (const float row : {0.0F, 0.16F, 0.32F})
            CutStroke(
                scissors, group % 3 == 0 ? &Inks::marks : &Inks::faintMarks,
                place + Vector3{chance(-0.2F, 0.2F), 0, row}, chance(0.25F, 0.8F));
    }
    press.Print(scissors, floor.AddChild("Marks"));
}

void PrintWaves(Platform::SceneObject& floor, Press& press)
{
    constexpr float k_apart = k_groundSize / 16;
    constexpr float k_step = k_groundSize / 9;
    constexpr float k_depth = -0.003F; // metres; above the ring around the fighters
    constexpr float k_turn = 2 * std::numbers::pi_v<float> / k_groundSize;
    // A wave is the area between two curved edges, and ends where they meet.
    const auto edge = [](float x, float row, float side) {
        return 0.4F * std::sin(k_turn * x + 0.3F * row) + side * (0.02F + 0.14F * std::sin(k_turn * x + 2.4F * row));
    };
    Scissors scissors;
    for (int row = -24; row < 24; ++row)
    {
        const float z = k_apart * static_cast<float>(row);
        const auto kind = static_cast<float>((row + 32) % 16);
        for (float x = -k_seen; x < k_seen; x += k_step)
        {
            const float next = x + k_step;
            const float width = edge(x, kind, 1) - edge(x, kind, -1);
            const float nextWidth = edge(next, kind, 1) - edge(next, kind, -1);
            if (width <= 0 && nextWidth <= 0)
                continue;
            const auto corner = [&](float at, float side) { return Vector3{at, k_depth, z + edge(at, kind, side)}; };
            if (width > 0 && nextWidth > 0)
                scissors.Cut(&Inks::waves, {corner(x, -1), corner(x, 1), corner(next, 1), corner(next, -1)});
            else
            {
                const float end = x + k_step * width / (width - nextWidth);
                const float open = width > 0 ? x : next;
                scissors.Cut(&Inks::waves, {corner(open, -1), corner(open, 1), corner(end, 0)});
            }
        }
    }
    press.Print(scissors, floor.AddChild("Waves"));
}

void PrintPuddles(Platform::SceneObject& floor, Press& press, Wind& wind)
{
    const std::vector<Puddle> puddles = ScatterPuddles();
    Scissors water;
    for (const Puddle& puddle : puddles)
        CutPuddle(water, puddle);
    press.Print(water, floor);
    wind.Print(floor, press, [&](Scissors& ripples, float gust) {
        for (const Puddle& puddle : puddles)
            CutRipple(ripples, puddle, gust);
    });
}

// Floor mats are laid in pairs, alternately lengthwise and crosswise.
void PrintMats(Platform::SceneObject& floor, Press& press)
{
    constexpr int k_pairs = 12; // pairs from the centre to each side
    constexpr float k_seam = 0.03F;
    const float end = 2 * k_pairs;
    Scissors scissors;
    for (int i = -k_pairs; i <= k_pairs; ++i)
    {
        const auto at = static_cast<float>(2 * i);
        CutRectangle(scissors, &Inks::faintMarks, {at - k_seam, 0, -end}, {at + k_seam, 0, end});
        CutRectangle(scissors, &Inks::faintMarks, {-end, 0, at - k_seam}, {end, 0, at + k_seam});
    }
    for (int x = -k_pairs; x < k_pairs; ++x)
        for (int z = -k_pairs; z < k_pairs; ++z)
        {
            const Vector3 corner{static_cast<float>(2 * x), 0, static_cast<float>(2 * z)};
            if ((x + z) % 2 == 0)
            {
                CutRectangle(
                    scissors, &Inks::faintMarks, corner + Vector3{1 - k_seam, 0, 0},
                    corner + Vector3{1 + k_seam, 0, 2});
                CutRectangle(scissors, &Inks::mats, corner + Vector3{0, -0.004F, 0}, corner + Vector3{2, -0.004F, 2});
            }
            else
                CutRectangle(
                    scissors, &Inks::faintMarks, corner + Vector3{0, 0, 1 - k_seam},
                    corner + Vector3{2, 0, 1 + k_seam});
        }
    press.Print(scissors, floor.AddChild("Mats"));
}

void PrintRing(Platform::SceneObject& ring, Press& press)
{
    constexpr float k_radius = 3.1F;
    constexpr float k_depth = -0.006F;
    constexpr int k_corners = 40;
    std::vector<Vector3> corners;
    for (int i = 0; i < k_corners; ++i)
        corners.push_back(Spot{360.0F / k_corners * static_cast<float>(i), k_radius}.At(0, k_depth));
    Scissors scissors;
    scissors.Cut(&Inks::ring, corners);
    press.Print(scissors, ring);
}

void ScatterLeaves(Platform::SceneObject& things, Press& press, float size)
{
    constexpr int k_heaps = 18;
    constexpr int k_leaves = 9;
    Chance chance(11);
    for (int heap = 0; heap < k_heaps; ++heap)
    {
        Scissors scissors;
        for (int leaf = 0; leaf < k_leaves; ++leaf)
        {
            const Spot tip{chance(0, 360), chance(0.09F, 0.16F)};
            const Vector3 along = tip.At(0, 0);
            const Vector3 across{along.z * 0.4F, 0, -along.x * 0.4F};
            const Vector3 place = Spot{chance(0, 360), chance(0.1F, 1.6F)}.At(0, 0.004F);
            scissors.Cut(
                leaf % 3 == 0 ? &Inks::marks : &Inks::crowns,
                {place - along, place - along * 0.3F + across, place + along * 0.4F + across * 0.7F, place + along,
                 place + along * 0.4F - across * 0.7F, place - along * 0.3F - across});
        }
        Platform::SceneObject& object = things.AddChild("Leaves");
        object.SetLocalPosition({chance(-size / 2, size / 2), 0, chance(-size / 2, size / 2)});
        press.Print(scissors, object);
    }
}

} // namespace ZUB
