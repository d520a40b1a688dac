#include "fighters/PoseTable.h"

namespace Art
{
namespace
{

// Blades are held in the right hand, bows in the left one.
constexpr PoseEntry k_entries[] = {
    {"CutWind", "Guard", // the blade hangs down behind the back
     [](Pose& p) {
         p.hips = {0.08F, 0.74F, -0.16F};
         p.hipsTurn = {-4, 66, 0};
         p.chestTurn = {-8, 44, 6};
         p.hands[0] = {.place = {0.02F, 1.36F, 0.5F}, .elbow = {1, -0.5F, 0}, .roll = 70, .fist = 0.1F};
         p.hands[1] = {.place = {0.46F, 1.66F, -0.36F}, .elbow = {1, 0.3F, -0.1F}, .roll = 10, .bend = -20};
         p.face = Faces::grit;
         p.hands[1].point = {0.25F, 0.35F, -0.9F};
     }},
    {"Cut", "Cross", // the blade cuts down to the left
     [](Pose& p) {
         p.hips = {0, 0.68F, 0.26F};
         p.hipsTurn = {20, -30, 0};
         p.chestTurn = {14, -40, 0};
         p.hands[0] = {.place = {-0.5F, 1.2F, -0.06F}, .elbow = {1, 0.2F, -0.6F}, .roll = 30};
         p.hands[1] = {.place = {0.12F, 1.06F, 0.92F}, .elbow = {1, 0.3F, 0}, .roll = 60, .bend = 10};
         p.handSize = 1;
         p.hands[1].point = {-0.2F, 0.15F, 1};
     }},
    {"CutAfter", "Cut", // the blade has swung all the way round, and the body follows
     [](Pose& p) {
         p.hips = {-0.04F, 0.58F, 0.26F};
         p.hipsTurn = {28, -48, 0};
         p.chestTurn = {26, -50, -8};
         p.hands[0] = {.place = {-0.56F, 1.0F, -0.3F}, .elbow = {1, 0.4F, -0.6F}, .roll = 30};
         p.hands[1] = {.place = {-0.46F, 0.82F, 0.34F}, .elbow = {1, 0.3F, 0.4F}, .roll = 70, .bend = 20};
         p.hands[1].point = {-0.85F, -0.5F, 0.1F};
     }},
    {"BackhandWind", "CutAfter", // the blade lies over the left shoulder
     [](Pose& p) {
         p.hips = {-0.04F, 0.72F, -0.06F};
         p.hipsTurn = {6, -46, 0};
         p.chestTurn = {8, -46, 0};
         p.hands[1] = {.place = {-0.46F, 1.2F, 0.24F}, .elbow = {0.6F, 0, 1}};
         p.feet[0] = {.place = {-0.18F, 0.085F, 0.3F}, .yaw = 10};
         p.face = Faces::grit;
         p.hands[1].point = {-0.8F, 0.4F, -0.6F};
     }},
    {"Backhand", "Guard",
     [](Pose& p) {
         p.hips = {0.04F, 0.72F, 0.24F};
         p.hipsTurn = {6, 34, 0};
         p.chestTurn = {4, 26, 0};
         p.hands[0] = {.place = {-0.5F, 1.2F, -0.1F}, .elbow = {1, 0, -0.6F}, .roll = 30};
         p.hands[1] = {.place = {0.22F, 1.4F, 0.84F}, .elbow = {1, -0.4F, 0}, .roll = 90, .bend = -15};
         p.feet[0] = {.place = {-0.14F, 0.085F, 0.46F}, .yaw = 10};
         p.feet[1] = {.place = {0.22F, 0.14F, -0.42F}, .yaw = 40};
         p.face = Faces::shout;
         p.hands[1].point = {0.35F, 0.1F, 1};
     }},
    {"BackhandAfter", "Backhand", // both arms flung open
     [](Pose& p) {
         p.hips = {0.08F, 0.7F, 0.2F};
         p.hipsTurn = {-4, 62, 0};
         p.chestTurn = {-12, 46, 4};
         p.hands[0].place = {-0.4F, 1.1F, 0.4F};
         p.hands[1].place = {0.66F, 1.58F, 0.0F};
         p.hands[1].point = {0.8F, 0.4F, -0.6F};
     }},
    {"CleaveWind", "PoundWind", // on the ground, both hands over the head, the body arched
     [](Pose& p) {
         p.hips = {0.02F, 0.93F, 0.04F};
         p.hipsTurn = {-18, 20, 0};
         p.chestTurn = {-26, 0, 0};
         p.look = {0, 0, 0};
         p.hands[0].place = {0.04F, 1.8F, -0.32F};
         p.hands[1].place = {0.1F, 1.86F, -0.38F};
         p.hands[0].elbow = {1, 0.3F, 1};
         p.hands[1].elbow = {1, 0.3F, 1};
         p.feet[0] = {.place = {-0.16F, 0.14F, 0.24F}, .yaw = 0};
         p.feet[1] = {.place = {0.2F, 0.15F, -0.2F}, .yaw = 40};
         p.handSize = 1;
         p.hands[1].point = {0, -0.1F, -1};
     }},
    {"JumpWind", "CleaveWind", // in the air, both hands over the head, the body arched
     [](Pose& p) {
         p.hips = {0, 1.24F, 0};
         p.hipsTurn = {-16, 16, 0};
         p.hands[0].place.y += 0.32F;
         p.hands[1].place.y += 0.32F;
         p.feet[0] = {.place = {-0.14F, 0.72F, 0.16F}, .pitch = 40, .knee = {0.3F, 0, 1}};
         p.feet[1] = {.place = {0.16F, 0.62F, -0.3F}, .pitch = 70, .knee = {0.3F, 0, 1}};
     }},
    {"Cleave", "Lunge",
     [](Pose& p) {
         p.hips = {0, 0.62F, 0.24F};
         p.hipsTurn = {24, 0, 0};
         p.chestTurn = {22, 0, 0};
         p.look = {6, 0, 0};
         p.hands[0] = {.place = {-0.02F, 0.88F, 0.84F}, .elbow = {1, -0.2F, 0}, .roll = 10};
         p.hands[1] = {.place = {0.04F, 0.92F, 0.92F}, .elbow = {1, -0.2F, 0}, .roll = 10};
         p.handSize = 1;
         p.hands[1].point = {0, 0.15F, 1};
     }},
    {"CleaveAfter", "Cleave", // the blade is in the floor
     [](Pose& p) {
         p.hips = {0, 0.5F, 0.18F};
         p.hipsTurn = {36, 0, 0};
         p.chestTurn = {32, 0, 0};
         p.look = {20, 0, 0};
         p.hands[0].place = {-0.02F, 0.46F, 0.72F};
         p.hands[1].place = {0.04F, 0.5F, 0.8F};
         p.hands[1].point = {0, -0.36F, 1};
     }},
    {"RiseWind", "UppercutWind",
     [](Pose& p) {
         p.hands[1] = {.place = {0.42F, 0.72F, -0.2F}, .elbow = {1, 0.3F, -0.8F}, .roll = 20, .bend = -10};
         p.hands[1].point = {0.2F, -0.5F, -0.8F};
     }},
    {"Rise", "Cross",
     [](Pose& p) {
         p.hips = {0, 0.93F, 0.18F};
         p.hipsTurn = {-6, -34, 0};
         p.chestTurn = {-16, -26, 4};
         p.look = {-18, 0, 0};
         p.hands[0] = {.place = {-0.35F, 1.1F, 0.05F}, .elbow = {1, -0.4F, -0.6F}};
         p.hands[1] = {.place = {0.16F, 1.95F, 0.32F}, .elbow = {1, -0.2F, 0.6F}, .roll = 20, .bend = -20};
         p.hands[1].point = {0, 1, 0.4F};
         p.feet[0] = {.place = {-0.14F, 0.13F, 0.3F}, .yaw = 0};
         p.feet[1] = {.place = {0.14F, 0.165F, -0.12F}, .yaw = 0, .knee = {0, 0, 1}};
     }},
    {"FencerJabWind", "JabWind", // the blade stays back, out of the fist's way
     [](Pose& p) {
         p.hands[1] = {.place = {0.4F, 1.34F, 0.0F}, .elbow = {1, 0, -0.8F}};
         p.hands[1].point = {0.3F, 0.8F, -0.5F};
     }},
    {"FencerJab", "Jab",
     [](Pose& p) {
         p.hands[1] = {.place = {0.2F, 1.5F, -0.42F}, .elbow = {1, 0.4F, -0.4F}};
         p.hands[1].point = {0.1F, 0.6F, -0.8F};
     }},
    {"ThrustWind", "LungeWind",
     [](Pose& p) {
         p.hands[1] = {.place = {0.3F, 1.14F, -0.3F}, .elbow = {0.9F, 0.2F, -1}, .roll = 30};
         p.hands[1].point = {0, 0, 1};
     }},
    {"Thrust", "Lunge",
     [](Pose& p) {
         p.handSize = 1;
         p.hands[1].point = {0, 0, 1};
     }},
    {"Draw", "Guard", // a bow in the left hand
     [](Pose& p) {
         p.hips = {0.03F, 0.78F, -0.08F};
         p.hipsTurn = {0, 64, 0};
         p.chestTurn = {0, 20, -3};
         p.hands[0] = {.place = {-0.1F, 1.46F, 0.58F}, .elbow = {0.5F, -1, 0}, .roll = 0};
         p.hands[0].point = {0, 1, 0};
         p.hands[0].held = {0, 0, 1};
         p.hands[1] = {.place = {0.22F, 1.42F, -0.12F}, .elbow = {1, 0.2F, -1}, .roll = 30, .fist = 0.75F};
         p.feet[0].place = {-0.12F, 0.085F, 0.3F};
         p.feet[1] = {.place = {0.16F, 0.085F, -0.32F}, .yaw = 70, .knee = {1, 0, 0.6F}};
         p.face = {.mouth = 0.01F, .smile = 0.7F, .eyes = 0.6F, .anger = 1.4F};
     }},
    {"Aim", "Draw", // for supers: the camera is close, so the hand stays below the face
     [](Pose& p) { p.hands[1].place = {0.3F, 1.24F, -0.14F}; }},
    {"Loose", "Draw",
     [](Pose& p) {
         p.hips.z = -0.03F;
         p.hands[0].place = {-0.1F, 1.47F, 0.62F};
         p.hands[1] = {.place = {0.5F, 1.42F, -0.4F}, .elbow = {1, -0.2F, -0.4F}, .roll = 40, .fist = 0.1F};
         p.face = Faces::shout;
     }},
    {"LooseAfter", "Loose", // after the arrow has left the string
     [](Pose& p) {
         p.hips = {0.04F, 0.74F, -0.14F};
         p.hipsTurn.y += 10;
         p.chestTurn = {-10, 34, 8};
         p.hands[0].place = {-0.14F, 1.32F, 0.6F};
         p.hands[1].place = {0.6F, 1.36F, -0.62F};
     }},
    {"DrawFlat", "Draw", // for several arrows at once, from a wide stance
     [](Pose& p) {
         p.hips = {0.02F, 0.64F, -0.06F};
         p.chestTurn = {6, 20, -3};
         p.hands[0].place = {-0.12F, 1.16F, 0.6F};
         p.hands[0].point = {1, 0.12F, 0};
         p.hands[1].place = {0.24F, 1.14F, -0.1F};
         p.feet[0].place = {-0.14F, 0.085F, 0.48F};
         p.feet[1] = {.place = {0.2F, 0.085F, -0.5F}, .yaw = 70, .knee = {1, 0, 0.6F}};
     }},
    {"LooseFlat", "DrawFlat",
     [](Pose& p) {
         p.hips.z = 0;
         p.hands[0].place.z = 0.64F;
         p.hands[1] = {.place = {0.52F, 1.3F, -0.42F}, .elbow = {1, -0.2F, -0.4F}, .roll = 40, .fist = 0.1F};
         p.face = Faces::shout;
     }},
    {"DrawBack", "Draw", // leans away, the leg stretched towards the opponent
     [](Pose& p) {
         p.hips = {0.02F, 0.62F, -0.3F};
         p.hipsTurn = {-8, 64, -8};
         p.chestTurn = {-6, 20, -12};
         p.hands[0].place = {-0.1F, 1.36F, 0.36F};
         p.hands[0].point = {0, 1, -0.2F};
         p.hands[1].place = {0.2F, 1.26F, -0.36F};
         p.feet[0].place = {-0.14F, 0.085F, 0.5F};
         p.feet[1] = {.place = {0.2F, 0.085F, -0.44F}, .yaw = 70, .knee = {1, 0, 0.6F}};
     }},
    {"LooseBack", "DrawBack",
     [](Pose& p) {
         p.hands[0].place = {-0.1F, 1.38F, 0.4F};
         p.hands[1] = {.place = {0.46F, 1.22F, -0.7F}, .elbow = {1, -0.2F, -0.4F}, .roll = 40, .fist = 0.1F};
         p.face = Faces::shout;
     }},
    {"DrawHigh", "Draw",
     [](Pose& p) {
         p.hipsTurn = {-8, 64, -12};
         p.chestTurn = {-6, 20, -16};
         p.look = {-26, 0, 0};
         p.hands[0].place = {-0.1F, 1.78F, 0.4F};
         p.hands[1].place = {0.14F, 1.46F, -0.2F};
         p.hands[0].point = {0, 0.88F, -0.48F};
     }},
    {"AimHigh", "DrawHigh",
     [](Pose& p) {
         p.look = {-14, 0, 0};
         p.hands[1].place = {0.34F, 1.2F, -0.2F};
     }},
    {"LooseHigh", "DrawHigh",
     [](Pose& p) {
         p.hands[0].place = {-0.1F, 1.82F, 0.42F};
         p.hands[1] = {.place = {0.4F, 1.3F, -0.5F}, .elbow = {1, 0, -0.4F}, .roll = 40, .fist = 0.1F};
         p.face = Faces::shout;
     }},
    {"Gather", "Guard", // gathers energy between the hands, at the right hip, and looks ahead
     [](Pose& p) {
         p.hips = {0.05F, 0.74F, -0.08F};
         p.hipsTurn = {4, 58, 0};
         p.chestTurn = {8, 30, 0};
         p.look = {2, 0, 0};
         p.hands[0] = {.place = {0.3F, 0.88F, 0.16F}, .elbow = {0.6F, -0.6F, 1}, .roll = 0, .bend = -20, .fist = 0.25F};
         p.hands[1] = {.place = {0.44F, 0.82F, -0.14F}, .elbow = {1, 0, -1}, .roll = -20, .bend = -30, .fist = 0.25F};
         p.feet[0].place = {-0.18F, 0.085F, 0.3F};
         p.feet[1].place = {0.24F, 0.09F, -0.34F};
         p.face = Faces::grit;
     }},
    {"Release", "Guard",
     [](Pose& p) {
         p.hips = {0, 0.7F, 0.12F};
         p.hipsTurn = {12, 4, 0};
         p.chestTurn = {8, 0, 0};
         p.hands[0] = {.place = {-0.07F, 1.27F, 0.74F}, .elbow = {1, -0.4F, 0}, .roll = 60, .bend = -75, .fist = 0.1F};
         p.hands[1] = {.place = {0.07F, 1.27F, 0.74F}, .elbow = {1, -0.4F, 0}, .roll = 60, .bend = -75, .fist = 0.1F};
         p.feet[0].place = {-0.18F, 0.085F, 0.4F};
         p.feet[1] = {.place = {0.2F, 0.13F, -0.4F}, .yaw = 20};
         p.face = Faces::shout;
     }},
};

} // namespace

std::span<const PoseEntry> WeaponPoses() { return k_entries; }

} // namespace Art
