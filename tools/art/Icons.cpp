#include "tools/art/Painting.h"
#include "tools/art/Recipes.h"
#include "views/widgets/Style.h"

#include <cmath>

namespace Art
{

using namespace Platform;
namespace Palette = ZUB::Palette;

namespace
{

constexpr float k_side = 112; // an icon's width in its own units: 96, and room for the outline
constexpr int k_size = 256;   // in pixels

struct Icon
{
    Painting& painting;

    void Print(const Shape& shape, const Color& color, const Color& shade) const
    {
        painting.Print(shape, color, shade, Palette::ink, 5, 9);
    }
    void Mark(const Shape& shape, const Color& color = Palette::ink) const { painting.Print(shape, color); }
};

// The game's logo: a fang.
Shape Fang(Vector2 root, float size)
{
    const auto at = [&](float x, float y) { return root + Vector2{x, y} * size; };
    return Area(
        {at(-0.36F, 0), at(-0.2F, 0.1F), at(0, 0.03F), at(0.2F, 0.1F), at(0.36F, 0), at(0.3F, -0.42F),
         at(0.12F, -0.95F), at(0.0F, -0.55F), at(-0.1F, -0.75F), at(-0.28F, -0.4F)},
        0.05F * size);
}

struct Recipe
{
    const char* name;
    void (*paint)(const Icon& icon);
};

const Recipe k_recipes[] = {
    {"Fang", [](const Icon& icon) { icon.Print(Fang({56, 96}, 88), Palette::bone, Palette::Hex(0xE9BE8C)); }},
    {"Coin",
     [](const Icon& icon) {
         icon.Print(Disc({56, 56}, 44), Palette::gold, Palette::amber);
         icon.Mark(Difference(Disc({56, 56}, 34), Disc({56, 56}, 30)), Palette::amber);
         icon.Mark(Fang({56, 76}, 44), Palette::Hex(0x9A4E00));
     }},
    {"Drop",
     [](const Icon& icon) {
         icon.Print(SmoothUnion(Disc({56, 44}, 32), Limb({56, 50}, 22, {64, 100}, 1), 16), Palette::sky, Palette::deep);
         icon.Mark(Limb({42, 44}, 5, {46, 58}, 4), Palette::bone);
     }},
    {"Trophy",
     [](const Icon& icon) {
         for (const float x : {28.0F, 84.0F})
             icon.Print(Difference(Disc({x, 76}, 20), Disc({x, 76}, 11)), Palette::gold, Palette::amber);
         icon.Print(Area({{40, 12}, {72, 12}, {66, 24}, {60, 40}, {52, 40}, {46, 24}}), Palette::gold, Palette::amber);
         icon.Print(Area({{28, 98}, {84, 98}, {80, 62}, {66, 40}, {46, 40}, {32, 62}}), Palette::gold, Palette::amber);
     }},
    {"Bolt",
     [](const Icon& icon) {
         icon.Print(
             Area({{62, 104}, {26, 50}, {50, 50}, {42, 8}, {88, 66}, {62, 66}, {78, 104}}), Palette::gold,
             Palette::amber);
     }},
    {"Heart",
     [](const Icon& icon) {
         icon.Print(
             Union(Union(Disc({36, 70}, 22), Disc({76, 70}, 22)), Area({{17, 60}, {56, 14}, {95, 60}, {56, 80}})),
             Palette::chili, Palette::ember);
     }},
    {"Shield",
     [](const Icon& icon) {
         icon.Print(Area({{18, 92}, {56, 102}, {94, 92}, {90, 46}, {56, 10}, {22, 46}}), Palette::sky, Palette::deep);
         icon.Mark(Fang({56, 80}, 50), Palette::bone);
     }},
    {"Finger", // a pointing hand, whose fingertip is on the place to touch
     [](const Icon& icon) {
         icon.Print(Limb({84, 52}, 8, {94, 66}, 7), Palette::bone, Palette::sand);
         icon.Print(
             SmoothUnion(
                 Limb({47, 50}, 11, {47, 92}, 9), Area({{36, 56}, {84, 56}, {88, 34}, {78, 18}, {44, 18}, {34, 34}}, 5),
                 4),
             Palette::bone, Palette::sand);
         icon.Mark(Area({{38, 6}, {84, 6}, {82, 20}, {40, 20}}, 3), Palette::chili);
     }},
    {"Heron",
     [](const Icon& icon) { // a feather
         icon.Print(
             Area({{20, 14}, {30, 56}, {60, 92}, {98, 102}, {92, 62}, {62, 30}}, 2), Palette::sky, Palette::deep);
         icon.Mark(Limb({14, 8}, 3.5F, {80, 84}, 2));
     }},
    {"Anvil",
     [](const Icon& icon) {
         icon.Print(
             Area(
                 {{8, 84},
                  {34, 70},
                  {44, 48},
                  {26, 30},
                  {26, 18},
                  {88, 18},
                  {88, 30},
                  {72, 48},
                  {76, 66},
                  {102, 72},
                  {102, 90},
                  {8, 90}}),
             Palette::chili, Palette::ember);
     }},
    {"Lantern",
     [](const Icon& icon) {
         icon.Print(Limb({56, 90}, 7, {56, 102}, 4), Palette::chili, Palette::ember);
         icon.Print(Area({{34, 88}, {78, 88}, {92, 54}, {78, 20}, {34, 20}, {20, 54}}), Palette::gold, Palette::amber);
         icon.Mark(Limb({56, 34}, 3, {56, 74}, 3), Palette::amber);
         icon.Print(Area({{38, 8}, {74, 8}, {74, 18}, {38, 18}}), Palette::chili, Palette::ember);
     }},
    {"Thorn",
     [](const Icon& icon) {
         icon.Print(
             Area(
                 {{14, 14},
                  {40, 36},
                  {30, 60},
                  {54, 54},
                  {62, 84},
                  {76, 62},
                  {104, 104},
                  {92, 42},
                  {68, 44},
                  {76, 20},
                  {48, 24}}),
             Palette::mint, Palette::pine);
     }},
    {"Speaker",
     [](const Icon& icon) {
         icon.Mark(Area({{10, 40}, {30, 40}, {56, 14}, {56, 98}, {30, 72}, {10, 72}}, 2), Palette::bone);
         for (const float radius : {24.0F, 42.0F})
             icon.Mark(
                 Intersection(
                     Difference(Disc({58, 56}, radius + 5), Disc({58, 56}, radius - 5)),
                     Area({{58, 56}, {120, 100}, {120, 12}})),
                 Palette::bone);
     }},
    {"Arrow",
     [](const Icon& icon) { // points to the right
         icon.Mark(Area({{30, 14}, {62, 14}, {96, 56}, {74, 98}, {42, 98}, {62, 56}}, 2), Palette::bone);
     }},
    {"Check",
     [](const Icon& icon) {
         icon.Mark(Union(Limb({22, 54}, 9, {46, 26}, 9), Limb({46, 26}, 9, {92, 88}, 9)), Palette::bone);
     }},
    {"Store",
     [](const Icon& icon) { // a bag
         icon.Print(
             Difference(Limb({56, 78}, 22, {56, 82}, 22), Limb({56, 70}, 12, {56, 84}, 12)), Palette::gold,
             Palette::amber);
         icon.Print(Area({{20, 76}, {92, 76}, {100, 12}, {12, 12}}, 4), Palette::gold, Palette::amber);
         icon.Mark(Fang({56, 62}, 42), Palette::Hex(0x9A4E00));
     }},
    {"Cards",
     [](const Icon& icon) {
         icon.Print(Area({{8, 30}, {26, 96}, {70, 84}, {52, 18}}, 3), Palette::mint, Palette::pine);
         icon.Print(Area({{46, 10}, {44, 92}, {98, 94}, {100, 12}}, 3), Palette::bone, Palette::Hex(0xE9BE8C));
         icon.Mark(Fang({72, 74}, 44), Palette::chili);
     }},
    {"Glove",
     [](const Icon& icon) {
         icon.Print(Area({{38, 8}, {86, 8}, {84, 38}, {40, 38}}, 3), Palette::bone, Palette::Hex(0xE9BE8C));
         icon.Print(
             SmoothUnion(Disc({62, 70}, 33), Limb({52, 46}, 18, {74, 46}, 18), 12), Palette::chili, Palette::ember);
         icon.Print(Limb({44, 46}, 12, {28, 68}, 13), Palette::chili, Palette::ember);
     }},
    {"Friends",
     [](const Icon& icon) {
         const auto bust = [&](Vector2 head, const Color& color, const Color& shade) {
             const float left = head.x - 31;
             const float right = head.x + 31;
             icon.Print(Area({{left, 8}, {left + 8, 40}, {head.x, 50}, {right - 8, 40}, {right, 8}}, 4), color, shade);
             icon.Print(Disc(head, 21), color, shade);
         };
         bust({72, 78}, Palette::sky, Palette::deep);
         bust({39, 64}, Palette::bone, Palette::Hex(0xE9BE8C));
     }},
    {"Gear",
     [](const Icon& icon) {
         Shape gear = Disc({56, 56}, 33);
         for (int i = 0; i < 4; ++i)
         {
             const float angle = 0.7853982F * static_cast<float>(i) + 0.2F;
             const Vector2 tooth = Vector2{std::cos(angle), std::sin(angle)} * 37;
             gear = Union(gear, Limb(Vector2{56, 56} - tooth, 9, Vector2{56, 56} + tooth, 9));
         }
         icon.Print(Difference(gear, Disc({56, 56}, 14)), Palette::bone, Palette::Hex(0xE9BE8C));
     }},
    {"Plus",
     [](const Icon& icon) {
         icon.Mark(Area({{44, 14}, {68, 14}, {68, 98}, {44, 98}}, 2), Palette::bone);
         icon.Mark(Area({{14, 44}, {98, 44}, {98, 68}, {14, 68}}, 2), Palette::bone);
     }},
    {"Lock",
     [](const Icon& icon) {
         icon.Print(
             Difference(Limb({56, 62}, 26, {56, 78}, 26), Limb({56, 50}, 14, {56, 78}, 14)), Palette::haze,
             Palette::dusk);
         icon.Print(Area({{22, 12}, {90, 12}, {90, 60}, {22, 60}}, 3), Palette::bone, Palette::Hex(0xE9BE8C));
         icon.Mark(Limb({56, 28}, 5, {56, 42}, 7));
     }},
};

} // namespace

std::vector<std::pair<std::string, Painting>> AllIcons()
{
    std::vector<std::pair<std::string, Painting>> icons;
    for (const Recipe& recipe : k_recipes)
    {
        Painting painting(k_size, k_size, k_size / k_side);
        recipe.paint({painting});
        icons.emplace_back(recipe.name, std::move(painting));
    }

    // Dots that fade out to the upper left, for corners of backgrounds. White, to be tinted.
    Painting dots(512, 512);
    dots.Print(Dots(24, [](Vector2 point) { return 0.9F * (point.x - point.y) / 512; }), {1, 1, 1, 1});
    icons.emplace_back("Dots", std::move(dots));
    return icons;
}

} // namespace Art
