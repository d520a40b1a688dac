#include "fighters/Recovery.h"

#include <cmath>

namespace Art
{

using namespace Platform;

namespace
{

Pose Spent(bool isBreathingIn, const Pose& hit)
{
    Pose pose = FindPose("Spent");
    if (HoldsBlade(hit))
        pose.hands[1].point = {0.6F, -0.55F, 0.3F}; // the blade is too heavy to be held up
    Pose::Hand& left = pose.hands[0];
    if (hit.hands[0].point != Vector3())
    {
        left.place.z += 0.1F;
        left.held = hit.hands[0].held;
        // For a shield or for a bow.
        left.point = left.held == k_backOfHand ? Vector3{-0.4F, 0.2F, 1} : Vector3{-0.3F, 1, 0.3F};
    }
    if (isBreathingIn)
    {
        pose.hips = pose.hips + Vector3{0.02F, 0.05F, -0.02F};
        pose.hipsTurn.x -= 10;
        pose.chestTurn.x -= 20;
        pose.look.x -= 34;
        pose.face.mouth = 1.1F;
    }
    return pose;
}

} // namespace

Pose Back(std::string_view name, const Pose& hit)
{
    Pose pose = FindPose(name);
    if (HoldsBlade(hit))
        pose.hands[1].point = {0.3F, 0.8F, 0.6F};
    return pose;
}

void Recover(Choreography& moves, const Pose& hit, float by, float end)
{
    constexpr float k_rise = 12;    // ticks to return to the guard
    constexpr float k_breath = 11;  // ticks to breathe in or out
    constexpr float k_shortest = 4; // ticks; with less time, the fighter doesn't pant
    const float open = end - k_rise - by;
    if (open < k_shortest)
        moves.Add(by, Deeper(Back("GuardLow", hit), 2), Easing::Arrive);
    else
    {
        moves.Add(by, Spent(false, hit), Easing::Arrive);
        const int breaths = 2 * static_cast<int>(std::lround((open / k_breath - 1) / 2)) + 1; // odd: ends breathing in
        for (int i = 1; i <= breaths; i++)
            moves.Add(by + open * static_cast<float>(i) / static_cast<float>(breaths), Spent(i % 2 == 1, hit));
    }
    moves.Add(end, Back("Guard", hit));
}

} // namespace Art
