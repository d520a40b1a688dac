#include "tools/art/Painting.h"
#include "tools/art/Recipes.h"
#include "views/widgets/Style.h"

// Pictures of rewards, goods and trainings, large enough for the store.
namespace Art
{

using namespace Platform;
namespace Palette = ZUB::Palette;

namespace
{

constexpr int k_size = 256;

constexpr Color k_boneShade = Palette::Hex(0xE9BE8C);
constexpr Color k_skin = Palette::Hex(0xB8704A);
constexpr Color k_skinShade = Palette::Hex(0x8A4B30);

struct Window
{
    Painting& painting;

    void Print(const Shape& shape, const Color& color, const Color& shade, float shadeWidth = 14) const
    {
        painting.Print(shape, color, shade, Palette::ink, 7, shadeWidth);
    }
    void Mark(const Shape& shape, const Color& color = Palette::ink) const { painting.Print(shape, color); }

    void Coin(Vector2 at, float radius) const
    {
        Print(Disc(at, radius), Palette::gold, Palette::amber, 0.25F * radius);
        Mark(Difference(Disc(at, 0.76F * radius), Disc(at, 0.66F * radius)), Palette::amber);
        const auto fang = [&](float x, float y) { return at + Vector2{x, y} * radius; };
        Mark(
            Area({fang(-0.36F, 0.38F), fang(0.36F, 0.38F), fang(0.2F, -0.5F), fang(0, 0), fang(-0.16F, -0.3F)}),
            Palette::Hex(0x9A4E00));
    }
    void Drop(Vector2 at, float radius) const
    {
        const Vector2 tip = at + Vector2{0.25F, 1.7F} * radius;
        Print(
            SmoothUnion(Disc(at, radius), Limb(at + Vector2{0, 0.2F} * radius, 0.66F * radius, tip, 1), 0.5F * radius),
            Palette::sky, Palette::deep, 0.3F * radius);
        Mark(
            Limb(
                at + Vector2{-0.45F, 0} * radius, 0.14F * radius, at + Vector2{-0.32F, 0.42F} * radius, 0.11F * radius),
            Palette::bone);
    }
    // The back of a card, rotated by `degrees` around the hand that holds it.
    void Card(float degrees, const Color& color, const Color& shade) const
    {
        const Vector2 hand{128, -60};
        const auto turn = [&](Shape shape) { return Turned(std::move(shape), hand, degrees); };
        Print(turn(Area({{78, 46}, {78, 208}, {178, 208}, {178, 46}}, 2)), Palette::bone, k_boneShade, 6);
        Mark(turn(Area({{89, 57}, {89, 197}, {167, 197}, {167, 57}})), color);
        Mark(
            turn(Intersection(Area({{89, 57}, {89, 197}, {167, 197}, {167, 57}}), Rays({128, 131}, 9, 0.4F, 20, 3))),
            shade);
        Mark(
            turn(Area(
                {{98, 168}, {128, 162}, {158, 168}, {150, 122}, {138, 88}, {128, 126}, {116, 104}, {102, 134}}, 2)),
            Palette::bone);
    }
    void Cards(const Color& color, const Color& shade) const
    {
        for (const float degrees : {11.0F, 0.0F, -11.0F})
            Card(degrees, color, shade);
    }
    // A vessel that is filled with water up to `height`.
    void Filled(const Shape& vessel, float height, const Color& color, const Color& shade) const
    {
        Print(vessel, color, shade);
        const auto water = Intersection(Grown(vessel, -9), [height](Vector2 point) { return point.y - height; });
        Mark(water, Palette::sky);
        Mark(
            Intersection(water, [height](Vector2 point) { return std::abs(point.y - height + 5) - 5; }),
            Palette::Hex(0xB9E6FF));
    }
    void Plate(float x, float height, float width, const Color& color, const Color& shade) const
    {
        Print(
            Turned(
                Area(
                    {{x - width, 128 - height},
                     {x - width, 128 + height},
                     {x + width, 128 + height},
                     {x + width, 128 - height}},
                    8),
                {128, 128}, 24),
            color, shade);
    }
    void Head(
        const Color& skin, const Color& shade, const Color& shirt = Palette::chili,
        const Color& shirtShade = Palette::ember) const
    {
        Print(Area({{24, -10}, {40, 60}, {100, 84}, {156, 84}, {216, 60}, {232, -10}}, 10), shirt, shirtShade);
        Print(Limb({128, 60}, 24, {128, 104}, 24), skin, shade, 10);
        Print(SmoothUnion(Disc({128, 158}, 56), Disc({132, 118}, 36), 26), skin, shade);
    }
    void Eyes() const
    {
        for (const float side : {-1.0F, 1.0F})
        {
            const Vector2 eye{132 + side * 25, 150};
            Mark(Area({eye + Vector2{-14, -5}, eye + Vector2{-13, 7}, eye + Vector2{14, 9}, eye + Vector2{13, -5}}, 2));
            Mark(
                Area({eye + Vector2{-11, -4}, eye + Vector2{-11, 3}, eye + Vector2{11, 5}, eye + Vector2{10, -4}}),
                Palette::bone);
            Mark(Disc(eye + Vector2{2, 0}, 5));
            Mark(Limb(eye + Vector2{-side * 12, 12}, 5, eye + Vector2{side * 15, 17}, 3));
        }
    }
};

struct Recipe
{
    const char* name;
    void (*paint)(const Window& window);
};

const Recipe k_recipes[] = {
    {"Coins",
     [](const Window& window) {
         window.Coin({84, 92}, 62);
         window.Coin({178, 80}, 56);
         window.Coin({130, 160}, 72);
     }},
    {"CoinsPack",
     [](const Window& window) {
         window.Coin({214, 42}, 34);
         window.Print(
             SmoothUnion(Disc({116, 92}, 82), Limb({116, 130}, 44, {122, 178}, 26), 26), Palette::Hex(0xC98252),
             Palette::Hex(0x9A5630), 22);
         window.Print(
             Area({{92, 188}, {72, 236}, {104, 226}, {124, 244}, {146, 226}, {176, 232}, {150, 186}}, 3),
             Palette::Hex(0xC98252), Palette::Hex(0x9A5630), 8);
         window.Print(Limb({90, 184}, 9, {154, 184}, 9), Palette::chili, Palette::ember, 5);
         window.Coin({112, 96}, 44);
         window.Coin({38, 32}, 26);
     }},
    {"Drops",
     [](const Window& window) {
         window.Drop({74, 70}, 42);
         window.Drop({188, 62}, 36);
         window.Drop({128, 110}, 62);
     }},
    {"Drops1",
     [](const Window& window) {
         window.Drop({92, 84}, 52);
         window.Drop({184, 74}, 36);
     }},
    {"Drops2",
     [](const Window& window) { // a flask
         window.Filled(
             Area({{104, 214}, {104, 150}, {46, 46}, {58, 24}, {198, 24}, {210, 46}, {152, 150}, {152, 214}}, 4), 104,
             Palette::bone, k_boneShade);
         window.Print(
             Area({{96, 212}, {96, 238}, {160, 238}, {160, 212}}, 3), Palette::Hex(0xC98252), Palette::Hex(0x9A5630),
             6);
     }},
    {"Drops3",
     [](const Window& window) { // a jug
         window.Print(Difference(Disc({188, 120}, 46), Disc({188, 120}, 24)), Palette::gold, Palette::amber, 8);
         window.Filled(
             Area({{56, 226}, {76, 160}, {44, 90}, {66, 22}, {170, 22}, {192, 90}, {160, 160}, {176, 226}}, 4), 196,
             Palette::gold, Palette::amber);
     }},
    {"Drops4",
     [](const Window& window) { // a bucket
         window.Print(Difference(Disc({128, 164}, 88), Disc({128, 164}, 76)), Palette::haze, Palette::dusk, 4);
         window.Print(
             Area({{62, 20}, {36, 170}, {220, 170}, {194, 20}}, 4), Palette::Hex(0xC98252), Palette::Hex(0x9A5630), 22);
         for (const float y : {56.0F, 122.0F})
             window.Mark(
                 Area(
                     {{58 - 0.17F * (y - 20), y - 7},
                      {56 - 0.17F * (y - 20), y + 7},
                      {200 + 0.17F * (y - 20), y + 7},
                      {198 + 0.17F * (y - 20), y - 7}}),
                 Palette::dusk);
         window.Print(
             Area({{38, 168}, {70, 190}, {110, 176}, {150, 192}, {190, 178}, {218, 168}}, 5), Palette::sky,
             Palette::deep, 6);
         window.Drop({128, 196}, 20);
     }},
    {"Drops5",
     [](const Window& window) { // a barrel
         window.Print(
             Area(
                 {{62, 24},
                  {38, 80},
                  {34, 128},
                  {38, 176},
                  {62, 214},
                  {194, 214},
                  {218, 176},
                  {222, 128},
                  {218, 80},
                  {194, 24}},
                 4),
             Palette::Hex(0xC98252), Palette::Hex(0x9A5630), 24);
         for (const float x : {94.0F, 162.0F})
             window.Mark(Limb({x, 30}, 2.5F, {x, 208}, 2.5F), Palette::Hex(0x6E3A20));
         for (const float y : {62.0F, 170.0F})
             window.Print(
                 Area({{36, y - 9}, {36, y + 9}, {220, y + 9}, {220, y - 9}}, 2), Palette::haze, Palette::dusk, 6);
         window.Print(
             Area({{60, 210}, {90, 232}, {126, 218}, {160, 234}, {196, 210}}, 5), Palette::sky, Palette::deep, 6);
         window.Drop({128, 100}, 26);
     }},
    {"Drops6",
     [](const Window& window) { // a spring of water
         for (const float side : {-1.0F, 1.0F})
         {
             window.Print(
                 Difference(
                     Disc({128 + side * 52, 132}, 62),
                     Union(Disc({128 + side * 56, 124}, 36), Area({{-10, 0}, {266, 0}, {266, 112}, {-10, 112}}))),
                 Palette::sky, Palette::deep, 10);
             window.Drop({128 + side * 98, 196}, 15);
         }
         window.Print(Limb({128, 70}, 26, {128, 190}, 20), Palette::sky, Palette::deep, 10);
         window.Drop({128, 204}, 24);
         window.Print(Area({{14, 104}, {44, 28}, {212, 28}, {242, 104}}, 6), Palette::bone, k_boneShade, 20);
         window.Mark(Area({{26, 104}, {34, 84}, {222, 84}, {230, 104}}, 2), Palette::sky);
         window.Mark(Area({{106, 68}, {150, 68}, {142, 44}, {128, 58}, {116, 46}}, 1), Palette::ink);
     }},
    {"Gift",
     [](const Window& window) {
         window.Print(Area({{40, 20}, {40, 140}, {216, 140}, {216, 20}}, 4), Palette::chili, Palette::ember, 22);
         window.Print(Area({{24, 134}, {24, 178}, {232, 178}, {232, 134}}, 4), Palette::chili, Palette::ember, 10);
         window.Print(Area({{108, 20}, {108, 178}, {148, 178}, {148, 20}}, 1), Palette::gold, Palette::amber, 8);
         for (const float side : {-1.0F, 1.0F})
             window.Print(
                 Area({{128, 182}, {128 + side * 36, 238}, {128 + side * 86, 232}, {128 + side * 78, 190}}, 5),
                 Palette::gold, Palette::amber, 10);
         window.Print(Disc({128, 188}, 17), Palette::gold, Palette::amber, 6);
     }},
    {"Chest",
     [](const Window& window) {
         const Color wood = Palette::Hex(0xB4693A);
         const Color shade = Palette::Hex(0x8A4A26);
         window.Print(Area({{30, 22}, {30, 128}, {226, 128}, {226, 22}}, 5), wood, shade, 20);
         window.Print(Area({{24, 126}, {28, 176}, {62, 214}, {194, 214}, {228, 176}, {232, 126}}, 6), wood, shade, 16);
         for (const float x : {62.0F, 170.0F})
         {
             window.Print(Area({{x, 22}, {x, 128}, {x + 24, 128}, {x + 24, 22}}, 1), Palette::gold, Palette::amber, 8);
             window.Print(
                 Area({{x, 128}, {x, 212}, {x + 24, 212}, {x + 24, 128}}, 1), Palette::gold, Palette::amber, 8);
         }
         window.Print(Area({{20, 116}, {20, 138}, {236, 138}, {236, 116}}, 2), Palette::gold, Palette::amber, 8);
         window.Print(Area({{100, 84}, {100, 148}, {156, 148}, {156, 84}}, 6), Palette::gold, Palette::amber, 12);
         window.Mark(Union(Disc({128, 122}, 10), Area({{122, 94}, {134, 94}, {131, 122}, {125, 122}})), Palette::ink);
     }},
    {"CommonCards", [](const Window& window) { window.Cards(Palette::Hex(0x8D9BB0), Palette::Hex(0x73819A)); }},
    {"RareCards", [](const Window& window) { window.Cards(Palette::Hex(0x9457FF), Palette::Hex(0x6A2FD6)); }},
    {"EpicCards", [](const Window& window) { window.Cards(Palette::Hex(0xFF3B9A), Palette::Hex(0xD41C78)); }},
    {"TrainingShort",
     [](const Window& window) { // a kettlebell
         window.Print(
             Difference(
                 Area({{60, 120}, {84, 226}, {172, 226}, {196, 120}}, 10),
                 Area({{94, 120}, {108, 198}, {148, 198}, {162, 120}}, 8)),
             Palette::haze, Palette::dusk, 10);
         window.Print(Disc({128, 92}, 78), Palette::chili, Palette::ember, 24);
         window.Mark(Disc({128, 92}, 38), Palette::bone);
         window.Mark(Area({{112, 110}, {144, 110}, {138, 70}, {128, 92}, {120, 80}}, 2), Palette::ink);
     }},
    {"TrainingLong",
     [](const Window& window) { // a barbell with four weights
         window.Print(Turned(Limb({14, 128}, 8, {242, 128}, 8), {128, 128}, 24), Palette::bone, k_boneShade, 5);
         window.Plate(42, 48, 10, Palette::gold, Palette::amber);
         window.Plate(74, 78, 13, Palette::chili, Palette::ember);
         window.Plate(182, 78, 13, Palette::chili, Palette::ember);
         window.Plate(214, 48, 10, Palette::gold, Palette::amber);
     }},
    {"TrainerNone",
     [](const Window& window) {
         const Color dusk = Palette::Hex(0x5A4380);
         window.Print(
             Area({{24, -10}, {40, 60}, {100, 84}, {156, 84}, {216, 60}, {232, -10}}, 10), dusk, Palette::dusk);
         window.Print(SmoothUnion(Disc({128, 158}, 58), Limb({128, 70}, 24, {128, 120}, 34), 20), dusk, Palette::dusk);
         window.Mark(Union(Limb({108, 178}, 8, {128, 192}, 8), Limb({128, 192}, 8, {146, 174}, 8)), Palette::haze);
         window.Mark(Union(Limb({146, 174}, 8, {128, 150}, 8), Limb({128, 150}, 8, {128, 138}, 8)), Palette::haze);
         window.Mark(Disc({128, 114}, 9), Palette::haze);
     }},
    {"TrainerBeka",
     [](const Window& window) { // short hair, a headband, a scar, and a whistle
         const Color hair = Palette::Hex(0xF4F0FF);
         const Color hairShade = Palette::Hex(0xB9A9DD);
         window.Print(
             Area({{62, 130}, {50, 190}, {84, 236}, {150, 246}, {200, 214}, {206, 150}, {190, 120}}, 4), hair,
             hairShade);
         window.Head(k_skin, k_skinShade);
         window.Print(
             Area(
                 {{70, 164},
                  {58, 204},
                  {92, 240},
                  {152, 248},
                  {198, 216},
                  {192, 168},
                  {170, 196},
                  {140, 186},
                  {112, 200},
                  {88, 184}},
                 2),
             hair, hairShade, 8);
         window.Print(Area({{70, 172}, {72, 190}, {188, 192}, {188, 174}}, 1), Palette::mint, Palette::pine, 5);
         window.Eyes();
         window.Mark(Limb({168, 136}, 2.5F, {178, 112}, 2), k_skinShade);
         window.Mark(Area({{114, 112}, {152, 116}, {142, 100}, {124, 100}}, 1));
         window.Mark(Area({{120, 110}, {146, 112}, {142, 107}, {124, 106}}), Palette::bone);
         window.Mark(Union(Limb({86, 72}, 3, {124, 30}, 3), Limb({170, 72}, 3, {132, 30}, 3)), Palette::ink);
         window.Print(
             Union(Disc({124, 24}, 15), Area({{124, 24}, {124, 39}, {158, 39}, {158, 26}})), Palette::gold,
             Palette::amber, 5);
     }},
    {"TrainerOdo",
     [](const Window& window) { // bald, with a mighty moustache
         window.Head(Palette::Hex(0xF2B88C), Palette::Hex(0xCE8560), Palette::sky, Palette::deep);
         window.Eyes();
         const Color hair = Palette::Hex(0xD9722E);
         for (const float side : {-1.0F, 1.0F})
             window.Print(
                 SmoothUnion(
                     Limb({132 + side * 8, 122}, 11, {132 + side * 34, 112}, 9),
                     Limb({132 + side * 34, 112}, 9, {132 + side * 50, 126}, 3), 4),
                 hair, Palette::Hex(0xA54D16), 5);
         window.Mark(Limb({98, 190}, 5, {114, 200}, 4), Palette::bone);
     }},
    {"TrainerMina",
     [](const Window& window) { // black hair in two buns, and a broad smile
         const Color hair = Palette::Hex(0x3A2A5C);
         const Color hairShade = Palette::Hex(0x261A40);
         for (const float x : {74.0F, 190.0F})
             window.Print(Disc({x, 216}, 30), hair, hairShade, 10);
         window.Print(Area({{62, 92}, {56, 190}, {92, 228}, {172, 228}, {208, 190}, {202, 92}}, 12), hair, hairShade);
         window.Head(Palette::Hex(0xE9A877), Palette::Hex(0xC27A50), Palette::gold, Palette::amber);
         window.Print(
             Area({{70, 158}, {72, 200}, {104, 222}, {160, 222}, {192, 200}, {194, 158}, {166, 188}, {132, 180}}, 6),
             hair, hairShade, 8);
         window.Eyes();
         window.Mark(Area({{110, 114}, {154, 116}, {144, 96}, {122, 95}}, 2));
         window.Mark(Area({{116, 112}, {148, 113}, {144, 106}, {121, 105}}), Palette::bone);
     }},
    {"TrainerRok",
     [](const Window& window) { // a crest of hair, and a full beard
         const Color hair = Palette::mint;
         window.Print(
             Area({{104, 190}, {92, 246}, {124, 232}, {142, 252}, {158, 228}, {184, 236}, {164, 188}}, 2), hair,
             Palette::pine);
         window.Head(Palette::Hex(0x7A4A36), Palette::Hex(0x573022), Palette::haze, Palette::dusk);
         window.Print(
             Area(
                 {{76, 146},
                  {84, 104},
                  {112, 70},
                  {150, 70},
                  {180, 104},
                  {186, 146},
                  {164, 124},
                  {132, 128},
                  {98, 124}},
                 4),
             hair, Palette::pine, 8);
         window.Eyes();
         window.Mark(Limb({118, 106}, 4, {148, 108}, 4));
     }},
};

} // namespace

std::vector<std::pair<std::string, Painting>> AllGoods()
{
    std::vector<std::pair<std::string, Painting>> goods;
    for (const Recipe& recipe : k_recipes)
    {
        Painting painting(k_size, k_size);
        recipe.paint({painting});
        goods.emplace_back(recipe.name, std::move(painting));
    }
    return goods;
}

} // namespace Art
