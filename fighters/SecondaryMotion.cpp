#include "fighters/SecondaryMotion.h"

#include "fighters/Rig.h"
#include "platform/scene/Turning.h"

#include <algorithm>
#include <cmath>

namespace Art
{

using namespace Platform;

namespace
{

constexpr Vector3 k_gravity{0, -0.0027F, 0}; // metres per tick squared
constexpr float k_floor = 0.03F;

// Moves a rope's point out of a limb, which is a capsule, by the shortest way.
void KeepOff(Vector3& knot, Vector3 from, Vector3 to, float radius)
{
    const Vector3 way = to - from;
    const Vector3 nearest = from + way * std::clamp(Dot(knot - from, way) / Dot(way, way), 0.0F, 1.0F);
    if (const float far = Length(knot - nearest); far < radius && far > 1e-4F)
        knot = nearest + (knot - nearest) * (radius / far);
}

bool IsApron(Joint joint) { return joint == Joint::LeftApron || joint == Joint::RightApron; }
bool IsLeft(Joint joint) { return k_jointNames[Index(joint)].starts_with("Left"); }

} // namespace

template <typename Pull, typename Limit>
void SecondaryMotion::Rope::Step(Vector3 root, Vector3 rest, const Pull& pull, const Limit& limit)
{
    if (now.empty())
        for (std::size_t i = 0; i <= bones.size(); i++)
            now.push_back(root + rest * (length * static_cast<float>(i)));
    if (before.empty())
        before = now;
    now[0] = root;
    for (std::size_t i = 1; i < now.size(); i++)
    {
        const Vector3 speed = (now[i] - before[i]) * drag;
        before[i] = now[i];
        now[i] = now[i] + speed + pull(i);
    }
    for (int pass = 0; pass < 4; pass++)
        for (std::size_t i = 1; i < now.size(); i++)
        {
            now[i] = now[i - 1] + Unit(now[i] - now[i - 1]) * length;
            limit(now[i]);
            now[i].y = std::max(now[i].y, k_floor);
        }
}

SecondaryMotion::SecondaryMotion(const PoseSolver& bender)
    : _bender(bender), _tail({Joint::Tail0, Joint::Tail1, Joint::Tail2, Joint::Tail3}, 0.14F)
{
    for (const auto& [upper, lower] :
         {std::pair(Joint::LeftApron, Joint::LeftApronHem),
          {Joint::RightApron, Joint::RightApronHem},
          {Joint::LeftCoattail, Joint::LeftCoattailHem},
          {Joint::RightCoattail, Joint::RightCoattailHem}})
    {
        _skirts.push_back({{upper, lower}, IsApron(upper) ? k_apronLength : k_coattailLength});
        if (IsApron(upper)) // slowed by friction on the leg
            _skirts.back().drag = 0.4F;
    }
    for (const Joint cuff : {Joint::LeftCuff, Joint::RightCuff})
        _cuffs.push_back({{cuff}, 0.3F});
}

void SecondaryMotion::Step(SolvedPose& bent, Vector3 travel, float time)
{
    StepTail(bent, travel, time);
    for (Rope& skirt : _skirts)
        StepSkirt(skirt, bent, travel);
    for (Rope& cuff : _cuffs)
        StepCuff(cuff, bent, travel);
}

// Hair and ribbons at the back of the head fly in a light wind.
void SecondaryMotion::StepTail(SolvedPose& bent, Vector3 travel, float time)
{
    const Vector3 back = bent.turns[Index(Joint::Head)] * Vector3{0, 0, -1};
    const Vector3 hips = _bender.PlaceOf(bent, Joint::Spine) + travel;
    const Vector3 head = _bender.PlaceOf(bent, Joint::LeftBrow) + travel;
    const auto pull = [&](std::size_t i) {
        const auto k = static_cast<float>(i);
        const Vector3 wind{
            0.0013F * std::sin(time * 5 - k * 1.3F), -0.0022F + 0.0012F * std::sin(time * 7 - k), -0.0062F};
        return wind + back * (i == 1 ? 0.008F : 0.002F);
    };
    const auto limit = [&](Vector3& knot) {
        KeepOff(knot, hips, head, 0.2F);
        if (const float ahead = Dot(head - knot, back) + 0.12F; ahead > 0) // keeps the hair behind the eyes
            knot = knot + back * ahead;
    };
    _tail.Step(_bender.PlaceOf(bent, Joint::Tail0) + travel, {0, -0.3F, -0.95F}, pull, limit);
    for (std::size_t i = 0; i < _tail.bones.size(); i++)
        bent.turns[Index(_tail.bones[i])] = LookRotation(_tail.now[i] - _tail.now[i + 1]);
}

// Skirts and coat tails rest on a leg that comes up beneath them.
void SecondaryMotion::StepSkirt(Rope& skirt, SolvedPose& bent, Vector3 travel)
{
    constexpr float k_shin = 0.1F;
    constexpr float k_kneecap = 0.06F;
    const Joint first = skirt.bones[0];
    const bool isLeft = IsLeft(first);
    const bool isFront = IsApron(first);
    // The thigh's radius in metres; less in front, where cloth keeps some distance anyway.
    const float thickness = isFront ? 0.085F : 0.112F;
    const Joint thigh = isLeft ? Joint::LeftThigh : Joint::RightThigh;
    const Joint shin = isLeft ? Joint::LeftShin : Joint::RightShin;
    const Joint foot = isLeft ? Joint::LeftFoot : Joint::RightFoot;

    const float stiffness = isFront ? 0.2F : 0.035F;
    const Quaternion& above = bent.turns[Index(isFront ? thigh : Joint::Hips)];
    const Vector3 down = above * Vector3{0, -1, 0};
    const Vector3 root = _bender.PlaceOf(bent, first) + travel;
    const Vector3 hip = _bender.PlaceOf(bent, thigh) + travel;
    const Vector3 knee = _bender.PlaceOf(bent, shin) + travel;
    const Vector3 ankle = _bender.PlaceOf(bent, foot) + travel;
    const Vector3 along = Unit(knee - hip);
    const Vector3 outwards = bent.turns[Index(thigh)] * Vector3{0, 0, isFront ? 1.0F : -1.0F};
    const auto pull = [&](std::size_t i) {
        const Vector3 stiff = root + down * (skirt.length * static_cast<float>(i));
        return k_gravity + (stiff - skirt.now[i]) * stiffness;
    };
    const auto limit = [&](Vector3& knot) {
        // Beyond the knee, the thigh no longer supports the cloth.
        const float share = std::clamp((Dot(knee - knot, along) + k_kneecap) / k_kneecap, 0.0F, 1.0F);
        knot = knot + outwards * (share * std::max(thickness - Dot(knot - hip, outwards), 0.0F));
        KeepOff(knot, knee, ankle, k_shin);
    };
    skirt.Step(root, down, pull, limit);
    for (std::size_t i = 0; i < skirt.bones.size(); i++)
        bent.turns[Index(skirt.bones[i])] = TurnBetween(down, skirt.now[i + 1] - skirt.now[i]) * above;
}

// Trouser legs: the leg inside keeps them from swinging far.
void SecondaryMotion::StepCuff(Rope& cuff, SolvedPose& bent, Vector3 travel)
{
    constexpr float k_stiffness = 0.16F;
    constexpr float k_farthest = 0.12F;
    const Joint first = cuff.bones[0];
    const Quaternion& shin = bent.turns[Index(IsLeft(first) ? Joint::LeftShin : Joint::RightShin)];
    const Vector3 down = shin * Vector3{0, -1, 0};
    const Vector3 root = _bender.PlaceOf(bent, first) + travel;
    const Vector3 stiff = root + down * cuff.length;
    const auto pull = [&](std::size_t i) { return k_gravity + (stiff - cuff.now[i]) * k_stiffness; };
    const auto limit = [&](Vector3& knot) {
        if (const float far = Length(knot - stiff); far > k_farthest)
            knot = stiff + (knot - stiff) * (k_farthest / far);
    };
    cuff.Step(root, down, pull, limit);
    bent.turns[Index(first)] = TurnBetween(down, cuff.now[1] - cuff.now[0]) * shin;
}

} // namespace Art
