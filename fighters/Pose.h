#pragma once

#include "fighters/Solid.h"

#include <array>

namespace Art
{

constexpr Vector3 k_blade{0.57F, 0, 0.82F};
constexpr Vector3 k_backOfHand{0, 1, 0};

// A key pose, given by targets for inverse kinematics (IK) on the reference body. Places are metres from the point
// between its feet, with z towards the opponent; rotations are degrees. In arrays, left comes first.
struct Pose
{
    struct Hand
    {
        Vector3 place;                     // position of the wrist
        Vector3 elbow = {0.6F, -1, -0.3F}; // the IK pole: the elbow's direction, mirrored for the left arm
        float roll = 0;                    // 0: the palm faces the other hand; 90: the floor
        float bend = 0;                    // bends the wrist towards the palm
        // `point` is the direction in which a held object has to point. Unless it's zero, it replaces roll and bend.
        // `held` is the object's direction in the right hand's space: x along the fingers, y out of the back, z past
        // the thumb.
        Vector3 point;
        Vector3 held = k_blade;
        float fist = 1; // 1: closed; 0: open
    };
    struct Foot
    {
        Vector3 place;                // position of the ankle, which is 0.085 above the sole
        float yaw = 0;                // turns the toes outwards
        float pitch = 0;              // turns the toes down
        Vector3 knee = {0.25F, 0, 1}; // the IK pole, mirrored for the left leg
    };
    struct Face
    {
        float mouth = 0.12F; // how far the mouth is open
        float smile = 1;     // width of the mouth
        float joy = 0;       // 1 raises the mouth's corners and closed eyelids; -1 lowers them
        float eyes = 0.8F;
        float anger = 1;
    };

    Vector3 hips = {0, 0.86F, 0};
    Vector3 hipsTurn;
    Vector3 chestTurn; // relative to the hips
    Vector3 look;      // the head's rotation, independent of the body's
    std::array<Hand, 2> hands;
    std::array<Foot, 2> feet;
    Face face;
    float handSize = 1; // scales the striking fist when the blow lands
};

// Swaps left and right.
Pose Mirrored(const Pose& pose);
bool HoldsBlade(const Pose& pose);
bool IsInTheAir(const Pose& pose);

} // namespace Art
