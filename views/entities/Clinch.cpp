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

// From the middle of one body to that of the other, in metres: an elbow or a shoulder strikes from as near.
constexpr float k_touching = 0.42F;
// So much more where both lunge, or their arms and thighs would look like one knot.
constexpr float k_apart = 0.35F;
// The share of the way given that is left a tick after nobody needs it any more.
constexpr float k_kept = 0.7F;

// How much farther one body must be before the other, along the way between them. Whoever is above the other or beside
// him may be past him; so nobody is thrown back all at once when he comes down.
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

// How far a body has come since the last tick, with what of it came farthest.
float Came(const Trunk& before, const Trunk& now, Vector3 way)
{
    float farthest = 0;
    for (std::size_t i = 0; i < now.size(); ++i)
        farthest = std::max(farthest, Dot(now[i] - before[i], way));
    return farthest;
}

} // namespace

void KeepApart(BattlerEntityViewElement& one, BattlerEntityViewElement& other)
{
    // In a super, one may run through the other's place: then it no longer says who is on which side.
    constexpr float k_sideless = 0.2F;
    constexpr float k_clear = 0.5F;
    const Vector3 between = (other.Place() - one.Place()) * Vector3{1, 0, 1};
    const Vector3 way = Unit(between);
    const float clearness = std::clamp((Length(between) - k_sideless) / (k_clear - k_sideless), 0.0F, 1.0F);
    const Trunk trunk = one.GetTrunk();
    const Trunk otherTrunk = other.GetTrunk();
    const float lead = std::max(Dot(trunk[0] - one.Place(), way), 0.0F);
    const float otherLead = std::max(Dot(other.Place() - otherTrunk[0], way), 0.0F);

    const float kept = std::pow(k_kept, one.ShownShare());
    float back = one.GivenWay() * kept;
    float otherBack = other.GivenWay() * kept;
    const float distance = k_touching + std::min({lead, otherLead, k_apart});
    if (float missing = clearness * Missing(trunk, otherTrunk, way, distance) - back - otherBack; missing > 0)
    {
        // First whoever has just come nearer, or the other would leap back from where he stands.
        const float came = Came(one.FormerTrunk(), trunk, way);
        const float otherCame = Came(other.FormerTrunk(), otherTrunk, way * -1);
        if (const float both = came + otherCame; both > 0)
        {
            const float share = std::min(missing / both, 1.0F);
            back += came * share;
            otherBack += otherCame * share;
            missing -= both * share;
        }
        constexpr float k_even = 0.05F; // where nobody is ahead, both give way
        const float left = std::max(lead - back, 0.0F) + k_even;
        const float otherLeft = std::max(otherLead - otherBack, 0.0F) + k_even;
        back += missing * left / (left + otherLeft);
        otherBack += missing * otherLeft / (left + otherLeft);
    }
    one.GiveWay(way * -1, back, trunk);
    other.GiveWay(way, otherBack, otherTrunk);
}

} // namespace ZUB
