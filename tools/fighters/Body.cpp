#include "tools/fighters/Body.h"

#include "views/widgets/Style.h"

#include <algorithm>
#include <cmath>

namespace Art
{

using namespace Platform;

Solid Torso(const Sculptor& body)
{
    const Joints& j = body.joints;
    const Build& b = body.build;
    Solid torso = Ball(j.hips + Vector3{0, 0.02F, 0}, {0.15F * b.waist, 0.13F, 0.115F * b.waist});
    torso =
        Melted(torso, Ball(j.spine + Vector3{0, 0.05F, 0.005F}, {0.135F * b.waist, 0.16F, 0.105F * b.waist}), 0.06F);
    // Chest: broad at the top, with shoulder blades and a breast.
    torso = Melted(
        torso,
        Ball(j.chest + Vector3{0, 0.1F, 0}, {0.175F * b.chest * std::sqrt(b.shoulders), 0.16F, 0.125F * b.chest}),
        0.07F);
    torso = Melted(
        torso,
        Doubled(Ball(
            j.chest + Vector3{0.075F * b.shoulders, 0.115F, 0.06F * b.chest},
            {0.09F * b.chest, 0.07F, 0.065F * b.chest})),
        0.025F);
    torso = Melted(
        torso,
        Doubled(Rod(j.neck - Vector3{0, 0.03F, 0.01F}, 0.07F * b.chest, j.arm - Vector3{0.03F, 0, 0}, 0.07F * b.limbs)),
        0.05F);
    return Melted(
        torso, Rod(j.neck - Vector3{0, 0.03F, 0}, 0.068F * b.limbs, j.head + Vector3{0, 0.05F, 0}, 0.066F * b.limbs),
        0.03F);
}

Solid UpperArm(const Sculptor& body)
{
    const Joints& j = body.joints;
    const float thick = body.build.limbs;
    Solid arm = Ball(j.arm + j.along * 0.015F, {0.085F * thick, 0.08F * thick, 0.083F * thick});
    arm =
        Melted(arm, Rod(Mix(j.arm, j.elbow, 0.35F), 0.067F * thick, Mix(j.arm, j.elbow, 0.65F), 0.062F * thick), 0.04F);
    return Melted(arm, Rod(Mix(j.arm, j.elbow, 0.6F), 0.056F * thick, j.elbow, 0.05F * thick), 0.03F);
}

Solid Forearm(const Sculptor& body)
{
    const Joints& j = body.joints;
    const float thick = body.build.limbs;
    return Melted(
        Rod(j.elbow, 0.05F * thick, Mix(j.elbow, j.wrist, 0.35F), 0.065F * thick),
        Rod(Mix(j.elbow, j.wrist, 0.35F), 0.063F * thick, j.wrist, 0.045F * thick), 0.02F);
}

Solid Head(const Sculptor& body)
{
    const Vector3 face = body.joints.face;
    const float r = body.joints.headRadius;
    const Build& b = body.build;
    const Solid skull = Ball(face + Vector3{0, 0.1F * r, -0.04F * r}, {0.95F * r * b.cheeks, 0.95F * r, r});
    const Solid jaw = Ball(face + Vector3{0, -0.5F * r, 0.2F * r}, {0.66F * r * b.jaw, 0.56F * r * b.chin, 0.68F * r});
    const Solid chin = Ball(face + Vector3{0, -0.82F * r * b.chin, 0.5F * r}, {0.26F * r * b.jaw, 0.2F * r, 0.24F * r});
    return Melted(Melted(skull, jaw, 0.45F * r), chin, 0.2F * r);
}

Solid Leg(const Sculptor& body, float knee, float hem)
{
    constexpr float k_usual = 1.12F;
    constexpr float k_widest = 0.125F; // or both hems are one
    const Joints& j = body.joints;
    const float thick = body.build.limbs;
    const float strong = std::max(thick / k_usual, 1.0F);
    knee *= strong;
    hem = std::max(hem, std::min(hem * strong, k_widest));
    return Melted(
        Rod(j.thigh, 0.112F * thick, j.knee, knee), Rod(j.knee, knee, Mix(j.knee, j.ankle, 0.82F), hem), 0.03F);
}

void AddHands(Sculptor& body, std::uint8_t palm, std::uint8_t fingers)
{
    const Joints& j = body.joints;
    const float s = j.hand;
    const Detail fine{0.0065F, 0.0009F};
    const Solid back = Melted(
        Rod(j.wrist, 0.034F * s, j.wrist + j.along * (0.03F * s), 0.034F * s),
        Blade(j.wrist + j.along * (0.05F * s), 0.041F * s, j.wrist + j.along * (0.068F * s), 0.043F * s, j.palm, 0.5F),
        0.015F * s);
    const Solid ball = Rod(j.wrist + j.along * (0.025F * s), 0.02F * s, j.thumb, 0.018F * s);
    body.Add(
        palm, Doubled(Melted(back, ball, 0.012F * s)), {Joint::LeftForearm, Joint::LeftHand},
        {{0.009F, 0.0017F}, 0.9F});
    for (const float across : {-1.5F, -0.5F, 0.5F, 1.5F})
    {
        const float shorter = 1 - 0.06F * std::abs(across - 0.5F);
        const Vector3 aside{0, 0, across * 0.0215F * s};
        const Vector3 tip = j.fingertips + j.along * (0.028F * s * shorter) + aside;
        const Solid finger = Both(
            Rod(j.knuckles - j.along * (0.012F * s) + aside, 0.0145F * s, j.fingertips + aside, 0.0135F * s),
            Rod(j.fingertips + aside, 0.0135F * s, tip, 0.0125F * s));
        body.Add(fingers, Doubled(finger), {Joint::LeftFingers, Joint::LeftFingertips}, {{fine.cell, 0.0024F}, 0.7F});
    }
    const Vector3 way = Unit(j.along * 0.8F + Vector3{0, 0, 0.6F} + j.palm * 0.3F);
    body.Add(
        fingers, Doubled(Rod(j.thumb, 0.017F * s, j.thumb + way * (0.052F * s), 0.0145F * s)), {Joint::LeftThumb},
        {{fine.cell, 0.002F}, 0.7F});
}

void AddBareFeet(Sculptor& body, std::uint8_t skin)
{
    const Joints& j = body.joints;
    const float s = body.build.feet;
    Solid foot = Rod(j.ankle + Vector3{0, 0.05F, 0}, 0.05F * s, j.ankle - Vector3{0, 0.03F, 0.035F}, 0.048F * s);
    foot = Melted(foot, Rod(j.ankle, 0.045F * s, j.toes + Vector3{-0.005F, 0, -0.01F}, 0.04F * s), 0.03F);
    foot = Melted(foot, Ball(j.toes + Vector3{0, -0.005F, 0.015F}, {0.058F * s, 0.032F, 0.05F * s}), 0.02F);
    foot = Shared(foot, Above(0.003F));
    body.Add(skin, Doubled(foot), {Joint::LeftShin, Joint::LeftFoot, Joint::LeftToes}, {{0.009F, 0.0012F}});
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
    shoe = Melted(shoe, Rod(j.ankle, 0.055F * s, j.toes + Vector3{0, 0.005F, 0.03F}, 0.056F * s), 0.03F);
    const Solid flat = Grown(
        Rod(j.ankle - Vector3{0, 0.06F, 0.03F}, 0.055F * s, j.toes + Vector3{0, -0.02F, 0.045F}, 0.062F * s), 0.006F);
    const std::initializer_list<Joint> bones{Joint::LeftShin, Joint::LeftFoot, Joint::LeftToes};
    body.Add(upper, Doubled(Shared(shoe, Above(0.028F))), bones, {{0.01F, 0.0013F}});
    body.Add(sole, Doubled(Shared(Shared(flat, Above(0.002F)), Below(0.034F))), bones, {{0.01F, 0.0016F}, 0.8F});
}

void AddFace(Sculptor& body, std::uint8_t skin, const Face& look)
{
    const Solid head = Head(body);
    const Vector3 face = body.joints.face;
    const float r = body.joints.headRadius;
    const std::uint8_t ink = body.Paint("Ink", ZUB::Palette::ink);
    const std::uint8_t white = body.Paint("EyeWhite", ZUB::Palette::Hex(0xFFF8E8), true);
    const std::uint8_t iris = body.Paint("Iris", look.iris, true);

    const Vector2 eyeScale = look.eyeShape * look.eyeSize;
    const float pupilSize = std::min(eyeScale.x, eyeScale.y);
    for (const bool isLeft : {true, false})
    {
        const float side = isLeft ? -1.0F : 1.0F;
        const auto shape = [&](std::initializer_list<Vector2> corners, Vector2 scale, float grown = 0) {
            std::vector<Vector2> result;
            for (const Vector2 corner : corners)
            {
                const Vector2 point = Vector2{corner.x * scale.x, corner.y * scale.y + corner.x * look.eyeTilt} * r;
                const float length = std::max(Length(point), 1e-4F);
                result.push_back(Vector2{point.x * side, point.y} * (1 + grown / length));
            }
            return result;
        };
        // Seen from the middle of the eye; x leads outwards.
        const std::initializer_list<Vector2> eye{{-0.23F, -0.03F}, {-0.17F, 0.1F},  {0.05F, 0.17F}, {0.23F, 0.14F},
                                                 {0.25F, 0.02F},   {0.13F, -0.12F}, {-0.1F, -0.13F}};
        const Vector2 at{side * 0.38F * r + face.x, face.y - 0.02F * r};
        const Joint bone = look.isStill ? Joint::Head : isLeft ? Joint::LeftEye : Joint::RightEye;
        body.AddPatch(ink, shape(eye, eyeScale, 0.008F), at, head, 0.0015F, bone);
        body.AddPatch(white, shape(eye, eyeScale), at, head, 0.003F, bone);
        const auto disc = [](float radius, Vector2 middle) {
            std::vector<Vector2> corners;
            for (int i = 0; i < 8; i++)
            {
                const float angle = static_cast<float>(i) * 0.785398F;
                corners.push_back(middle + Vector2{std::cos(angle), std::sin(angle)} * radius);
            }
            return corners;
        };
        const Vector2 pupil{-side * 0.03F * r, 0.012F * r};
        body.AddPatch(iris, disc(0.132F * r * pupilSize, pupil), at, head, 0.0045F, bone);
        body.AddPatch(ink, disc(0.072F * r * pupilSize, pupil), at, head, 0.006F, bone);
        // A light in it, on the same side in both; and the upper lid.
        body.AddPatch(white, disc(0.03F * r * pupilSize, pupil + Vector2{0.045F, 0.05F} * r), at, head, 0.0075F, bone);
        body.AddPatch(
            ink,
            shape(
                {{-0.24F, 0.0F},
                 {-0.16F, 0.07F},
                 {0.05F, 0.13F},
                 {0.24F, 0.1F},
                 {0.28F, 0.16F},
                 {0.05F, 0.22F},
                 {-0.19F, 0.15F}},
                eyeScale),
            at, head, 0.0068F, bone);
        if (look.lashes > 0)
            body.AddPatch(
                ink,
                shape(
                    {{-0.22F, 0.08F}, {0.04F, 0.17F}, {0.22F, 0.13F}, {0.42F, 0.24F}, {0.2F, 0.24F}, {0, 0.24F}},
                    eyeScale),
                at, head, 0.0055F, bone);

        const float tilt = 0.09F * look.browTilt;
        const float thick = 0.075F * look.browThickness;
        body.AddPatch(
            look.brow,
            shape(
                {{-0.3F, -tilt - thick},
                 {-0.31F, -tilt + thick},
                 {0.02F, thick * 1.15F + 0.015F},
                 {0.34F, tilt * 0.8F + thick * 0.5F},
                 {0.35F, tilt * 0.6F - thick * 0.5F},
                 {0.02F, -thick * 0.8F}},
                {1, 1}),
            {at.x + side * 0.02F * r, face.y + 0.27F * r}, head, 0.008F,
            look.isStill ? Joint::Head
            : isLeft     ? Joint::LeftBrow
                         : Joint::RightBrow);
    }
    const auto [wide, length] = look.noseShape;
    if (look.hasNose)
        body.Add(
            skin,
            Melted(
                Rod(face + Vector3{0, 0.02F * r, 0.93F * r}, 0.05F * r,
                    face + Vector3{0, -0.25F * length * r, 1.0F * r}, 0.1F * r * wide),
                Doubled(Ball(
                    face + Vector3{0.08F * wide, -0.28F * length, 0.95F} * r, Vector3{0.08F * wide, 0.07F, 0.08F} * r)),
                0.04F * r),
            {Joint::Head}, {{0.007F, 0.001F}, 0.6F});
    if (look.hasMouth)
    {
        const Vector2 at{face.x, face.y - 0.55F * r};
        const Solid ground = look.beard ? Both(head, look.beard) : head;
        if (look.isStill)
        {
            body.AddPatch(
                ink,
                {Vector2{-0.29F, 0.07F} * r, Vector2{0, 0.005F} * r, Vector2{0.29F, 0.07F} * r,
                 Vector2{0.2F, -0.01F} * r, Vector2{0, -0.04F} * r, Vector2{-0.2F, -0.01F} * r},
                at, ground, 0.002F, Joint::Head);
            return;
        }
        // Open, with teeth: clips close it to a line.
        body.AddPatch(
            ink,
            {Vector2{-0.28F, 0.1F} * r, Vector2{0, 0.045F} * r, Vector2{0.28F, 0.1F} * r, Vector2{0.18F, -0.13F} * r,
             Vector2{0, -0.18F} * r, Vector2{-0.18F, -0.13F} * r},
            at, ground, 0.002F, Joint::Mouth);
        const std::uint8_t teeth = body.Paint("Teeth", ZUB::Palette::Hex(0xFFF8E8), true);
        body.AddPatch(
            teeth,
            {Vector2{-0.2F, 0.06F} * r, Vector2{0, 0.02F} * r, Vector2{0.2F, 0.06F} * r, Vector2{0.18F, 0.01F} * r,
             Vector2{0, -0.03F} * r, Vector2{-0.18F, 0.01F} * r},
            at, ground, 0.004F, Joint::Mouth);
    }
}

} // namespace Art
