#include "fighters/PoseTable.h"

namespace Art
{
namespace
{

void Retreat(Pose& pose, float way)
{
    pose.hips.z -= way;
    for (Pose::Hand& hand : pose.hands)
        hand.place.z -= way;
    for (Pose::Foot& foot : pose.feet)
        foot.place.z -= way;
}

// Blows with fists, legs and shoulders.
constexpr PoseEntry k_entries[] = {
    {"JabWind", "Guard", // sinks back, and draws the striking shoulder back
     [](Pose& p) {
         p.hips = {0.07F, 0.67F, -0.18F};
         p.hipsTurn = {16, 0, 0};
         p.chestTurn = {16, -32, 0};
         p.look = {4, 0, -6};
         p.hands[0] = {.place = {-0.34F, 1.06F, -0.04F}, .elbow = {0.7F, -0.3F, -1}, .roll = 20};
         p.hands[1].place = {0.12F, 1.3F, 0.34F};
         p.feet[1] = {.place = {0.2F, 0.085F, -0.3F}, .yaw = 54, .knee = {0.8F, 0, 1}};
         p.face = Faces::grit;
     }},
    {"Jab", "Guard", // side-on, stretched in one line from the rear heel to the fist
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
         p.face = Faces::shout;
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
    {"CrossWind", "Guard", // crouches over the rear leg, the body turned back
     [](Pose& p) {
         p.hips = {0.08F, 0.7F, -0.12F};
         p.hipsTurn = {8, 58, 2};
         p.chestTurn = {14, 38, -4};
         p.hands[0] = {.place = {-0.06F, 1.34F, 0.5F}, .elbow = {1, -0.8F, 0}, .roll = 60, .fist = 0.3F};
         p.hands[1] = {.place = {0.4F, 1.18F, -0.22F}, .elbow = {1, 0, -0.8F}, .roll = 40};
         p.face = Faces::grit;
     }},
    {"Cross", "Guard", // low, the whole weight behind the fist; the other arm is flung back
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
         p.face = Faces::shout;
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
    {"ElbowWind", "CrossWind",
     [](Pose& p) {
         p.hips.y = 0.74F;
         p.hands[1] = {.place = {0.3F, 1.36F, 0}, .elbow = {1, 0, -1}, .roll = 60};
     }},
    {"Elbow", "Hook",
     [](Pose& p) {
         p.hips.z = 0.26F;
         p.hands[1] = {.place = {-0.14F, 1.32F, 0.4F}, .elbow = {0.75F, 0.1F, 1}, .roll = 90};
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
         p.feet[1] = {.place = {0.14F, 0.16F, -0.42F}, .yaw = 0, .knee = {0, -0.1F, 1}};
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
         p.face = Faces::grit;
         p.handSize = 1.25F;
     }},
    {"Smash", "Lunge",
     [](Pose& p) {
         p.hips = {0.02F, 0.66F, 0.3F};
         p.hipsTurn = {26, -40, 0};
         p.chestTurn = {20, -40, 0};
         p.hands[1].place = {-0.04F, 1.2F, 1.1F};
         p.handSize = 1.5F;
         p.feet[1].place.z = -0.36F;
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
         p.face = Faces::shout;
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
         p.face = Faces::shout;
         p.handSize = 1.4F;
     }},
    {"KneeWind", "Guard", // both hands hold on to the opponent
     [](Pose& p) {
         p.hips = {0.04F, 0.62F, -0.14F};
         p.hipsTurn = {22, 44, 0};
         p.chestTurn = {14, -6, 0};
         p.hands[0] = {.place = {-0.18F, 1.42F, 0.62F}, .elbow = {1, -0.4F, 0}, .roll = 60, .fist = 0.3F};
         p.hands[1] = {.place = {0.2F, 1.42F, 0.58F}, .elbow = {1, -0.4F, 0}, .roll = 60, .fist = 0.3F};
         p.face = Faces::grit;
     }},
    {"Knee", "Guard", // in the air, the back arched, the arms pulled down past the hips
     [](Pose& p) {
         p.hips = {-0.03F, 1.06F, 0.3F};
         p.hipsTurn = {-32, -20, 0};
         p.chestTurn = {-6, 6, 0};
         p.look = {10, 0, 0};
         p.hands[0] = {.place = {-0.4F, 1.02F, 0.1F}, .elbow = {1, 0, -0.8F}, .roll = 40};
         p.hands[1] = {.place = {0.42F, 1.0F, -0.06F}, .elbow = {1, 0, -0.8F}, .roll = 40};
         p.feet[0] = {.place = {-0.1F, 0.3F, -0.06F}, .yaw = 10, .pitch = 66};
         p.feet[1] = {.place = {0.05F, 0.78F, 0.36F}, .pitch = 50, .knee = {0, 0.7F, 1}};
         p.face = Faces::shout;
     }},
    {"KickWind", "Guard", // the knee is raised before the leg stretches
     [](Pose& p) {
         p.hips = {-0.04F, 0.86F, -0.02F};
         p.hipsTurn = {-12, 6, 6};
         p.chestTurn = {8, 16, 0};
         p.hands[0] = {.place = {-0.24F, 1.4F, 0.36F}, .elbow = {1, -0.7F, -0.3F}, .roll = 30};
         p.hands[1] = {.place = {0.28F, 1.3F, 0.1F}, .elbow = {1, -0.4F, -0.6F}, .roll = 30};
         p.feet[0] = {.place = {-0.12F, 0.085F, 0.06F}, .yaw = 30};
         p.feet[1] = {.place = {0.16F, 0.66F, 0.04F}, .pitch = 50, .knee = {0.3F, 0.4F, 1}};
         p.face = Faces::grit;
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
         p.face = Faces::shout;
     }},
    {"LowKick", "KickWind",
     [](Pose& p) {
         p.hips = {-0.06F, 0.78F, 0.04F};
         p.hipsTurn = {-8, -46, 10};
         p.chestTurn = {10, 28, 0};
         p.hands[1].place = {0.44F, 1.0F, -0.12F};
         p.feet[1] = {.place = {-0.04F, 0.4F, 0.8F}, .yaw = -40, .pitch = 50, .knee = {0.8F, 0.3F, 0.6F}};
         p.face = Faces::grit;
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
         p.hands[1] = {.place = {0.16F, 1.06F, -0.56F}, .elbow = {1, 0.3F, -0.6F}, .roll = 30};
         p.feet[0] = {.place = {-0.08F, 0.13F, 0.02F}, .yaw = 100, .knee = {1, 0, 0.1F}};
         p.feet[1] = {.place = {-0.02F, 1.5F, 0.78F}, .yaw = -10, .pitch = -46, .knee = {0.9F, 0.6F, 0}};
         p.face = Faces::shout;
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
         p.face = Faces::shout;
     }},
    {"SweepWind", "Guard",
     [](Pose& p) {
         p.hips = {0.04F, 0.52F, -0.04F};
         p.hipsTurn = {14, 60, 0};
         p.chestTurn = {20, 20, 0};
         p.hands[0] = {.place = {-0.2F, 0.9F, 0.42F}, .elbow = {1, -0.2F, 0}, .roll = 60, .fist = 0.2F};
         p.hands[1] = {.place = {0.42F, 0.86F, -0.1F}, .elbow = {1, 0.2F, -0.6F}, .roll = 60};
         p.face = Faces::grit;
     }},
    {"Sweep", "Guard", // leans back on a hand, the sweeping leg far ahead
     [](Pose& p) {
         p.hips = {-0.08F, 0.4F, -0.02F};
         p.hipsTurn = {-22, -50, 22};
         p.chestTurn = {6, 24, 16};
         p.look = {10, 0, 0};
         p.hands[0] = {.place = {-0.46F, 0.17F, -0.1F}, .elbow = {1, 0.4F, -0.4F}, .roll = 90, .bend = -70, .fist = 0};
         p.hands[1] = {.place = {0.46F, 0.95F, -0.16F}, .elbow = {1, 0.3F, -0.4F}, .roll = 60};
         p.feet[0] = {.place = {-0.16F, 0.13F, 0.1F}, .yaw = 60, .knee = {1, 0.4F, 0.6F}};
         p.feet[1] = {.place = {0.0F, 0.13F, 0.76F}, .yaw = -50, .pitch = 20, .knee = {0.3F, 1, 0.2F}};
         p.face = Faces::shout;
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
    {"FlyKick", "KickWind", // in the air, one leg stretched straight ahead
     [](Pose& p) {
         p.hips = {0, 1.02F, -0.06F};
         p.hipsTurn = {-46, -50, 0};
         p.chestTurn = {20, 20, 0};
         p.look = {0, 0, 0};
         p.hands[0] = {.place = {-0.44F, 1.42F, -0.26F}, .elbow = {1, 0, -0.6F}, .roll = 30};
         p.hands[1] = {.place = {0.36F, 1.16F, -0.5F}, .elbow = {1, 0.2F, -0.6F}, .roll = 30};
         p.feet[0] = {.place = {-0.1F, 0.74F, -0.02F}, .pitch = 60, .knee = {0.3F, 0.2F, 1}};
         p.feet[1] = {.place = {0.02F, 1.14F, 0.76F}, .yaw = -20, .pitch = 0, .knee = {0.4F, 1, 0}};
         p.face = Faces::shout;
     }},
    {"BashWind", "Guard",
     [](Pose& p) {
         p.hips = {0.03F, 0.7F, -0.16F};
         p.hipsTurn = {14, 20, 0};
         p.chestTurn = {18, 4, 0};
         p.hands[0] = {.place = {-0.12F, 1.24F, 0.32F}, .elbow = {1, -0.1F, 0.6F}, .roll = 0};
         p.hands[1] = {.place = {0.3F, 1.02F, 0.0F}, .elbow = {1, -0.3F, -0.6F}, .roll = 0};
         p.face = Faces::grit;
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
         p.face = Faces::shout;
         p.hands[0].point = {0, 0.1F, 1};
         p.hands[0].held = k_backOfHand;
     }},
    // For blows out of a run: the fighters are then chest to chest, so the limbs have to reach less far.
    {"Ram", "Bash",
     [](Pose& p) {
         Retreat(p, 0.34F);
         p.hipsTurn = {30, 50, 0};
         p.chestTurn = {20, 30, -10};
     }},
    {"RamKnee", "Knee", [](Pose& p) { Retreat(p, 0.34F); }},
};

} // namespace

std::span<const PoseEntry> BodyPoses() { return k_entries; }

} // namespace Art
