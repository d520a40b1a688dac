#include "tools/moves/CardScenes.h"

#include "framework/look/Palette.h"
#include "tools/moves/CardShapes.h"
#include "tools/moves/CardStage.h"

using namespace Platform;
using namespace CardShapes;
using Art::Painting;
using Art::Pose;
namespace Palette = ZUB::Palette;

namespace
{

constexpr CardStance k_heron{"Heron", Palette::sky, Palette::deep};
constexpr CardStance k_anvil{"Anvil", Palette::chili, Palette::ember};
constexpr CardStance k_lantern{"Lantern", Palette::gold, Palette::amber};
constexpr CardStance k_thorn{"Thorn", Palette::mint, Palette::pine};

// Thicker than the arrow in fights, so that it's visible on small cards.
CardThing FlyingArrow(Vector3 fromBow, Vector3 degrees) { return {"Arrow", "LeftPalm", fromBow, degrees, {2, 2, 1}}; }

const CardScene k_scenes[] = {
    {.card = "AxeKick", // a leg straight up, about to fall
     .stance = k_heron,
     .pose = "AxeUp",
     .change = [](Pose& p) { p.feet[1] = {.place = {0.02F, 1.78F, 0.5F}, .pitch = -80, .knee = {0.1F, 0.2F, 1}}; },
     .from = {-1.45F, 1.6F, 1.55F},
     .at = {0, 1.28F, 0.27F},
     .fieldOfView = 53,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             const Vector2 hips = stage.At("Hips");
             const float leg = DegreesOf(stage.At("RightFoot") - hips);
             for (int i = 0; i < 4; ++i)
             {
                 const float from = leg - 10 + 30 * static_cast<float>(i);
                 painting.Print(Slice(hips, 420, from, from + 30), i % 2 ? Palette::bone : stage.Deep());
             }
             painting.Print(Halftone(60, 140), stage.Deep());
         }},
    {.card = "BackstepShot", // the archer, side-on in the air, leaps away from his arrow
     .stance = k_heron,
     .pose = "Draw",
     .change =
         [](Pose& p) {
             p.hips = {0.03F, 1.0F, -0.2F};
             p.hipsTurn = {-14, 64, 0};
             p.hands[0].point = {0, 1, 0.1F};
             p.feet[0] = {.place = {-0.1F, 0.62F, 0.4F}, .pitch = 30};
             p.feet[1] = {.place = {0.16F, 0.36F, -0.5F}, .pitch = 60, .knee = {0.6F, 0, 1}};
         },
     .from = {-2.5F, 1.1F, 1.1F},
     .at = {-0.1F, 1.08F, 0.42F},
     .fieldOfView = 50,
     .behind = [](Painting& painting,
                  const CardStage& stage) { painting.Print(Chevrons(stage.At("Hips"), 150, 0.5F), stage.Deep()); },
     .held = {{"Bow", "LeftPalm", {}, {0, 0, 130}}},
     .thrown = {FlyingArrow({0, 0.02F, 0.08F}, {})}},
    {.card = "ShieldBash", // eyes above the shield's rim
     .stance = k_heron,
     .pose = "Bash",
     .change =
         [](Pose& p) {
             p.hands[0].place = {0.02F, 0.82F, 0.66F};
             p.look = {0, 0, 8};
         },
     .from = {0.2F, 1.4F, 1.9F},
     .at = {0.14F, 1.08F, 0},
     .fieldOfView = 47,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             const Vector2 chest = stage.At("Chest");
             painting.Print(Star(chest, 330, 11), stage.Deep());
             painting.Print(Star(chest, 262, 11), Palette::bone);
         },
     .held = {{"Shield", "LeftPalm", {0.05F, 0.12F, 0}, {-90, 0, 0}, {1.1F, 1.1F, 1.1F}}}},
    {.card = "SpinKick", // a leg across the whole picture
     .stance = k_heron,
     .pose = "~Roundhouse",
     .change = [](Pose& p) { p.feet[0].place = {0.1F, 1.12F, 0.9F}; },
     .from = {-1.2F, 1.3F, 1.75F},
     .at = {0, 1.03F, 0.48F},
     .fieldOfView = 51,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             painting.Print(Whirl(stage.At("Hips"), 3, 0.62F), stage.Deep());
             painting.Print(Whirl(stage.At("Hips"), 3, 0.16F), Palette::bone);
         }},
    {.card = "Flurry", // three pairs of fists
     .stance = k_anvil,
     .pose = "Guard",
     .change =
         [](Pose& p) {
             p.hipsTurn = {6, 0, 0};
             p.chestTurn = {10, 0, 0};
             p.hands[0] = {.place = {-0.34F, 1.78F, 0.56F}, .elbow = {1, -0.3F, -0.3F}, .roll = 90};
             p.hands[1] = {.place = {0.34F, 1.78F, 0.56F}, .elbow = {1, -0.3F, -0.3F}, .roll = 90};
             p.face = {.mouth = 1.35F, .smile = 1.05F, .eyes = 1.0F, .anger = 1.7F};
             p.handSize = 1.35F;
         },
     .from = {0, 1.35F, 2.25F},
     .at = {0, 1.36F, 0},
     .fieldOfView = 53,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             painting.Print(Glow(stage.At("Chest"), 330), stage.Deep());
             for (const Vector2 fist : stage.Fists())
                 PrintBlow(painting, fist, 108, 8, Palette::bone);
         },
     .moreFists = {{{-0.46F, 1.36F, 0.66F}, {0.46F, 1.36F, 0.66F}}, {{-0.24F, 1.02F, 0.74F}, {0.24F, 1.02F, 0.74F}}}},
    {.card = "GroundPound", // both fists in the ground, and the ground in pieces
     .stance = k_anvil,
     .pose = "Pound",
     .change =
         [](Pose& p) {
             p.look = {-6, 0, 0};
             p.hands[0].place = {-0.14F, 0.22F, 0.62F};
             p.hands[1].place = {0.14F, 0.22F, 0.62F};
         },
     .from = {0, 1.25F, 2.15F},
     .at = {0, 0.35F, 0.3F},
     .fieldOfView = 52,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             const Vector2 blow = (stage.At("LeftPalm") + stage.At("RightPalm")) * 0.5F;
             painting.Print(Halftone(250, -260), stage.Deep());
             PrintDust(painting, blow.y + 56, stage.Deep());
             PrintCracks(painting, blow, blow.y + 56, stage.Deep());
         },
     .before =
         [](Painting& painting, const CardStage&) {
             for (const auto& [at, size, degrees] :
                  {std::tuple(Vector2{46, 214}, 30.0F, 10.0F),
                   {{342, 236}, 34.0F, 70.0F},
                   {{92, 300}, 16.0F, 120.0F},
                   {{310, 330}, 18.0F, 30.0F},
                   {{30, 60}, 24.0F, 200.0F},
                   {{352, 44}, 28.0F, 250.0F}})
                 PrintStone(painting, at, size, degrees);
         }},
    {.card = "PowerSmash", // one fist, larger than the fighter
     .stance = k_anvil,
     .pose = "Smash",
     .change =
         [](Pose& p) {
             p.handSize = 2;
             p.hands[1].place = {0.11F, 1.1F, 1.22F};
         },
     .from = {0.1F, 1.3F, 2.4F},
     .at = {0, 1.25F, 0},
     .fieldOfView = 47,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             painting.Print(Halftone(300, 400), stage.Deep());
             PrintBlow(painting, (stage.At("RightPalm") + stage.At("Head")) * 0.5F, 250, 8, Palette::gold);
         }},
    {.card = "UppercutSlash", // a sword swung upwards from the ground
     .stance = k_anvil,
     .pose = "Rise",
     .change = [](Pose& p) { p.hands[1].point = {-0.35F, 1, 0.3F}; },
     .from = {-0.6F, 0.9F, 2.2F},
     .at = {0.02F, 1.97F, 0},
     .fieldOfView = 56,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             constexpr float radius = 250;
             constexpr float end = 82;
             const Vector2 centre = stage.Tip() - Towards(end) * radius;
             painting.Print(Halftone(220, 260), stage.Deep());
             painting.Print(Swing(centre, radius + 10, 190, end - 170, end), stage.Deep());
             painting.Print(Swing(centre, radius, 130, end - 150, end), Palette::bone);
             painting.Print(Swing(centre, radius - 32, 30, end - 130, end), Palette::gold);
         },
     .held = {{"Sword", "RightPalm", {}, {0, 35, 0}, {1.6F, 2, 1.1F}}}},
    {.card = "ChargeShot", // a beam that is wider than the fighter
     .stance = k_lantern,
     .pose = "Release",
     .change =
         [](Pose& p) {
             p.hips = {0, 0.66F, -0.06F};
             p.hipsTurn = {-4, 20, 0};
             for (Pose::Hand& hand : p.hands)
                 hand.place.y = 1.04F;
             p.feet[0].place = {-0.2F, 0.085F, 0.46F};
             p.feet[1] = {.place = {0.24F, 0.1F, -0.56F}, .yaw = 50};
         },
     .from = {-1.8F, 1.6F, 1.6F},
     .at = {0, 1.0F, 0.5F},
     .fieldOfView = 48,
     .behind = [](Painting& painting,
                  const CardStage& stage) { painting.Print(Glow(stage.At("LeftPalm"), 330), stage.Deep()); },
     .before =
         [](Painting& painting, const CardStage& stage) {
             const Vector2 hands = stage.At("LeftPalm", {0, 0, 0.1F});
             PrintBeam(
                 painting, hands, 40, hands + Towards(DegreesOf(stage.At("LeftPalm", {0, 0, 0.4F}) - hands)) * 280,
                 190);
         }},
    {.card = "EnergyBall", // holds up an orb like a sun
     .stance = k_lantern,
     .pose = "PoundWind",
     .change =
         [](Pose& p) {
             p.hands[0] = {.place = {-0.3F, 1.8F, 0.16F}, .elbow = {1, -0.2F, 0.4F}, .roll = 0, .fist = 0.1F};
             p.hands[1] = {.place = {0.3F, 1.8F, 0.16F}, .elbow = {1, -0.2F, 0.4F}, .roll = 0, .fist = 0.1F};
             p.handSize = 1;
             p.look = {};
         },
     .from = {0, 0.9F, 2.5F},
     .at = {0, 1.62F, 0},
     .fieldOfView = 47,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             const Vector2 sun = stage.At("LeftPalm", {0.3F, 0.3F, 0});
             painting.Print(Rings(sun, 62, 0.5F), stage.Deep());
             painting.Print(Rings(sun, 62, 0.16F), Palette::bone);
         },
     .thrown = {{"Orb", "LeftPalm", {0.3F, 0.3F, 0}, {}, {1.5F, 1.5F, 1.5F}}}},
    {.card = "SpreadShot", // arrows in three directions
     .stance = k_lantern,
     .pose = "Draw",
     .change =
         [](Pose& p) {
             p.hipsTurn = {0, 20, 0};
             p.chestTurn = {0, 10, 0};
             p.hands[0].place = {-0.05F, 1.2F, 0.5F};
             p.hands[0].point = {1, 0, 0};
             p.hands[1].place = {0.1F, 1.25F, 0.1F};
             p.look = {-20, 0, 0};
         },
     .from = {0, 2.5F, 2.4F},
     .at = {0, 1.0F, 0.55F},
     .fieldOfView = 54,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             const Vector2 bow = stage.At("LeftPalm");
             for (const float aside : {-0.32F, 0.0F, 0.32F})
             {
                 const float towards = DegreesOf(stage.At("LeftPalm", {aside, 0, 0.5F}) - bow);
                 painting.Print(Cone(bow, towards, 26), stage.Deep());
                 painting.Print(Cone(bow, towards, 14), Palette::bone);
             }
         },
     .held = {{"Bow", "LeftPalm", {}, {0, 0, 180}}},
     .thrown =
         {FlyingArrow({0, 0, 0.55F}, {}), FlyingArrow({0.3F, 0, 0.47F}, {0, 32.6F, 0}),
          FlyingArrow({-0.3F, 0, 0.47F}, {0, -32.6F, 0})}},
    {.card = "VolleyShot", // a sky full of arrows
     .stance = k_lantern,
     .pose = "DrawHigh",
     .change = [](Pose& p) { p.hands[0].point = {0, 0.64F, -0.77F}; },
     .from = {-3.5F, 1.1F, 1.3F},
     .at = {0, 1.86F, 0.5F},
     .fieldOfView = 47,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             painting.Print(Art::Disc(stage.At("LeftPalm", {0, 0.6F, 0.5F}), 150), Palette::bone);
             painting.Print(Halftone(160, 200), stage.Deep());
         },
     .held = {{"Bow", "LeftPalm", {}, {0, 0, 130}}},
     .thrown =
         {FlyingArrow({0, 0.26F, 0.2F}, {-50, 0, 0}), FlyingArrow({0, 0.36F, 0.72F}, {-50, 0, 0}),
          FlyingArrow({0, 0.72F, -0.02F}, {-50, 0, 0}), FlyingArrow({0, 0.84F, 0.46F}, {-50, 0, 0}),
          FlyingArrow({0, 0.94F, 0.94F}, {-50, 0, 0})}},
    {.card = "DynamicEntry", // the sole close to the camera, the fighter far behind it
     .stance = k_thorn,
     .pose = "~FlyKick",
     .change =
         [](Pose& p) {
             p.hips = {0, 1.3F, -0.2F};
             p.feet[0] = {.place = {-0.2F, 1.02F, 0.7F}, .yaw = 0, .pitch = -36, .knee = {0.4F, 1, 0}};
             p.feet[1].place = {0.1F, 0.95F, -0.1F};
         },
     .from = {-0.5F, 0.9F, 1.22F},
     .at = {0.02F, 1.2F, 0.16F},
     .fieldOfView = 66,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             const Vector2 start = stage.At("Head") + (stage.At("Head") - stage.At("LeftFoot")) * 1.1F;
             painting.Print(Art::Rays(start, 90, 0.6F, 120, 4), stage.Deep());
             painting.Print(Art::Rays(start, 70, 0.5F, 190, 9), Palette::bone);
         }},
    {.card = "JumpSlash", // a leap in front of the moon
     .stance = k_thorn,
     .pose = "JumpWind",
     .change =
         [](Pose& p) {
             p.hands[0] = {.place = {-0.6F, 1.5F, 0.3F}, .elbow = {1, -0.5F, 0}, .roll = 60, .fist = 0.1F};
             p.hands[1].place = {0.46F, 2.0F, 0.0F};
             p.feet[0] = {.place = {-0.2F, 0.86F, 0.1F}, .pitch = 50, .knee = {0.7F, 0.2F, 1}};
             p.look = {4, 0, 0};
             p.hands[1].point = {-0.9F, 0.5F, 0};
         },
     .from = {-0.3F, 0.9F, 2.3F},
     .at = {0.02F, 1.62F, 0},
     .fieldOfView = 50,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             painting.Print(Halftone(200, 220), stage.Deep());
             painting.Print(Art::Disc(stage.At("Chest"), 176), stage.Deep());
             painting.Print(Art::Disc(stage.At("Chest"), 160), Palette::bone);
         },
     .held = {{"Sword", "RightPalm", {}, {0, 35, 90}, {1.6F, 2, 1.2F}}}},
    {.card = "LungePunch", // the whole body stretched out behind the fist
     .stance = k_thorn,
     .pose = "~Lunge",
     .change = [](Pose& p) { p.handSize = 2.2F; },
     .from = {-1.4F, 1.0F, 2.05F},
     .at = {0, 1.0F, 0.56F},
     .fieldOfView = 51,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             painting.Print(Streaks(40, 0.9F), stage.Deep());
             painting.Print(Streaks(66, 0.4F), Palette::bone);
         }},
    {.card = "Thrust", // the blade's point close to the camera, the rest behind it
     .stance = k_thorn,
     .pose = "Thrust",
     .change =
         [](Pose& p) {
             p.hands[1].place = {0, 1.2F, 0.95F};
             p.hands[1].point = {0.05F, -0.25F, 1};
             p.look = {-10, -8, 0};
         },
     .from = {-0.72F, 2.05F, 2.02F},
     .at = {0.02F, 0.94F, 0.86F},
     .fieldOfView = 55,
     .behind =
         [](Painting& painting, const CardStage& stage) {
             const Vector2 way = stage.At("RightPalm") - stage.Tip();
             painting.Print(Halftone(120, 150), stage.Deep());
             painting.Print(Cone(stage.Tip(), DegreesOf(way), 40), stage.Deep());
             painting.Print(Cone(stage.Tip(), DegreesOf(way), 22), Palette::bone);
         },
     .held = {{"Sword", "RightPalm", {}, {0, 35, 90}, {2, 3, 0.74F}}}},
};

} // namespace

std::span<const CardScene> CardScenes() { return k_scenes; }
