#include "fighters/PoseTable.h"

namespace Art
{
namespace
{

// Poses for the menu and for victories.
constexpr PoseEntry k_entries[] = {
    {"Stand", "",
     [](Pose& p) {
         p.hips = {0.02F, 0.925F, 0};
         p.hipsTurn = {0, 8, -2};
         p.chestTurn = {-4, -4, 3};
         p.look = {0, 0, 0};
         p.hands[0] = {.place = {-0.34F, 0.96F, 0.02F}, .elbow = {1, -0.2F, -1}, .roll = 10, .fist = 0.7F};
         p.hands[1] = {.place = {0.35F, 0.96F, 0.04F}, .elbow = {1, -0.2F, -1}, .roll = 10, .fist = 0.7F};
         p.feet[0] = {.place = {-0.17F, 0.085F, 0.04F}, .yaw = 16};
         p.feet[1] = {.place = {0.16F, 0.085F, -0.04F}, .yaw = 22};
         p.face = {.mouth = 0.01F, .smile = 0.9F, .joy = 0.45F, .eyes = 0.9F, .anger = 0.8F};
     }},
    {"StandProud", "Stand", // one fist on the hip, the weight on one leg
     [](Pose& p) {
         p.hips = {0.06F, 0.915F, 0};
         p.hipsTurn = {2, -16, 5};
         p.chestTurn = {-8, 26, -9};
         p.look = {-2, 4, 5};
         p.hands[0] = {.place = {-0.2F, 1.02F, 0.05F}, .elbow = {1, 0.1F, -0.5F}, .roll = 60, .bend = 20};
         p.hands[1] = {.place = {0.4F, 0.98F, 0.14F}, .elbow = {1, -0.3F, -1}, .roll = 20, .bend = 10};
         p.feet[0] = {.place = {-0.24F, 0.085F, 0.16F}, .yaw = 30, .knee = {0.5F, 0, 1}};
         p.feet[1] = {.place = {0.14F, 0.085F, -0.04F}, .yaw = 16};
         p.face = {.mouth = 0.01F, .smile = 0.9F, .joy = 0.45F, .eyes = 0.9F, .anger = 1.2F};
     }},
    {"StandProudDeep", "StandProud",
     [](Pose& p) {
         p.hips.y -= 0.012F;
         p.chestTurn = {-4, 26, -8};
         p.hands[1].place.y -= 0.012F;
     }},
    {"Beaten", "Stand", // breathes out, the head and the shoulders hang
     [](Pose& p) {
         p.hips = {0.05F, 0.875F, -0.04F};
         p.hipsTurn = {10, 16, 5};
         p.chestTurn = {26, -6, -8};
         p.look = {30, 8, 12};
         p.hands[0] = {.place = {-0.34F, 0.86F, 0.15F}, .elbow = {1, -0.2F, -1}, .roll = 20, .fist = 0.35F};
         p.hands[1] = {.place = {0.38F, 0.83F, 0.17F}, .elbow = {1, -0.2F, -1}, .roll = 20, .fist = 0.35F};
         p.feet[0] = {.place = {-0.22F, 0.085F, 0.1F}, .yaw = 24, .knee = {0.4F, 0, 1}};
         p.face = {.mouth = 0.5F, .smile = 0.7F, .joy = -1, .eyes = 0.35F, .anger = -2};
     }},
    {"BeatenBreath", "Beaten", // breathes in
     [](Pose& p) {
         p.hips.y += 0.015F;
         p.chestTurn = {10, -6, -4};
         p.look = {18, 6, 9};
         p.hands[0].place = {-0.37F, 0.9F, 0.1F};
         p.hands[1].place = {0.41F, 0.87F, 0.12F};
         p.face.mouth = 1.1F;
     }},
    {"BeatenAside", "Beaten", // the head turned aside, the eyes closed
     [](Pose& p) {
         p.chestTurn = {22, 2, -4};
         p.look = {30, -16, -4};
         p.face.eyes = 0.001F;
     }},
    {"Salute", "Stand", // fist in palm
     [](Pose& p) {
         p.hips.y = 0.91F;
         p.chestTurn = {14, -4, 0};
         p.look = {12, 0, 0};
         p.hands[0] = {.place = {-0.1F, 1.3F, 0.34F}, .elbow = {1, -0.2F, 0}, .roll = 10, .fist = 0};
         p.hands[1] = {.place = {0.1F, 1.29F, 0.33F}, .elbow = {1, -0.2F, 0}, .roll = 60, .fist = 1};
         p.face = Faces::calm;
     }},
    {"Wave", "StandProud",
     [](Pose& p) {
         p.chestTurn = {-8, 20, -12};
         p.look = {-4, 0, 10};
         p.hands[1] = {.place = {0.44F, 1.7F, 0.22F}, .elbow = {0.7F, -1, 0}, .roll = 90, .fist = 0};
         p.face = Faces::happy;
     }},
    {"WaveOut", "Wave",
     [](Pose& p) {
         p.look = {-4, 0, 4};
         p.hands[1].place = {0.62F, 1.62F, 0.2F};
     }},
    {"Leap", "Stand", // jumps for joy
     [](Pose& p) {
         p.hips = {0, 1.42F, 0};
         p.hipsTurn = {-10, -24, 0};
         p.chestTurn = {-20, -10, -10};
         p.look = {-20, 0, 0};
         p.hands[0] = {.place = {-0.3F, 1.5F, 0.1F}, .elbow = {1, -0.3F, -0.6F}, .roll = 40};
         p.hands[1] = {.place = {0.26F, 2.6F, 0.1F}, .elbow = {1, 0, 0.2F}, .roll = 0};
         p.feet[0] = {.place = {-0.16F, 0.94F, 0.06F}, .pitch = 50, .knee = {0.2F, 0.4F, 1}};
         p.feet[1] = {.place = {0.14F, 0.62F, -0.36F}, .pitch = 80, .knee = {0.2F, 0, 1}};
         p.face = Faces::laugh;
         p.handSize = 1.2F;
     }},
    {"Cheer", "Stand",
     [](Pose& p) {
         p.hips = {0.02F, 0.95F, 0.02F};
         p.hipsTurn = {-6, -14, 0};
         p.chestTurn = {-12, -8, -8};
         p.look = {-14, 0, 0};
         p.hands[0] = {.place = {-0.24F, 1.02F, 0.08F}, .elbow = {1, 0.1F, -0.4F}, .roll = 60, .bend = 20};
         p.hands[1] = {.place = {0.26F, 2.02F, 0.1F}, .elbow = {1, 0, 0.2F}, .roll = 0};
         p.feet[0].place = {-0.2F, 0.085F, 0.06F};
         p.feet[1] = {.place = {0.18F, 0.12F, -0.08F}, .yaw = 30};
         p.face = Faces::laugh;
         p.handSize = 1.15F;
     }},
    {"Roar", "Stand", // wide, the claws open, the head back
     [](Pose& p) {
         p.hips = {0, 0.72F, 0.04F};
         p.hipsTurn = {-6, 0, 0};
         p.chestTurn = {-20, 0, 0};
         p.look = {-26, 0, 0};
         p.hands[0] = {
             .place = {-0.62F, 1.3F, 0.18F}, .elbow = {0.6F, -1, -0.2F}, .roll = 90, .bend = -50, .fist = 0.35F};
         p.hands[1] = {
             .place = {0.62F, 1.3F, 0.18F}, .elbow = {0.6F, -1, -0.2F}, .roll = 90, .bend = -50, .fist = 0.35F};
         p.feet[0] = {.place = {-0.34F, 0.085F, 0.1F}, .yaw = 36, .knee = {0.8F, 0, 1}};
         p.feet[1] = {.place = {0.34F, 0.085F, -0.06F}, .yaw = 40, .knee = {0.8F, 0, 1}};
         p.face = Faces::shout;
     }},
    {"Planted", "Stand", // the blade stands in the floor, both hands on its grip
     [](Pose& p) {
         p.hips = {0, 0.8F, -0.02F};
         p.hipsTurn = {14, 0, 0};
         p.chestTurn = {16, 0, 0};
         p.look = {4, 0, 0};
         p.hands[0] = {.place = {-0.04F, 1.18F, 0.46F}, .elbow = {1, -0.2F, 0}, .roll = 40};
         p.hands[1] = {.place = {0.04F, 1.26F, 0.46F}, .elbow = {1, -0.2F, 0}, .roll = 40};
         p.hands[1].point = {0, -1, 0.06F};
         p.feet[0] = {.place = {-0.28F, 0.085F, 0.06F}, .yaw = 30, .knee = {0.6F, 0, 1}};
         p.feet[1] = {.place = {0.28F, 0.085F, -0.04F}, .yaw = 34, .knee = {0.6F, 0, 1}};
         p.face = Faces::grit;
     }},
    {"PlantedUp", "Planted", // one hand on the planted blade, the other fist in the air
     [](Pose& p) {
         p.hips = {0.04F, 0.9F, 0};
         p.hipsTurn = {-2, -10, 0};
         p.chestTurn = {-10, -8, -8};
         p.look = {-10, 0, 0};
         p.hands[0] = {.place = {-0.28F, 2.0F, 0.1F}, .elbow = {1, 0, 0.2F}, .roll = 0};
         p.hands[1].place = {0.2F, 1.26F, 0.44F};
         p.face = Faces::shout;
     }},
    {"BladeSalute", "Stand", // the blade in front of the face
     [](Pose& p) {
         p.hips = {0, 0.93F, 0};
         p.hipsTurn = {0, 30, 0};
         p.chestTurn = {-4, -10, 0};
         p.hands[0] = {.place = {-0.22F, 1.04F, -0.16F}, .elbow = {1, 0, -1}, .roll = 30, .fist = 0.6F};
         p.hands[1] = {.place = {0.1F, 1.3F, 0.36F}, .elbow = {1, -0.6F, 0}, .roll = 40};
         p.hands[1].point = {0, 1, 0.05F};
         p.feet[0] = {.place = {-0.1F, 0.085F, 0.1F}, .yaw = 4};
         p.feet[1] = {.place = {0.12F, 0.085F, -0.08F}, .yaw = 60, .knee = {0.6F, 0, 1}};
         p.face = Faces::calm;
     }},
    {"Bow", "BladeSalute", // the blade swept aside, the other hand on the heart
     [](Pose& p) {
         p.hips = {0.02F, 0.82F, -0.14F};
         p.hipsTurn = {28, 16, 0};
         p.chestTurn = {20, 0, 0};
         p.look = {30, 0, 0};
         p.hands[0] = {.place = {0.02F, 1.14F, 0.4F}, .elbow = {1, -0.2F, 0.3F}, .roll = 10, .fist = 0.1F};
         p.hands[1] = {.place = {0.62F, 1.08F, 0.1F}, .elbow = {1, 0, -0.4F}, .roll = 60};
         p.hands[1].point = {0.9F, -0.1F, -0.3F};
         p.feet[0] = {.place = {-0.1F, 0.085F, 0.34F}, .yaw = 4};
         p.feet[1] = {.place = {0.14F, 0.085F, -0.24F}, .yaw = 60, .knee = {0.8F, 0, 1}};
     }},
};

} // namespace

std::span<const PoseEntry> FreePoses() { return k_entries; }

} // namespace Art
