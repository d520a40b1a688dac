#include "tools/art/Painting.h"
#include "tools/art/Recipes.h"

namespace Art
{

using namespace Platform;

namespace
{

constexpr float k_side = 112; // an icon's width in its own units
constexpr int k_size = 160;   // in pixels

Shape Mirrored(const Shape& shape)
{
    return [shape](Vector2 point) { return shape({k_side - point.x, point.y}); };
}
Shape Doubled(const Shape& shape) { return Union(shape, Mirrored(shape)); }

Shape Ring(Vector2 centre, float radius, float width)
{
    return Difference(Disc(centre, radius), Disc(centre, radius - width));
}

Shape Face() { return SmoothUnion(Disc({56, 66}, 36), Disc({56, 38}, 25), 14); }

// A body with these half widths.
Shape Body(float shoulders, float waist, float hips)
{
    const auto at = [](float x, float y) { return Vector2{56 + x, y}; };
    const Shape side = Union(
        Area({at(0, 76), at(shoulders * 0.7F, 76), at(shoulders, 68), at(waist, 50), at(hips, 38), at(0, 38)}, 2),
        Union(
            Limb(at(shoulders - 1, 69), 5.5F, at(shoulders + 7, 42), 4.5F),
            Limb(at(hips * 0.56F, 38), hips * 0.46F, at(hips * 0.6F, 8), 5)));
    return Union(Disc({56, 92}, 13), Doubled(side));
}

struct Recipe
{
    const char* name;
    Shape (*shape)();
};

// White icons, to be tinted: one for each kind of avatar piece, and those of the wardrobe's other buttons.
const Recipe k_recipes[] = {
    {"FaceShape",
     [] {
         const Shape features = Union(Doubled(Limb({41, 58}, 5, {41, 64}, 5)), Limb({45, 32}, 3.5F, {67, 32}, 3.5F));
         return Difference(Union(Face(), Doubled(Disc({20, 60}, 9))), features);
     }},
    {"HairStyle",
     [] {
         const Shape hair = Area(
             {{14, 40},
              {6, 70},
              {20, 66},
              {14, 94},
              {34, 86},
              {42, 108},
              {58, 92},
              {78, 108},
              {80, 88},
              {102, 92},
              {92, 70},
              {106, 66},
              {98, 40},
              {88, 20},
              {24, 20}},
             1);
         return Difference(hair, Area({{28, 8}, {26, 56}, {40, 64}, {52, 54}, {64, 66}, {86, 54}, {84, 8}}, 2));
     }},
    {"EyebrowStyle",
     [] {
         const Shape eye = Intersection(Disc({56, 14}, 46), Disc({56, 66}, 46));
         return Union(
             Union(Limb({14, 74}, 6, {60, 94}, 9), Limb({60, 94}, 9, {100, 76}, 4)),
             Difference(eye, Disc({56, 40}, 11)));
     }},
    {"BeardStyle",
     [] {
         const Shape beard = Area(
             {{14, 78},
              {28, 70},
              {36, 58},
              {76, 58},
              {84, 70},
              {98, 78},
              {94, 40},
              {76, 12},
              {56, 4},
              {36, 12},
              {18, 40}},
             1);
         const Shape moustache = Doubled(Limb({50, 76}, 9, {28, 68}, 3));
         return Union(Difference(beard, Limb({44, 48}, 5, {68, 48}, 5)), moustache);
     }},
    {"Headwear",
     [] {
         const Shape crown = Intersection(Disc({44, 36}, 40), Area({{0, 34}, {112, 34}, {112, 112}, {0, 112}}));
         const Shape seams = Union(Limb({44, 70}, 2.5F, {46, 34}, 2.5F), Limb({66, 72}, 2, {74, 34}, 2));
         return Union(
             Union(Difference(crown, seams), Disc({44, 78}, 6)),
             Area({{50, 26}, {84, 26}, {108, 14}, {110, 22}, {92, 38}, {84, 38}}, 2));
     }},
    {"Glasses",
     [] {
         return Union(
             Doubled(Union(Ring({31, 52}, 25, 9), Limb({10, 62}, 4, {4, 74}, 4))), Limb({50, 58}, 4, {62, 58}, 4));
     }},
    {"FaceMask",
     [] {
         const Shape cloth = Area({{20, 76}, {56, 86}, {92, 76}, {88, 38}, {56, 20}, {24, 38}}, 3);
         const Shape folds = Union(Limb({36, 62}, 2.5F, {76, 62}, 2.5F), Limb({36, 48}, 2.5F, {76, 48}, 2.5F));
         return Union(
             Difference(cloth, folds), Doubled(Union(Limb({20, 74}, 3, {4, 82}, 3), Limb({24, 42}, 3, {6, 52}, 3))));
     }},
    {"Outfit",
     [] {
         const Shape half = Area(
             {{56, 100},
              {70, 108},
              {94, 96},
              {104, 66},
              {90, 62},
              {82, 76},
              {80, 50},
              {88, 4},
              {64, 4},
              {58, 40},
              {56, 40}});
         const Shape belt = Area({{20, 56}, {92, 56}, {92, 50}, {20, 50}});
         return Difference(Difference(Doubled(half), Disc({56, 112}, 13)), belt);
     }},
    {"Top",
     [] {
         const Shape half = Area({{56, 92}, {72, 100}, {92, 92}, {108, 62}, {90, 54}, {84, 66}, {84, 12}, {56, 12}}, 1);
         return Difference(Doubled(half), Disc({56, 104}, 15));
     }},
    {"Bottom",
     [] {
         const Shape half = Area({{56, 104}, {88, 104}, {98, 8}, {68, 8}, {58, 66}, {56, 66}}, 1);
         return Difference(Doubled(half), Area({{10, 90}, {102, 90}, {102, 85}, {10, 85}}));
     }},
    {"Footwear",
     [] {
         const Shape boot = Area({{22, 104}, {60, 104}, {60, 58}, {92, 46}, {102, 30}, {102, 24}, {20, 24}}, 2);
         return Union(boot, Area({{18, 17}, {104, 17}, {104, 8}, {18, 8}}, 1));
     }},
    {"Masculine",
     [] {
         return Union(
             Ring({44, 44}, 35, 13), Union(
                                         Limb({68, 68}, 6.5F, {96, 96}, 6.5F),
                                         Union(Limb({68, 98}, 6, {98, 98}, 6), Limb({98, 68}, 6, {98, 98}, 6))));
     }},
    {"Feminine",
     [] {
         return Union(
             Ring({56, 70}, 35, 13), Union(Limb({56, 40}, 6.5F, {56, 8}, 6.5F), Limb({38, 22}, 6, {74, 22}, 6)));
     }},
    {"Average", [] { return Body(18, 13, 15); }},
    {"Athletic", [] { return Body(25, 14, 15); }},
    {"HeavySet", [] { return Body(26, 21, 20); }},
    {"PlusSize", [] { return Body(23, 27, 25); }},
    {"Camera",
     [] {
         const Shape body = Union(
             Area({{8, 20}, {104, 20}, {104, 80}, {8, 80}}, 4), Area({{38, 80}, {74, 80}, {68, 96}, {44, 96}}, 3));
         return Union(Difference(body, Disc({56, 50}, 25)), Disc({56, 50}, 16));
     }},
    {"Swap",
     [] {
         const Shape arrow = Union(Limb({14, 72}, 7, {72, 72}, 7), Area({{66, 98}, {106, 72}, {66, 48}}, 2));
         return Union(arrow, Turned(arrow, {56, 56}, 180));
     }},
    {"None", [] { return Union(Ring({56, 56}, 44, 11), Limb({28, 28}, 5.5F, {84, 84}, 5.5F)); }},
};

} // namespace

std::vector<std::pair<std::string, Painting>> AllWardrobeIcons()
{
    std::vector<std::pair<std::string, Painting>> icons;
    for (const Recipe& recipe : k_recipes)
    {
        Painting painting(k_size, k_size, k_size / k_side);
        painting.Print(recipe.shape(), {1, 1, 1, 1});
        icons.emplace_back(recipe.name, std::move(painting));
    }
    return icons;
}

} // namespace Art
