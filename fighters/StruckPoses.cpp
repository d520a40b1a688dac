#include "fighters/PoseTable.h"

namespace Art
{
namespace
{

// Reactions of fighters who stay on their feet.
constexpr PoseEntry k_entries[] = {
    {"StruckFace", "Guard", // the head is thrown back, then the chest; hands and feet lag behind
     [](Pose& p) {
         p.hips = {0.0F, 0.77F, 0.02F};
         p.hipsTurn = {-16, 12, 4};
         p.chestTurn = {-34, -16, 8};
         p.look = {-58, -18, 12};
         p.hands[0] = {.place = {-0.34F, 1.2F, 0.5F}, .elbow = {0.9F, -1, 0.2F}, .roll = 60, .bend = 30, .fist = 0.1F};
         p.hands[1] = {.place = {0.42F, 1.08F, 0.34F}, .elbow = {1, -0.6F, 0}, .roll = 60, .bend = 30, .fist = 0.1F};
         p.feet[0] = {.place = {-0.16F, 0.12F, 0.34F}, .yaw = 0, .pitch = -24};
         p.feet[1] = {.place = {0.22F, 0.1F, -0.34F}, .yaw = 50, .knee = {0.8F, 0, 1}};
         p.face = Faces::hurt;
     }},
    {"StruckRight", "Guard", // head and shoulders twisted to the right
     [](Pose& p) {
         p.hips = {0.1F, 0.74F, -0.06F};
         p.hipsTurn = {8, 62, -8};
         p.chestTurn = {16, 50, -16};
         p.look = {14, 112, -30};
         p.hands[0] = {.place = {0.1F, 1.42F, 0.42F}, .elbow = {1, -0.2F, 0.4F}, .roll = 80, .bend = 40, .fist = 0};
         p.hands[1] = {.place = {0.5F, 0.98F, -0.42F}, .elbow = {1, 0, -0.6F}, .roll = 40, .fist = 0.1F};
         p.feet[0] = {.place = {-0.1F, 0.2F, 0.24F}, .yaw = -40, .pitch = 50};
         p.feet[1] = {.place = {0.26F, 0.085F, -0.3F}, .yaw = 70, .knee = {1, 0, 0.6F}};
         p.face = Faces::hurt;
     }},
    {"StruckLeft", "Guard", // head and shoulders twisted to the left
     [](Pose& p) {
         p.hips = {-0.08F, 0.74F, -0.02F};
         p.hipsTurn = {8, -24, 10};
         p.chestTurn = {16, -48, 18};
         p.look = {14, -100, 30};
         p.hands[0] = {.place = {-0.5F, 0.98F, -0.3F}, .elbow = {1, 0, -0.6F}, .roll = 40, .fist = 0.1F};
         p.hands[1] = {.place = {-0.04F, 1.14F, 0.34F}, .elbow = {1, -0.2F, 0.4F}, .roll = 80, .bend = 40, .fist = 0};
         p.hands[1].point = {-0.8F, -0.4F, -0.5F}; // the blade points away from the attacker
         p.feet[0] = {.place = {-0.2F, 0.085F, 0.26F}, .yaw = 40, .knee = {0.6F, 0, 1}};
         p.feet[1] = {.place = {0.16F, 0.24F, -0.3F}, .yaw = -10, .pitch = 60};
         p.face = Faces::hurt;
     }},
    {"StruckBelly", "Guard", // lifted off the floor, folded over the limb that struck
     [](Pose& p) {
         p.hips = {0, 1.0F, -0.26F};
         p.hipsTurn = {44, 8, 0};
         p.chestTurn = {62, 0, 0};
         p.look = {34, 10, 0};
         p.hands[0] = {.place = {-0.34F, 0.78F, 0.62F}, .elbow = {1, 0.2F, 0}, .roll = 70, .bend = 30, .fist = 0};
         p.hands[1] = {.place = {0.34F, 0.72F, 0.56F}, .elbow = {1, 0.2F, 0}, .roll = 70, .bend = 30, .fist = 0};
         p.feet[0] = {.place = {-0.15F, 0.3F, 0.16F}, .yaw = 4, .pitch = 62};
         p.feet[1] = {.place = {0.17F, 0.26F, -0.04F}, .yaw = 10, .pitch = 66};
         p.face = Faces::hurt;
     }},
    {"HoldBelly", "Guard", // one arm wrapped round the belly, the other one hangs
     [](Pose& p) {
         p.hips = {0.02F, 0.62F, -0.34F};
         p.hipsTurn = {34, 8, 0};
         p.chestTurn = {44, 0, 0};
         p.look = {52, 0, 0};
         p.hands[0] = {.place = {0.04F, 0.7F, 0.27F}, .elbow = {1, -0.2F, 0.3F}, .roll = 0, .bend = 30, .fist = 0.3F};
         p.hands[1] = {.place = {0.42F, 0.62F, 0.06F}, .elbow = {1, 0.4F, -0.4F}, .roll = 60, .fist = 0.4F};
         p.feet[0] = {.place = {-0.16F, 0.085F, 0.04F}, .yaw = -14, .knee = {-0.4F, 0, 1}};
         p.feet[1] = {.place = {0.2F, 0.1F, -0.4F}, .yaw = 6, .knee = {-0.3F, 0, 1}};
         p.face = Faces::dazed;
     }},
    {"StruckLeg", "Guard", // the front leg is knocked away
     [](Pose& p) {
         p.hips = {-0.12F, 0.58F, -0.02F};
         p.hipsTurn = {16, 20, 22};
         p.chestTurn = {14, 0, 18};
         p.look = {24, -14, 12};
         p.hands[0] = {
             .place = {-0.62F, 0.62F, 0.3F}, .elbow = {0.6F, 0.6F, -0.4F}, .roll = 90, .bend = -40, .fist = 0};
         p.hands[1] = {.place = {0.4F, 1.5F, 0.1F}, .elbow = {1, -0.2F, -0.4F}, .roll = 40, .fist = 0};
         p.feet[0] = {.place = {0.12F, 0.2F, -0.12F}, .yaw = 10, .pitch = 50, .knee = {0.2F, -0.3F, 1}};
         p.feet[1] = {.place = {0.26F, 0.085F, -0.24F}, .yaw = 50, .knee = {0.9F, 0, 1}};
         p.face = Faces::hurt;
     }},
    {"StruckChin", "Guard", // stretched from the toes to the chin
     [](Pose& p) {
         p.hips = {0, 1.1F, 0};
         p.hipsTurn = {-16, 10, 0};
         p.chestTurn = {-36, 0, 0};
         p.look = {-80, 8, 0};
         p.hands[0] = {.place = {-0.46F, 1.06F, 0.22F}, .elbow = {0.6F, 0, -1}, .roll = 20, .bend = 20, .fist = 0.1F};
         p.hands[1] = {.place = {0.48F, 1.02F, 0.14F}, .elbow = {0.6F, 0, -1}, .roll = 20, .bend = 20, .fist = 0.1F};
         p.feet[0] = {.place = {-0.12F, 0.32F, 0.2F}, .pitch = 66};
         p.feet[1] = {.place = {0.14F, 0.26F, 0.02F}, .pitch = 72};
         p.face = Faces::hurt;
     }},
    {"StruckDown", "Guard", // driven into the floor
     [](Pose& p) {
         p.hips = {0, 0.46F, -0.08F};
         p.hipsTurn = {34, 10, 0};
         p.chestTurn = {44, 0, 0};
         p.look = {66, 0, 0};
         p.hands[0] = {.place = {-0.62F, 0.9F, 0.22F}, .elbow = {0.6F, 1, -0.3F}, .roll = 70, .bend = -30, .fist = 0};
         p.hands[1] = {.place = {0.62F, 0.88F, 0.14F}, .elbow = {0.6F, 1, -0.3F}, .roll = 70, .bend = -30, .fist = 0};
         p.feet[0] = {.place = {-0.26F, 0.085F, 0.14F}, .yaw = 30, .knee = {0.9F, 0, 1}};
         p.feet[1] = {.place = {0.28F, 0.085F, -0.12F}, .yaw = 40, .knee = {0.9F, 0, 1}};
         p.face = Faces::hurt;
     }},
    {"Reel", "Guard", // stumbles backwards: arms for balance, a foot in the air
     [](Pose& p) {
         p.hips = {0.04F, 0.74F, -0.2F};
         p.hipsTurn = {-8, 10, -6};
         p.chestTurn = {16, -6, -8};
         p.look = {10, -8, -6};
         p.hands[0] = {.place = {-0.58F, 1.2F, 0.26F}, .elbow = {0.7F, -0.6F, -0.3F}, .roll = 60, .fist = 0.1F};
         p.hands[1] = {.place = {0.62F, 1.3F, -0.1F}, .elbow = {0.7F, -0.6F, -0.3F}, .roll = 60, .fist = 0.1F};
         p.feet[0] = {.place = {-0.14F, 0.3F, 0.3F}, .pitch = -20};
         p.feet[1] = {.place = {0.2F, 0.085F, -0.3F}, .yaw = 40, .knee = {0.6F, 0, 1}};
         p.face = Faces::dazed;
     }},
    {"ReelOver", "Reel", // catches himself on the other foot, a hand at the jaw
     [](Pose& p) {
         p.hips = {-0.02F, 0.66F, -0.16F};
         p.hipsTurn = {18, 30, 4};
         p.chestTurn = {30, 10, 8};
         p.look = {22, 10, 10};
         p.hands[0] = {.place = {-0.1F, 1.16F, 0.47F}, .elbow = {1, -0.7F, 0}, .roll = 30, .fist = 0.5F};
         p.hands[1] = {.place = {0.46F, 0.8F, 0.02F}, .elbow = {1, 0, -0.6F}, .roll = 20, .fist = 0.6F};
         p.feet[0] = {.place = {-0.18F, 0.085F, 0.18F}, .yaw = 4};
         p.feet[1] = {.place = {0.22F, 0.12F, -0.42F}, .yaw = 40, .knee = {0.6F, 0, 1}};
         p.face = Faces::grit;
     }},
    {"StruckBack", "Guard",
     [](Pose& p) {
         p.hips = {0, 0.76F, 0.16F};
         p.hipsTurn = {4, 10, 0};
         p.chestTurn = {-30, 10, -6};
         p.look = {-30, 10, 0};
         p.hands[0] = {.place = {-0.5F, 1.1F, -0.4F}, .elbow = {1, 0.3F, -0.6F}, .roll = 40, .fist = 0};
         p.hands[1] = {.place = {0.54F, 1.24F, -0.34F}, .elbow = {1, 0.3F, -0.6F}, .roll = 40, .fist = 0};
         p.feet[0] = {.place = {-0.16F, 0.085F, 0.34F}, .yaw = 0};
         p.feet[1] = {.place = {0.18F, 0.16F, -0.3F}, .yaw = 10};
         p.face = Faces::hurt;
     }},
    {"Dazed", "Guard",
     [](Pose& p) {
         p.hips = {0.04F, 0.76F, -0.04F};
         p.hipsTurn = {8, 6, 6};
         p.chestTurn = {22, 0, 8};
         p.look = {26, 8, 18};
         p.hands[0] = {.place = {-0.36F, 0.86F, 0.24F}, .elbow = {1, -0.2F, -0.6F}, .roll = 10, .fist = 0.2F};
         p.hands[1] = {.place = {0.4F, 0.84F, 0.22F}, .elbow = {1, -0.2F, -0.6F}, .roll = 10, .fist = 0.2F};
         p.feet[0] = {.place = {-0.18F, 0.085F, 0.12F}, .yaw = -8, .knee = {-0.2F, 0, 1}};
         p.feet[1] = {.place = {0.2F, 0.085F, -0.12F}, .yaw = 0, .knee = {-0.2F, 0, 1}};
         p.face = Faces::dazed;
     }},
    {"DazedOver", "Dazed",
     [](Pose& p) {
         p.hips = {-0.05F, 0.74F, 0};
         p.hipsTurn = {8, 6, -6};
         p.chestTurn = {20, 0, -10};
         p.look = {24, -8, -20};
     }},
    {"Totter", "Dazed", // back on his heels, a foot looks for the floor
     [](Pose& p) {
         p.hips = {0.1F, 0.78F, -0.14F};
         p.hipsTurn = {-14, 16, -8};
         p.chestTurn = {-6, -8, -14};
         p.look = {-16, -10, -30};
         p.hands[0] = {.place = {-0.5F, 1.0F, 0.06F}, .elbow = {1, -0.4F, -0.6F}, .roll = 30, .fist = 0.1F};
         p.hands[1] = {.place = {0.46F, 0.88F, -0.1F}, .elbow = {1, -0.2F, -0.6F}, .roll = 10, .fist = 0.1F};
         p.feet[0] = {.place = {-0.2F, 0.11F, 0.22F}, .pitch = -20, .knee = {0.3F, 0.2F, 1}};
         p.feet[1] = {.place = {0.22F, 0.085F, -0.1F}, .yaw = 20, .knee = {0, 0, 1}};
     }},
    {"TotterOver", "Dazed", // stumbles forwards, head first
     [](Pose& p) {
         p.hips = {-0.08F, 0.7F, 0.08F};
         p.hipsTurn = {26, 0, 10};
         p.chestTurn = {26, 8, 12};
         p.look = {48, 10, 26};
         p.hands[0] = {.place = {-0.34F, 0.68F, 0.5F}, .elbow = {1, -0.2F, -0.4F}, .roll = 20, .fist = 0.1F};
         p.hands[1] = {.place = {0.3F, 0.66F, 0.42F}, .elbow = {1, -0.2F, -0.4F}, .roll = 20, .fist = 0.1F};
         p.feet[0] = {.place = {-0.08F, 0.085F, 0.32F}, .yaw = -12, .knee = {-0.2F, 0, 1}};
         p.feet[1] = {.place = {0.16F, 0.13F, -0.3F}, .yaw = 10, .knee = {-0.2F, 0, 1}};
     }},
    {"Buckled", "Guard", // on a knee and a hand, the head hangs
     [](Pose& p) {
         p.hips = {0.04F, 0.5F, -0.16F};
         p.hipsTurn = {34, 20, 4};
         p.chestTurn = {26, 4, 8};
         p.look = {58, 14, 10};
         p.hands[0] = {.place = {-0.28F, 0.12F, 0.5F}, .elbow = {1, 0.3F, -0.4F}, .roll = 90, .bend = -70, .fist = 0};
         p.hands[1] = {.place = {0.2F, 0.6F, 0.2F}, .elbow = {1, 0.2F, -0.4F}, .roll = 60, .fist = 0.3F};
         p.feet[0] = {.place = {-0.16F, 0.085F, 0.2F}, .yaw = 6, .knee = {0.4F, 0, 1}};
         p.feet[1] = {.place = {0.2F, 0.14F, -0.62F}, .pitch = 64, .knee = {0.3F, -0.8F, 1}};
         p.face = Faces::dazed;
     }},
    {"BuckledBelly", "Buckled", // the right arm wrapped round the belly
     [](Pose& p) {
         p.hands[1] = {.place = {0.02F, 0.62F, 0.3F}, .elbow = {1, -0.2F, 0.2F}, .roll = 0, .bend = 30, .fist = 0.3F};
         p.face = Faces::hurt;
     }},
    {"Sprawl", "Buckled", // catches himself on both hands
     [](Pose& p) {
         p.hips = {0, 0.52F, -0.06F};
         p.hipsTurn = {56, 8, 0};
         p.chestTurn = {10, 0, 0};
         p.look = {30, 0, 0};
         p.hands[1] = {.place = {0.3F, 0.12F, 0.62F}, .elbow = {1, 0.3F, -0.4F}, .roll = 90, .bend = -70, .fist = 0};
         p.hands[0] = {.place = {-0.3F, 0.12F, 0.7F}, .elbow = {1, 0.3F, -0.4F}, .roll = 90, .bend = -70, .fist = 0};
         p.face = Faces::grit;
     }},
    // Blocked hits
    {"BlockFace", "Block", // behind both forearms, propped up by the rear leg
     [](Pose& p) {
         p.hips = {0.02F, 0.66F, -0.2F};
         p.hipsTurn = {4, 50, 0};
         p.chestTurn = {30, 0, 0};
         p.look = {34, 0, 0};
         p.hands[0].place = {-0.16F, 1.34F, 0.44F};
         p.hands[1].place = {0.2F, 1.32F, 0.42F};
         p.feet[0] = {.place = {-0.16F, 0.1F, 0.3F}, .pitch = -12};
         p.feet[1] = {.place = {0.22F, 0.12F, -0.56F}, .yaw = 40, .knee = {0.5F, 0, 1}};
         p.face = Faces::grit;
     }},
    {"BlockBelly", "BlockFace", // both forearms across the belly
     [](Pose& p) {
         p.hips = {0, 0.66F, -0.26F};
         p.hipsTurn = {18, 46, 0};
         p.chestTurn = {36, 0, 0};
         p.look = {10, 0, 0};
         p.hands[0] = {.place = {0.12F, 0.95F, 0.36F}, .elbow = {1, -0.2F, 0.4F}, .roll = 0};
         p.hands[1] = {.place = {-0.1F, 0.84F, 0.36F}, .elbow = {1, -0.2F, 0.4F}, .roll = 0};
     }},
    {"BlockLeg", "BlockFace", // takes the blow on a raised shin
     [](Pose& p) {
         p.hips = {0.1F, 0.82F, -0.16F};
         p.hipsTurn = {-4, 46, -6};
         p.chestTurn = {24, 0, 0};
         p.look = {14, 0, 0};
         p.hands[0].place = {-0.14F, 1.5F, 0.2F};
         p.hands[1].place = {0.16F, 1.5F, 0.14F};
         p.feet[0] = {.place = {-0.14F, 0.5F, 0.26F}, .yaw = 0, .pitch = 40, .knee = {0.3F, 0.6F, 1}};
         p.feet[1] = {.place = {0.18F, 0.085F, -0.26F}, .yaw = 50, .knee = {0.6F, 0, 1}};
     }},
    {"BlockChin", "BlockFace", // lifted onto the toes
     [](Pose& p) {
         p.hips = {0, 0.9F, -0.2F};
         p.hipsTurn = {-8, 42, 0};
         p.chestTurn = {4, 0, 0};
         p.look = {-14, 0, 0};
         p.hands[0] = {.place = {0.08F, 1.36F, 0.26F}, .elbow = {1, 0.1F, 0.4F}, .roll = 60};
         p.hands[1] = {.place = {-0.08F, 1.3F, 0.24F}, .elbow = {1, 0.1F, 0.4F}, .roll = 60};
         p.feet[0] = {.place = {-0.16F, 0.16F, 0.2F}};
         p.feet[1] = {.place = {0.2F, 0.16F, -0.34F}, .yaw = 30};
     }},
    {"BlockDown", "BlockFace", // forearms crossed over the head, the knees deeply bent
     [](Pose& p) {
         p.hips = {0, 0.54F, -0.12F};
         p.hipsTurn = {14, 36, 0};
         p.chestTurn = {14, 0, 0};
         p.look = {6, 0, 0};
         p.hands[0] = {.place = {0.06F, 1.42F, 0.46F}, .elbow = {1, 0.1F, 0.3F}, .roll = 60};
         p.hands[1] = {.place = {-0.06F, 1.48F, 0.44F}, .elbow = {1, 0.1F, 0.3F}, .roll = 60};
         p.feet[0] = {.place = {-0.24F, 0.085F, 0.24F}, .yaw = 20, .knee = {0.7F, 0, 1}};
         p.feet[1] = {.place = {0.28F, 0.085F, -0.26F}, .yaw = 40, .knee = {0.8F, 0, 1}};
     }},
    {"BlockRight", "BlockFace", // driven to the right, the left forearm in the way
     [](Pose& p) {
         p.hips = {0.12F, 0.7F, -0.1F};
         p.hipsTurn = {8, 50, -10};
         p.chestTurn = {18, 26, -10};
         p.look = {18, 30, -14};
         p.hands[0] = {.place = {-0.12F, 1.42F, 0.4F}, .elbow = {0.9F, -1, 0.1F}, .roll = -30};
         p.hands[1] = {.place = {0.24F, 1.36F, 0.1F}, .elbow = {0.6F, -1, 0}, .roll = -20};
         p.feet[1] = {.place = {0.34F, 0.085F, -0.36F}, .yaw = 60, .knee = {0.8F, 0, 1}};
     }},
    {"BlockLeft", "BlockFace", // driven to the left, the right forearm in the way
     [](Pose& p) {
         p.hips = {-0.1F, 0.7F, -0.1F};
         p.hipsTurn = {8, -16, 10};
         p.chestTurn = {18, -22, 10};
         p.look = {18, -30, 14};
         p.hands[0] = {.place = {-0.32F, 1.36F, 0.2F}, .elbow = {0.6F, -1, 0}, .roll = -20};
         p.hands[1] = {.place = {0.12F, 1.54F, 0.24F}, .elbow = {0.6F, -1, 0.3F}, .roll = -30};
         p.feet[0] = {.place = {-0.34F, 0.085F, 0.16F}, .yaw = 30, .knee = {0.6F, 0, 1}};
     }},
    {"BlockBack", "Block", // pushed forwards, the head between the arms
     [](Pose& p) {
         p.hips = {0, 0.62F, 0.12F};
         p.hipsTurn = {34, 14, 0};
         p.chestTurn = {24, 0, 0};
         p.look = {50, 0, 0};
         p.hands[0] = {.place = {-0.2F, 1.36F, 0.5F}, .elbow = {1, -0.2F, 0.6F}, .roll = 20};
         p.hands[1] = {.place = {0.2F, 1.34F, 0.48F}, .elbow = {1, -0.2F, 0.6F}, .roll = 20};
         p.feet[0] = {.place = {-0.18F, 0.085F, 0.4F}, .yaw = 4};
         p.feet[1] = {.place = {0.2F, 0.15F, -0.3F}, .yaw = 20};
         p.face = Faces::grit;
     }},
    {"BlockOpen", "BlockFace", // the arms are flung apart
     [](Pose& p) {
         p.hips = {0.02F, 0.62F, -0.3F};
         p.hipsTurn = {-4, 26, 0};
         p.chestTurn = {6, 0, 0};
         p.look = {0, 0, 0};
         p.hands[0] = {.place = {-0.56F, 1.34F, 0.16F}, .elbow = {0.6F, -0.8F, -0.3F}, .roll = 50, .fist = 0.5F};
         p.hands[1] = {.place = {0.56F, 1.24F, -0.1F}, .elbow = {0.6F, -0.8F, -0.3F}, .roll = 50, .fist = 0.5F};
         p.feet[0] = {.place = {-0.18F, 0.1F, 0.28F}, .pitch = -16};
         p.feet[1] = {.place = {0.22F, 0.085F, -0.6F}, .yaw = 50, .knee = {0.6F, 0, 1}};
     }},

    // Hits from behind
    {"StruckSpine", "StruckBack", // hit in the small of the back, which arches; the hands reach for it
     [](Pose& p) {
         p.hips = {0, 0.78F, 0.26F};
         p.hipsTurn = {-14, 10, 0};
         p.chestTurn = {-30, 0, 0};
         p.look = {-40, 0, 0};
         p.hands[0] = {.place = {-0.26F, 1.0F, 0.0F}, .elbow = {1, 0.2F, -1}, .roll = 20, .fist = 0};
         p.hands[1] = {.place = {0.28F, 1.02F, 0.0F}, .elbow = {1, 0.2F, -1}, .roll = 20, .fist = 0};
     }},
    {"HoldSpine", "GuardLow", // a hand on the small of the back
     [](Pose& p) {
         p.hips = {0, 0.7F, 0.02F};
         p.hipsTurn = {20, 30, 0};
         p.chestTurn = {14, 10, 0};
         p.look = {10, 0, 0};
         p.hands[1] = {.place = {0.2F, 0.98F, -0.22F}, .elbow = {1, 0, -1}, .roll = 30, .fist = 0.2F};
         p.face = Faces::grit;
     }},
    {"StruckNape", "StruckBack", // the head is driven down, the body after it
     [](Pose& p) {
         p.hips = {0, 0.74F, 0.06F};
         p.hipsTurn = {28, 8, 0};
         p.chestTurn = {34, -6, 6};
         p.look = {88, -10, 8};
         p.hands[0] = {.place = {-0.52F, 1.08F, -0.04F}, .elbow = {0.6F, 0.8F, -0.6F}, .roll = 40, .fist = 0.1F};
         p.hands[1] = {.place = {0.54F, 1.14F, -0.06F}, .elbow = {0.6F, 0.8F, -0.6F}, .roll = 40, .fist = 0.1F};
     }},
    {"StruckHocks", "StruckBack", // both knees are kicked in
     [](Pose& p) {
         p.hips = {0, 0.56F, -0.1F};
         p.hipsTurn = {-16, 8, 0};
         p.chestTurn = {-20, 0, 0};
         p.look = {-30, 0, 0};
         p.hands[0] = {.place = {-0.56F, 1.24F, 0.14F}, .elbow = {0.6F, -0.6F, -0.6F}, .roll = 40, .fist = 0};
         p.hands[1] = {.place = {0.56F, 1.18F, 0.06F}, .elbow = {0.6F, -0.6F, -0.6F}, .roll = 40, .fist = 0};
         p.feet[0] = {.place = {-0.16F, 0.16F, -0.16F}, .pitch = 56, .knee = {0.2F, -0.2F, 1}};
         p.feet[1] = {.place = {0.18F, 0.15F, -0.28F}, .pitch = 60, .knee = {0.2F, -0.2F, 1}};
     }},
    {"Lurch", "Guard", // stumbles forwards, head first, hardly on his feet
     [](Pose& p) {
         p.hips = {0, 0.66F, 0.14F};
         p.hipsTurn = {44, 10, 4};
         p.chestTurn = {16, 0, 4};
         p.look = {10, 0, 0};
         p.hands[0] = {.place = {-0.4F, 0.84F, 0.66F}, .elbow = {1, 0, 0}, .roll = 70, .fist = 0};
         p.hands[1] = {.place = {0.5F, 0.92F, 0.4F}, .elbow = {1, 0, 0}, .roll = 70, .fist = 0};
         p.feet[0] = {.place = {-0.16F, 0.085F, 0.46F}, .yaw = 4};
         p.feet[1] = {.place = {0.18F, 0.3F, -0.4F}, .pitch = 60};
         p.face = Faces::hurt;
     }},
};

} // namespace

std::span<const PoseEntry> StruckPoses() { return k_entries; }

} // namespace Art
