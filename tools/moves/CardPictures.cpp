#include "fighters/Clips.h"
#include "fighters/Fighters.h"
#include "fighters/Poses.h"
#include "fighters/Things.h"
#include "platform/base/File.h"
#include "platform/stage/SkinRenderer.h"
#include "tools/art/Painting.h"
#include "tools/moves/Sheets.h"
#include "tools/moves/Studio.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <map>
#include <numbers>

using namespace Platform;
namespace Palette = ZUB::Palette;

namespace
{

constexpr int k_width = 384;
constexpr int k_height = 448;

// The card's first stance: who fights, and before what.
struct Stance
{
    std::string_view fighter;
    Color back;
    Color deep;
};
constexpr Stance k_heron{"Heron", Palette::sky, Palette::deep};
constexpr Stance k_anvil{"Anvil", Palette::chili, Palette::ember};
constexpr Stance k_lantern{"Lantern", Palette::gold, Palette::amber};
constexpr Stance k_thorn{"Thorn", Palette::mint, Palette::pine};

// A thing from fighters/, where it is while the picture is taken.
struct Thing
{
    std::string_view name;
    std::string_view bone; // whose space the rest is in
    Vector3 position;
    Vector3 degrees;
    float size = 1;
};

using Art::Painting;

// ---- What stands behind a fighter, in units of the small picture, y upwards

float Part(float value) { return value - std::floor(value); }

Art::Shape Star(Vector2 centre, float radius, int points)
{
    std::vector<Vector2> corners;
    for (int i = 0; i < 2 * points; ++i)
    {
        const float angle = std::numbers::pi_v<float> * (static_cast<float>(i) / static_cast<float>(points) + 0.13F);
        const float length = radius * (i % 2 ? 0.45F : i % 4 ? 0.8F : 1);
        corners.push_back(centre + Vector2{std::cos(angle), std::sin(angle)} * length);
    }
    return Art::Area(std::move(corners));
}

// Level lines that begin in a point and swell to the right.
Art::Shape Streaks(float spacing, float share)
{
    return [=](Vector2 point) {
        const float row = point.y / spacing;
        const float begin = 300 * Part(std::floor(row) * 0.618F) - 60;
        const float open = share * std::clamp((point.x - begin) / 220, -0.1F, 1.0F);
        return (std::abs(Part(row) - 0.5F) - open / 2) * spacing;
    };
}

Art::Shape Rings(Vector2 centre, float spacing, float share)
{
    return
        [=](Vector2 point) { return (std::abs(Part(Length(point - centre) / spacing) - 0.5F) - share / 2) * spacing; };
}

Art::Shape Whirl(Vector2 centre, float arms, float share)
{
    return [=](Vector2 point) {
        const Vector2 way = point - centre;
        const float radius = std::max(Length(way), 1.0F);
        const float turn = std::atan2(way.y * 1.5F, way.x) / (2 * std::numbers::pi_v<float>);
        return (std::abs(Part(turn * arms + 1.7F * std::log(radius)) - 0.5F) - share / 2) * radius / 2;
    };
}

Art::Shape Waves(float spacing, float height, float share)
{
    return [=](Vector2 point) {
        const float y = point.y + height * std::abs(std::sin(point.x / 62 + 0.5F));
        return (std::abs(Part(y / spacing) - 0.5F) - share / 2) * spacing;
    };
}

// The way of a blade around a point, anticlockwise: nothing at first, as wide as the blade in the end.
Art::Shape Swing(Vector2 centre, float radius, float width, float from, float to)
{
    return [=](Vector2 point) {
        const Vector2 way = point - centre;
        const float distance = Length(way);
        const float degrees = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
        const float open = width * std::clamp((degrees - from) / (to - from), 0.0F, 1.0F);
        const float past = (degrees - to) * std::numbers::pi_v<float> / 180 * distance;
        return std::max({distance - radius, radius - open - distance, past});
    };
}

Art::Shape Halftone(float middle, float reach)
{
    return Art::Dots(15, [=](Vector2 point) { return (middle - point.y) / reach; });
}

// The part of a circle between two angles.
Art::Shape Slice(Vector2 centre, float radius, float from, float to)
{
    const auto corner = [&](float degrees) {
        const float angle = degrees * std::numbers::pi_v<float> / 180;
        return centre + Vector2{std::cos(angle), std::sin(angle)} * (2 * radius);
    };
    return Art::Shared(Art::Disc(centre, radius), Art::Area({centre, corner(from), corner(to)}));
}

// Arrowheads, one behind the other, to the right.
Art::Shape Chevrons(float spacing, float share)
{
    return [=](Vector2 point) {
        const float along = point.x + 0.7F * std::abs(point.y - 224);
        return (std::abs(Part(along / spacing) - 0.5F) - share / 2) * spacing * 0.8F;
    };
}

// A jagged line from a point outwards, thinner and thinner.
Art::Shape Crack(std::vector<Vector2> way, float width)
{
    Art::Shape crack = Art::Disc(way.front(), width);
    for (std::size_t i = 1; i < way.size(); ++i)
    {
        const auto left = [&](std::size_t at) { return width * (1 - static_cast<float>(at) / (way.size() - 1)); };
        crack = Art::Both(crack, Art::Limb(way[i - 1], left(i - 1), way[i], left(i)));
    }
    return crack;
}

void Stone(Painting& painting, Vector2 at, float size, float degrees)
{
    const Art::Shape stone = Art::Turned(
        Art::Area(
            {at + Vector2{-1, -0.5F} * size, at + Vector2{0.3F, -0.9F} * size, at + Vector2{1, 0.1F} * size,
             at + Vector2{0.1F, 0.9F} * size}),
        at, degrees);
    painting.Print(stone, Palette::amber, Palette::ember, Palette::ink, 5, size * 0.4F);
}

// Light with a rim of ink.
void Glow(Painting& painting, const Art::Shape& shape, float rim)
{
    painting.Print(Art::Grown(shape, rim + 6), Palette::ink);
    painting.Print(Art::Grown(shape, rim), Palette::sky);
    painting.Print(shape, Palette::bone);
}

// A move's poster: the one moment that no other move has, before a shape of its own.
struct CardPicture
{
    std::string_view card;
    const Stance& stance;
    std::string_view pose;
    void (*change)(Art::Pose& pose); // for the picture
    // The camera, in the fighter's space: it looks along z, its right hand is at x.
    Vector3 from;
    Vector3 at;
    float fieldOfView;
    void (*ground)(Painting& painting, const Stance& stance);
    std::vector<Thing> things = {};
    std::vector<std::pair<Vector3, Vector3>> moreFists = {}; // left and right
    void (*front)(Painting& painting, const Stance& stance) = nullptr;
};

constexpr Vector3 k_sword{0, 35, 0};

const CardPicture k_pictures[] = {
    // A leg straight up, about to fall.
    {"AxeKick",
     k_heron,
     "AxeUp",
     [](Art::Pose& p) { p.feet[1] = {.place = {0.02F, 1.78F, 0.5F}, .pitch = -80, .knee = {0.1F, 0.2F, 1}}; },
     {-1.45F, 1.6F, 1.55F},
     {0, 1.28F, 0.27F},
     53,
     [](Painting& painting, const Stance& stance) {
         for (int i = 0; i < 4; ++i)
         {
             const float from = 92 + 30 * static_cast<float>(i);
             painting.Print(Slice({250, 190}, 420, from, from + 30), i % 2 ? Palette::bone : stance.deep);
         }
         painting.Print(Halftone(60, 140), stance.deep);
     }},
    // Side-on in the air, away from the arrow.
    {"BackstepShot",
     k_heron,
     "Draw",
     [](Art::Pose& p) {
         p.hips = {0.03F, 1.0F, -0.2F};
         p.hipsTurn = {-14, 64, 0};
         p.hands[0].point = {0, 1, 0.1F};
         p.feet[0] = {.place = {-0.1F, 0.62F, 0.4F}, .pitch = 30};
         p.feet[1] = {.place = {0.16F, 0.36F, -0.5F}, .pitch = 60, .knee = {0.6F, 0, 1}};
     },
     {-1.5F, 1.2F, 2.0F},
     {-0.1F, 1.12F, 0.36F},
     50,
     [](Painting& painting, const Stance& stance) {
         painting.Print(Chevrons(110, 0.5F), stance.deep);
         painting.Print(Chevrons(110, 0.14F), Palette::bone);
     },
     {{"Bow", "LeftPalm", {}, {0, 0, 130}}, {"Arrow", "", {-0.42F, 1.42F, 0.95F}, {4, -34, 0}, 1.3F}}},
    // Eyes over a rim.
    {"ShieldBash",
     k_heron,
     "Bash",
     [](Art::Pose& p) {
         p.hands[0].place = {0.02F, 0.82F, 0.66F};
         p.look = {0, 0, 8};
     },
     {0.2F, 1.4F, 1.9F},
     {0.14F, 1.08F, 0},
     47,
     [](Painting& painting, const Stance& stance) {
         painting.Print(Star({192, 200}, 330, 11), stance.deep);
         painting.Print(Star({192, 200}, 262, 11), Palette::bone);
     },
     {{"Shield", "LeftPalm", {0.05F, 0.12F, 0}, {-90, 0, 0}, 1.1F}}},
    // A leg from edge to edge.
    {"SpinKick",
     k_heron,
     "~Roundhouse",
     [](Art::Pose& p) { p.feet[0].place = {0.1F, 1.12F, 0.9F}; },
     {-1.2F, 1.3F, 1.75F},
     {0, 1.03F, 0.48F},
     51,
     [](Painting& painting, const Stance& stance) {
         painting.Print(Whirl({230, 230}, 3, 0.62F), stance.deep);
         painting.Print(Whirl({230, 230}, 3, 0.16F), Palette::bone);
     }},
    // More fists than anyone has.
    {"Flurry",
     k_anvil,
     "Guard",
     [](Art::Pose& p) {
         p.hipsTurn = {6, 0, 0};
         p.chestTurn = {10, 0, 0};
         p.hands[0] = {.place = {-0.34F, 1.78F, 0.56F}, .elbow = {1, -0.3F, -0.3F}, .roll = 90};
         p.hands[1] = {.place = {0.34F, 1.78F, 0.56F}, .elbow = {1, -0.3F, -0.3F}, .roll = 90};
         p.face = {.mouth = 1.35F, .smile = 1.05F, .eyes = 1.0F, .anger = 1.7F};
         p.handSize = 1.35F;
     },
     {0, 1.35F, 2.25F},
     {0, 1.36F, 0},
     53,
     [](Painting& painting, const Stance& stance) {
         painting.Print(
             Art::Dots(17, [](Vector2 point) { return 1 - Length(point - Vector2{192, 224}) / 330; }), stance.deep);
         constexpr Vector2 k_blows[] = {{88, 380}, {293, 380}, {50, 243}, {327, 243}, {112, 86}, {268, 86}};
         for (const Vector2 blow : k_blows)
             painting.Print(Art::Grown(Star(blow, 104, 8), 8), Palette::ink);
         for (const Vector2 blow : k_blows)
             painting.Print(Star(blow, 104, 8), Palette::bone);
     },
     {},
     {{{-0.46F, 1.36F, 0.66F}, {0.46F, 1.36F, 0.66F}}, {{-0.24F, 1.02F, 0.74F}, {0.24F, 1.02F, 0.74F}}}},
    // Both fists in the ground, and the ground in pieces.
    {"GroundPound",
     k_anvil,
     "Pound",
     [](Art::Pose& p) {
         p.look = {-6, 0, 0};
         p.hands[0].place = {-0.14F, 0.22F, 0.62F};
         p.hands[1].place = {0.14F, 0.22F, 0.62F};
     },
     {0, 1.25F, 2.15F},
     {0, 0.35F, 0.3F},
     52,
     [](Painting& painting, const Stance& stance) {
         painting.Print(Art::Dots(15, [](Vector2 point) { return (point.y - 250) / 260; }), stance.deep);
         constexpr std::pair<Vector2, float> k_dust[] = {{{10, 230}, 66},  {{70, 290}, 58},  {{120, 220}, 70},
                                                         {{195, 220}, 60}, {{270, 230}, 70}, {{318, 300}, 62},
                                                         {{376, 236}, 70}};
         for (const auto& [puff, size] : k_dust)
             painting.Print(Art::Disc(puff, size + 14), stance.deep);
         for (const auto& [puff, size] : k_dust)
             painting.Print(Art::Disc(puff, size), Palette::bone);
         painting.Print(
             Art::Area({{-10, -10}, {394, -10}, {394, 190}, {250, 176}, {130, 196}, {-10, 180}}), Palette::ink);
         painting.Print(
             Art::Area({{-10, -10}, {394, -10}, {394, 184}, {250, 170}, {130, 190}, {-10, 174}}), stance.deep);
         const Vector2 blow{192, 102};
         for (const auto& way : std::vector<std::vector<Vector2>>{
                  {blow, {110, 110}, {70, 90}, {-10, 130}},
                  {blow, {120, 60}, {80, 60}, {30, 0}},
                  {blow, {270, 105}, {310, 90}, {394, 140}},
                  {blow, {260, 55}, {310, 60}, {360, 0}},
                  {blow, {180, 40}, {204, 20}, {190, -10}}})
         {
             painting.Print(Crack(way, 24), Palette::ink);
             painting.Print(Crack(way, 13), Palette::gold);
         }
     },
     {},
     {},
     [](Painting& painting, const Stance&) {
         Stone(painting, {46, 214}, 30, 10);
         Stone(painting, {342, 236}, 34, 70);
         Stone(painting, {92, 300}, 16, 120);
         Stone(painting, {310, 330}, 18, 30);
         Stone(painting, {30, 60}, 24, 200);
         Stone(painting, {352, 44}, 28, 250);
     }},
    // One fist, larger than the fighter.
    {"PowerSmash",
     k_anvil,
     "Smash",
     [](Art::Pose& p) {
         p.handSize = 2;
         p.hands[1].place = {0.11F, 1.1F, 1.22F};
     },
     {0.1F, 1.3F, 2.4F},
     {0, 1.25F, 0},
     47,
     [](Painting& painting, const Stance& stance) {
         painting.Print(
             Art::Dots(17, [](Vector2 point) { return Length(point - Vector2{192, 200}) / 300 - 0.3F; }), stance.deep);
         painting.Print(Art::Grown(Star({192, 214}, 235, 8), 9), Palette::ink);
         painting.Print(Star({192, 214}, 235, 8), Palette::gold);
         painting.Print(Star({192, 214}, 170, 8), Palette::bone);
     }},
    // From the ground to the sky.
    {"UppercutSlash",
     k_anvil,
     "Rise",
     [](Art::Pose& p) { p.hands[1].point = {-0.35F, 1, 0.3F}; },
     {-0.6F, 0.9F, 2.2F},
     {-0.02F, 1.9F, 0},
     60,
     [](Painting& painting, const Stance& stance) {
         painting.Print(Halftone(220, 260), stance.deep);
         painting.Print(Swing({130, 190}, 256, 190, -80, 80), stance.deep);
         painting.Print(Swing({130, 190}, 246, 130, -60, 80), Palette::bone);
         painting.Print(Swing({130, 190}, 214, 30, -40, 80), Palette::gold);
     },
     {{"Sword", "RightPalm", {}, k_sword, 1.1F}}},
    // A beam, wider than the one who sends it.
    {"ChargeShot",
     k_lantern,
     "Release",
     [](Art::Pose&) {},
     {-1.3F, 1.5F, 1.7F},
     {0, 1.15F, 0.35F},
     47,
     [](Painting& painting, const Stance& stance) {
         painting.Print(
             Art::Dots(17, [](Vector2 point) { return 1.1F - Length(point - Vector2{60, 120}) / 300; }), stance.deep);
     },
     {},
     {},
     [](Painting& painting, const Stance&) {
         Glow(painting, Art::Both(Star({104, 200}, 74, 9), Art::Limb({104, 200}, 30, {-40, 40}, 110)), 13);
     }},
    // A sun of one's own, held up.
    {"EnergyBall",
     k_lantern,
     "PoundWind",
     [](Art::Pose& p) {
         p.hands[0] = {.place = {-0.3F, 1.8F, 0.16F}, .elbow = {1, -0.2F, 0.4F}, .roll = 0, .fist = 0.1F};
         p.hands[1] = {.place = {0.3F, 1.8F, 0.16F}, .elbow = {1, -0.2F, 0.4F}, .roll = 0, .fist = 0.1F};
         p.handSize = 1;
         p.look = {};
     },
     {0, 0.9F, 2.5F},
     {0, 1.62F, 0},
     47,
     [](Painting& painting, const Stance& stance) {
         painting.Print(Rings({192, 320}, 62, 0.5F), stance.deep);
         painting.Print(Rings({192, 320}, 62, 0.16F), Palette::bone);
     },
     {{"Orb", "", {0, 2.18F, 0.16F}, {}, 1.8F}}},
    // Three ways at once, from above.
    {"SpreadShot",
     k_lantern,
     "Draw",
     [](Art::Pose& p) {
         p.hipsTurn = {0, 20, 0};
         p.chestTurn = {0, 10, 0};
         p.hands[0].place = {-0.05F, 1.2F, 0.55F};
         p.hands[0].point = {1, 0, 0};
         p.hands[1].place = {0.1F, 1.25F, 0.2F};
         p.look = {-30, 0, 0};
     },
     {0, 2.6F, 1.9F},
     {0, 1.15F, 0.6F},
     54,
     [](Painting& painting, const Stance& stance) {
         for (const float degrees : {-42.0F, 0.0F, 42.0F})
         {
             painting.Print(
                 Art::Turned(Art::Area({{192, 290}, {110, -200}, {274, -200}}), {192, 290}, degrees), stance.deep);
             painting.Print(
                 Art::Turned(Art::Area({{192, 270}, {140, -200}, {244, -200}}), {192, 290}, degrees), Palette::bone);
         }
     },
     {{"Bow", "LeftPalm", {}, {0, 0, 180}},
      {"Arrow", "", {0, 1.25F, 0.94F}, {}, 1.35F},
      {"Arrow", "", {0.27F, 1.25F, 0.84F}, {0, 31, 0}, 1.35F},
      {"Arrow", "", {-0.27F, 1.25F, 0.84F}, {0, -31, 0}, 1.35F}}},
    // A sky full of arrows.
    {"VolleyShot",
     k_lantern,
     "DrawHigh",
     [](Art::Pose& p) { p.hands[0].point = {0, 0.9F, -0.4F}; },
     {-2.9F, 1.1F, 1.5F},
     {0, 1.62F, 0.6F},
     47,
     [](Painting& painting, const Stance& stance) {
         painting.Print(Waves(58, 26, 0.5F), stance.deep);
         painting.Print(Art::Disc({120, 330}, 104), Palette::bone);
     },
     {{"Bow", "LeftPalm", {}, {0, 0, 130}},
      {"Arrow", "", {0, 2.1F, 0.7F}, {-50, 0, 0}, 1.4F},
      {"Arrow", "", {0, 2.45F, 0.5F}, {-50, 0, 0}, 1.4F},
      {"Arrow", "", {0, 1.8F, 1.0F}, {-50, 0, 0}, 1.4F},
      {"Arrow", "", {0, 2.3F, 1.2F}, {-50, 0, 0}, 1.4F}}},
    // The sole first, the fighter far behind it.
    {"DynamicEntry",
     k_thorn,
     "~FlyKick",
     [](Art::Pose& p) {
         p.hips = {0, 1.3F, -0.2F};
         p.feet[0] = {.place = {-0.2F, 1.02F, 0.7F}, .yaw = 0, .pitch = -36, .knee = {0.4F, 1, 0}};
         p.feet[1].place = {0.1F, 0.95F, -0.1F};
     },
     {-0.5F, 0.9F, 1.22F},
     {0.02F, 1.2F, 0.16F},
     66,
     [](Painting& painting, const Stance& stance) {
         painting.Print(Art::Rays({420, 470}, 90, 0.6F, 120, 4), stance.deep);
         painting.Print(Art::Rays({420, 470}, 70, 0.5F, 190, 9), Palette::bone);
     }},
    // Against the moon.
    {"JumpSlash",
     k_thorn,
     "JumpWind",
     [](Art::Pose& p) {
         p.hands[0] = {.place = {-0.6F, 1.5F, 0.3F}, .elbow = {1, -0.5F, 0}, .roll = 60, .fist = 0.1F};
         p.hands[1].place = {0.46F, 2.0F, 0.0F};
         p.feet[0] = {.place = {-0.2F, 0.86F, 0.1F}, .pitch = 50, .knee = {0.7F, 0.2F, 1}};
         p.look = {4, 0, 0};
         p.hands[1].point = {-0.9F, 0.5F, 0};
     },
     {-0.3F, 0.9F, 2.3F},
     {0.02F, 1.62F, 0},
     50,
     [](Painting& painting, const Stance& stance) {
         painting.Print(Halftone(200, 220), stance.deep);
         painting.Print(Art::Disc({210, 250}, 176), stance.deep);
         painting.Print(Art::Disc({210, 250}, 160), Palette::bone);
     },
     {{"Sword", "RightPalm", {}, {0, 35, 90}, 1.2F}}},
    // As long as a fighter can get.
    {"LungePunch",
     k_thorn,
     "~Lunge",
     [](Art::Pose& p) { p.handSize = 2.2F; },
     {-1.4F, 1.0F, 2.05F},
     {0, 1.0F, 0.56F},
     51,
     [](Painting& painting, const Stance& stance) {
         painting.Print(Streaks(40, 0.9F), stance.deep);
         painting.Print(Streaks(66, 0.4F), Palette::bone);
     }},
    // A point, and all else behind it.
    {"Thrust",
     k_thorn,
     "Thrust",
     [](Art::Pose& p) {
         p.hands[1].place = {0, 1.2F, 0.95F};
         p.hands[1].point = {0.05F, -0.25F, 1};
         p.look = {-10, -8, 0};
     },
     {-0.72F, 2.05F, 2.02F},
     {0.02F, 0.94F, 0.86F},
     55,
     [](Painting& painting, const Stance& stance) {
         painting.Print(Art::Area({{30, 110}, {500, 700}, {500, 260}}), stance.deep);
         painting.Print(Art::Area({{30, 110}, {500, 600}, {500, 360}}), Palette::bone);
         painting.Print(Halftone(120, 150), stance.deep);
     },
     {{"Sword", "RightPalm", {}, {0, 35, 90}, 0.78F}}},
};

std::shared_ptr<const FigureModel> Model(std::string_view name)
{
    static std::map<std::string_view, std::shared_ptr<const FigureModel>, std::less<>> s_models;
    auto& model = s_models[name];
    for (const auto& [known, make] : Art::AllFighters())
        if (!model && known == name)
            model = FigureModel::FromGlb(WriteGlb(make()), known);
    if (model)
        return model;
    for (const auto& [known, thing] : Art::MakeThings())
        if (known == name)
            model = FigureModel::FromGlb(WriteGlb(thing), known);
    if (!model)
        throw std::out_of_range("There is no model " + std::string(name));
    return model;
}

Figure& AddFighter(Studio& studio, std::string_view name, const Art::Pose& pose)
{
    const auto model = Model(name);
    Figure& figure = studio.Add(model);
    figure.Renderer().SetShadow(false);
    Art::Bender(model->skeleton).ClipOf(pose)->Sample(model->skeleton, 0, figure.posture);
    figure.Show();
    return figure;
}

Pixels TakePicture(const CardPicture& picture, int scale)
{
    Studio studio(k_width * scale, k_height * scale);
    Art::Pose pose = Art::FindPose(picture.pose);
    picture.change(pose);
    Figure& figure = AddFighter(studio, picture.stance.fighter, pose);
    for (const auto& [left, right] : picture.moreFists)
    {
        pose.hands[0].place = left;
        pose.hands[1].place = right;
        AddFighter(studio, picture.stance.fighter, pose);
    }
    for (const Thing& thing : picture.things)
    {
        Figure& held = studio.Add(Model(thing.name));
        held.Renderer().SetShadow(false);
        held.Object().SetParent(&figure.Attachment(thing.bone), Keep::Values);
        held.Object().SetLocalPosition(thing.position);
        held.Object().SetLocalRotation(Quaternion::FromDegrees(thing.degrees));
        held.Object().SetLocalScale(Vector3{1, 1, 1} * thing.size);
    }
    studio.Look(picture.from, picture.at, picture.fieldOfView);
    return studio.CutOut();
}

// A line of ink around what was cut out, so that it stands before any ground.
Pixels Around(const Pixels& picture, int width)
{
    Pixels line{picture.width, picture.height, std::vector<std::uint8_t>(picture.rgba.size())};
    const auto at = [&](int x, int y) { return static_cast<std::size_t>(y * picture.width + x) * 4; };
    for (int dy = -width; dy <= width; ++dy)
    {
        const int reach = static_cast<int>(std::sqrt(static_cast<float>(width * width - dy * dy)));
        for (int y = std::max(0, -dy); y < std::min(picture.height, picture.height - dy); ++y)
            for (int x = 0; x < picture.width; ++x)
                if (const std::uint8_t alpha = picture.rgba[at(x, y + dy) + 3])
                    for (int near = std::max(0, x - reach); near <= std::min(picture.width - 1, x + reach); ++near)
                        line.rgba[at(near, y) + 3] = std::max(line.rgba[at(near, y) + 3], alpha);
    }
    const Color& ink = Palette::ink;
    for (std::size_t i = 0; i < line.rgba.size(); i += 4)
        std::ranges::transform(std::array{ink.r, ink.g, ink.b}, &line.rgba[i], [](float part) {
            return static_cast<std::uint8_t>(std::lround(part * 255));
        });
    return line;
}

// Two who fight, for the game's poster.
Art::Painting TakeDuel()
{
    constexpr int k_duelWidth = 1000;
    constexpr int k_duelHeight = 720;
    Studio studio(k_duelWidth, k_duelHeight);
    Figure& ember = AddFighter(studio, "Ember", Art::FindPose("~Lunge"));
    ember.Object().SetLocalPosition({0, 0, 0.95F});
    ember.Object().SetLocalRotation(Quaternion::FromDegrees({0, 180, 0}));
    AddFighter(studio, "Heron", Art::FindPose("~AxeUp")).Object().SetLocalPosition({0, 0, -0.75F});
    studio.Look({-3.4F, 1, 0.1F}, {0, 0.95F, 0.1F}, 38); // where the light comes from

    Art::Painting painting(k_duelWidth, k_duelHeight);
    constexpr Vector2 k_blow{530, 450};
    painting.Print(Art::Grown(Star(k_blow, 150, 9), 9), Palette::ink);
    painting.Print(Star(k_blow, 150, 9), Palette::gold);
    painting.Print(Star(k_blow, 90, 9), Palette::bone);
    painting.Print(studio.CutOut());
    return painting;
}

} // namespace

void MakeCardPictures(const Options& options, const std::string& folder)
{
    const auto save = [&](const std::string& name, const Art::Painting& painting) {
        const std::string path = folder + "/" + name + ".png";
        WriteFile(path, EncodePng(painting.Finish()));
        std::printf("%s\n", path.c_str());
    };
    if (options.Wants("Duel"))
        save("Duel", TakeDuel());
    for (const CardPicture& picture : k_pictures)
    {
        if (!options.Wants(picture.card))
            continue;
        for (const int scale : {1, 2}) // in lists, and alone
        {
            Art::Painting painting(k_width * scale, k_height * scale, static_cast<float>(scale));
            painting.Fill(picture.stance.back);
            picture.ground(painting, picture.stance);
            const Pixels fighter = TakePicture(picture, scale);
            painting.Print(Around(fighter, 5 * scale));
            painting.Print(fighter);
            if (picture.front)
                picture.front(painting, picture.stance);
            save("cards/" + std::string(picture.card) + (scale == 1 ? "" : "Large"), painting);
        }
    }
}
