#include "fighters/Body.h"

#include <algorithm>
#include <cmath>

namespace Art
{

using namespace Platform;

namespace
{

Solid Neck(const Joints& j, float from, float to)
{
    return Rod(j.neck - Vector3{0, 0.03F, 0}, from, j.head + Vector3{0, 0.05F, 0}, to);
}

// The shoulders, from the neck out to the arms.
Solid Shoulders(const Joints& j, float from, float to)
{
    return Doubled(Rod(j.neck - Vector3{0, 0.03F, 0.01F}, from, j.arm - Vector3{0.03F, 0, 0}, to));
}

// A wedge: broad back, narrow hips.
Solid MansTorso(const Joints& j, const Build& b)
{
    const float wide = b.chest * std::sqrt(b.shoulders);
    const Solid hips = Ball(j.hips + Vector3{0, 0.02F, 0}, {0.145F * b.waist, 0.13F, 0.11F * b.waist});
    const Solid waist = Ball(j.spine + Vector3{0, 0.05F, 0.005F}, {0.125F * b.waist, 0.16F, 0.1F * b.waist});
    const Solid ribs = Ball(j.chest + Vector3{0, 0.08F, 0}, {0.16F * wide, 0.16F, 0.118F * b.chest});
    // The back, from below the arms to the waist.
    const Solid back = Doubled(
        Rod(j.chest + Vector3{0.135F * wide, 0.09F, -0.035F}, 0.06F * b.chest,
            j.spine + Vector3{0.085F * b.waist, 0.06F, -0.02F}, 0.035F * b.waist));
    // The breast is thickest at its lower edge, so that there is a shadow below it.
    const Solid breast = Doubled(Union(
        Ball(j.chest + Vector3{0.078F * wide, 0.105F, 0.072F * b.chest}, {0.086F * wide, 0.058F, 0.058F * b.chest}),
        Ball(j.chest + Vector3{0.11F * wide, 0.14F, 0.055F * b.chest}, {0.075F * wide, 0.05F, 0.05F * b.chest})));
    Solid torso = SmoothUnion(SmoothUnion(hips, waist, 0.06F), ribs, 0.05F);
    torso = SmoothUnion(torso, back, 0.03F);
    torso = SmoothUnion(torso, Shoulders(j, 0.07F * b.chest, 0.07F * b.limbs), 0.05F);
    torso = SmoothUnion(torso, breast, 0.018F);
    return SmoothUnion(torso, Neck(j, 0.066F * b.limbs, 0.062F * b.limbs), 0.03F);
}

// An hourglass: the waist is high and narrow, the hips as wide as the shoulders.
Solid WomansTorso(const Joints& j, const Build& b)
{
    const float wide = b.chest * std::sqrt(b.shoulders);
    const Solid hips = Ball(j.hips - Vector3{0, 0.04F, 0.004F}, {0.165F * b.waist, 0.12F, 0.118F * b.waist});
    const Solid waist = Ball(j.spine + Vector3{0, 0.09F, 0.004F}, {0.1F * b.waist, 0.17F, 0.083F * b.waist});
    const Solid ribs = Ball(j.chest + Vector3{0, 0.09F, -0.004F}, {0.132F * wide, 0.14F, 0.098F * b.chest});
    const Solid bust = Doubled(
        Ball(j.chest + Vector3{0.062F * wide, 0.083F, 0.07F * b.chest}, {0.068F * wide, 0.06F, 0.062F * b.chest}));
    Solid torso = SmoothUnion(SmoothUnion(hips, waist, 0.07F), ribs, 0.05F);
    torso = SmoothUnion(torso, Shoulders(j, 0.05F * b.chest, 0.056F * b.limbs), 0.05F);
    torso = SmoothUnion(torso, bust, 0.025F);
    return SmoothUnion(torso, Neck(j, 0.05F * b.limbs, 0.047F * b.limbs), 0.03F);
}

// The shoulder muscle is a separate cap. Below it are the biceps in front and the triceps behind.
Solid MansUpperArm(const Joints& j, float thick)
{
    const auto at = [&](float share, float ahead) { return Mix(j.arm, j.elbow, share) + Vector3{0, 0, ahead * thick}; };
    const Solid bone = Rod(j.arm, 0.05F * thick, j.elbow, 0.045F * thick);
    const Solid front = Rod(at(0.45F, 0.018F), 0.046F * thick, at(0.72F, 0.014F), 0.042F * thick);
    const Solid behind = Rod(at(0.3F, -0.02F), 0.045F * thick, at(0.62F, -0.022F), 0.042F * thick);
    const Solid cap = Ball(at(0.075F, 0), Vector3{0.088F, 0.082F, 0.083F} * thick);
    return SmoothUnion(SmoothUnion(SmoothUnion(bone, front, 0.02F), behind, 0.02F), cap, 0.018F);
}

// A long, even arm with a round shoulder.
Solid WomansUpperArm(const Joints& j, float thick)
{
    const Solid bone = Rod(j.arm, 0.05F * thick, j.elbow, 0.038F * thick);
    const Solid cap = Ball(Mix(j.arm, j.elbow, 0.09F), Vector3{0.069F, 0.064F, 0.064F} * thick);
    return SmoothUnion(bone, cap, 0.03F);
}

} // namespace

Solid Torso(const Sculptor& body) { return (body.build.isFeminine ? WomansTorso : MansTorso)(body.joints, body.build); }

Solid UpperArm(const Sculptor& body)
{
    return (body.build.isFeminine ? WomansUpperArm : MansUpperArm)(body.joints, body.build.limbs);
}

Solid Forearm(const Sculptor& body)
{
    const Joints& j = body.joints;
    const float thick = body.build.limbs * (body.build.isFeminine ? 0.84F : 1);
    const Vector3 muscle = Mix(j.elbow, j.wrist, 0.35F);
    return SmoothUnion(
        Rod(j.elbow, 0.05F * thick, muscle, 0.065F * thick), Rod(muscle, 0.063F * thick, j.wrist, 0.045F * thick),
        0.02F);
}

Solid Head(const Sculptor& body)
{
    const Vector3 face = body.joints.face;
    const float r = body.joints.headRadius;
    const Build& b = body.build;
    const Solid skull = Ball(face + Vector3{0, 0.1F * r, -0.04F * r}, {0.95F * r * b.cheeks, 0.95F * r, r});
    // The jaw runs from the ears down to its corner, and from there to the chin.
    const Vector3 corner = face + Vector3{0.5F * b.jaw, -0.5F, 0.02F} * r;
    const Vector3 chin = face + Vector3{0.1F * b.jaw, -0.88F * b.chin, 0.62F} * r;
    const Solid jaw = Doubled(Union(
        Rod(face + Vector3{0.62F * b.cheeks, -0.1F, 0.1F} * r, 0.26F * r, corner, 0.24F * r),
        Rod(corner, 0.24F * r, chin, 0.17F * r)));
    const Solid front = Ball(face + Vector3{0, -0.42F * r, 0.3F * r}, {0.6F * r * b.jaw, 0.5F * r * b.chin, 0.64F * r});
    return SmoothUnion(SmoothUnion(skull, front, 0.3F * r), jaw, 0.16F * r);
}

Solid Leg(const Sculptor& body, float knee, float hem)
{
    constexpr float k_default = 1.12F;
    constexpr float k_widest = 0.122F; // otherwise, the hems of both legs would merge
    const Joints& j = body.joints;
    const float thick = body.build.limbs;
    const float strong = std::max(thick / k_default, 1.0F);
    knee = std::min(knee * strong, 0.108F);
    hem = std::max(hem, std::min(hem * strong, k_widest));
    const float thigh = body.build.isFeminine ? 0.121F : 0.112F;
    const Solid leg = SmoothUnion(
        Rod(j.thigh, 0.9F * thigh * std::min(thick, 1.25F), j.knee, knee),
        Rod(j.knee, knee, Mix(j.knee, j.ankle, 0.82F), hem), 0.03F);
    const Vector3 behind{0, 0, -0.022F};
    const Solid calf = Rod(Mix(j.knee, j.ankle, 0.18F) + behind, 0.056F, Mix(j.knee, j.ankle, 0.45F) + behind, 0.046F);
    return SmoothUnion(leg, calf, 0.02F);
}

void DrawMuscles(Sculptor& body, const Solid& skin)
{
    const Joints& j = body.joints;
    const Build& b = body.build;
    const std::uint8_t ink = body.Ink();
    const float wide = b.chest * std::sqrt(b.shoulders);
    const auto at = [&](float x, float y) { return Vector3{x * wide, j.chest.y + y, 0}; };
    const auto waist = [&](float x, float y) { return Vector3{x * b.waist, j.chest.y + y, 0}; };
    const auto draw = [&](std::vector<Vector3> way, float width, bool isDoubled = true, float from = 1) {
        body.Draw(
            ink, {std::move(way), width, {0, 0, from}, isDoubled}, skin,
            {Joint::Hips, Joint::Spine, Joint::Chest, Joint::Neck, Joint::LeftShoulder, Joint::LeftArm});
    };
    draw({at(0.008F, 0.062F), at(0.05F, 0.043F), at(0.088F, 0.045F), at(0.113F, 0.052F)}, 0.011F); // breast
    draw({at(0, 0.15F), at(0, 0.06F)}, 0.006F, false);
    draw({at(0.018F, 0.205F), at(0.06F, 0.212F), at(0.112F, 0.22F)}, 0.008F); // collarbone
    // The abdominal muscles, in only two rows: more lines would crowd together when the body twists.
    draw({at(0.012F, 0.03F), waist(0.045F, 0.008F), waist(0.072F, -0.025F)}, 0.007F);
    draw({waist(0, 0.02F), waist(0, -0.12F)}, 0.006F, false);
    draw({waist(0.012F, -0.056F), waist(0.035F, -0.062F), waist(0.056F, -0.054F)}, 0.008F);
    draw({waist(0.07F, -0.05F), waist(0.068F, -0.1F), waist(0.05F, -0.155F)}, 0.008F);
    // The back.
    draw({at(0, 0.19F), at(0, 0.02F), waist(0, -0.15F)}, 0.009F, false, -1);
    draw({at(0.045F, 0.14F), at(0.075F, 0.06F), at(0.13F, 0.07F)}, 0.008F, true, -1);
}

namespace
{

constexpr float k_fingerGap = 0.0215F; // metres between the centres of neighbouring fingers, on a hand of size 1

Solid Palm(const Joints& j)
{
    const float s = j.hand;
    const auto at = [&](float along) { return j.wrist + j.along * (along * s); };
    const Solid wrist = Rod(j.wrist, 0.034F * s, at(0.03F), 0.034F * s);
    const Solid back = Blade(at(0.05F), 0.041F * s, at(0.068F), 0.043F * s, j.palm, 0.5F);
    const Solid ball = Rod(at(0.025F), 0.02F * s, j.thumb, 0.018F * s); // the ball of the thumb
    return Doubled(SmoothUnion(SmoothUnion(wrist, back, 0.015F * s), ball, 0.012F * s));
}

// A finger's two segments, before and after its bend. Fingers are numbered from the middle of the hand: -1.5 to 1.5.
std::pair<Solid, Solid> Finger(const Joints& j, float number)
{
    const float s = j.hand;
    const Vector3 aside{0, 0, number * k_fingerGap * s};
    const Vector3 root = j.knuckles - j.along * (0.012F * s) + aside;
    const Vector3 bend = j.fingertips + aside;
    const Vector3 tip = bend + j.along * (0.028F * s * (1 - 0.06F * std::abs(number - 0.5F)));
    return {Doubled(Rod(root, 0.0145F * s, bend, 0.0135F * s)), Doubled(Rod(bend, 0.0135F * s, tip, 0.0125F * s))};
}

// The lines between the fingers, visible on a fist.
void DrawFingerGaps(Sculptor& body, const Solid& fingers)
{
    const Joints& j = body.joints;
    const float s = j.hand;
    for (const float number : {-1.0F, 0.0F, 1.0F})
    {
        const Vector3 aside{0, 0, number * k_fingerGap * s};
        const Vector3 from = j.knuckles - j.along * (0.01F * s) + aside;
        const Vector3 to = j.fingertips - j.along * (0.004F * s) + aside;
        body.Draw(
            body.Ink(),
            {.way = {from, Mix(from, to, 0.5F), to}, .width = 0.006F * s, .seenFrom = j.palm * -1, .blunt = 0.6F},
            fingers, {Joint::LeftFingers});
    }
}

} // namespace

void AddHands(Sculptor& body, std::uint8_t palm, std::uint8_t fingers)
{
    const Joints& j = body.joints;
    body.Add(
        palm, Palm(j), {Joint::LeftForearm, Joint::LeftHand},
        {.detail = {0.009F, 0.0017F}, .ink = 0.9F, .isSeamless = true});
    Solid all;
    for (const float number : {-1.5F, -0.5F, 0.5F, 1.5F})
    {
        // Each segment is rigid, because a skinned mesh would be distorted when it bends this far.
        const auto& [root, tip] = Finger(j, number);
        const Look look{
            .detail = {0.0046F * j.hand, 0.0018F * j.hand, 0.008F}, .ink = 1.1F, .isCloth = true, .isSeamless = true};
        body.Add(fingers, root, {Joint::LeftFingers}, look);
        body.Add(fingers, tip, {Joint::LeftFingertips}, look);
        all = all ? Union(all, root) : root;
    }
    DrawFingerGaps(body, all);
    const Vector3 tip = j.thumb + Unit(j.along * 0.8F + Vector3{0, 0, 0.6F} + j.palm * 0.3F) * (0.052F * j.hand);
    body.Add(
        fingers, Doubled(Rod(j.thumb, 0.017F * j.hand, tip, 0.0145F * j.hand)), {Joint::LeftThumb},
        {{0.0065F, 0.002F}, 0.7F});
}

void AddBareFeet(Sculptor& body, std::uint8_t skin)
{
    const Joints& j = body.joints;
    const float s = body.build.feet;
    Solid foot = Rod(j.ankle + Vector3{0, 0.05F, 0}, 0.05F * s, j.ankle - Vector3{0, 0.03F, 0.035F}, 0.048F * s);
    foot = SmoothUnion(foot, Rod(j.ankle, 0.045F * s, j.toes + Vector3{-0.005F, 0, -0.01F}, 0.04F * s), 0.03F);
    foot = SmoothUnion(foot, Ball(j.toes + Vector3{0, -0.005F, 0.015F}, {0.058F * s, 0.032F, 0.05F * s}), 0.02F);
    foot = Intersection(foot, Above(0.003F));
    body.Add(skin, Doubled(foot), {Joint::LeftShin, Joint::LeftFoot, Joint::LeftToes}, {{0.011F, 0.0022F, 0.012F}});
    for (const int i : {0, 1, 2, 3})
    {
        const float k = static_cast<float>(i);
        const float size = (i == 0 ? 0.024F : 0.0165F - 0.001F * k) * s;
        const Vector3 toe = j.toes + Vector3{(-0.036F + 0.029F * k) * s, 0.021F - j.toes.y, (0.068F - 0.009F * k) * s};
        body.Add(
            skin, Doubled(Rod(toe - Vector3{0, 0, 0.025F}, size, toe + Vector3{0, 0, 0.006F}, size)), {Joint::LeftToes},
            {{0.008F, 0.002F}, 0.7F});
    }
}

void AddShoes(Sculptor& body, std::uint8_t upper, std::uint8_t sole)
{
    const Joints& j = body.joints;
    const float s = body.build.feet;
    Solid shoe = Rod(j.ankle + Vector3{0, 0.07F, 0}, 0.06F * s, j.ankle - Vector3{0, 0.015F, 0.02F}, 0.06F * s);
    shoe = SmoothUnion(shoe, Rod(j.ankle, 0.055F * s, j.toes + Vector3{0, 0.005F, 0.03F}, 0.056F * s), 0.03F);
    const Solid flat = Grown(
        Rod(j.ankle - Vector3{0, 0.06F, 0.03F}, 0.055F * s, j.toes + Vector3{0, -0.02F, 0.045F}, 0.062F * s), 0.006F);
    const std::initializer_list<Joint> bones{Joint::LeftShin, Joint::LeftFoot, Joint::LeftToes};
    body.Add(upper, Doubled(Intersection(shoe, Above(0.028F))), bones, {{0.01F, 0.0013F}});
    body.Add(
        sole, Doubled(Intersection(Intersection(flat, Above(0.002F)), Below(0.034F))), bones, {{0.01F, 0.0016F}, 0.8F});
}

} // namespace Art
