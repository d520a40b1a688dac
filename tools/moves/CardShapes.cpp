#include "tools/moves/CardShapes.h"

#include "framework/look/Palette.h"
#include "tools/moves/CardStage.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using namespace Platform;
namespace Palette = ZUB::Palette;

namespace CardShapes
{

namespace
{

constexpr float k_degree = std::numbers::pi_v<float> / 180;
constexpr float k_edge = 10; // how far shapes extend beyond the picture
constexpr float k_right = CardStage::k_width;

float Part(float value) { return value - std::floor(value); }

// Stripes that repeat whenever `at` grows by 1. `share` is how much of the area they cover.
float Stripe(float at, float share) { return std::abs(Part(at) - 0.5F) - share / 2; }

// A jagged line that tapers off.
Shape Crack(const std::vector<Vector2>& way, float width)
{
    const auto radius = [&](std::size_t at) {
        return width * (1 - static_cast<float>(at) / static_cast<float>(way.size() - 1));
    };
    Shape crack = Art::Disc(way.front(), width);
    for (std::size_t i = 1; i < way.size(); ++i)
        crack = Art::Union(crack, Art::Limb(way[i - 1], radius(i - 1), way[i], radius(i)));
    return crack;
}

} // namespace

float DegreesOf(Vector2 way) { return std::atan2(way.y, way.x) / k_degree; }
Vector2 Towards(float degrees) { return {std::cos(degrees * k_degree), std::sin(degrees * k_degree)}; }

Shape Star(Vector2 centre, float radius, int points)
{
    std::vector<Vector2> corners;
    for (int i = 0; i < 2 * points; ++i)
    {
        const float degrees = 180 * (static_cast<float>(i) / static_cast<float>(points) + 0.13F);
        corners.push_back(centre + Towards(degrees) * (radius * (i % 2 ? 0.45F : i % 4 ? 0.8F : 1)));
    }
    return Art::Area(std::move(corners));
}

Shape Slice(Vector2 centre, float radius, float from, float to)
{
    return Art::Intersection(
        Art::Disc(centre, radius),
        Art::Area({centre, centre + Towards(from) * (2 * radius), centre + Towards(to) * (2 * radius)}));
}

Shape Halftone(float middle, float reach)
{
    return Art::Dots(15, [=](Vector2 point) { return (middle - point.y) / reach; });
}

Shape Glow(Vector2 centre, float reach)
{
    return Art::Dots(17, [=](Vector2 point) { return 1 - Length(point - centre) / reach; });
}

Shape Streaks(float spacing, float share)
{
    return [=](Vector2 point) {
        const float row = point.y / spacing;
        const float begin = 300 * Part(std::floor(row) * 0.618F) - 60;
        return Stripe(row, share * std::clamp((point.x - begin) / 220, -0.1F, 1.0F)) * spacing;
    };
}

Shape Rings(Vector2 centre, float spacing, float share)
{
    return [=](Vector2 point) { return Stripe(Length(point - centre) / spacing, share) * spacing; };
}

Shape Whirl(Vector2 centre, float arms, float share)
{
    return [=](Vector2 point) {
        const Vector2 way = point - centre;
        const float radius = std::max(Length(way), 1.0F);
        const float turn = std::atan2(way.y * 1.5F, way.x) / (2 * std::numbers::pi_v<float>);
        return Stripe(turn * arms + 1.7F * std::log(radius), share) * radius / 2;
    };
}

Shape Chevrons(Vector2 tip, float spacing, float share)
{
    return [=](Vector2 point) {
        const float along = point.x - tip.x + 0.7F * std::abs(point.y - tip.y);
        return Stripe(along / spacing, share) * spacing * 0.8F;
    };
}

Shape Swing(Vector2 centre, float radius, float width, float from, float to)
{
    return [=](Vector2 point) {
        const Vector2 way = point - centre;
        const float distance = Length(way);
        const float degrees = DegreesOf(way);
        const float open = width * std::clamp((degrees - from) / (to - from), -0.1F, 1.0F);
        return std::max({distance - radius, radius - open - distance, (degrees - to) * k_degree * distance});
    };
}

Shape Cone(Vector2 from, float towards, float degrees)
{
    constexpr float k_far = 1200;
    return Art::Area(
        {from, from + Towards(towards - degrees / 2) * k_far, from + Towards(towards + degrees / 2) * k_far});
}

void PrintBlow(Art::Painting& painting, Vector2 centre, float radius, int points, const Color& rim)
{
    painting.Print(Art::Grown(Star(centre, radius, points), 9), Palette::ink);
    painting.Print(Star(centre, radius, points), rim);
    painting.Print(Star(centre, radius * 0.74F, points), Palette::bone);
}

void PrintBeam(Art::Painting& painting, Vector2 from, float fromRadius, Vector2 to, float toRadius)
{
    const auto light = [&](float share) {
        return Art::Union(
            Star(from, 2.3F * fromRadius * share, 9), Art::Limb(from, fromRadius * share, to, toRadius * share));
    };
    painting.Print(Art::Grown(light(1), 7), Palette::ink);
    painting.Print(light(1), Palette::deep);
    painting.Print(light(0.84F), Palette::sky);
    painting.Print(light(0.56F), Palette::bone);
    const Vector2 along = to - from;
    const Vector2 aside = Vector2{-along.y, along.x} * (toRadius / Length(along));
    for (const auto& [share, begin] : {std::pair(0.3F, 0.3F), {-0.12F, 0.45F}, {-0.36F, 0.2F}})
        painting.Print(
            Art::Limb(from + along * begin + aside * (share * begin), 0, to + aside * share, 11), Palette::sky);
}

void PrintDust(Art::Painting& painting, float floor, const Color& shade)
{
    constexpr Vector3 k_puffs[] = {{10, 46, 66},  {70, 106, 58},  {120, 36, 70}, {195, 36, 60},
                                   {270, 46, 70}, {318, 116, 62}, {364, 40, 76}}; // x, height above the floor, radius
    for (const float rim : {14.0F, 0.0F})
        for (const Vector3& puff : k_puffs)
            painting.Print(Art::Disc({puff.x, floor + puff.y}, puff.z + rim), rim > 0 ? shade : Palette::bone);
}

void PrintCracks(Art::Painting& painting, Vector2 blow, float floor, const Color& color)
{
    const Shape ground = Art::Area(
        {{-k_edge, -k_edge},
         {k_right + k_edge, -k_edge},
         {k_right + k_edge, floor},
         {250, floor - 14},
         {130, floor + 6},
         {-k_edge, floor - 10}});
    painting.Print(Art::Grown(ground, 6), Palette::ink);
    painting.Print(ground, color);
    const std::vector<Vector2> k_ways[] = {
        {{}, {-82, 8}, {-122, -12}, {-202, 28}},
        {{}, {-72, -42}, {-112, -42}, {-162, -102}},
        {{}, {78, 3}, {118, -12}, {202, 38}},
        {{}, {68, -47}, {118, -42}, {168, -102}},
        {{}, {-12, -62}, {12, -82}, {-2, -112}}};
    for (const auto& way : k_ways)
    {
        painting.Print(Art::Moved(Crack(way, 24), blow), Palette::ink);
        painting.Print(Art::Moved(Crack(way, 13), blow), Palette::gold);
    }
}

void PrintStone(Art::Painting& painting, Vector2 at, float size, float degrees)
{
    const Shape stone = Art::Turned(
        Art::Area(
            {at + Vector2{-1, -0.5F} * size, at + Vector2{0.3F, -0.9F} * size, at + Vector2{1, 0.1F} * size,
             at + Vector2{0.1F, 0.9F} * size}),
        at, degrees);
    painting.Print(stone, Palette::amber, Palette::ember, Palette::ink, 5, size * 0.4F);
}

} // namespace CardShapes
