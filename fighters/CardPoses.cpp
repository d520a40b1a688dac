#include "fighters/PoseTable.h"

namespace Art
{
namespace
{

// Poses that only cards' moves need.
constexpr PoseEntry k_entries[] = {
    {"HopBack", "Guard",
     [](Pose& p) {
         p.hips = {0, 0.88F, 0};
         p.hipsTurn = {16, 32, 0};
         p.chestTurn = {16, 6, 0};
         p.feet[0] = {.place = {-0.16F, 0.34F, 0.24F}, .pitch = 4};
         p.feet[1] = {.place = {0.18F, 0.31F, -0.22F}, .yaw = 30, .pitch = 12};
         p.face = Faces::grit;
     }},
    {"AxeLoad", "Guard", // the leg that is about to kick is stretched far back
     [](Pose& p) {
         p.hips = {-0.05F, 0.7F, 0.02F};
         p.hipsTurn = {18, 30, 0};
         p.chestTurn = {20, 10, 0};
         p.hands[0] = {.place = {-0.36F, 1.0F, 0.46F}, .elbow = {1, -0.6F, -0.2F}, .roll = 40};
         p.hands[1] = {.place = {0.44F, 0.9F, 0.0F}, .elbow = {1, -0.2F, -0.6F}, .roll = 40};
         p.feet[0] = {.place = {-0.14F, 0.085F, 0.2F}, .yaw = 10};
         p.feet[1] = {.place = {0.2F, 0.16F, -0.5F}, .yaw = 30, .knee = {0.4F, -0.1F, 1}};
         p.face = Faces::grit;
     }},
    {"AxeFall", "KickWind", // the heel comes down on a shoulder
     [](Pose& p) {
         p.hips = {-0.04F, 0.84F, 0.2F};
         p.hipsTurn = {-10, -16, 0};
         p.chestTurn = {26, 4, 0};
         p.look = {10, 0, 0};
         p.hands[0].place = {-0.4F, 1.36F, 0.04F};
         p.hands[1].place = {0.46F, 1.3F, -0.06F};
         p.feet[0] = {.place = {-0.12F, 0.1F, -0.06F}, .yaw = 20};
         p.feet[1] = {.place = {0.04F, 1.2F, 0.9F}, .pitch = -10, .knee = {0.1F, 1, 0.3F}};
         p.face = Faces::shout;
     }},
    {"AxeStomp", "Guard", // the heel goes on into the floor
     [](Pose& p) {
         p.hips = {0.02F, 0.58F, 0.14F};
         p.hipsTurn = {18, -30, 0};
         p.chestTurn = {20, -10, 0};
         p.look = {14, 0, 0};
         p.hands[0] = {.place = {-0.5F, 1.06F, 0.0F}, .elbow = {1, 0.3F, -0.6F}, .roll = 30};
         p.hands[1] = {.place = {0.5F, 0.96F, -0.14F}, .elbow = {1, 0.3F, -0.6F}, .roll = 30};
         p.feet[0] = {.place = {-0.14F, 0.16F, -0.32F}, .yaw = 10, .knee = {0.1F, -0.1F, 1}};
         p.feet[1] = {.place = {0.08F, 0.085F, 0.68F}, .yaw = 0};
         p.face = Faces::shout;
     }},
    {"HighSnap", "SnapKick",
     [](Pose& p) {
         p.hips = {-0.05F, 0.87F, 0.12F};
         p.hipsTurn = {-30, -24, 8};
         p.feet[1].place = {0.02F, 1.36F, 0.86F};
     }},
    {"SpinOut", "Guard", // the leg has swung past, and lands across the other one
     [](Pose& p) {
         p.hips = {-0.04F, 0.68F, 0.12F};
         p.hipsTurn = {14, -84, 4};
         p.chestTurn = {16, 14, 0};
         p.hands[0] = {.place = {-0.46F, 1.16F, -0.04F}, .elbow = {1, 0, -0.6F}, .roll = 30};
         p.hands[1] = {.place = {-0.1F, 1.18F, 0.52F}, .elbow = {1, -0.3F, 0}, .roll = 40};
         p.feet[0] = {.place = {-0.06F, 0.1F, -0.12F}, .yaw = 60, .knee = {0.8F, 0, 0.6F}};
         p.feet[1] = {.place = {-0.08F, 0.085F, 0.44F}, .yaw = -40, .knee = {-0.6F, 0, 1}};
         p.face = Faces::grit;
     }},
    {"FlyTuck", "FlyKick", // off the ground, both knees drawn up
     [](Pose& p) {
         p.hips = {0, 1.04F, 0};
         p.hipsTurn = {-10, -10, 0};
         p.chestTurn = {22, 14, 0};
         p.hands[0] = {.place = {-0.3F, 1.5F, 0.26F}, .elbow = {1, -0.4F, -0.3F}, .roll = 30};
         p.hands[1] = {.place = {0.36F, 1.24F, 0.0F}, .elbow = {1, -0.2F, -0.6F}, .roll = 30};
         p.feet[0] = {.place = {-0.1F, 0.5F, -0.26F}, .pitch = 60, .knee = {0.2F, 0, 1}};
         p.feet[1] = {.place = {0.08F, 0.76F, 0.22F}, .pitch = 40, .knee = {0.2F, 0.8F, 1}};
     }},
    {"LungeLeap", "LungeWind", // low over the ground, the fist still behind
     [](Pose& p) {
         p.hips = {0.02F, 0.76F, 0};
         p.hipsTurn = {24, 40, 0};
         p.chestTurn = {14, 36, 0};
         p.hands[0].place = {-0.1F, 1.12F, 0.66F};
         p.hands[1].place = {0.38F, 1.04F, -0.3F};
         p.feet[0] = {.place = {-0.12F, 0.32F, 0.46F}, .pitch = -10, .knee = {0.2F, 0.5F, 1}};
         p.feet[1] = {.place = {0.14F, 0.24F, -0.66F}, .pitch = 60, .knee = {0.2F, -0.2F, 1}};
     }},
    {"LungeAfter", "Lunge", // the shoulder is stretched as far forwards as it goes
     [](Pose& p) {
         p.hips = {0, 0.56F, 0.28F};
         p.hipsTurn = {26, -42, 0};
         p.chestTurn = {18, -48, 0};
         p.hands[1].place = {-0.12F, 1.16F, 1.12F};
     }},
    {"SmashLoad", "SmashWind", // deep over the rear leg, the fist as far back as it goes
     [](Pose& p) {
         p.hips = {0.11F, 0.73F, -0.2F};
         p.chestTurn = {-12, 50, 12};
         p.hands[1].place = {0.44F, 1.5F, -0.66F};
     }},
    {"SmashLeap", "SmashWind", // in the air, the body trails below the raised fist
     [](Pose& p) {
         p.hips = {0.05F, 1.04F, 0};
         p.hipsTurn = {-14, 56, 0};
         p.chestTurn = {-12, 44, 6};
         p.hands[0].place = {-0.1F, 1.6F, 0.52F};
         p.hands[1].place = {0.44F, 1.9F, -0.36F};
         p.feet[0] = {.place = {-0.1F, 0.62F, 0.3F}, .pitch = 20, .knee = {0.2F, 0.5F, 1}};
         p.feet[1] = {.place = {0.2F, 0.44F, -0.4F}, .pitch = 70, .knee = {0.4F, -0.1F, 1}};
         p.face = Faces::shout;
         p.handSize = 1.35F;
     }},
    {"SmashAfter", "Smash", // the fist has swung down and across
     [](Pose& p) {
         p.hips = {0.02F, 0.54F, 0.32F};
         p.hipsTurn = {36, -50, 0};
         p.chestTurn = {30, -48, -8};
         p.look = {14, 0, 0};
         p.hands[1].place = {-0.34F, 0.5F, 0.98F};
         p.handSize = 1.35F;
     }},
    {"PoundLoad", "Guard", // crouches deeply, both fists beside the knees
     [](Pose& p) {
         p.hips = {0, 0.5F, -0.1F};
         p.hipsTurn = {36, 10, 0};
         p.chestTurn = {26, 0, 0};
         p.look = {0, 0, 0};
         p.hands[0] = {.place = {-0.42F, 0.66F, -0.12F}, .elbow = {1, 0.4F, -0.8F}, .roll = 20};
         p.hands[1] = {.place = {0.44F, 0.66F, -0.16F}, .elbow = {1, 0.4F, -0.8F}, .roll = 20};
         p.feet[0] = {.place = {-0.24F, 0.085F, 0.14F}, .yaw = 20, .knee = {0.6F, 0, 1}};
         p.feet[1] = {.place = {0.26F, 0.085F, -0.14F}, .yaw = 34, .knee = {0.8F, 0, 1}};
         p.face = Faces::grit;
     }},
    {"PoundApex", "PoundWind", // at the top of the jump, the heels drawn up behind
     [](Pose& p) {
         p.hips = {0, 1.42F, -0.02F};
         p.hipsTurn = {-10, 0, 0};
         p.hands[0].place = {-0.12F, 2.4F, -0.1F};
         p.hands[1].place = {0.12F, 2.4F, -0.1F};
         p.feet[0] = {.place = {-0.16F, 0.9F, -0.2F}, .pitch = 70, .knee = {0.4F, 0, 1}};
         p.feet[1] = {.place = {0.18F, 0.84F, -0.28F}, .pitch = 76, .knee = {0.4F, 0, 1}};
     }},
    {"PoundAfter", "Pound", // the fists bounce off the floor
     [](Pose& p) {
         p.hips = {0, 0.52F, -0.06F};
         p.hipsTurn = {30, 0, 0};
         p.chestTurn = {34, 0, 0};
         p.look = {-4, 0, 0};
         p.hands[0].place = {-0.16F, 0.22F, 0.5F};
         p.hands[1].place = {0.16F, 0.22F, 0.5F};
         p.handSize = 1.2F;
     }},
    {"FlurryJab", "Guard", // short and straight: the feet stay where they are
     [](Pose& p) {
         p.hips = {0, 0.76F, 0.16F};
         p.hipsTurn = {12, 26, 0};
         p.chestTurn = {6, 38, 4};
         p.look = {4, 0, 4};
         p.hands[0] = {.place = {0.0F, 1.4F, 1.04F}, .elbow = {0.8F, -1, 0}, .roll = 90};
         p.hands[1] = {.place = {0.34F, 1.14F, -0.06F}, .elbow = {0.6F, -0.6F, -1}, .roll = 20};
         p.handSize = 1.25F;
         p.feet[0] = {.place = {-0.16F, 0.085F, 0.5F}, .yaw = 6};
         p.feet[1] = {.place = {0.16F, 0.16F, -0.46F}, .yaw = 16, .knee = {0.2F, -0.1F, 1}};
         p.face = Faces::shout;
     }},
    {"FlurryCross", "FlurryJab",
     [](Pose& p) {
         p.hips = {0.01F, 0.74F, 0.2F};
         p.hipsTurn = {14, -22, 0};
         p.chestTurn = {8, -40, -4};
         p.look = {4, 0, -4};
         p.hands[0] = {.place = {-0.36F, 1.14F, 0.02F}, .elbow = {0.6F, -0.6F, -1}, .roll = 20};
         p.hands[1] = {.place = {0.0F, 1.36F, 1.08F}, .elbow = {0.8F, -1, 0}, .roll = 90};
     }},
    {"FlurryLeft", "FlurryJab", // between jab and cross: the left arm comes back at the height of the ribs
     [](Pose& p) {
         p.hips = {0.02F, 0.74F, 0.1F};
         p.hipsTurn = {10, 14, 0};
         p.chestTurn = {8, 26, 0};
         p.hands[0] = {.place = {-0.24F, 1.12F, 0.56F}, .elbow = {0.6F, -1, -0.3F}, .roll = 40};
         p.hands[1] = {.place = {0.34F, 1.06F, 0.08F}, .elbow = {0.6F, -0.8F, -1}, .roll = 20};
         p.handSize = 1;
         p.face = Faces::grit;
     }},
    {"FlurryRight", "FlurryLeft",
     [](Pose& p) {
         p.hipsTurn = {10, 0, 0};
         p.chestTurn = {8, -22, 0};
         p.hands[0] = {.place = {-0.34F, 1.06F, 0.12F}, .elbow = {0.6F, -0.8F, -1}, .roll = 20};
         p.hands[1] = {.place = {0.24F, 1.12F, 0.56F}, .elbow = {0.6F, -1, -0.3F}, .roll = 40};
     }},
    {"BashLeap", "BashWind", // in the air, the shield held in front
     [](Pose& p) {
         p.hips = {0.02F, 0.8F, 0.04F};
         p.hipsTurn = {34, 34, 0};
         p.chestTurn = {16, 16, 0};
         p.hands[0].place = {-0.1F, 1.34F, 0.46F};
         p.feet[0] = {.place = {-0.12F, 0.36F, 0.42F}, .pitch = -6, .knee = {0.2F, 0.5F, 1}};
         p.feet[1] = {.place = {0.16F, 0.36F, -0.56F}, .pitch = 60, .knee = {0.3F, -0.2F, 1}};
     }},
    {"BashAfter", "Bash", // leans on the shield, the head down
     [](Pose& p) {
         p.hips = {0, 0.64F, 0.22F};
         p.hipsTurn = {22, 50, 0};
         p.chestTurn = {20, 20, -8};
         p.hands[0].place = {-0.04F, 1.24F, 0.5F};
         p.hands[1].place = {0.36F, 0.96F, -0.2F};
     }},
    {"PierceWind", "ThrustWind",
     [](Pose& p) {
         p.hands[0].place = {-0.16F, 1.28F, 0.5F};
         p.hands[1] = {.place = {0.5F, 1.1F, -0.3F}, .elbow = {1, -0.5F, -0.7F}, .roll = 30};
         p.hands[1].point = {-0.06F, 0, 1};
     }},
    {"PierceMid", "PierceWind", // the hand and the blade's point go straight ahead
     [](Pose& p) {
         p.hips = {0.03F, 0.62F, 0.02F};
         p.hipsTurn = {20, 14, 0};
         p.chestTurn = {14, 0, 0};
         p.hands[0].place = {-0.3F, 1.2F, 0.3F};
         p.hands[1].place = {0.36F, 1.02F, 0.44F};
         p.hands[1].elbow = {1, -0.7F, -0.4F};
         p.hands[1].point = {-0.04F, 0, 1};
     }},
    {"Pierce", "Lunge",
     [](Pose& p) {
         p.hands[1].place = {0.04F, 1.04F, 1.08F};
         p.hands[1].point = {0, 0.02F, 1};
         p.handSize = 1;
     }},
    {"PierceOut", "Pierce", // the blade is drawn back at once
     [](Pose& p) {
         p.hips = {0.02F, 0.62F, 0.12F};
         p.hipsTurn = {16, 10, 0};
         p.chestTurn = {14, 10, 0};
         p.hands[0].place = {-0.36F, 1.16F, 0.2F};
         p.hands[1] = {.place = {0.34F, 1.0F, 0.44F}, .elbow = {1, -0.2F, -0.8F}, .roll = 30};
         p.hands[1].point = {0.1F, 0.15F, 1};
     }},
    {"LeapLoad", "LungeWind", // both hands on the grip, the blade upright in front of the face
     [](Pose& p) {
         p.hips = {0.04F, 0.56F, -0.14F};
         p.hipsTurn = {14, 36, 0};
         p.chestTurn = {12, 0, 0};
         p.hands[0] = {.place = {0.08F, 0.92F, 0.42F}, .elbow = {1, -0.6F, 0}, .roll = 30};
         p.hands[1] = {.place = {0.16F, 1.0F, 0.44F}, .elbow = {1, -0.6F, -0.2F}, .roll = 20};
         p.hands[1].point = {0.25F, 0.9F, 0.3F};
     }},
    {"CleaveOut", "CleaveAfter", // the blade comes out of the victim, to the left
     [](Pose& p) {
         p.hips = {-0.02F, 0.54F, 0.18F};
         p.hipsTurn = {26, -20, 0};
         p.chestTurn = {22, -24, 0};
         p.hands[0].place = {-0.26F, 0.6F, 0.74F};
         p.hands[1].place = {-0.16F, 0.64F, 0.82F};
         p.hands[1].point = {-0.8F, -0.25F, 0.5F};
     }},
    {"RiseAfter", "Rise", // stretched upwards, the blade over the shoulder
     [](Pose& p) {
         p.hips = {0, 0.95F, 0.16F};
         p.hipsTurn = {-12, -50, 0};
         p.chestTurn = {-22, -34, 8};
         p.look = {-14, 0, 0};
         p.hands[1].place = {-0.06F, 2.0F, 0.2F};
         p.hands[1].point = {-0.3F, 0.9F, -0.5F};
         p.hands[1].elbow = {1, -0.4F, 0};
     }},
    {"GatherPush", "Gather", // the hands push past the ribs, below the face
     [](Pose& p) {
         p.hips = {0.03F, 0.66F, 0.02F};
         p.hipsTurn = {14, 24, 0};
         p.chestTurn = {14, 10, 0};
         p.hands[0] = {.place = {0.0F, 0.98F, 0.44F}, .elbow = {1, -0.4F, 0}, .roll = 40, .bend = -50, .fist = 0.15F};
         p.hands[1] = {
             .place = {0.2F, 0.94F, 0.38F}, .elbow = {1, -0.2F, -0.4F}, .roll = 30, .bend = -50, .fist = 0.15F};
     }},
    {"Recoil", "Release", // thrown back by the shot, the arms wide
     [](Pose& p) {
         p.hips = {0.02F, 0.72F, -0.14F};
         p.hipsTurn = {-12, 14, 0};
         p.chestTurn = {-14, 0, 0};
         p.look = {6, 0, 0};
         p.hands[0] = {
             .place = {-0.44F, 1.36F, 0.46F}, .elbow = {1, -0.6F, -0.2F}, .roll = 60, .bend = -60, .fist = 0.1F};
         p.hands[1] = {
             .place = {0.46F, 1.34F, 0.4F}, .elbow = {1, -0.6F, -0.2F}, .roll = 60, .bend = -60, .fist = 0.1F};
         p.feet[0] = {.place = {-0.18F, 0.11F, 0.36F}, .yaw = 4, .pitch = -14};
         p.feet[1] = {.place = {0.22F, 0.1F, -0.46F}, .yaw = 40};
     }},
};

} // namespace

std::span<const PoseEntry> CardPoses() { return k_entries; }

} // namespace Art
