#include "fighters/Motion.h"

#include "fighters/WeaponClearance.h"

#include <algorithm>
#include <cmath>

namespace Art
{

using namespace Platform;

namespace
{

float Eased(Easing way, float t)
{
    switch (way)
    {
    case Easing::Strike:
        return t * t;
    case Easing::Swing:
        return t * std::sqrt(t);
    case Easing::Fly:
        return t;
    case Easing::Arrive:
        return 1 - (1 - t) * (1 - t) * (1 - t);
    case Easing::Spring:
        return 1 + 2.6F * (t - 1) * (t - 1) * (t - 1) + 1.6F * (t - 1) * (t - 1);
    default:
        return t * t * (3 - 2 * t);
    }
}
// Limbs start later than the body, and catch up by the next pose: in blows, they are fastest at the end.
float EasedLimb(Easing way, float t)
{
    if (way == Easing::Strike)
        return t * t * t;
    if (way == Easing::Swing)
        return t * t;
    constexpr float k_late = 0.14F;
    return Eased(way, std::max(t - k_late * (1 - t), 0.0F));
}

// A smear: just before a blow lands, the limb that strikes is drawn longer and thinner.
void Smear(SolvedPose& bent, const SolvedPose& blow, float share)
{
    const float length = 1 + 0.7F * share;
    for (const auto& [hand, forearm] :
         {std::pair(Joint::LeftHand, Joint::LeftForearm), {Joint::RightHand, Joint::RightForearm}})
        if (blow.scales[Index(hand)].x > 1)
            bent.scales[Index(forearm)] = {length, 0.92F, 0.92F};
    for (const auto& [side, shin] : {std::pair(0U, Joint::LeftShin), {1U, Joint::RightShin}})
        if (blow.feet[side].y > 0.85F)
            bent.scales[Index(shin)] = {0.94F, length * 0.8F, 0.94F};
}

} // namespace

Motion::Motion(Choreography moves, const Timing& timing, const PoseSolver& bender)
    : _moves(std::move(moves)), _timing(timing), _bender(bender)
{
    for (const Beat& beat : _moves.beats)
        _beats.push_back(bender.Bend(beat.pose));
}

SolvedPose Motion::At(float tick) const
{
    if (_beats.size() == 1)
        return _beats[0];
    std::size_t next = 1;
    while (next + 1 < _beats.size() && _moves.beats[next].tick < tick)
        next++;
    const Beat& from = _moves.beats[next - 1];
    const Beat& to = _moves.beats[next];
    const float share = std::clamp((tick - from.tick) / std::max(to.tick - from.tick, 0.01F), 0.0F, 1.0F);
    PoseSolver::Shares shares{Eased(to.way, share), EasedLimb(to.way, share), share, {}, {}};
    if (!to.skids)
    {
        const Vector3 here = _timing.PlaceAt(tick);
        shares.floorFrom = _timing.PlaceAt(from.tick) - here;
        shares.floorTo = _timing.PlaceAt(to.tick) - here;
    }
    SolvedPose bent = _bender.Between(_beats[next - 1], _beats[next], shares);
    if (HoldsBlade(from.pose) && HoldsBlade(to.pose))
        SteadyBlade(bent, _beats[next - 1], _beats[next], shares.limbs);
    if (to.way == Easing::Strike && share > 0.4F && share < 1)
        Smear(bent, _beats[next], share);
    return bent;
}

} // namespace Art
