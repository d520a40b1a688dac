#include "tools/art/Figure.h"
#include "tools/art/Painting.h"
#include "tools/art/Recipes.h"
#include "views/widgets/Style.h"

#include <cmath>
#include <numbers>

namespace Art
{

using namespace Platform;
namespace Palette = ZUB::Palette;

namespace
{

constexpr int k_width = 384;
constexpr int k_height = 448;

// The four ways of standing have a colour each.
struct Stance
{
    Color back;
    Color deep;
    Color ribbon;
};
constexpr Stance k_heron{Palette::sky, Palette::deep, Palette::chili};
constexpr Stance k_anvil{Palette::chili, Palette::ember, Palette::gold};
constexpr Stance k_lantern{Palette::gold, Palette::amber, Palette::chili};
constexpr Stance k_thorn{Palette::mint, Palette::pine, Palette::chili};

Shape Star(Vector2 centre, float radius, int points, float depth = 0.45F)
{
    std::vector<Vector2> corners;
    for (int i = 0; i < 2 * points; ++i)
    {
        const float angle = std::numbers::pi_v<float> * (static_cast<float>(i) / static_cast<float>(points) + 0.13F);
        const float length = radius * (i % 2 ? depth : i % 4 ? 0.8F : 1);
        corners.push_back(centre + Vector2{std::cos(angle), std::sin(angle)} * length);
    }
    return Area(std::move(corners));
}

// The trace of a blow: a sickle around the centre, thickest at its end.
Shape Sickle(Vector2 centre, float radius, float thickness, float degrees)
{
    return Turned(
        Without(Disc(centre, radius), Disc(centre + Vector2{-0.7F * thickness, -0.7F * thickness}, radius)), centre,
        degrees);
}

struct Card
{
    Painting& painting;
    const Stance& stance;

