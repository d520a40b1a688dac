#include "fighters/Poses.h"

#include <algorithm>
#include <stdexcept>
#include <string>

namespace Art
{
namespace
{

constexpr Pose::Face k_calm{.mouth = 0.01F, .smile = 0.7F, .eyes = 0.8F, .anger = 1};
constexpr Pose::Face k_grit{.mouth = 0.5F, .smile = 1.15F, .eyes = 0.75F, .anger = 1.5F};
constexpr Pose::Face k_shout{.mouth = 1.35F, .smile = 1.05F, .eyes = 1.0F, .anger = 1.7F};
constexpr Pose::Face k_hurt{.mouth = 1.2F, .smile = 0.95F, .eyes = 0.01F, .anger = 1.9F};
constexpr Pose::Face k_dazed{.mouth = 0.7F, .smile = 0.55F, .eyes = 0.45F, .anger = -1};
constexpr Pose::Face k_out{.mouth = 0.6F, .smile = 0.7F, .eyes = 0.01F, .anger = -0.8F};
constexpr Pose::Face k_happy{.mouth = 0.01F, .smile = 0.7F, .eyes = 0.9F, .anger = 0};

using Change = void (*)(Pose&);

struct Entry
{
    std::string_view name;
    std::string_view base;
    Change change;
};

// Each pose changes another one, so that what they share stands once.
constexpr Entry k_entries[] = {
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
         p.face = k_calm;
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
    {"GuardDeep", "GuardLow", // the weight on the other leg
     [](Pose& p) {
         p.hips = {-0.05F, 0.74F, 0.05F};
         p.hipsTurn = {10, 30, 4};
         p.hands[0].place = {-0.26F, 1.18F, 0.42F};
         p.hands[1].place = {0.18F, 1.26F, 0.36F};
     }},
    {"Crane", "Guard", // tall on the rear leg, the front one ready
     [](Pose& p) {
         p.hips = {0.1F, 0.88F, -0.12F};
         p.hipsTurn = {-4, 52, 0};
         p.chestTurn = {2, 10, 2};
         p.look = {-2, 0, 0};
         p.hands[0] = {.place = {-0.26F, 1.06F, 0.46F}, .elbow = {0.8F, -0.6F, -0.4F}, .roll = 60, .fist = 0.1F};
         p.hands[1] = {.place = {0.22F, 1.42F, 0.18F}, .elbow = {1, -0.6F, -0.4F}, .roll = 30, .fist = 0.2F};
         p.feet[0] = {.place = {-0.06F, 0.2F, 0.22F}, .pitch = 50, .knee = {0.2F, 0.2F, 1}};
         p.feet[1] = {.place = {0.16F, 0.085F, -0.2F}, .yaw = 56, .knee = {0.8F, 0, 1}};
     }},
    {"CraneUp", "Crane",
     [](Pose& p) {
         p.hips = {0.11F, 0.9F, -0.14F};
         p.chestTurn = {-4, 14, 4};
         p.hands[0].place = {-0.3F, 1.0F, 0.4F};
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
    {"Fencer", "Guard", // narrow, one arm a feeler, the other high behind
     [](Pose& p) {
         p.hips = {0.02F, 0.74F, -0.08F};
         p.hipsTurn = {2, 70, 0};
         p.chestTurn = {0, 10, 0};
         p.look = {0, 0, 0};
         p.hands[0] = {.place = {-0.08F, 1.24F, 0.66F}, .elbow = {0.8F, -1, 0}, .roll = 80, .fist = 0.4F};
         p.hands[1] = {.place = {0.2F, 1.62F, -0.42F}, .elbow = {1, 0.4F, -0.4F}, .roll = 60, .fist = 0.5F};
         p.feet[0] = {.place = {-0.06F, 0.085F, 0.36F}, .yaw = 0};
         p.feet[1] = {.place = {0.1F, 0.085F, -0.34F}, .yaw = 84, .knee = {1, 0, 0.4F}};
     }},
    {"FencerAhead", "Fencer",
     [](Pose& p) {
         p.hips = {0.01F, 0.7F, 0.08F};
         p.hipsTurn = {8, 64, 0};
         p.hands[0].place = {-0.04F, 1.16F, 0.78F};
         p.hands[1].place = {0.24F, 1.54F, -0.3F};
         p.feet[1].place.y = 0.12F;
     }},

    // ---- Fists
    {"JabWind", "Guard", // sinks back, the shoulder that strikes goes with it
     [](Pose& p) {
         p.hips = {0.07F, 0.67F, -0.18F};
         p.hipsTurn = {16, 0, 0};
         p.chestTurn = {16, -32, 0};
         p.look = {4, 0, -6};
         p.hands[0] = {.place = {-0.34F, 1.06F, -0.04F}, .elbow = {0.7F, -0.3F, -1}, .roll = 20};
         p.hands[1].place = {0.12F, 1.3F, 0.34F};
         p.feet[1] = {.place = {0.2F, 0.085F, -0.3F}, .yaw = 54, .knee = {0.8F, 0, 1}};
         p.face = k_grit;
     }},
    {"Jab", "Guard", // side-on and long: from the rear heel through both shoulders into the fist
     [](Pose& p) {
         // Leans to the left, so that the fist is seen from behind.
         p.hips = {-0.08F, 0.82F, 0.2F};
         p.hipsTurn = {8, 62, 8};
         p.chestTurn = {2, 34, 12};
         p.look = {2, 0, 10};
         p.hands[0] = {.place = {0.04F, 1.5F, 1.08F}, .elbow = {1, -0.6F, 0}, .roll = 90};
         p.handSize = 1.25F;
         p.hands[1] = {.place = {0.2F, 1.34F, 0.02F}, .elbow = {1, -0.6F, -0.8F}, .roll = 20};
         p.feet[0] = {.place = {-0.12F, 0.085F, 0.46F}, .yaw = 4};
         p.feet[1] = {.place = {0.16F, 0.16F, -0.44F}, .yaw = 50, .knee = {0.4F, 0, 1}};
         p.face = k_shout;
     }},
    {"PalmJab", "Jab",
     [](Pose& p) {
         p.hands[0].fist = 0;
         p.hands[0].bend = -70;
     }},
    {"LeadHook", "Jab",
     [](Pose& p) {
         p.hips = {0, 0.77F, 0.14F};
         p.hipsTurn = {6, 56, -6};
         p.chestTurn = {6, 34, -8};
         p.hands[0] = {.place = {0.12F, 1.48F, 0.64F}, .elbow = {1, 0.4F, 0.3F}, .roll = 80};
     }},
    {"CrossWind", "Guard", // coiled over the rear leg
     [](Pose& p) {
         p.hips = {0.08F, 0.7F, -0.12F};
         p.hipsTurn = {8, 58, 2};
         p.chestTurn = {14, 38, -4};
         p.hands[0] = {.place = {-0.06F, 1.34F, 0.5F}, .elbow = {1, -0.8F, 0}, .roll = 60, .fist = 0.3F};
         p.hands[1] = {.place = {0.4F, 1.18F, -0.22F}, .elbow = {1, 0, -0.8F}, .roll = 40};
         p.face = k_grit;
     }},
    {"Cross", "Guard", // deep behind the fist; the other arm is flung back
     [](Pose& p) {
         p.hips = {0.0F, 0.68F, 0.26F};
         p.hipsTurn = {22, -36, 3};
         p.chestTurn = {10, -42, 4};
         p.look = {0, 0, 6};
         p.hands[0] = {.place = {-0.46F, 1.12F, -0.1F}, .elbow = {0.8F, 0.4F, -1}, .roll = 20};
         p.hands[1] = {.place = {0.0F, 1.42F, 1.12F}, .elbow = {0.9F, -0.8F, 0}, .roll = 90};
         p.handSize = 1.3F;
         p.feet[0] = {.place = {-0.18F, 0.085F, 0.54F}, .yaw = 10};
         p.feet[1] = {.place = {0.14F, 0.165F, -0.5F}, .yaw = -8, .knee = {0, -0.1F, 1}};
         p.face = k_shout;
     }},
    {"HookWind", "CrossWind",
     [](Pose& p) {
         p.hands[1] = {.place = {0.5F, 1.2F, 0.02F}, .elbow = {1, -0.1F, -0.8F}, .roll = 50};
         p.hips.y = 0.74F;
     }},
    {"Hook", "Cross",
     [](Pose& p) {
         p.hips = {0.03F, 0.76F, 0.16F};
         p.hipsTurn = {8, -40, 6};
         p.chestTurn = {4, -38, 8};
         p.hands[1] = {.place = {-0.12F, 1.47F, 0.66F}, .elbow = {1, 0.35F, 0.3F}, .roll = 80};
     }},
    {"UppercutWind", "CrossWind",
     [](Pose& p) {
         p.hips = {0.08F, 0.62F, 0};
         p.hipsTurn = {14, 50, 10};
         p.chestTurn = {16, 26, 6};
         p.hands[1] = {.place = {0.36F, 0.85F, -0.06F}, .elbow = {1, 0, -1}, .roll = -60};
     }},
    {"Uppercut", "Cross",
     [](Pose& p) {
         p.hips = {0, 0.93F, 0.18F};
         p.hipsTurn = {-6, -34, 0};
         p.chestTurn = {-16, -26, 4};
         p.look = {-18, 0, 0};
         p.hands[1] = {.place = {0.06F, 1.86F, 0.5F}, .elbow = {0.4F, -0.6F, 1}, .roll = -70};
         p.hands[0] = {.place = {-0.35F, 1.1F, 0.05F}, .elbow = {1, -0.4F, -0.6F}};
         p.feet[0] = {.place = {-0.14F, 0.13F, 0.3F}, .yaw = 0};
         p.feet[1] = {.place = {0.14F, 0.165F, -0.12F}, .yaw = 0, .knee = {0, 0, 1}};
     }},
    {"ElbowWind", "HookWind",
     [](Pose& p) { p.hands[1] = {.place = {0.3F, 1.36F, 0}, .elbow = {1, 0, -1}, .roll = 60}; }},
    {"Elbow", "Hook",
     [](Pose& p) {
         p.hips.z = 0.26F;
         p.hands[1] = {.place = {-0.08F, 1.42F, 0.28F}, .elbow = {0.75F, 0.1F, 1}, .roll = 90};
     }},
    {"PalmWind", "CrossWind",
     [](Pose& p) {
         p.hands[1].fist = 0.2F;
         p.hands[1].bend = -40;
     }},
    {"Palm", "Cross",
     [](Pose& p) {
         p.hands[1].fist = 0;
         p.hands[1].bend = -72;
         p.hands[1].roll = 80;
     }},
    {"LungeWind", "CrossWind",
     [](Pose& p) {
         p.hips = {0.06F, 0.64F, -0.2F};
         p.hipsTurn = {18, 58, 0};
         p.chestTurn = {18, 34, 0};
         p.hands[0] = {.place = {-0.1F, 1.2F, 0.5F}, .elbow = {0.8F, -1, 0}, .roll = 60, .fist = 0.2F};
         p.hands[1] = {.place = {0.36F, 0.98F, -0.36F}, .elbow = {0.9F, 0.6F, -1}, .roll = 0};
         p.feet[0].place = {-0.14F, 0.085F, 0.3F};
         p.feet[1].place = {0.22F, 0.12F, -0.5F};
     }},
    {"Lunge", "Cross",
     [](Pose& p) {
         p.hips = {0, 0.6F, 0.22F};
         p.hipsTurn = {20, -32, 0};
         p.chestTurn = {12, -36, 0};
         p.hands[0] = {.place = {-0.42F, 1.06F, -0.06F}, .elbow = {0.6F, 0.8F, -1}, .roll = 0};
         p.hands[1].place = {0.0F, 1.3F, 1.1F};
         p.feet[0] = {.place = {-0.16F, 0.085F, 0.58F}, .yaw = 0};
         p.feet[1] = {.place = {0.14F, 0.16F, -0.56F}, .yaw = 0, .knee = {0, -0.1F, 1}};
         p.handSize = 1.3F;
     }},
    {"SmashWind", "Guard",
     [](Pose& p) {
         p.hips = {0.1F, 0.74F, -0.14F};
         p.hipsTurn = {-8, 66, 6};
         p.chestTurn = {-6, 44, 6};
         p.look = {4, 0, 0};
         p.hands[0] = {.place = {-0.06F, 1.3F, 0.5F}, .elbow = {1, -0.6F, 0}, .roll = 80, .fist = 0};
         p.hands[1] = {.place = {0.46F, 1.55F, -0.42F}, .elbow = {1, 0.4F, -0.4F}, .roll = 60};
         p.feet[0] = {.place = {-0.1F, 0.16F, 0.34F}, .yaw = 0};
         p.feet[1] = {.place = {0.24F, 0.085F, -0.32F}, .yaw = 60, .knee = {1, 0, 1}};
         p.face = k_grit;
         p.handSize = 1.25F;
     }},
    {"Smash", "Lunge",
     [](Pose& p) {
         p.hips = {0.02F, 0.66F, 0.3F};
         p.hipsTurn = {26, -40, 0};
         p.chestTurn = {20, -40, 0};
         p.hands[1].place = {-0.04F, 1.2F, 1.1F};
         p.handSize = 1.5F;
     }},
    {"PoundWind", "Guard",
     [](Pose& p) {
         p.hips = {0, 1.0F, -0.02F};
         p.hipsTurn = {-14, 0, 0};
         p.chestTurn = {-24, 0, 0};
         p.look = {-4, 0, 0};
         p.hands[0] = {.place = {-0.12F, 1.98F, -0.16F}, .elbow = {1, 0.2F, 0.4F}, .roll = 0};
         p.hands[1] = {.place = {0.12F, 1.98F, -0.16F}, .elbow = {1, 0.2F, 0.4F}, .roll = 0};
         p.feet[0] = {.place = {-0.2F, 0.36F, 0.02F}, .pitch = 50, .knee = {0.5F, 0, 1}};
         p.feet[1] = {.place = {0.2F, 0.3F, -0.16F}, .pitch = 60, .knee = {0.5F, 0, 1}};
         p.face = k_shout;
         p.handSize = 1.2F;
     }},
    {"Pound", "Guard",
     [](Pose& p) {
         p.hips = {0, 0.5F, -0.02F};
         p.hipsTurn = {34, 0, 0};
         p.chestTurn = {44, 0, 0};
         p.look = {20, 0, 0};
         p.hands[0] = {.place = {-0.1F, 0.2F, 0.52F}, .elbow = {1, 0.5F, 0}, .roll = 0};
         p.hands[1] = {.place = {0.1F, 0.2F, 0.52F}, .elbow = {1, 0.5F, 0}, .roll = 0};
         p.feet[0] = {.place = {-0.32F, 0.085F, 0.08F}, .yaw = 30, .knee = {0.9F, 0, 1}};
         p.feet[1] = {.place = {0.32F, 0.085F, -0.08F}, .yaw = 34, .knee = {0.9F, 0, 1}};
         p.face = k_shout;
         p.handSize = 1.4F;
     }},

    // ---- Legs
    {"KneeWind", "Guard", // both hands have hold of something
     [](Pose& p) {
         p.hips = {0.04F, 0.62F, -0.14F};
         p.hipsTurn = {22, 44, 0};
         p.chestTurn = {14, -6, 0};
         p.hands[0] = {.place = {-0.18F, 1.42F, 0.62F}, .elbow = {1, -0.4F, 0}, .roll = 60, .fist = 0.3F};
         p.hands[1] = {.place = {0.2F, 1.42F, 0.58F}, .elbow = {1, -0.4F, 0}, .roll = 60, .fist = 0.3F};
         p.face = k_grit;
     }},
    {"Knee", "Guard", // in the air, bent like a bow, the arms pull past the hips
     [](Pose& p) {
         p.hips = {-0.03F, 1.06F, 0.3F};
         p.hipsTurn = {-32, -20, 0};
         p.chestTurn = {-6, 6, 0};
         p.look = {10, 0, 0};
         p.hands[0] = {.place = {-0.4F, 1.02F, 0.1F}, .elbow = {1, 0, -0.8F}, .roll = 40};
         p.hands[1] = {.place = {0.42F, 1.0F, -0.06F}, .elbow = {1, 0, -0.8F}, .roll = 40};
         p.feet[0] = {.place = {-0.1F, 0.3F, -0.06F}, .yaw = 10, .pitch = 66};
         p.feet[1] = {.place = {0.05F, 0.78F, 0.36F}, .pitch = 50, .knee = {0, 0.7F, 1}};
         p.face = k_shout;
     }},
    {"KickWind", "Guard", // the knee comes first
     [](Pose& p) {
         p.hips = {-0.04F, 0.86F, -0.02F};
         p.hipsTurn = {-12, 6, 6};
         p.chestTurn = {8, 16, 0};
         p.hands[0] = {.place = {-0.24F, 1.4F, 0.36F}, .elbow = {1, -0.7F, -0.3F}, .roll = 30};
         p.hands[1] = {.place = {0.28F, 1.3F, 0.1F}, .elbow = {1, -0.4F, -0.6F}, .roll = 30};
         p.feet[0] = {.place = {-0.12F, 0.085F, 0.06F}, .yaw = 30};
         p.feet[1] = {.place = {0.16F, 0.66F, 0.04F}, .pitch = 50, .knee = {0.3F, 0.4F, 1}};
         p.face = k_grit;
     }},
    {"SnapKick", "KickWind",
     [](Pose& p) {
         p.hips = {-0.04F, 0.88F, 0.16F};
         p.hipsTurn = {-24, -20, 0};
         p.chestTurn = {10, 6, 0};
         p.hands[0].place = {-0.32F, 1.22F, 0.24F};
         p.hands[1].place = {0.42F, 1.06F, -0.02F};
         p.feet[0] = {.place = {-0.12F, 0.1F, 0.06F}, .yaw = 36};
         p.feet[1] = {.place = {0.02F, 1.16F, 0.98F}, .pitch = 8, .knee = {0.1F, 1, 0.3F}};
         p.face = k_shout;
     }},
    {"LowKick", "KickWind",
     [](Pose& p) {
         p.hips = {-0.06F, 0.78F, 0.04F};
         p.hipsTurn = {-8, -46, 10};
         p.chestTurn = {10, 28, 0};
         p.hands[1].place = {0.44F, 1.0F, -0.12F};
         p.feet[1] = {.place = {-0.04F, 0.4F, 0.8F}, .yaw = -40, .pitch = 50, .knee = {0.8F, 0.3F, 0.6F}};
         p.face = k_grit;
     }},
    {"RoundhouseWind", "KickWind",
     [](Pose& p) {
         p.hips = {0.05F, 0.74F, -0.12F};
         p.hipsTurn = {8, 66, 4};
         p.chestTurn = {12, 44, 0};
         p.hands[0] = {.place = {-0.14F, 1.36F, 0.54F}, .elbow = {1, -0.6F, 0}, .roll = 60, .fist = 0.3F};
         p.hands[1] = {.place = {0.46F, 1.04F, -0.32F}, .elbow = {1, 0.2F, -0.8F}, .roll = 30};
         p.feet[0].place = {-0.16F, 0.085F, 0.24F};
         p.feet[0].yaw = 10;
         p.feet[1] = {.place = {0.26F, 0.16F, -0.42F}, .yaw = 50, .knee = {1, 0, 0.6F}};
     }},
    {"Roundhouse", "KickWind",
     [](Pose& p) {
         p.hips = {-0.1F, 0.9F, 0.08F};
         p.hipsTurn = {26, -66, 26};
         p.chestTurn = {4, 22, 8};
         p.look = {4, 0, 22};
         p.hands[0] = {.place = {-0.5F, 1.3F, 0.14F}, .elbow = {1, -0.4F, -0.6F}, .roll = 30};
         p.hands[1] = {.place = {0.02F, 1.02F, -0.5F}, .elbow = {1, 0.3F, -0.3F}, .roll = 30};
         p.feet[0] = {.place = {-0.08F, 0.13F, 0.02F}, .yaw = 100, .knee = {1, 0, 0.1F}};
         p.feet[1] = {.place = {-0.02F, 1.5F, 0.78F}, .yaw = -10, .pitch = -46, .knee = {0.9F, 0.6F, 0}};
         p.face = k_shout;
     }},
    {"AxeUp", "KickWind",
     [](Pose& p) {
         p.hips = {-0.04F, 0.96F, 0.04F};
         p.hipsTurn = {-34, 4, 0};
         p.chestTurn = {14, 6, 0};
         p.look = {-6, 0, 0};
         p.hands[0].place = {-0.44F, 1.16F, 0.16F};
         p.hands[1].place = {0.44F, 1.06F, -0.1F};
         p.feet[0] = {.place = {-0.08F, 0.17F, 0}, .yaw = 20};
         p.feet[1] = {.place = {0.08F, 1.72F, 0.32F}, .pitch = -70, .knee = {0.1F, 0.2F, 1}};
         p.face = k_shout;
     }},
    {"AxeDown", "KickWind",
     [](Pose& p) {
         p.hips = {-0.04F, 0.8F, 0.2F};
         p.hipsTurn = {-8, -14, 0};
         p.chestTurn = {28, 4, 0};
         p.look = {10, 0, 0};
         p.hands[0].place = {-0.4F, 1.36F, 0.04F};
         p.hands[1].place = {0.46F, 1.3F, -0.06F};
         p.feet[0] = {.place = {-0.12F, 0.14F, -0.16F}, .yaw = 20};
         p.feet[1] = {.place = {0.04F, 0.92F, 0.96F}, .pitch = -10, .knee = {0.1F, 1, 0.3F}};
         p.face = k_shout;
     }},
    {"SweepWind", "Guard",
     [](Pose& p) {
         p.hips = {0.04F, 0.52F, -0.04F};
         p.hipsTurn = {14, 60, 0};
         p.chestTurn = {20, 20, 0};
         p.hands[0] = {.place = {-0.2F, 0.9F, 0.42F}, .elbow = {1, -0.2F, 0}, .roll = 60, .fist = 0.2F};
         p.hands[1] = {.place = {0.42F, 0.86F, -0.1F}, .elbow = {1, 0.2F, -0.6F}, .roll = 60};
         p.face = k_grit;
     }},
    {"Sweep", "Guard",
     [](Pose& p) {
         p.hips = {-0.08F, 0.42F, -0.06F};
         p.hipsTurn = {10, -50, 14};
         p.chestTurn = {24, 24, 10};
         p.look = {10, 0, 0};
         p.hands[0] = {.place = {-0.46F, 0.17F, -0.1F}, .elbow = {1, 0.4F, -0.4F}, .roll = 90, .bend = -70, .fist = 0};
         p.hands[1] = {.place = {0.46F, 0.95F, -0.16F}, .elbow = {1, 0.3F, -0.4F}, .roll = 60};
         p.feet[0] = {.place = {-0.16F, 0.13F, 0.1F}, .yaw = 60, .knee = {1, 0.4F, 0.6F}};
         p.feet[1] = {.place = {0.0F, 0.13F, 0.76F}, .yaw = -50, .pitch = 20, .knee = {0.3F, 1, 0.2F}};
         p.face = k_shout;
     }},
    {"SpinBack", "RoundhouseWind", // halfway round, the back to the opponent
     [](Pose& p) {
         p.hips = {0, 0.84F, 0.02F};
         p.hipsTurn = {6, 150, 0};
         p.chestTurn = {10, 24, 0};
         p.look = {0, 96, 0};
         p.hands[0] = {.place = {0.12F, 1.24F, 0.34F}, .elbow = {1, -0.3F, -0.4F}, .roll = 30};
         p.hands[1] = {.place = {-0.16F, 1.2F, -0.3F}, .elbow = {1, -0.3F, -0.4F}, .roll = 30};
         p.feet[0] = {.place = {0.02F, 0.12F, 0.08F}, .yaw = -140, .knee = {-0.8F, 0, -1}};
         p.feet[1] = {.place = {-0.02F, 0.42F, -0.2F}, .yaw = 150, .pitch = 30, .knee = {0.4F, 0, -1}};
     }},
    {"FlyKick", "KickWind", // through the air, one leg like a spear
     [](Pose& p) {
         p.hips = {0, 1.02F, -0.06F};
         p.hipsTurn = {-46, -50, 0};
         p.chestTurn = {20, 20, 0};
         p.look = {0, 0, 0};
         p.hands[0] = {.place = {-0.44F, 1.42F, -0.26F}, .elbow = {1, 0, -0.6F}, .roll = 30};
         p.hands[1] = {.place = {0.36F, 1.16F, -0.5F}, .elbow = {1, 0.2F, -0.6F}, .roll = 30};
         p.feet[0] = {.place = {-0.1F, 0.74F, -0.02F}, .pitch = 60, .knee = {0.3F, 0.2F, 1}};
         p.feet[1] = {.place = {0.02F, 1.14F, 0.76F}, .yaw = -20, .pitch = 0, .knee = {0.4F, 1, 0}};
         p.face = k_shout;
     }},

    // ---- Shoulder first: tackles and shields
    {"BashWind", "Guard",
     [](Pose& p) {
         p.hips = {0.03F, 0.7F, -0.16F};
         p.hipsTurn = {14, 20, 0};
         p.chestTurn = {18, 4, 0};
         p.hands[0] = {.place = {-0.12F, 1.24F, 0.24F}, .elbow = {1, -0.1F, 0.6F}, .roll = 0};
         p.hands[1] = {.place = {0.3F, 1.02F, 0.0F}, .elbow = {1, -0.3F, -0.6F}, .roll = 0};
         p.face = k_grit;
         p.hands[0].point = {-0.3F, 0.1F, 1};
         p.hands[0].held = k_backOfHand;
     }},
    {"Bash", "Guard",
     [](Pose& p) {
         p.hips = {0, 0.7F, 0.26F};
         p.hipsTurn = {16, 56, 0};
         p.chestTurn = {18, 28, -8};
         p.look = {6, 10, 0};
         p.hands[0] = {.place = {-0.04F, 1.32F, 0.56F}, .elbow = {1, 0.2F, 0.9F}, .roll = 0};
         p.hands[1] = {.place = {0.3F, 1.0F, -0.04F}, .elbow = {1, -0.3F, -0.6F}, .roll = 0};
         p.feet[0] = {.place = {-0.12F, 0.085F, 0.52F}, .yaw = 6};
         p.feet[1] = {.place = {0.2F, 0.16F, -0.44F}, .yaw = 20, .knee = {0.3F, -0.1F, 1}};
         p.face = k_shout;
         p.hands[0].point = {0, 0.1F, 1};
         p.hands[0].held = k_backOfHand;
     }},

    // ---- Blades, in the right hand
    {"CutWind", "Guard", // the blade hangs down behind the back
     [](Pose& p) {
         p.hips = {0.08F, 0.74F, -0.16F};
         p.hipsTurn = {-4, 66, 0};
         p.chestTurn = {-8, 44, 6};
         p.hands[0] = {.place = {0.02F, 1.36F, 0.5F}, .elbow = {1, -0.5F, 0}, .roll = 70, .fist = 0.1F};
         p.hands[1] = {.place = {0.46F, 1.66F, -0.36F}, .elbow = {1, 0.3F, -0.1F}, .roll = 10, .bend = -20};
         p.face = k_grit;
         p.hands[1].point = {0.25F, 0.35F, -0.9F};
     }},
    {"Cut", "Cross", // down to the left
     [](Pose& p) {
         p.hips = {0, 0.68F, 0.26F};
         p.hipsTurn = {20, -30, 0};
         p.chestTurn = {14, -40, 0};
         p.hands[0] = {.place = {-0.5F, 1.2F, -0.06F}, .elbow = {1, 0.2F, -0.6F}, .roll = 30};
         p.hands[1] = {.place = {0.04F, 1.24F, 0.92F}, .elbow = {1, 0.3F, 0}, .roll = 60, .bend = 10};
         p.handSize = 1;
         p.hands[1].point = {-0.2F, 0.15F, 1};
     }},
    {"CutAfter", "Cut", // all the way round, the body after it
     [](Pose& p) {
         p.hips = {-0.04F, 0.58F, 0.26F};
         p.hipsTurn = {28, -48, 0};
         p.chestTurn = {26, -50, -8};
         p.hands[0] = {.place = {-0.56F, 1.0F, -0.3F}, .elbow = {1, 0.4F, -0.6F}, .roll = 30};
         p.hands[1] = {.place = {-0.46F, 0.82F, 0.34F}, .elbow = {1, 0.3F, 0.4F}, .roll = 70, .bend = 20};
         p.hands[1].point = {-0.85F, -0.5F, 0.1F};
     }},
    {"BackhandWind", "CutAfter",
     [](Pose& p) {
         p.hips = {-0.04F, 0.74F, 0.02F};
         p.hands[1] = {.place = {-0.34F, 1.2F, 0.3F}, .elbow = {0.6F, 0, 1}, .roll = 80, .bend = 30};
         p.feet[0] = {.place = {-0.18F, 0.085F, 0.3F}, .yaw = 10};
         p.face = k_grit;
         p.hands[1].point = {-0.9F, 0.2F, -0.3F};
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
         p.face = k_shout;
         p.hands[1].point = {0.35F, 0.1F, 1};
     }},
    {"BackhandAfter", "Backhand", // both arms open
     [](Pose& p) {
         p.hips = {0.08F, 0.7F, 0.2F};
         p.hipsTurn = {-4, 62, 0};
         p.chestTurn = {-12, 46, 4};
         p.hands[0].place = {-0.4F, 1.1F, 0.4F};
         p.hands[1].place = {0.66F, 1.58F, 0.0F};
         p.hands[1].point = {0.8F, 0.4F, -0.6F};
     }},
    {"CleaveWind", "PoundWind", // both hands over the head, on the ground: a bow from the toes to the blade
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
    {"JumpWind", "CleaveWind", // the same in the air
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
         p.hipsTurn = {28, 0, 0};
         p.chestTurn = {30, 0, 0};
         p.look = {12, 0, 0};
         p.hands[0] = {.place = {-0.02F, 0.98F, 0.84F}, .elbow = {1, -0.2F, 0}, .roll = 10};
         p.hands[1] = {.place = {0.04F, 1.02F, 0.92F}, .elbow = {1, -0.2F, 0}, .roll = 10};
         p.handSize = 1;
         p.hands[1].point = {0, 0.15F, 1};
     }},
    {"CleaveAfter", "Cleave", // the blade is in the floor
     [](Pose& p) {
         p.hips = {0, 0.5F, 0.18F};
         p.hipsTurn = {42, 0, 0};
         p.chestTurn = {40, 0, 0};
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
    {"Rise", "Uppercut",
     [](Pose& p) {
         p.hands[1] = {.place = {0.16F, 1.95F, 0.32F}, .elbow = {1, -0.2F, 0.6F}, .roll = 20, .bend = -20};
         p.hands[1].point = {0, 1, 0.4F};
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

    // ---- From afar
    {"Draw", "Guard", // a bow in the left hand
     [](Pose& p) {
         p.hips = {0.03F, 0.78F, -0.08F};
         p.hipsTurn = {0, 64, 0};
         p.chestTurn = {0, 20, -3};
         p.hands[0] = {.place = {-0.1F, 1.46F, 0.58F}, .elbow = {0.5F, -1, 0}, .roll = 0};
         p.hands[1] = {.place = {0.16F, 1.47F, -0.12F}, .elbow = {1, 0.3F, -1}, .roll = 30, .fist = 0.75F};
         p.feet[0].place = {-0.12F, 0.085F, 0.3F};
         p.feet[1] = {.place = {0.16F, 0.085F, -0.32F}, .yaw = 70, .knee = {1, 0, 0.6F}};
         p.face = {.mouth = 0.01F, .smile = 0.7F, .eyes = 0.6F, .anger = 1.4F};
     }},
    {"Loose", "Draw",
     [](Pose& p) {
         p.hips.z = -0.03F;
         p.hands[0].place = {-0.1F, 1.47F, 0.62F};
         p.hands[1] = {.place = {0.42F, 1.5F, -0.46F}, .elbow = {1, 0, -0.4F}, .roll = 40, .fist = 0.1F};
         p.face = k_shout;
     }},
    {"LooseAfter", "Loose", // the string has let go of everything
     [](Pose& p) {
         p.hips = {0.04F, 0.74F, -0.14F};
         p.hipsTurn.y += 10;
         p.chestTurn = {-10, 34, 8};
         p.hands[0].place = {-0.14F, 1.32F, 0.6F};
         p.hands[1].place = {0.6F, 1.36F, -0.62F};
     }},
    {"DrawHigh", "Draw",
     [](Pose& p) {
         p.hipsTurn = {-8, 64, -12};
         p.chestTurn = {-6, 20, -16};
         p.look = {-26, 0, 0};
         p.hands[0].place = {-0.1F, 1.78F, 0.4F};
         p.hands[1].place = {0.14F, 1.46F, -0.2F};
     }},
    {"LooseHigh", "DrawHigh",
     [](Pose& p) {
         p.hands[0].place = {-0.1F, 1.82F, 0.42F};
         p.hands[1] = {.place = {0.4F, 1.3F, -0.5F}, .elbow = {1, 0, -0.4F}, .roll = 40, .fist = 0.1F};
         p.face = k_shout;
     }},
    {"Gather", "Guard", // power between the hands, at the right hip
     [](Pose& p) {
         p.hips = {0.05F, 0.68F, -0.1F};
         p.hipsTurn = {10, 56, 0};
         p.chestTurn = {14, 34, 0};
         p.look = {4, 0, 0};
         p.hands[0] = {.place = {0.2F, 1.02F, 0.1F}, .elbow = {0.6F, -0.4F, 1}, .roll = 0, .bend = -20, .fist = 0.25F};
         p.hands[1] = {.place = {0.4F, 0.96F, -0.14F}, .elbow = {1, 0, -1}, .roll = -20, .bend = -30, .fist = 0.25F};
         p.feet[0].place = {-0.18F, 0.085F, 0.3F};
         p.feet[1].place = {0.24F, 0.09F, -0.34F};
         p.face = k_grit;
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
         p.face = k_shout;
     }},

    {"ReleaseAfter", "Release", // thrown back by it, the arms up
     [](Pose& p) {
         p.hips = {0.02F, 0.72F, -0.14F};
         p.hipsTurn = {-12, 14, 0};
         p.chestTurn = {-14, 0, 0};
         p.look = {6, 0, 0};
         p.hands[0].place = {-0.24F, 1.66F, 0.44F};
         p.hands[1].place = {0.24F, 1.7F, 0.4F};
         p.feet[0] = {.place = {-0.18F, 0.11F, 0.36F}, .yaw = 4, .pitch = -14};
         p.feet[1] = {.place = {0.22F, 0.1F, -0.46F}, .yaw = 40};
     }},

    // ---- Getting about
    {"Run", "Guard",
     [](Pose& p) {
         p.hips = {0, 0.78F, 0.06F};
         p.hipsTurn = {30, 14, 0};
         p.chestTurn = {12, -20, 0};
         p.look = {-2, 0, 0};
         p.hands[0] = {.place = {-0.3F, 1.02F, -0.3F}, .elbow = {0.6F, 0.6F, -1}, .roll = 0};
         p.hands[1] = {.place = {0.2F, 1.22F, 0.48F}, .elbow = {0.8F, -1, -0.3F}, .roll = 0};
         p.feet[0] = {.place = {-0.1F, 0.36F, 0.46F}, .pitch = -8, .knee = {0.1F, 0.6F, 1}};
         p.feet[1] = {.place = {0.1F, 0.3F, -0.62F}, .pitch = 70, .knee = {0, -0.3F, 1}};
         p.face = k_grit;
     }},
    {"Backdash", "Guard",
     [](Pose& p) {
         p.hips = {0.02F, 0.74F, -0.1F};
         p.hipsTurn = {22, 30, 0};
         p.chestTurn = {20, 4, 0};
         p.look = {0, 0, 0};
         p.hands[0].place = {-0.22F, 1.16F, 0.5F};
         p.hands[1].place = {0.2F, 1.2F, 0.36F};
         p.feet[0] = {.place = {-0.16F, 0.22F, 0.5F}, .pitch = -14};
         p.feet[1] = {.place = {0.18F, 0.2F, -0.18F}, .pitch = 30};
         p.face = k_grit;
     }},
    {"Dodge", "Guard", // to the right
     [](Pose& p) {
         p.hips = {-0.04F, 0.62F, 0};
         p.hipsTurn = {12, 20, -24};
         p.chestTurn = {16, 6, -16};
         p.look = {2, 0, -8};
         p.hands[0] = {.place = {-0.34F, 1.1F, 0.34F}, .elbow = {1, -0.4F, 0}, .roll = 40};
         p.hands[1] = {.place = {0.38F, 1.08F, 0.26F}, .elbow = {1, -0.4F, 0}, .roll = 40};
         p.feet[0] = {.place = {-0.46F, 0.16F, 0.1F}, .yaw = -10, .knee = {-0.1F, 0, 1}};
         p.feet[1] = {.place = {0.34F, 0.14F, -0.02F}, .yaw = 20, .knee = {0.6F, 0, 1}};
         p.face = k_grit;
     }},
    {"DodgeSlide", "Dodge", // caught on the right leg, the left one trails, a hand brakes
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
    {"Block", "Guard",
     [](Pose& p) {
         p.hips = {0.02F, 0.73F, -0.06F};
         p.hipsTurn = {4, 26, 0};
         p.chestTurn = {16, 0, 0};
         p.look = {12, 0, 0};
         p.hands[0] = {.place = {-0.1F, 1.52F, 0.34F}, .elbow = {0.3F, -1, 0.4F}, .roll = -40};
         p.hands[1] = {.place = {0.1F, 1.52F, 0.32F}, .elbow = {0.3F, -1, 0.4F}, .roll = -40};
         p.face = {.mouth = 0.01F, .smile = 0.7F, .eyes = 0.5F, .anger = 1.3F};
     }},
    {"BlockLow", "Block",
     [](Pose& p) {
         p.hips = {0.01F, 0.71F, -0.06F};
         p.chestTurn = {18, 2, 0};
         p.hands[0].place.y -= 0.03F;
         p.hands[1].place.y -= 0.03F;
     }},
    {"BlockHit", "Block", // behind both forearms, the rear leg a prop
     [](Pose& p) {
         p.hips = {0.02F, 0.66F, -0.2F};
         p.hipsTurn = {2, 30, 0};
         p.chestTurn = {30, 0, 0};
         p.look = {34, 0, 0};
         p.hands[0].place = {-0.1F, 1.42F, 0.16F};
         p.hands[1].place = {0.12F, 1.4F, 0.12F};
         p.feet[0] = {.place = {-0.16F, 0.1F, 0.3F}, .pitch = -12};
         p.feet[1] = {.place = {0.22F, 0.12F, -0.56F}, .yaw = 40, .knee = {0.5F, 0, 1}};
         p.face = k_grit;
     }},

    // ---- Struck
    {"StruckFace", "Guard", // the head goes first, the chest after it; hands and feet are late
     [](Pose& p) {
         p.hips = {0.0F, 0.77F, 0.02F};
         p.hipsTurn = {-16, 12, 4};
         p.chestTurn = {-34, -16, 8};
         p.look = {-58, -18, 12};
         p.hands[0] = {.place = {-0.34F, 1.2F, 0.5F}, .elbow = {0.9F, -1, 0.2F}, .roll = 60, .bend = 30, .fist = 0.1F};
         p.hands[1] = {.place = {0.42F, 1.08F, 0.34F}, .elbow = {1, -0.6F, 0}, .roll = 60, .bend = 30, .fist = 0.1F};
         p.feet[0] = {.place = {-0.16F, 0.12F, 0.34F}, .yaw = 0, .pitch = -24};
         p.feet[1] = {.place = {0.22F, 0.1F, -0.34F}, .yaw = 50, .knee = {0.8F, 0, 1}};
         p.face = k_hurt;
     }},
    {"StruckRight", "Guard", // head and shoulders wrung round to the right
     [](Pose& p) {
         p.hips = {0.1F, 0.74F, -0.06F};
         p.hipsTurn = {8, 62, -8};
         p.chestTurn = {16, 50, -16};
         p.look = {14, 112, -30};
         p.hands[0] = {.place = {0.1F, 1.42F, 0.42F}, .elbow = {1, -0.2F, 0.4F}, .roll = 80, .bend = 40, .fist = 0};
         p.hands[1] = {.place = {0.5F, 0.98F, -0.42F}, .elbow = {1, 0, -0.6F}, .roll = 40, .fist = 0.1F};
         p.feet[0] = {.place = {-0.1F, 0.2F, 0.24F}, .yaw = -40, .pitch = 50};
         p.feet[1] = {.place = {0.26F, 0.085F, -0.3F}, .yaw = 70, .knee = {1, 0, 0.6F}};
         p.face = k_hurt;
     }},
    {"StruckLeft", "Guard", // and to the left
     [](Pose& p) {
         p.hips = {-0.08F, 0.74F, -0.02F};
         p.hipsTurn = {8, -24, 10};
         p.chestTurn = {16, -48, 18};
         p.look = {14, -100, 30};
         p.hands[0] = {.place = {-0.5F, 0.98F, -0.3F}, .elbow = {1, 0, -0.6F}, .roll = 40, .fist = 0.1F};
         p.hands[1] = {.place = {-0.06F, 1.42F, 0.44F}, .elbow = {1, -0.2F, 0.4F}, .roll = 80, .bend = 40, .fist = 0};
         p.feet[0] = {.place = {-0.2F, 0.085F, 0.26F}, .yaw = 40, .knee = {0.6F, 0, 1}};
         p.feet[1] = {.place = {0.16F, 0.24F, -0.3F}, .yaw = -10, .pitch = 60};
         p.face = k_hurt;
     }},
    {"StruckBelly", "Guard", // lifted off the floor, folded over what struck
     [](Pose& p) {
         p.hips = {0, 1.0F, -0.26F};
         p.hipsTurn = {44, 8, 0};
         p.chestTurn = {62, 0, 0};
         p.look = {34, 10, 0};
         p.hands[0] = {.place = {-0.34F, 0.78F, 0.62F}, .elbow = {1, 0.2F, 0}, .roll = 70, .bend = 30, .fist = 0};
         p.hands[1] = {.place = {0.34F, 0.72F, 0.56F}, .elbow = {1, 0.2F, 0}, .roll = 70, .bend = 30, .fist = 0};
         p.feet[0] = {.place = {-0.15F, 0.3F, 0.16F}, .yaw = 4, .pitch = 62};
         p.feet[1] = {.place = {0.17F, 0.26F, -0.04F}, .yaw = 10, .pitch = 66};
         p.face = k_hurt;
     }},
    {"HoldBelly", "Guard", // arms wrapped round it, on weak knees
     [](Pose& p) {
         p.hips = {0.02F, 0.62F, -0.2F};
         p.hipsTurn = {34, 8, 0};
         p.chestTurn = {44, 0, 0};
         p.look = {52, 0, 0};
         p.hands[0] = {.place = {0.08F, 0.82F, 0.2F}, .elbow = {1, -0.2F, 0.3F}, .roll = 0, .bend = 30, .fist = 0.3F};
         p.hands[1] = {.place = {-0.06F, 0.76F, 0.2F}, .elbow = {1, -0.2F, 0.3F}, .roll = 0, .bend = 30, .fist = 0.3F};
         p.feet[0] = {.place = {-0.16F, 0.085F, 0.16F}, .yaw = -14, .knee = {-0.4F, 0, 1}};
         p.feet[1] = {.place = {0.2F, 0.1F, -0.24F}, .yaw = 6, .knee = {-0.3F, 0, 1}};
         p.face = k_dazed;
     }},
    {"StruckLeg", "Guard", // the front leg is gone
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
         p.face = k_hurt;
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
         p.face = k_hurt;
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
         p.face = k_hurt;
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
         p.face = k_dazed;
     }},
    {"ReelOver", "Reel", // caught on the other foot, a hand at the jaw
     [](Pose& p) {
         p.hips = {-0.02F, 0.66F, -0.16F};
         p.hipsTurn = {18, 30, 4};
         p.chestTurn = {30, 10, 8};
         p.look = {22, 10, 10};
         p.hands[0] = {.place = {-0.04F, 1.24F, 0.3F}, .elbow = {1, -0.7F, 0}, .roll = 30, .fist = 0.5F};
         p.hands[1] = {.place = {0.46F, 0.8F, 0.02F}, .elbow = {1, 0, -0.6F}, .roll = 20, .fist = 0.6F};
         p.feet[0] = {.place = {-0.18F, 0.085F, 0.18F}, .yaw = 4};
         p.feet[1] = {.place = {0.22F, 0.12F, -0.42F}, .yaw = 40, .knee = {0.6F, 0, 1}};
         p.face = k_grit;
     }},
    {"StruckBack", "Guard",
     [](Pose& p) {
         p.hips = {0, 0.76F, 0.16F};
         p.hipsTurn = {4, 10, 0};
         p.chestTurn = {-30, 10, -6};
         p.look = {-30, 10, 0};
         p.hands[0] = {.place = {-0.56F, 1.26F, -0.16F}, .elbow = {1, -0.3F, -1}, .roll = 40, .fist = 0.1F};
         p.hands[1] = {.place = {0.56F, 1.2F, -0.2F}, .elbow = {1, -0.3F, -1}, .roll = 40, .fist = 0.1F};
         p.feet[0] = {.place = {-0.16F, 0.085F, 0.34F}, .yaw = 0};
         p.feet[1] = {.place = {0.18F, 0.16F, -0.3F}, .yaw = 10};
         p.face = k_hurt;
     }},
    {"Dazed", "Guard",
     [](Pose& p) {
         p.hips = {0.04F, 0.76F, -0.04F};
         p.hipsTurn = {8, 6, 6};
         p.chestTurn = {22, 0, 8};
         p.look = {26, 8, 18};
         p.hands[0] = {.place = {-0.3F, 0.86F, 0.24F}, .elbow = {1, -0.2F, -0.6F}, .roll = 10, .fist = 0.2F};
         p.hands[1] = {.place = {0.34F, 0.84F, 0.2F}, .elbow = {1, -0.2F, -0.6F}, .roll = 10, .fist = 0.2F};
         p.feet[0] = {.place = {-0.18F, 0.085F, 0.12F}, .yaw = -8, .knee = {-0.2F, 0, 1}};
         p.feet[1] = {.place = {0.2F, 0.085F, -0.12F}, .yaw = 0, .knee = {-0.2F, 0, 1}};
         p.face = k_dazed;
     }},
    {"DazedOver", "Dazed",
     [](Pose& p) {
         p.hips = {-0.05F, 0.74F, 0};
         p.hipsTurn = {8, 6, -6};
         p.chestTurn = {20, 0, -10};
         p.look = {24, -8, -20};
     }},
    {"FlyBack", "Guard", // off the feet: the belly goes, hands and feet are left behind
     [](Pose& p) {
         p.hips = {0, 1.0F, -0.34F};
         p.hipsTurn = {-26, 0, 0};
         p.chestTurn = {66, 0, 0};
         p.look = {26, 0, 0};
         p.hands[0] = {.place = {-0.3F, 1.2F, 0.62F}, .elbow = {1, 0, 0}, .roll = 70, .bend = 30, .fist = 0};
         p.hands[1] = {.place = {0.32F, 1.1F, 0.62F}, .elbow = {1, 0, 0}, .roll = 70, .bend = 30, .fist = 0};
         p.feet[0] = {.place = {-0.16F, 0.72F, 0.42F}, .pitch = 30, .knee = {0.2F, 1, 0.3F}};
         p.feet[1] = {.place = {0.2F, 0.5F, 0.34F}, .pitch = 40, .knee = {0.2F, 1, 0.3F}};
         p.face = k_hurt;
     }},
    {"FlyOpen", "FlyBack", // turns over in the air, the head falls back
     [](Pose& p) {
         p.hips = {0, 1.14F, -0.2F};
         p.hipsTurn = {-82, 0, 10};
         p.chestTurn = {-26, 0, 6};
         p.look = {-130, 0, 0};
         p.hands[0] = {.place = {-0.6F, 1.36F, -0.5F}, .elbow = {1, 0, 0}, .roll = 40, .fist = 0};
         p.hands[1] = {.place = {0.62F, 1.5F, -0.4F}, .elbow = {1, 0, 0}, .roll = 40, .fist = 0};
         p.feet[0] = {.place = {-0.18F, 1.56F, 0.36F}, .pitch = -50, .knee = {0.2F, 1, 0}};
         p.feet[1] = {.place = {0.22F, 1.2F, 0.5F}, .pitch = -20, .knee = {0.2F, 1, 0}};
     }},
    {"Slam", "FlyOpen", // on the shoulders, the legs still up
     [](Pose& p) {
         p.hips = {0, 0.34F, -0.04F};
         p.hipsTurn = {-112, 0, 4};
         p.chestTurn = {16, 0, 0};
         p.look = {-64, 10, 0};
         p.hands[0] = {.place = {-0.72F, 0.12F, -0.36F}, .elbow = {0.2F, -0.3F, -1}, .roll = -60, .fist = 0.1F};
         p.hands[1] = {.place = {0.7F, 0.12F, -0.5F}, .elbow = {0.2F, -0.3F, -1}, .roll = -60, .fist = 0.1F};
         p.feet[0] = {.place = {-0.22F, 1.0F, 0.3F}, .pitch = -60, .knee = {0.3F, 0.4F, 1}};
         p.feet[1] = {.place = {0.26F, 0.84F, 0.5F}, .pitch = -50, .knee = {0.3F, 0.4F, 1}};
     }},
    {"LieBack", "Guard",
     [](Pose& p) {
         p.hips = {0, 0.14F, 0};
         p.hipsTurn = {-86, 0, 0};
         p.chestTurn = {0, 0, 0};
         p.look = {-78, 14, 0};
         p.hands[0] = {.place = {-0.66F, 0.09F, -0.42F}, .elbow = {0.2F, -0.3F, -1}, .roll = -60, .fist = 0.3F};
         p.hands[1] = {.place = {0.56F, 0.09F, -0.72F}, .elbow = {0.2F, -0.3F, -1}, .roll = -60, .fist = 0.3F};
         p.feet[0] = {.place = {-0.26F, 0.09F, 0.8F}, .yaw = 24, .pitch = -64, .knee = {0.3F, 1, 0}};
         p.feet[1] = {.place = {0.2F, 0.1F, 0.5F}, .yaw = 10, .pitch = -6, .knee = {0.3F, 1, 0}};
         p.face = k_out;
     }},
    {"FlyFront", "Guard",
     [](Pose& p) {
         p.hips = {0, 0.84F, 0.14F};
         p.hipsTurn = {50, 0, 0};
         p.chestTurn = {-26, 0, 0};
         p.look = {10, 0, 0};
         p.hands[0] = {.place = {-0.34F, 1.0F, 0.72F}, .elbow = {1, 0, 0}, .roll = 80, .fist = 0};
         p.hands[1] = {.place = {0.34F, 1.0F, 0.72F}, .elbow = {1, 0, 0}, .roll = 80, .fist = 0};
         p.feet[0] = {.place = {-0.14F, 0.44F, -0.56F}, .pitch = 90, .knee = {0, -1, 0.4F}};
         p.feet[1] = {.place = {0.14F, 0.6F, -0.5F}, .pitch = 100, .knee = {0, -1, 0.4F}};
         p.face = k_hurt;
     }},
    {"LieFront", "Guard",
     [](Pose& p) {
         p.hips = {0, 0.13F, 0};
         p.hipsTurn = {86, 0, 0};
         p.chestTurn = {0, 0, 0};
         p.look = {70, 60, 0};
         p.hands[0] = {.place = {-0.44F, 0.07F, 0.74F}, .elbow = {1, -0.2F, 0}, .roll = 90, .fist = 0.2F};
         p.hands[1] = {.place = {0.5F, 0.07F, 0.3F}, .elbow = {1, -0.2F, 0.4F}, .roll = 90, .fist = 0.2F};
         p.feet[0] = {.place = {-0.2F, 0.1F, -0.8F}, .yaw = 10, .pitch = 80, .knee = {0.2F, -1, 0}};
         p.feet[1] = {.place = {0.16F, 0.12F, -0.76F}, .yaw = 10, .pitch = 80, .knee = {0.5F, -1, 0}};
         p.face = k_out;
     }},
    {"FlySpin", "Guard", // stretched out in the air, around its own length
     [](Pose& p) {
         p.hips = {0, 1.08F, 0};
         p.hipsTurn = {64, 0, 0};
         p.chestTurn = {10, 30, 0};
         p.look = {50, 30, 0};
         p.hands[0] = {.place = {-0.62F, 1.3F, 0.36F}, .elbow = {1, 0, 0}, .roll = 60, .fist = 0};
         p.hands[1] = {.place = {0.6F, 1.0F, 0.3F}, .elbow = {1, 0, 0}, .roll = 60, .fist = 0};
         p.feet[0] = {.place = {-0.24F, 0.86F, -0.74F}, .pitch = 90, .knee = {0, -1, 0.4F}};
         p.feet[1] = {.place = {0.2F, 0.56F, -0.5F}, .pitch = 100, .knee = {0, -1, 0.4F}};
         p.face = k_hurt;
     }},
    {"Kneel", "Guard", // both knees on the floor, arms hanging
     [](Pose& p) {
         p.hips = {0, 0.5F, -0.1F};
         p.hipsTurn = {6, 0, 0};
         p.chestTurn = {24, 0, 6};
         p.look = {44, 0, 10};
         p.hands[0] = {.place = {-0.34F, 0.5F, 0.06F}, .elbow = {1, 0, -0.6F}, .roll = 10, .fist = 0.2F};
         p.hands[1] = {.place = {0.34F, 0.48F, 0.06F}, .elbow = {1, 0, -0.6F}, .roll = 10, .fist = 0.2F};
         p.feet[0] = {.place = {-0.16F, 0.12F, -0.44F}, .pitch = 80, .knee = {0.1F, -1, 0.6F}};
         p.feet[1] = {.place = {0.16F, 0.12F, -0.44F}, .pitch = 80, .knee = {0.1F, -1, 0.6F}};
         p.face = k_out;
     }},
    {"Tuck", "Guard", // on the shoulders, hands beside the head, the knees on the chest
     [](Pose& p) {
         p.hips = {0, 0.44F, -0.2F};
         p.hipsTurn = {-136, 0, 0};
         p.chestTurn = {30, 0, 0};
         p.look = {-60, 0, 0};
         p.hands[0] = {.place = {-0.24F, 0.1F, -0.72F}, .elbow = {0.5F, 1, 0}, .roll = 90, .bend = -70, .fist = 0};
         p.hands[1] = {.place = {0.24F, 0.1F, -0.72F}, .elbow = {0.5F, 1, 0}, .roll = 90, .bend = -70, .fist = 0};
         p.feet[0] = {.place = {-0.14F, 0.96F, -0.42F}, .pitch = -100, .knee = {0.3F, 0, -1}};
         p.feet[1] = {.place = {0.14F, 0.9F, -0.36F}, .pitch = -100, .knee = {0.3F, 0, -1}};
         p.face = k_grit;
     }},
    {"Kip", "Tuck", // the legs throw the body up: a bow
     [](Pose& p) {
         p.hips = {0, 0.68F, 0.14F};
         p.hipsTurn = {-58, 0, 0};
         p.chestTurn = {-34, 0, 0};
         p.look = {-60, 0, 0};
         p.hands[0] = {.place = {-0.36F, 0.6F, -0.66F}, .elbow = {1, 0.5F, 0}, .roll = 60, .fist = 0};
         p.hands[1] = {.place = {0.36F, 0.6F, -0.66F}, .elbow = {1, 0.5F, 0}, .roll = 60, .fist = 0};
         p.feet[0] = {.place = {-0.16F, 0.3F, 0.3F}, .pitch = 30, .knee = {0.3F, 0.6F, 1}};
         p.feet[1] = {.place = {0.18F, 0.24F, 0.22F}, .pitch = 30, .knee = {0.3F, 0.6F, 1}};
         p.face = k_shout;
     }},
    {"Landed", "Guard", // deep on both feet
     [](Pose& p) {
         p.hips = {0.01F, 0.5F, -0.04F};
         p.hipsTurn = {26, 24, 0};
         p.chestTurn = {26, 4, 0};
         p.look = {0, 0, 0};
         p.hands[0] = {.place = {-0.4F, 0.7F, 0.42F}, .elbow = {1, 0.1F, 0}, .roll = 70, .fist = 0.2F};
         p.hands[1] = {.place = {0.5F, 0.9F, -0.1F}, .elbow = {1, 0.4F, -0.4F}, .roll = 70, .fist = 0.2F};
         p.feet[0] = {.place = {-0.2F, 0.085F, 0.22F}, .yaw = 10, .knee = {0.5F, 0, 1}};
         p.feet[1] = {.place = {0.24F, 0.12F, -0.24F}, .yaw = 44, .knee = {0.8F, 0, 1}};
         p.face = k_grit;
     }},
    {"PushUp", "LieFront", // chest off the floor, the knees follow
     [](Pose& p) {
         p.hips = {0, 0.42F, -0.2F};
         p.hipsTurn = {62, 0, 0};
         p.chestTurn = {-14, 0, 0};
         p.look = {8, 0, 0};
         p.hands[0] = {.place = {-0.28F, 0.1F, 0.42F}, .elbow = {1, 0.3F, -0.6F}, .roll = 90, .bend = -70, .fist = 0};
         p.hands[1] = {.place = {0.28F, 0.1F, 0.42F}, .elbow = {1, 0.3F, -0.6F}, .roll = 90, .bend = -70, .fist = 0};
         p.feet[0] = {.place = {-0.2F, 0.15F, -0.16F}, .pitch = 50, .knee = {0.5F, 0, 1}};
         p.feet[1] = {.place = {0.18F, 0.16F, -0.6F}, .pitch = 60, .knee = {0.2F, -0.4F, 1}};
         p.face = k_grit;
     }},

    // ---- Without a fight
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
         p.face = {.mouth = 0.01F, .smile = 0.7F, .eyes = 0.9F, .anger = 0.8F};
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
         p.face = {.mouth = 0.01F, .smile = 0.7F, .eyes = 0.9F, .anger = 1.2F};
     }},
    {"StandProudDeep", "StandProud",
     [](Pose& p) {
         p.hips.y -= 0.012F;
         p.chestTurn = {-4, 26, -8};
         p.hands[1].place.y -= 0.012F;
     }},
    {"Salute", "Stand", // fist in palm
     [](Pose& p) {
         p.hips.y = 0.91F;
         p.chestTurn = {14, -4, 0};
         p.look = {12, 0, 0};
         p.hands[0] = {.place = {-0.1F, 1.3F, 0.34F}, .elbow = {1, -0.2F, 0}, .roll = 10, .fist = 0};
         p.hands[1] = {.place = {0.1F, 1.29F, 0.33F}, .elbow = {1, -0.2F, 0}, .roll = 60, .fist = 1};
         p.face = k_calm;
     }},
    {"Wave", "StandProud",
     [](Pose& p) {
         p.chestTurn = {-8, 20, -12};
         p.look = {-4, 0, 10};
         p.hands[1] = {.place = {0.44F, 1.7F, 0.22F}, .elbow = {0.7F, -1, 0}, .roll = 90, .fist = 0};
         p.face = k_happy;
     }},
    {"WaveOut", "Wave",
     [](Pose& p) {
         p.look = {-4, 0, 4};
         p.hands[1].place = {0.62F, 1.62F, 0.2F};
     }},
    {"Leap", "Stand", // for joy
     [](Pose& p) {
         p.hips = {0, 1.42F, 0};
         p.hipsTurn = {-10, -24, 0};
         p.chestTurn = {-20, -10, -10};
         p.look = {-20, 0, 0};
         p.hands[0] = {.place = {-0.3F, 1.5F, 0.1F}, .elbow = {1, -0.3F, -0.6F}, .roll = 40};
         p.hands[1] = {.place = {0.26F, 2.6F, 0.1F}, .elbow = {1, 0, 0.2F}, .roll = 0};
         p.feet[0] = {.place = {-0.16F, 0.94F, 0.06F}, .pitch = 50, .knee = {0.2F, 0.4F, 1}};
         p.feet[1] = {.place = {0.14F, 0.62F, -0.36F}, .pitch = 80, .knee = {0.2F, 0, 1}};
         p.face = k_happy;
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
         p.face = k_happy;
         p.handSize = 1.15F;
     }},
};

} // namespace

const std::vector<std::pair<std::string_view, Pose>>& AllPoses()
{
    static const std::vector<std::pair<std::string_view, Pose>> k_poses = [] {
        std::vector<std::pair<std::string_view, Pose>> poses;
        for (const Entry& entry : k_entries)
        {
            Pose pose;
            const auto base = std::ranges::find(poses, entry.base, &std::pair<std::string_view, Pose>::first);
            if (base != poses.end())
                pose = base->second;
            entry.change(pose);
            poses.push_back({entry.name, pose});
        }
        return poses;
    }();
    return k_poses;
}

Pose FindPose(std::string_view name)
{
    const bool isMirrored = name.starts_with('~');
    if (isMirrored)
        name.remove_prefix(1);
    for (const auto& [known, pose] : AllPoses())
        if (known == name)
            return isMirrored ? Mirrored(pose) : pose;
    throw std::out_of_range("There is no pose \"" + std::string(name) + "\".");
}

} // namespace Art
