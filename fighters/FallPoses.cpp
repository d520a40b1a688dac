#include "fighters/PoseTable.h"

namespace Art
{
namespace
{

// Falling, lying and getting up. A K.O. freezes the first tick of a fall for a second. If the fighter is struck from
// the front, the camera is then to his left, so he turns his face there.
constexpr PoseEntry k_entries[] = {
    {"FlyBack", "Guard", // thrown off his feet, the belly first; hands and feet trail
     [](Pose& p) {
         p.hips = {0, 1.0F, -0.34F};
         p.hipsTurn = {-26, -34, 0};
         p.chestTurn = {58, -14, 0};
         p.look = {-12, -74, 16};
         p.hands[0] = {.place = {-0.5F, 1.0F, 0.36F}, .elbow = {1, 0, 0}, .roll = 70, .bend = 30, .fist = 0};
         p.hands[1] = {.place = {0.3F, 1.14F, 0.6F}, .elbow = {1, 0, 0}, .roll = 70, .bend = 30, .fist = 0};
         p.feet[0] = {.place = {-0.2F, 0.66F, 0.42F}, .pitch = 30, .knee = {0.2F, 1, 0.3F}};
         p.feet[1] = {.place = {0.2F, 0.46F, 0.34F}, .pitch = 40, .knee = {0.2F, 1, 0.3F}};
         p.face = Faces::shock;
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
         p.face = Faces::hurt;
     }},
    {"Launched", "StruckChin",
     [](Pose& p) {
         p.hips.z = -0.2F;
         p.hipsTurn = {-16, -40, 0};
         p.chestTurn = {-30, -14, 0};
         p.look = {-34, -78, 14};
         p.face = Faces::shock;
     }},
    {"Smashed", "StruckDown",
     [](Pose& p) {
         p.hips.z = -0.14F;
         p.hipsTurn = {34, -30, 0};
         p.look = {24, -78, -20};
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
    {"FlyOver", "FlyOpen", // upside down in the air, the feet passing over the head
     [](Pose& p) {
         p.hips = {0, 1.12F, -0.1F};
         p.hipsTurn = {166, 0, 8};
         p.chestTurn = {24, 0, 0};
         p.look = {170, 0, 0};
         p.hands[0] = {.place = {-0.56F, 0.6F, 0.2F}, .elbow = {1, 0, 0}, .roll = 40, .fist = 0};
         p.hands[1] = {.place = {0.54F, 0.46F, 0.04F}, .elbow = {1, 0, 0}, .roll = 40, .fist = 0};
         p.feet[0] = {.place = {-0.2F, 1.72F, 0.1F}, .pitch = 190, .knee = {0.2F, 0.3F, -1}};
         p.feet[1] = {.place = {0.22F, 1.5F, -0.4F}, .pitch = 150, .knee = {0.2F, 0.3F, -1}};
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
         p.face = Faces::out;
     }},
    {"BounceBack", "LieBack", // the hips fly, head and limbs stay behind
     [](Pose& p) {
         p.hips = {0, 0.4F, 0.04F};
         p.hipsTurn = {-84, 0, 6};
         p.chestTurn = {-34, 0, 4};
         p.look = {-124, 8, 0};
         p.hands[0].place = {-0.6F, 0.24F, -0.6F};
         p.hands[1].place = {0.54F, 0.2F, -0.74F};
         p.feet[0] = {.place = {-0.24F, 0.3F, 0.72F}, .yaw = 24, .pitch = -20, .knee = {0.3F, 1, 0}};
         p.feet[1] = {.place = {0.2F, 0.16F, 0.56F}, .yaw = 10, .pitch = 10, .knee = {0.3F, 1, 0}};
     }},
    {"FlyFront", "Guard",
     [](Pose& p) {
         p.hips = {0, 0.84F, 0.14F};
         p.hipsTurn = {50, 0, 0};
         p.chestTurn = {-26, 0, 0};
         p.look = {-4, 64, 0};
         p.hands[0] = {.place = {-0.34F, 1.0F, 0.72F}, .elbow = {1, 0, 0}, .roll = 80, .fist = 0};
         p.hands[1] = {.place = {0.34F, 1.0F, 0.72F}, .elbow = {1, 0, 0}, .roll = 80, .fist = 0};
         p.feet[0] = {.place = {-0.14F, 0.44F, -0.56F}, .pitch = 90, .knee = {0, -1, 0.4F}};
         p.feet[1] = {.place = {0.14F, 0.6F, -0.5F}, .pitch = 100, .knee = {0, -1, 0.4F}};
         p.face = Faces::hurt;
     }},
    {"Dive", "FlyFront", // tips forwards, the legs rise behind
     [](Pose& p) {
         p.hips = {0, 0.92F, 0.1F};
         p.hipsTurn = {88, 0, 8};
         p.chestTurn = {-34, 0, 0};
         p.look = {40, 0, 0};
         p.hands[0] = {.place = {-0.46F, 0.66F, 0.66F}, .elbow = {1, 0, 0}, .roll = 80, .fist = 0};
         p.hands[1] = {.place = {0.5F, 0.8F, 0.72F}, .elbow = {1, 0, 0}, .roll = 80, .fist = 0};
         p.feet[0] = {.place = {-0.16F, 1.2F, -0.58F}, .pitch = 120, .knee = {0, -1, 0.4F}};
         p.feet[1] = {.place = {0.18F, 1.0F, -0.66F}, .pitch = 110, .knee = {0, -1, 0.4F}};
     }},
    {"LieFront", "Guard",
     [](Pose& p) {
         p.hips = {0, 0.13F, 0};
         p.hipsTurn = {86, 0, 0};
         p.chestTurn = {0, 0, 0};
         p.look = {70, 60, 0};
         p.hands[0] = {.place = {-0.44F, 0.07F, 0.74F}, .elbow = {1, -0.2F, 0}, .roll = 90, .fist = 0.2F};
         p.hands[1] = {.place = {0.5F, 0.07F, 0.3F}, .elbow = {1, -0.2F, 0.4F}, .roll = 90, .fist = 0.2F};
         p.feet[0] = {.place = {-0.2F, 0.1F, -0.8F}, .yaw = 10, .pitch = 140, .knee = {0.2F, -1, 0}};
         p.feet[1] = {.place = {0.16F, 0.12F, -0.76F}, .yaw = 10, .pitch = 130, .knee = {0.5F, -1, 0}};
         p.face = Faces::out;
     }},
    {"BounceFront", "LieFront", // on the chest, hips and shins up
     [](Pose& p) {
         p.hips = {0, 0.36F, -0.02F};
         p.hipsTurn = {104, 0, 5};
         p.chestTurn = {-22, 0, 0};
         p.look = {58, 40, 0};
         p.hands[0].place = {-0.5F, 0.16F, 0.66F};
         p.hands[1].place = {0.54F, 0.18F, 0.3F};
         p.feet[0] = {.place = {-0.2F, 0.62F, -0.6F}, .yaw = 10, .pitch = 130, .knee = {0.2F, -1, 0}};
         p.feet[1] = {.place = {0.18F, 0.42F, -0.72F}, .yaw = 10, .pitch = 110, .knee = {0.4F, -1, 0}};
     }},
    {"FlySpin", "Guard", // stretched out in the air, spinning around his long axis
     [](Pose& p) {
         p.hips = {0, 1.08F, 0};
         p.hipsTurn = {64, 0, 0};
         p.chestTurn = {10, 30, 0};
         p.look = {50, 30, 0};
         p.hands[0] = {.place = {-0.62F, 1.3F, 0.36F}, .elbow = {1, 0, 0}, .roll = 60, .fist = 0};
         p.hands[1] = {.place = {0.6F, 1.0F, 0.3F}, .elbow = {1, 0, 0}, .roll = 60, .fist = 0};
         p.feet[0] = {.place = {-0.24F, 0.86F, -0.74F}, .pitch = 90, .knee = {0, -1, 0.4F}};
         p.feet[1] = {.place = {0.2F, 0.56F, -0.5F}, .pitch = 100, .knee = {0, -1, 0.4F}};
         p.face = Faces::hurt;
     }},
    {"Kneel", "Guard", // both knees on the floor, arms hanging
     [](Pose& p) {
         p.hips = {0, 0.5F, -0.1F};
         p.hipsTurn = {6, 0, 0};
         p.chestTurn = {24, 0, 6};
         p.look = {44, 0, 10};
         p.hands[0] = {.place = {-0.34F, 0.5F, 0.06F}, .elbow = {1, 0, -0.6F}, .roll = 10, .fist = 0.2F};
         p.hands[1] = {.place = {0.34F, 0.48F, 0.06F}, .elbow = {1, 0, -0.6F}, .roll = 10, .fist = 0.2F};
         p.feet[0] = {.place = {-0.16F, 0.16F, -0.44F}, .pitch = 80, .knee = {0.1F, -1, 0.6F}};
         p.feet[1] = {.place = {0.16F, 0.16F, -0.44F}, .pitch = 80, .knee = {0.1F, -1, 0.6F}};
         p.face = Faces::out;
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
         p.face = Faces::grit;
     }},
    {"Kip", "Tuck", // the legs throw the arched body up
     [](Pose& p) {
         p.hips = {0, 0.68F, 0.14F};
         p.hipsTurn = {-58, 0, 0};
         p.chestTurn = {-34, 0, 0};
         p.look = {-60, 0, 0};
         p.hands[0] = {.place = {-0.36F, 0.6F, -0.66F}, .elbow = {1, 0.5F, 0}, .roll = 60, .fist = 0};
         p.hands[1] = {.place = {0.36F, 0.6F, -0.66F}, .elbow = {1, 0.5F, 0}, .roll = 60, .fist = 0};
         p.feet[0] = {.place = {-0.16F, 0.3F, 0.3F}, .pitch = 30, .knee = {0.3F, 0.6F, 1}};
         p.feet[1] = {.place = {0.18F, 0.24F, 0.22F}, .pitch = 30, .knee = {0.3F, 0.6F, 1}};
         p.face = Faces::shout;
     }},
    {"Landed", "Guard", // lands on both feet, the knees deeply bent
     [](Pose& p) {
         p.hips = {0.01F, 0.5F, -0.04F};
         p.hipsTurn = {26, 24, 0};
         p.chestTurn = {26, 4, 0};
         p.look = {0, 0, 0};
         p.hands[0] = {.place = {-0.4F, 0.7F, 0.42F}, .elbow = {1, 0.1F, 0}, .roll = 70, .fist = 0.2F};
         p.hands[1] = {.place = {0.5F, 0.9F, -0.1F}, .elbow = {1, 0.4F, -0.4F}, .roll = 70, .fist = 0.2F};
         p.feet[0] = {.place = {-0.2F, 0.085F, 0.22F}, .yaw = 10, .knee = {0.5F, 0, 1}};
         p.feet[1] = {.place = {0.24F, 0.12F, -0.24F}, .yaw = 44, .knee = {0.8F, 0, 1}};
         p.face = Faces::grit;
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
         p.face = Faces::grit;
     }},
};

} // namespace

std::span<const PoseEntry> FallPoses() { return k_entries; }

} // namespace Art
