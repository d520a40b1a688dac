#include "views/entities/Clinch.h"

#include "platform/scene/Turning.h"
#include "views/entities/BattlerEntityViewElement.h"

#include <algorithm>
#include <cmath>

namespace ZUB
{
namespace
{

using Platform::Vector3;
using Trunk = BattlerEntityViewElement::Trunk;

// Minimum distance between the trunks' centre lines, in metres. It still allows elbow and shoulder strikes.
constexpr float k_touching = 0.42F;
// Maximum additional distance if both fighters lunge, in metres, so that their limbs don't tangle.
constexpr float k_apart = 0.35F;
// The share of a push-back that remains a tick later, once it's no longer needed.
constexpr float k_kept = 0.7F;

// How many metres the bodies still have to move apart along `way`. The distance they need falls smoothly with their
// offset to the side and in height, so that nobody is thrown back all at once when he lands.
float Missing(const Trunk& one, const Trunk& other, Vector3 way, float distance)
{
    float missing = -distance;
    for (const Vector3 from : one)
        for (const Vector3 to : other)
        {
            const float ahead = Dot(to - from, way);
            const float aside = Length(to - from - way * ahead);
            const float room = aside < distance ? distance - aside * aside / distance : 2 * (distance - aside);
            missing = std::max(missing, room - ahead);
        }
    return missing;
}

// How far a trunk has advanced since the last tick, measured at the point that moved farthest.
float DistanceMoved(const Trunk& before, const Trunk& now, Vector3 way)
{
    float farthest = 0;
    for (std::size_t i = 0; i < now.size(); ++i)
        farthest = std::max(farthest, Dot(now[i] - before[i], way));
    return farthest;
}

} // namespace

void KeepApart(BattlerEntityViewElement& one, BattlerEntityViewElement& other)
{
    // In a super, one fighter may run through the other. When they are that close, the direction between them is
    // meaningless, so they aren't pushed apart.
    constexpr float k_sideless = 0.2F;
    constexpr float k_clear = 0.5F;
    const Vector3 between = (other.Place() - one.Place()) * Vector3{1, 0, 1};
    const Vector3 way = Unit(between);
    const float clearness = std::clamp((Length(between) - k_sideless) / (k_clear - k_sideless), 0.0F, 1.0F);
    const Trunk trunk = one.GetTrunk();
    const Trunk otherTrunk = other.GetTrunk();
    const float lead = std::max(Dot(trunk[0] - one.Place(), way), 0.0F);
    const float otherLead = std::max(Dot(other.Place() - otherTrunk[0], way), 0.0F);

    const float kept = std::pow(k_kept, one.TickFraction());
    float back = one.PushBackDistance() * kept;
    float otherBack = other.PushBackDistance() * kept;
    const float distance = k_touching + std::min({lead, otherLead, k_apart});
    if (float missing = clearness * Missing(trunk, otherTrunk, way, distance) - back - otherBack; missing > 0)
    {
        // The fighter who has just moved closer gives way first. Otherwise the other one would jump back from a
        // standstill.
        const float came = DistanceMoved(one.FormerTrunk(), trunk, way);
        const float otherCame = DistanceMoved(other.FormerTrunk(), otherTrunk, way * -1);
        if (const float both = came + otherCame; both > 0)
        {
            const float share = std::min(missing / both, 1.0F);
            back += came * share;
            otherBack += otherCame * share;
            missing -= both * share;
        }
        // In metres. Moves both back equally if neither body is ahead of its simulated position.
        constexpr float k_even = 0.05F;
        const float left = std::max(lead - back, 0.0F) + k_even;
        const float otherLeft = std::max(otherLead - otherBack, 0.0F) + k_even;
        back += missing * left / (left + otherLeft);
        otherBack += missing * otherLeft / (left + otherLeft);
    }
    one.PushBack(way * -1, back, trunk);
    other.PushBack(way, otherBack, otherTrunk);
}

} // namespace ZUB