    void Back(Vector2 focus, unsigned seed) const
    {
        painting.Fill(stance.back);
        painting.Print(Dots(15, [](Vector2 point) { return 0.75F - point.y / 260; }), stance.deep);
        painting.Print(Rays(focus, 34, 0.55F, 150, seed), Palette::bone);
    }
    void Fighter(const Pose& pose, Vector2 hip = {180, 190}, float head = 62) const
    {
        PrintFighter(
            painting, pose,
            {Palette::bone, Palette::Hex(0xE9BE8C), Palette::Hex(0x5B3C8A), Palette::dusk, stance.ribbon, Palette::ink},
            hip, head);
    }
    void Flat(const Shape& shape, const Color& color, float line = 5) const
    {
        painting.Print(Grown(shape, line), Palette::ink);
        painting.Print(shape, color);
    }
    void Blow(Vector2 place, float size) const
    {
        Flat(Star(place, size, 9), Palette::gold);
        painting.Print(Star(place, 0.6F * size, 9), Palette::bone);
    }
    void Ball(Vector2 place, float radius) const
    {
        Flat(Disc(place, radius), Palette::sky);
        painting.Print(Disc(place, 0.72F * radius), Palette::Hex(0xB9E6FF));
        painting.Print(Disc(place + Vector2{-0.12F, 0.12F} * radius, 0.42F * radius), Palette::bone);
    }
    void Blade(Vector2 grip, Vector2 tip) const
    {
        const Vector2 way = (tip - grip) / Length(tip - grip);
        const Vector2 aside{-way.y, way.x};
        const Vector2 belly = grip + way * (0.6F * Length(tip - grip));
        Flat(Area({grip + aside * 9, belly + aside * 15, tip, belly - aside * 6, grip - aside * 9}), Palette::bone);
        painting.Print(
            Area({grip - aside * 2, belly - aside, tip, belly - aside * 6, grip - aside * 9}), Palette::haze);
        Flat(Limb(grip - aside * 22, 6, grip + aside * 22, 6), Palette::gold);
    }
};

// Hands and feet: the nearer first.
const Pose k_guard{
    {0.25F, 1.5F},
    {0.6F, 2.5F},
    {{{0.9F, 0.9F}, {1.2F, 1.3F}}},
    {{{1.5F, 1.6F}, {1.9F, 1.9F}}},
    {{{-0.7F, -1.1F}, {0.9F, -1.0F}}},
    {{{-1.3F, -2.4F}, {1.1F, -2.5F}}}};
const Pose k_axe{
    {-0.55F, 1.35F},
    {-0.75F, 2.4F},
    {{{-1.3F, 0.9F}, {0.3F, 0.9F}}},
    {{{-1.9F, 1.5F}, {0.9F, 1.4F}}},
    {{{0.9F, 1.3F}, {-0.1F, -1.3F}}},
    {{{1.7F, 2.7F}, {0.1F, -2.7F}}}};
const Pose k_punch{
    {0.7F, 1.25F},
    {1.2F, 2.15F},
    {{{1.7F, 1.5F}, {0.2F, 0.7F}}},
    {{{2.9F, 1.7F}, {-0.2F, 1.5F}}},
    {{{-0.9F, -0.9F}, {1.1F, -0.8F}}},
    {{{-2.1F, -2.0F}, {1.4F, -2.2F}}}};
const Pose k_upwards{
    {0.1F, 1.6F},
    {0.2F, 2.6F},
    {{{0.9F, 2.3F}, {-0.9F, 1.0F}}},
    {{{1.2F, 3.5F}, {-1.1F, 0.1F}}},
    {{{0.8F, -0.5F}, {-0.4F, -1.3F}}},
    {{{0.2F, -1.6F}, {-0.9F, -2.5F}}},
    {-0.5F, -1}};
const Pose k_spin{
    {-0.9F, 1.1F},
    {-1.6F, 1.9F},
    {{{-1.7F, 0.7F}, {-0.3F, 0.5F}}},
    {{{-1.2F, 0.0F}, {0.3F, 0.9F}}},
    {{{1.3F, 0.5F}, {-0.2F, -1.3F}}},
    {{{2.7F, 1.1F}, {0.2F, -2.6F}}}};
const Pose k_flying{
    {-1.1F, 0.9F},
    {-1.5F, 1.9F},
    {{{-1.9F, 0.4F}, {-0.4F, 1.5F}}},
    {{{-2.4F, 1.2F}, {0.3F, 2.0F}}},
    {{{1.3F, 0.0F}, {0.7F, -0.9F}}},
    {{{2.7F, -0.1F}, {-0.5F, -1.3F}}},
    {-1, 0.6F}};
const Pose k_overhead{
    {-0.3F, 1.5F},
    {-0.2F, 2.5F},
    {{{-0.6F, 2.7F}, {0.5F, 2.5F}}},
    {{{-0.9F, 3.8F}, {-0.2F, 3.7F}}},
    {{{0.9F, -0.5F}, {-0.9F, -0.6F}}},
    {{{0.5F, -1.8F}, {-1.9F, -1.2F}}},
    {-0.4F, -1}};
const Pose k_pound{
    {0.8F, 1.0F},
    {1.3F, 1.8F},
    {{{1.7F, 0.2F}, {-0.4F, 1.2F}}},
    {{{1.8F, -1.2F}, {-1.2F, 1.9F}}},
    {{{1.0F, -0.4F}, {-0.8F, -0.9F}}},
    {{{0.5F, -1.7F}, {-2.0F, -1.5F}}},
    {-0.6F, 1}};
const Pose k_throwing{
    {0.3F, 1.4F},
    {0.6F, 2.4F},
    {{{1.3F, 1.0F}, {1.4F, 1.7F}}},
    {{{2.3F, 1.2F}, {2.3F, 1.7F}}},
    {{{-1.0F, -0.9F}, {1.1F, -0.9F}}},
    {{{-1.9F, -2.1F}, {1.5F, -2.2F}}}};
const Pose k_gathering{
    {0.0F, 1.4F},
    {0.5F, 2.3F},
    {{{-0.7F, 0.5F}, {0.4F, 0.6F}}},
    {{{-0.9F, -0.3F}, {-0.3F, 0.1F}}},
    {{{-1.1F, -0.8F}, {1.2F, -0.8F}}},
    {{{-1.5F, -2.2F}, {1.7F, -2.2F}}}};
const Pose k_leaping{
    {-0.4F, 1.4F},
    {-0.4F, 2.4F},
    {{{0.6F, 1.6F}, {-1.4F, 1.2F}}},
    {{{1.8F, 1.7F}, {-2.1F, 1.9F}}},
    {{{0.9F, -0.5F}, {-0.3F, -1.2F}}},
    {{{1.2F, -1.7F}, {-1.4F, -1.8F}}},
    {1, 0.5F}};

struct Recipe
{
    const char* name;
    const Stance& stance;
    void (*paint)(const Card& card);
};

constexpr Vector2 k_right{310, 290};

const Recipe k_recipes[] = {
    {"AxeKick", k_heron,
     [](const Card& card) {
         card.Back({290, 350}, 1);
         card.Flat(Sickle({130, 190}, 236, 44, 10), Palette::bone);
         card.Fighter(k_axe, {165, 185});
     }},
    {"BackstepShot", k_heron,
     [](const Card& card) {
         card.Back(k_right, 2);
         card.Fighter(k_leaping, {150, 200});
         card.Ball({312, 300}, 34);
     }},
    {"ChargeShot", k_lantern,
     [](const Card& card) {
         card.Back({130, 190}, 3);
         card.Fighter(k_gathering, {210, 200}, 66);
         card.Ball({140, 190}, 62);
     }},
    {"DynamicEntry", k_thorn,
     [](const Card& card) {
         card.Back({350, 200}, 4);
         card.Blow({338, 206}, 84);
         card.Fighter(k_flying, {180, 210}, 60);
     }},
    {"EnergyBall", k_lantern,
     [](const Card& card) {
         card.Back({320, 275}, 5);
         card.Fighter(k_throwing, {130, 190}, 60);
         card.Ball({318, 282}, 52);
     }},
    {"Flurry", k_anvil,
     [](const Card& card) {
         card.Back({320, 290}, 6);
         for (const Vector2 place : {Vector2{318, 372}, Vector2{346, 250}, Vector2{290, 196}})
         {
             card.Flat(Limb(place - Vector2{110, 0}, 4, place, 22), Palette::bone, 4);
             card.Flat(Disc(place, 24), Palette::gold);
         }
         card.Fighter(k_punch, {126, 190}, 60);
     }},
    {"GroundPound", k_anvil,
     [](const Card& card) {
         card.Back({270, 100}, 7);
         card.Blow({272, 96}, 118);
         card.Fighter(k_pound, {150, 200}, 68);
     }},
    {"JumpSlash", k_thorn,
     [](const Card& card) {
         card.Back({270, 330}, 8);
         card.Flat(Sickle({150, 240}, 196, 40, -20), Palette::bone);
         card.Blade({130, 405}, {300, 440});
         card.Fighter(k_overhead, {185, 175}, 60);
     }},
    {"LungePunch", k_thorn,
     [](const Card& card) {
         card.Back(k_right, 9);
         card.Blow({322, 300}, 78);
         card.Fighter(k_punch, {136, 190}, 64);
     }},
    {"PowerSmash", k_anvil,
     [](const Card& card) {
         card.Back({150, 400}, 10);
         card.Blow({150, 400}, 92);
         card.Fighter(k_overhead, {190, 165}, 62);
     }},
    {"ShieldBash", k_heron,
     [](const Card& card) {
         card.Back({330, 260}, 11);
         card.Fighter(k_punch, {110, 190}, 60);
         card.Flat(Limb({306, 220}, 44, {306, 330}, 44), Palette::gold);
         card.painting.Print(Limb({306, 224}, 26, {306, 326}, 26), Palette::amber);
         card.painting.Print(Star({306, 275}, 30, 5), Palette::bone);
     }},
    {"SpinKick", k_heron,
     [](const Card& card) {
         card.Back({330, 250}, 12);
         card.Flat(Sickle({190, 190}, 176, 46, -60), Palette::bone);
         card.Fighter(k_spin, {170, 200}, 62);
     }},
    {"SpreadShot", k_lantern,
     [](const Card& card) {
         card.Back({240, 270}, 13);
         card.Fighter(k_throwing, {110, 190}, 58);
         for (const Vector2 place : {Vector2{300, 372}, Vector2{332, 276}, Vector2{300, 180}})
         {
             card.Flat(Limb({250, 276}, 3, place, 16), Palette::bone, 4);
             card.Ball(place, 28);
         }
     }},
    {"Thrust", k_thorn,
     [](const Card& card) {
         card.Back({370, 300}, 14);
         card.Blade({285, 286}, {400, 306});
         card.Fighter(k_punch, {112, 190}, 60);
     }},
    {"UppercutSlash", k_anvil,
     [](const Card& card) {
         card.Back({260, 400}, 15);
         card.Flat(Sickle({150, 220}, 190, 44, 0), Palette::gold);
         card.Blade({246, 372}, {330, 446});
         card.Fighter(k_upwards, {175, 170}, 60);
     }},
    {"VolleyShot", k_lantern,
     [](const Card& card) {
         card.Back(k_right, 16);
         card.Fighter(k_guard, {110, 190}, 60);
         for (const Vector2 place : {Vector2{258, 300}, Vector2{306, 320}, Vector2{356, 340}})
             card.Ball(place, 24);
     }},
};

} // namespace

Painting Duel()
{
    Painting painting(1000, 720);
    PrintFighter(
        painting, k_axe,
        {Palette::bone, Palette::Hex(0xE9BE8C), Palette::Hex(0x1FA487), Palette::pine, Palette::gold, Palette::ink},
        {700, 290}, 92, -1);
    const Card card{painting, k_heron};
    card.Blow({530, 440}, 130);
    card.Fighter(k_punch, {260, 280}, 96);
    return painting;
}

std::vector<std::pair<std::string, Painting>> AllCardPictures()
{
    std::vector<std::pair<std::string, Painting>> pictures;
    for (const Recipe& recipe : k_recipes)
    {
        Painting painting(k_width, k_height);
        recipe.paint({painting, recipe.stance});
        pictures.emplace_back(recipe.name, std::move(painting));
    }
    return pictures;
}

} // namespace Art
