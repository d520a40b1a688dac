#include "platform/base/File.h"
#include "platform/stage/SkinRenderer.h"
#include "tools/art/Painting.h"
#include "tools/fighters/Clips.h"
#include "tools/fighters/Fighters.h"
#include "tools/fighters/Poses.h"
#include "tools/fighters/Things.h"
#include "tools/moves/Sheets.h"
#include "tools/moves/Studio.h"
#include "views/widgets/Style.h"

#include <algorithm>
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

// A thing from tools/fighters, where it is while the picture is taken.
struct Thing
{
    std::string_view name;
    std::string_view bone; // whose space the rest is in
    Vector3 position;
    Vector3 degrees;
};

// What strikes comes at the viewer; it and the face fill the picture.
struct CardPicture
{
    std::string_view card;
    const Stance& stance;
    std::string_view pose;
    void (*change)(Art::Pose& pose); // for the picture
    // Where the camera stands and what it looks at, from the face: x to the left as we see it, z towards us.
    Vector3 from;
    Vector3 at;
    std::vector<Thing> things;
};

constexpr Vector3 k_sword{0, 35, 0};

const CardPicture k_pictures[] = {
    {"AxeKick",
     k_heron,
     "AxeUp",
     [](Art::Pose& p) {
         p.feet[1] = {.place = {0.14F, 1.5F, 0.62F}, .pitch = -84, .knee = {0.6F, 0.6F, 1}};
         p.hands[0].place = {-0.4F, 1.2F, 0.3F};
     },
     {0.12F, -0.15F, 1.6F},
     {0.1F, -0.05F, 0},
     {}},
    {"BackstepShot",
     k_heron,
     "Draw",
     [](Art::Pose& p) {
         p.hands[0].place = {-0.42F, 1.24F, 0.5F};
         p.hands[0].point = {0.3F, 1, 0};
         p.hands[1].place = {0.1F, 1.26F, 0.1F};
         p.look = {};
     },
     {-0.15F, 0, 1.5F},
     {-0.14F, -0.08F, 0},
     {{"Bow", "LeftPalm", {}, {0, 0, 90}}, {"Arrow", "", {-0.3F, 1.3F, 0.45F}, {0, 12, 0}}}},
    {"ShieldBash",
     k_heron,
     "Bash",
     [](Art::Pose& p) {
         p.hands[0].place = {-0.3F, 1.0F, 0.6F};
         p.look = {0, 0, 8};
     },
     {-0.15F, 0.1F, 1.6F},
     {-0.15F, -0.14F, 0},
     {{"Shield", "LeftPalm", {0.12F, 0.12F, 0}, {-90, 0, 0}}}},
    {"SpinKick",
     k_heron,
     "Roundhouse",
     [](Art::Pose& p) { p.feet[1].place = {-0.16F, 1.4F, 0.75F}; },
     {0.22F, -0.05F, 1.6F},
     {0.2F, -0.05F, 0},
     {}},
    {"Flurry",
     k_anvil,
     "Cross",
     [](Art::Pose& p) {
         p.hands[0].place = {-0.24F, 1.2F, 0.75F};
         p.handSize = 1.2F;
     },
     {0, -0.05F, 1.5F},
     {0, -0.1F, 0},
     {}},
    {"GroundPound",
     k_anvil,
     "PoundWind",
     [](Art::Pose& p) {
         p.hands[0].place = {-0.1F, 1.78F, 0.5F};
         p.hands[1].place = {0.1F, 1.78F, 0.5F};
         p.look = {10, 0, 0};
     },
     {0, -0.4F, 1.5F},
     {0, 0.16F, 0},
     {}},
    {"PowerSmash",
     k_anvil,
     "Smash",
     [](Art::Pose& p) { p.handSize = 1.7F; },
     {0.1F, -0.05F, 1.6F},
     {0.1F, -0.05F, 0},
     {}},
    {"UppercutSlash",
     k_anvil,
     "Rise",
     [](Art::Pose& p) {
         p.hands[1].place = {0.3F, 1.6F, 0.6F};
         p.hands[1].point = {-0.5F, 1, 0.7F};
         p.look = {};
     },
     {0.1F, -0.1F, 1.6F},
     {0.1F, 0.1F, 0},
     {{"Sword", "RightPalm", {}, k_sword}}},
    {"ChargeShot",
     k_lantern,
     "Gather",
     [](Art::Pose&) {},
     {0.14F, 0, 1.3F},
     {0.12F, -0.16F, 0},
     {{"Orb", "", {0.32F, 1.04F, 0.2F}, {}}}},
    {"EnergyBall",
     k_lantern,
     "Palm",
     [](Art::Pose& p) {
         p.hands[1].place = {0.2F, 1.3F, 0.7F};
         p.look = {};
     },
     {0.12F, 0, 1.6F},
     {0.14F, -0.06F, 0},
     {{"Orb", "", {0.18F, 1.32F, 0.86F}, {0, -10, 0}}}},
    {"SpreadShot",
     k_lantern,
     "Draw",
     [](Art::Pose& p) {
         p.hands[0].place = {-0.05F, 1.16F, 0.5F};
         p.hands[0].point = {1, 0.1F, 0};
         p.look = {};
     },
     {0, 0.1F, 1.6F},
     {0, -0.16F, 0},
     {{"Bow", "LeftPalm", {}, {0, 0, 90}},
      {"Arrow", "", {-0.05F, 1.25F, 0.5F}, {}},
      {"Arrow", "", {0.12F, 1.25F, 0.45F}, {0, 24, 0}},
      {"Arrow", "", {-0.22F, 1.25F, 0.45F}, {0, -24, 0}}}},
    {"VolleyShot",
     k_lantern,
     "DrawHigh",
     [](Art::Pose& p) {
         p.hands[0].place = {-0.45F, 1.4F, 0.4F};
         p.hands[0].point = {0.2F, 1, 0.2F};
         p.look = {};
         p.hands[1].place = {0.1F, 1.2F, 0.1F};
     },
     {-0.1F, -0.1F, 1.6F},
     {-0.06F, 0.06F, 0},
     {{"Bow", "LeftPalm", {}, {0, 0, 90}},
      {"Arrow", "", {0.3F, 1.56F, 0.1F}, {20, -12, 0}},
      {"Arrow", "", {0.34F, 1.9F, -0.2F}, {20, -8, 0}},
      {"Arrow", "", {0.0F, 2.0F, -0.2F}, {20, 4, 0}}}},
    {"DynamicEntry",
     k_thorn,
     "AxeUp",
     [](Art::Pose& p) {
         p.feet[1] = {.place = {0.14F, 1.42F, 0.75F}, .pitch = -80, .knee = {0.5F, 1, 0.4F}};
         p.feet[0] = {.place = {-0.1F, 0.74F, -0.02F}, .pitch = 60, .knee = {0.3F, 0.2F, 1}};
         p.hands[0].place = {-0.5F, 1.4F, -0.1F};
         p.look = {};
     },
     {0.08F, -0.12F, 1.7F},
     {0.1F, -0.14F, 0},
     {}},
    {"JumpSlash",
     k_thorn,
     "CutWind",
     [](Art::Pose& p) {
         p.look = {};
         p.hands[0].place = {-0.4F, 1.2F, 0.4F};
         p.hands[1].place = {0.36F, 1.85F, 0.2F};
         p.hands[1].point = {-0.9F, 0.35F, 0.5F};
     },
     {0, -0.2F, 1.5F},
     {0.02F, 0.08F, 0},
     {{"Sword", "RightPalm", {}, k_sword}}},
    {"LungePunch", k_thorn, "Lunge", [](Art::Pose& p) { p.handSize = 1.7F; }, {0.1F, 0, 1.4F}, {0.12F, -0.06F, 0}, {}},
    {"Thrust",
     k_thorn,
     "Thrust",
     [](Art::Pose& p) {
         p.hands[1].place = {0.3F, 1.12F, 0.5F};
         p.hands[1].point = {-0.6F, -0.02F, 0.8F};
         p.look = {};
     },
     {0, 0.05F, 1.45F},
     {0.02F, -0.1F, 0},
     {{"Sword", "RightPalm", {}, k_sword}}},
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
    constexpr float k_fieldOfView = 47;
    Studio studio(k_width * scale, k_height * scale);
    Art::Pose pose = Art::FindPose(picture.pose);
    picture.change(pose);
    Figure& figure = AddFighter(studio, picture.stance.fighter, pose);
    for (const Thing& thing : picture.things)
    {
        Figure& held = studio.Add(Model(thing.name));
        held.Renderer().SetShadow(false);
        held.Object().SetParent(&figure.Attachment(thing.bone), Keep::Values);
        held.Object().SetLocalPosition(thing.position);
        held.Object().SetLocalRotation(Quaternion::FromDegrees(thing.degrees));
    }
    const auto placeOf = [&](Joint joint) { return figure.Place(figure.GetModel()->skeleton.Find(joint)).origin; };
    const Vector3 face = (placeOf(Joint::LeftEye) + placeOf(Joint::RightEye)) * 0.5F;
    studio.Look(face + picture.from, face + picture.at, k_fieldOfView);
    return studio.CutOut();
}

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
    unsigned seed = 0;
    for (const CardPicture& picture : k_pictures)
    {
        ++seed;
        if (!options.Wants(picture.card))
            continue;
        for (const int scale : {1, 2}) // in lists, and alone
        {
            Art::Painting painting(k_width * scale, k_height * scale, static_cast<float>(scale));
            painting.Fill(picture.stance.back);
            painting.Print(Art::Dots(15, [](Vector2 point) { return 0.75F - point.y / 260; }), picture.stance.deep);
            painting.Print(Art::Rays({0.5F * k_width, 0.55F * k_height}, 34, 0.6F, 110, seed), Palette::bone);
            painting.Print(TakePicture(picture, scale));
            save("cards/" + std::string(picture.card) + (scale == 1 ? "" : "Large"), painting);
        }
    }
}
