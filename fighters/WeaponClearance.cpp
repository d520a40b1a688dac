#include "fighters/WeaponClearance.h"

#include "fighters/Capsule.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

// A held weapon, from `start` to `end` in metres from the hand. `start` is negative for a bow.
struct Thing
{
    std::size_t side;
    Joint hand;
    Vector3 held;
    float start;
    float end;
    float width;
};
constexpr float k_spacing = 0.08F;
constexpr Thing k_things[] = {
    {1, Joint::RightHand, k_blade, 0.1F, 1.3F, 0.07F}, {0, Joint::LeftHand, {0, 0, 1}, -0.64F, 0.64F, 0.07F}};

struct Part
{
    Joint from;
    Joint to;
    float radius;
};
constexpr Part k_parts[] = {
    {Joint::Neck, Joint::LeftBrow, 0.15F}, // the brow bone pivots around the middle of the head
    {Joint::Spine, Joint::Neck, 0.17F},
    {Joint::LeftThigh, Joint::LeftShin, 0.12F},
    {Joint::RightThigh, Joint::RightShin, 0.12F}};

Vector3 GripOf(const SolvedPose& bent, const PoseSolver& bender, const Thing& thing)
{
    constexpr float k_fist = 0.08F; // metres from the wrist to the middle of the fist
    return bender.PlaceOf(bent, thing.hand) +
           bent.turns[Index(thing.hand)] * Vector3{thing.side == 0 ? -k_fist : k_fist, 0, 0};
}

// The shortest way out of the body; zero for a point outside.
Vector3 WayOut(const SolvedPose& bent, const PoseSolver& bender, Vector3 point, float width)
{
    Vector3 deepest;
    for (const Part& part : k_parts)
    {
        const Vector3 from = bender.PlaceOf(bent, part.from);
        const Capsule flesh{from, bender.PlaceOf(bent, part.to) - from, part.radius + width};
        if (const Vector3 out = flesh.WayOut(point); Length(out) > Length(deepest))
            deepest = out;
    }
    return deepest;
}

const std::vector<Vector3>& AllWays()
{
    static const std::vector<Vector3> k_ways = [] {
        constexpr int k_count = 200; // directions, on a Fibonacci sphere
        std::vector<Vector3> ways;
        for (int i = 0; i < k_count; i++)
        {
            const float height = 1 - 2 * (static_cast<float>(i) + 0.5F) / k_count;
            const float angle = static_cast<float>(i) * std::numbers::pi_v<float> * (3 - std::sqrt(5.0F));
            const float width = std::sqrt(1 - height * height);
            ways.push_back({width * std::cos(angle), height, width * std::sin(angle)});
        }
        return ways;
    }();
    return k_ways;
}

Vector3 BladeOf(const SolvedPose& bent) { return bent.turns[Index(Joint::RightHand)] * Unit(k_blade); }

} // namespace

void HoldAside(Choreography& moves, float spared, const PoseSolver& bender)
{
    for (const Thing& thing : k_things)
    {
        Vector3 last;
        for (Beat& beat : moves.beats)
        {
            if (const Vector3 point = beat.pose.hands[thing.side].point; point != Vector3()) // set by the pose
            {
                last = Unit(point);
                continue;
            }
            const SolvedPose bent = bender.Bend(beat.pose);
            const Vector3 hand = GripOf(bent, bender, thing);
            const Vector3 usual = bent.turns[Index(thing.hand)] * Unit(thing.held);
            const auto cost = [&](Vector3 way) {
                float deepest = 0;
                float sunk = 0;
                for (const Vector3 passed : {way, Unit(way + last)}) // this direction, and halfway from the last one
                    for (float along = thing.start; along <= thing.end; along += k_spacing)
                    {
                        const Vector3 point = hand + passed * along;
                        sunk = std::max(sunk, -point.y);
                        deepest = std::max(deepest, Length(WayOut(bent, bender, point, thing.width)));
                    }
                return 30 * deepest + 6 * sunk + (1 - Dot(way, usual)) + 0.4F * (1 - Dot(way, last)) +
                       1.5F * std::max(way.z * spared, 0.0F);
            };
            Vector3 best = usual;
            float least = cost(usual) - 0.2F; // a bonus for leaving the weapon as it is
            for (const Vector3 way : AllWays())
                if (const float price = cost(way); price < least)
                {
                    best = way;
                    least = price;
                }
            last = best;
            if (best == usual)
                continue;
            beat.pose.hands[thing.side].point = best;
            beat.pose.hands[thing.side].held = thing.held;
        }
    }
}

void KeepOut(SolvedPose& bent, const PoseSolver& bender)
{
    constexpr int k_tries = 4;
    for (const Thing& thing : k_things)
        for (int i = 0; i < k_tries; i++)
        {
            const Vector3 hand = GripOf(bent, bender, thing);
            const Vector3 way = bent.turns[Index(thing.hand)] * Unit(thing.held);
            Vector3 deepest;
            float where = 0;
            for (float along = thing.start; along <= thing.end; along += k_spacing)
                if (const Vector3 out = WayOut(bent, bender, hand + way * along, thing.width);
                    Length(out) > Length(deepest))
                {
                    deepest = out;
                    where = along;
                }
            if (std::abs(where) < k_spacing)
                break;
            TurnHand(bent, thing.side, TurnBetween(way * where, way * where + deepest));
        }
}

void SteadyBlade(SolvedPose& bent, const SolvedPose& from, const SolvedPose& to, float share)
{
    constexpr float k_same = 0.5F; // the cosine of the largest angle between directions that count as roughly the same
    if (Dot(BladeOf(from), BladeOf(to)) > k_same)
        TurnHand(bent, 1, TurnBetween(BladeOf(bent), Unit(Mix(BladeOf(from), BladeOf(to), share))));
}

void LiftBlade(SolvedPose& bent, const PoseSolver& bender)
{
    constexpr float k_length = 1.3F;
    constexpr float k_lowest = -0.1F;
    const Vector3 hand = bender.PlaceOf(bent, Joint::RightHand);
    const Vector3 way = BladeOf(bent);
    if (hand.y + way.y * k_length >= k_lowest)
        return;
    const float down = std::clamp((k_lowest - hand.y) / k_length, -1.0F, 1.0F);
    const Vector3 ahead = Unit({way.x, 0, way.z}) * std::sqrt(1 - down * down);
    TurnHand(bent, 1, TurnBetween(way, {ahead.x, down, ahead.z}));
}

} // namespace Art
