#include "fighters/PoseTable.h"

namespace Art
{
namespace
{

// Poses for standing, waiting and moving.
constexpr PoseEntry k_entries[] = {
    {"Guard", "",
     [](Pose& p) {
         p.hips = {0, 0.80F, 0};
         p.hipsTurn = {6, 34, 0};
         p.chestTurn = {10, 8, 0};
         p.look = {2, 0, 0};
         p.hands[0] = {.place = {-0.2F, 1.3F, 0.46F}, .elbow = {0.8F, -1, -0.2F}, .roll = 35};
         p.hands[1] = {.place = {0.22F, 1.28F, 0.3F}, .elbow = {1.1F, -0.8F, -0.5F}, .roll = 25};
         p.feet[0] = {.place = {-0.16F, 0.085F, 0.27F}, .yaw = 0};
         p.feet[1] = {.place = {0.2F, 0.115F, -0.27F}, .yaw = 48, .knee = {0.7F, 0, 1}};
         p.face = Faces::calm;
     }},
    {"GuardLow", "Guard",
     [](Pose& p) {
         p.hips = {0.015F, 0.765F, 0.01F};
         p.chestTurn = {13, 5, 0};
         p.hands[0].place = {-0.21F, 1.24F, 0.45F};
         p.hands[1].place = {0.22F, 1.22F, 0.31F};
     }},

    {"GuardHigh", "Guard", // on the balls of both feet
     [](Pose& p) {
         p.hips = {-0.02F, 0.87F, 0.03F};
         p.hipsTurn = {4, 38, 2};
         p.chestTurn = {6, 10, 2};
         p.hands[0].place = {-0.22F, 1.4F, 0.48F};
         p.hands[1].place = {0.2F, 1.36F, 0.28F};
         p.feet[0].place = {-0.16F, 0.15F, 0.25F};
         p.feet[1].place = {0.2F, 0.16F, -0.25F};
     }},
    {"GuardDeep", "GuardLow", // like GuardLow, but with the weight on the other leg
     [](Pose& p) {
         p.hips = {-0.05F, 0.74F, 0.05F};
         p.hipsTurn = {10, 30, 4};
         p.hands[0].place = {-0.26F, 1.18F, 0.42F};
         p.hands[1].place = {0.18F, 1.26F, 0.36F};
     }},
    {"Crane", "Guard", // stands tall on the rear leg, the front leg ready to kick
     [](Pose& p) {
         p.hips = {0.1F, 0.88F, -0.12F};
         p.hipsTurn = {-4, 52, 0};
         p.chestTurn = {2, 10, 2};
         p.look = {-2, 0, 0};
         p.hands[0] = {.place = {-0.3F, 1.14F, 0.52F}, .elbow = {0.8F, -0.6F, -0.4F}, .fist = 0.9F};
         p.hands[0].point = {-0.3F, 1, 0.3F}; // where a bow in this hand points
         p.hands[0].held = {0, 0, 1};
         p.hands[1] = {.place = {0.22F, 1.42F, 0.18F}, .elbow = {1, -0.6F, -0.4F}, .roll = 30, .fist = 0.2F};
         p.feet[0] = {.place = {-0.06F, 0.36F, 0.24F}, .pitch = 50, .knee = {0.2F, 0.2F, 1}};
         p.feet[1] = {.place = {0.16F, 0.085F, -0.2F}, .yaw = 56, .knee = {0.8F, 0, 1}};
     }},
    {"CraneUp", "Crane",
     [](Pose& p) {
         p.hips = {0.11F, 0.9F, -0.14F};
         p.chestTurn = {-4, 14, 4};
         p.hands[0].place = {-0.36F, 1.18F, 0.48F};
         p.hands[1].place = {0.22F, 1.46F, 0.14F};
         p.feet[0] = {.place = {-0.04F, 0.5F, 0.2F}, .pitch = 50, .knee = {0.2F, 0.4F, 1}};
     }},
    {"Tiger", "Guard", // low and wide, open claws
     [](Pose& p) {
         p.hips = {0, 0.62F, -0.06F};
         p.hipsTurn = {20, 40, 0};
         p.chestTurn = {16, 0, 4};
         p.look = {4, 0, -6};
         p.hands[0] = {.place = {-0.3F, 0.98F, 0.56F}, .elbow = {1, 0, 0}, .roll = 80, .bend = -50, .fist = 0.35F};
         p.hands[1] = {.place = {0.36F, 1.4F, 0.2F}, .elbow = {1, 0.2F, -0.4F}, .roll = 80, .bend = -50, .fist = 0.35F};
         p.feet[0] = {.place = {-0.2F, 0.085F, 0.4F}, .yaw = 0, .knee = {0.5F, 0, 1}};
         p.feet[1] = {.place = {0.26F, 0.1F, -0.36F}, .yaw = 60, .knee = {1, 0, 0.7F}};
     }},
    {"TigerOver", "Tiger",
     [](Pose& p) {
         p.hips = {0.05F, 0.58F, -0.14F};
         p.chestTurn = {18, 16, -6};
         p.look = {4, 0, 6};
         p.hands[0].place = {-0.42F, 1.3F, 0.42F};
         p.hands[1].place = {0.28F, 0.96F, 0.34F};
     }},
    {"Bull", "Guard", // heavy arms, the head between the shoulders
     [](Pose& p) {
         p.hips = {0.02F, 0.74F, -0.1F};
         p.hipsTurn = {22, 26, 0};
         p.chestTurn = {24, 0, 0};
         p.look = {8, 0, 0};
         p.hands[0] = {.place = {-0.48F, 0.86F, 0.36F}, .elbow = {1, 0.2F, -0.4F}, .roll = 50};
         p.hands[1] = {.place = {0.5F, 0.84F, 0.2F}, .elbow = {1, 0.2F, -0.4F}, .roll = 50};
         p.feet[0] = {.place = {-0.28F, 0.085F, 0.24F}, .yaw = 20, .knee = {0.5F, 0, 1}};
         p.feet[1] = {.place = {0.3F, 0.085F, -0.24F}, .yaw = 44, .knee = {0.8F, 0, 1}};
         p.hands[1].point = {0.78F, -0.5F, 0.36F}; // the blade points past an opponent who is near
     }},
    {"BullUp", "Bull", // a deep breath
     [](Pose& p) {
         p.hips = {0.02F, 0.8F, -0.08F};
         p.hipsTurn = {12, 26, 0};
         p.chestTurn = {6, 0, 0};
         p.look = {0, 0, 0};
         p.hands[0].place = {-0.54F, 0.98F, 0.28F};
         p.hands[1].place = {0.56F, 0.96F, 0.12F};
     }},
    {"Fencer", "Guard", // a narrow stance, one hand ahead, the other raised behind
     [](Pose& p) {
         p.hips = {0.02F, 0.74F, -0.08F};
         p.hipsTurn = {2, 70, 0};
         p.chestTurn = {0, 10, 0};
         p.look = {0, 0, 0};
         p.hands[0] = {.place = {-0.08F, 1.24F, 0.66F}, .elbow = {0.8F, -1, 0}, .roll = 80, .fist = 0.4F};
         p.hands[1] = {.place = {0.2F, 1.62F, -0.42F}, .elbow = {1, 0.4F, -0.4F}, .roll = 60, .fist = 0.5F};
         p.feet[0] = {.place = {-0.06F, 0.085F, 0.36F}, .yaw = 0};
         p.feet[1] = {.place = {0.1F, 0.085F, -0.34F}, .yaw = 84, .knee = {1, 0, 0.4F}};
         p.hands[1].point = {-0.1F, -0.12F, 1};
     }},
    {"FencerAhead", "Fencer",
     [](Pose& p) {
         p.hips = {0.01F, 0.7F, 0.08F};
         p.hipsTurn = {8, 64, 0};
         p.hands[0].place = {-0.04F, 1.16F, 0.78F};
         p.hands[1].place = {0.24F, 1.54F, -0.3F};
         p.feet[1].place.y = 0.12F;
     }},
    {"Backdash", "Guard", // just above the ground, side-on
     [](Pose& p) {
         p.hips = {0.02F, 0.78F, -0.12F};
         p.hipsTurn = {14, 62, 0};
         p.chestTurn = {18, 8, 0};
         p.look = {0, 0, 0};
         p.hands[0] = {.place = {-0.12F, 1.16F, 0.56F}, .elbow = {0.8F, -0.8F, 0}, .roll = 50, .fist = 0.3F};
         p.hands[1] = {.place = {0.36F, 1.2F, -0.36F}, .elbow = {1, 0, -0.8F}, .roll = 50, .fist = 0.3F};
         p.feet[0] = {.place = {-0.16F, 0.26F, 0.6F}, .pitch = -10};
         p.feet[1] = {.place = {0.18F, 0.3F, -0.46F}, .yaw = 60, .pitch = 40, .knee = {0.8F, 0, 1}};
         p.face = Faces::grit;
     }},
    {"BackdashSlide", "Backdash", // low on the rear leg; the front leg and a hand slow him down
     [](Pose& p) {
         p.hips = {0.04F, 0.46F, -0.16F};
         p.hipsTurn = {30, 56, 0};
         p.chestTurn = {26, 0, 0};
         p.hands[0] = {.place = {-0.1F, 0.13F, 0.46F}, .elbow = {1, 0.3F, -0.3F}, .roll = 90, .bend = -60, .fist = 0};
         p.hands[1] = {.place = {0.4F, 1.2F, -0.5F}, .elbow = {1, 0.2F, -0.6F}, .roll = 50, .fist = 0.2F};
         p.feet[0] = {.place = {-0.2F, 0.1F, 0.62F}, .yaw = 10, .knee = {0.3F, 0.6F, 1}};
         p.feet[1] = {.place = {0.24F, 0.085F, -0.3F}, .yaw = 60, .knee = {0.9F, 0, 0.8F}};
     }},
    {"Block", "Guard",
     [](Pose& p) {
         p.hips = {0.03F, 0.69F, -0.1F};
         p.hipsTurn = {10, 46, 0};
         p.chestTurn = {24, 0, 0};
         p.look = {12, 0, 0};
         p.hands[0] = {.place = {-0.16F, 1.48F, 0.48F}, .elbow = {0.6F, -1, 0.4F}, .roll = -40};
         p.hands[1] = {.place = {0.19F, 1.46F, 0.46F}, .elbow = {0.9F, -1, 0.2F}, .roll = -40};
         p.feet[0].place = {-0.18F, 0.085F, 0.32F};
         p.feet[1] = {.place = {0.22F, 0.1F, -0.36F}, .yaw = 62, .knee = {0.9F, 0, 1}};
         p.face = {.mouth = 0.01F, .smile = 0.7F, .eyes = 0.5F, .anger = 1.3F};
     }},
    {"BlockLow", "Block",
     [](Pose& p) {
         p.hips = {0.01F, 0.67F, -0.1F};
         p.chestTurn = {26, 2, 0};
         p.hands[0].place.y -= 0.03F;
         p.hands[1].place.y -= 0.03F;
     }},
    {"DodgePush", "Guard", // pushes off the left foot, to the right
     [](Pose& p) {
         p.hips = {0.12F, 0.6F, 0};
         p.hipsTurn = {16, 24, -16};
         p.chestTurn = {16, 6, -8};
         p.look = {2, 0, -4};
         p.hands[0] = {.place = {-0.16F, 1.1F, 0.42F}, .elbow = {1, -0.4F, 0}, .roll = 40};
         p.hands[1] = {.place = {0.46F, 1.1F, 0.24F}, .elbow = {1, -0.4F, 0}, .roll = 40};
         p.feet[0] = {.place = {-0.24F, 0.12F, 0.2F}, .yaw = -10, .knee = {-0.1F, 0, 1}};
         p.feet[1] = {.place = {0.32F, 0.085F, -0.16F}, .yaw = 40, .knee = {0.8F, 0, 1}};
         p.face = Faces::grit;
     }},
    {"Dodge", "DodgePush", // just above the ground
     [](Pose& p) {
         p.hips = {-0.02F, 0.76F, 0};
         p.hipsTurn = {14, 20, -26};
         p.chestTurn = {16, 6, -14};
         p.look = {2, 0, -8};
         p.hands[0].place = {-0.36F, 1.22F, 0.34F};
         p.hands[1].place = {0.4F, 1.16F, 0.26F};
         p.feet[0] = {.place = {-0.56F, 0.34F, 0.08F}, .yaw = -10, .pitch = 50, .knee = {-0.1F, 0, 1}};
         p.feet[1] = {.place = {0.36F, 0.34F, 0.04F}, .yaw = 20, .pitch = 10, .knee = {0.6F, 0.2F, 1}};
     }},
    {"DodgeSlide", "Dodge", // lands on the right leg; the left one trails, a hand slows him down
     [](Pose& p) {
         p.hips = {0.08F, 0.48F, -0.06F};
         p.hipsTurn = {24, 14, 16};
         p.chestTurn = {22, 4, 18};
         p.look = {0, 0, 6};
         p.hands[0] = {.place = {-0.4F, 0.13F, 0.3F}, .elbow = {1, 0.3F, -0.3F}, .roll = 90, .bend = -60, .fist = 0};
         p.hands[1] = {.place = {0.56F, 1.06F, 0.1F}, .elbow = {1, 0.2F, -0.6F}, .roll = 50, .fist = 0.2F};
         p.feet[0] = {.place = {-0.66F, 0.1F, -0.06F}, .yaw = 30, .knee = {0.4F, 0.4F, 1}};
         p.feet[1] = {.place = {0.28F, 0.085F, 0.02F}, .yaw = 40, .knee = {0.9F, 0, 1}};
     }},
    {"BackdashPush", "GuardLow", // pushes off the front foot
     [](Pose& p) {
         p.hips = {0.02F, 0.62F, 0.04F};
         p.hipsTurn = {24, 26, 0};
         p.chestTurn = {18, 4, 0};
         p.hands[0].place = {-0.24F, 1.02F, 0.6F};
         p.hands[1].place = {0.26F, 0.98F, 0.5F};
         p.face = Faces::grit;
     }},
    {"Weary", "GuardLow", // the arms hang
     [](Pose& p) {
         p.hips = {0, 0.72F, -0.02F};
         p.hipsTurn = {18, 26, 0};
         p.chestTurn = {22, 0, 0};
         p.look = {10, 0, 0};
         p.hands[0].place = {-0.36F, 0.96F, 0.4F};
         p.hands[1].place = {0.4F, 0.92F, 0.28F};
         p.face = Faces::dazed;
     }},
    {"WearyOver", "Weary", // sways to the right
     [](Pose& p) {
         p.hips = {0.08F, 0.68F, -0.02F};
         p.hipsTurn = {18, 20, -12};
         p.chestTurn = {24, 0, -6};
         p.feet[0].place.x -= 0.1F;
         p.feet[1].place.x += 0.12F;
     }},
    {"Spent", "GuardLow", // bent double, the arms hang
     [](Pose& p) {
         p.hips = {0.02F, 0.66F, -0.16F};
         p.hipsTurn = {46, 26, 0};
         p.chestTurn = {34, 0, 0};
         p.look = {44, 0, 0};
         p.hands[0] = {.place = {-0.52F, 0.64F, 0.42F}, .elbow = {1, -0.2F, -0.4F}, .roll = 20, .fist = 0.6F};
         p.hands[1] = {.place = {0.46F, 0.54F, 0.24F}, .elbow = {1, -0.2F, -0.4F}, .roll = 20, .fist = 0.6F};
         p.face = Faces::dazed;
     }},
    {"DashWind", "Guard", // falls forwards
     [](Pose& p) {
         p.hips = {0, 0.62F, 0.1F};
         p.hipsTurn = {40, 16, 0};
         p.chestTurn = {14, 0, 0};
         p.look = {-4, 0, 0};
         p.hands[0] = {.place = {-0.3F, 0.84F, 0.3F}, .elbow = {0.8F, 0, -1}, .roll = 20};
         p.hands[1] = {.place = {0.34F, 0.9F, -0.24F}, .elbow = {0.6F, 0.6F, -1}, .roll = 20};
         p.face = Faces::grit;
     }},
    {"DashLand", "DashWind", // lands low on the left foot, both arms trail
     [](Pose& p) {
         p.hips = {0, 0.68F, 0.02F};
         p.hipsTurn = {46, 12, 0};
         p.chestTurn = {12, -12, 0};
         p.look = {-6, 0, 0};
         p.hands[0] = {.place = {-0.42F, 0.94F, -0.34F}, .elbow = {0.5F, 0.6F, -1}, .roll = 0, .fist = 0.3F};
         p.hands[1] = {.place = {0.42F, 1.0F, -0.3F}, .elbow = {0.5F, 0.6F, -1}, .roll = 0, .fist = 0.3F};
         p.feet[0] = {.place = {-0.08F, 0.1F, 0.4F}, .knee = {0.1F, 0.2F, 1}};
         p.feet[1] = {.place = {0.1F, 0.46F, -0.44F}, .pitch = 84, .knee = {0, -0.3F, 1}};
     }},
    {"DashPush", "DashLand", // pushes off the left foot
     [](Pose& p) {
         p.hips = {0, 0.78F, 0.12F};
         p.hipsTurn = {42, -10, 0};
         p.chestTurn = {12, 10, 0};
         p.feet[0] = {.place = {-0.08F, 0.16F, -0.44F}, .knee = {0, -0.2F, 1}};
         p.feet[1] = {.place = {0.1F, 0.5F, 0.34F}, .pitch = 10, .knee = {0.1F, 0.5F, 1}};
     }},
};

} // namespace

std::span<const PoseEntry> StancePoses() { return k_entries; }

} // namespace Art
