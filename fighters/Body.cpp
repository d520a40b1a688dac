#include "fighters/Body.h"

#include "framework/look/Palette.h"

#include <algorithm>
#include <cmath>

namespace Art
{

using namespace Platform;

Solid Torso(const Sculptor& body)
{
    const Joints& j = body.joints;
    const Build& b = body.build;
    const float wide = std::sqrt(b.shoulders);
    Solid torso = Ball(j.hips + Vector3{0, 0.02F, 0}, {0.145F * b.waist, 0.13F, 0.11F * b.waist});
    torso = Melted(torso, Ball(j.spine + Vector3{0, 0.05F, 0.005F}, {0.125F * b.waist, 0.16F, 0.1F * b.waist}), 0.06F);
    // The ribs, and from below the arms to the waist what makes a back broad.
    torso =
        Melted(torso, Ball(j.chest + Vector3{0, 0.08F, 0}, {0.16F * b.chest * wide, 0.16F, 0.118F * b.chest}), 0.05F);
    torso = Melted(
        torso,
        Doubled(
            Rod(j.chest + Vector3{0.135F * b.chest * wide, 0.09F, -0.035F}, 0.06F * b.chest,
                j.spine + Vector3{0.085F * b.waist, 0.06F, -0.02F}, 0.035F * b.waist)),
        0.03F);
    torso = Melted(
        torso,
        Doubled(Rod(j.neck - Vector3{0, 0.03F, 0.01F}, 0.07F * b.chest, j.arm - Vector3{0.03F, 0, 0}, 0.07F * b.limbs)),
        0.05F);
    // The breast: full at its lower edge, which casts a shade.
    torso = Melted(
        torso,
        Doubled(Both(
            Ball(
                j.chest + Vector3{0.078F * b.chest * wide, 0.105F, 0.072F * b.chest},
                {0.086F * b.chest * wide, 0.058F, 0.058F * b.chest}),
            Ball(
                j.chest + Vector3{0.11F * b.chest * wide, 0.14F, 0.055F * b.chest},
                {0.075F * b.chest * wide, 0.05F, 0.05F * b.chest}))),
        0.018F);
    return Melted(
        torso, Rod(j.neck - Vector3{0, 0.03F, 0}, 0.066F * b.limbs, j.head + Vector3{0, 0.05F, 0}, 0.062F * b.limbs),
        0.03F);
}

Solid UpperArm(const Sculptor& body)
{
    const Joints& j = body.joints;
    const float thick = body.build.limbs;
    const Vector3 front{0, 0, 1};
    // The shoulder is a cap of its own; below it the muscle in front, and the one behind.
    Solid arm = Rod(j.arm, 0.05F * thick, j.elbow, 0.045F * thick);
    arm = Melted(
        arm,
        Rod(Mix(j.arm, j.elbow, 0.45F) + front * (0.018F * thick), 0.046F * thick,
            Mix(j.arm, j.elbow, 0.72F) + front * (0.014F * thick), 0.042F * thick),
        0.02F);
    arm = Melted(
        arm,
        Rod(Mix(j.arm, j.elbow, 0.3F) - front * (0.02F * thick), 0.045F * thick,
            Mix(j.arm, j.elbow, 0.62F) - front * (0.022F * thick), 0.042F * thick),
        0.02F);
    return Melted(arm, Ball(j.arm + j.along * 0.02F, {0.088F * thick, 0.082F * thick, 0.083F * thick}), 0.018F);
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
    // From the ears down to the corner of the jaw, and from there to the chin.
    const Vector3 corner = face + Vector3{0.5F * b.jaw, -0.5F, 0.02F} * r;
    const Vector3 chin = face + Vector3{0.1F * b.jaw, -0.88F * b.chin, 0.62F} * r;
    const Solid jaw = Doubled(Both(
        Rod(face + Vector3{0.62F * b.cheeks, -0.1F, 0.1F} * r, 0.26F * r, corner, 0.24F * r),
        Rod(corner, 0.24F * r, chin, 0.17F * r)));
    const Solid front = Ball(face + Vector3{0, -0.42F * r, 0.3F * r}, {0.6F * r * b.jaw, 0.5F * r * b.chin, 0.64F * r});
    return Melted(Melted(skull, front, 0.3F * r), jaw, 0.16F * r);
}

Solid Leg(const Sculptor& body, float knee, float hem)
{
    constexpr float k_usual = 1.12F;
    constexpr float k_widest = 0.122F; // or both hems are one
    const Joints& j = body.joints;
    const float thick = body.build.limbs;
    const float strong = std::max(thick / k_usual, 1.0F);
    knee = std::min(knee * strong, 0.108F);
    hem = std::max(hem, std::min(hem * strong, k_widest));
    return Melted(
        Rod(j.thigh, 0.112F * std::min(thick, 1.25F), j.knee, knee),
        Rod(j.knee, knee, Mix(j.knee, j.ankle, 0.82F), hem), 0.03F);
}

void DrawMuscles(Sculptor& body, const Solid& skin)
{
    const Joints& j = body.joints;
    const Build& b = body.build;
    const std::uint8_t ink = body.Paint("Ink", ZUB::Palette::ink);
    const float wide = b.chest * std::sqrt(b.shoulders);
    const auto at = [&](float x, float y) { return Vector3{x * wide, j.chest.y + y, 0}; };
    const auto waist = [&](float x, float y) { return Vector3{x * b.waist, j.chest.y + y, 0}; };
    const auto draw = [&](std::vector<Vector3> way, float width, bool isDoubled = true, float from = 1) {
        body.Draw(
            ink, {std::move(way), width, {0, 0, from}, isDoubled}, skin,
            {Joint::Hips, Joint::Spine, Joint::Chest, Joint::Neck, Joint::LeftShoulder, Joint::LeftArm});
    };
    draw({at(0.008F, 0.062F), at(0.05F, 0.043F), at(0.1F, 0.048F), at(0.138F, 0.075F)}, 0.011F); // breast
    draw({at(0, 0.15F), at(0, 0.06F)}, 0.006F, false);
    draw({at(0.018F, 0.205F), at(0.06F, 0.212F), at(0.112F, 0.22F)}, 0.008F); // collarbone
    // The belly, in three rows, below the ribs' arch.
    draw({at(0.012F, 0.03F), waist(0.05F, 0.005F), waist(0.085F, -0.045F)}, 0.007F);
    draw({waist(0, 0.02F), waist(0, -0.12F)}, 0.006F, false);
    draw({waist(0.01F, -0.032F), waist(0.035F, -0.038F), waist(0.058F, -0.03F)}, 0.007F);
    draw({waist(0.01F, -0.085F), waist(0.033F, -0.09F), waist(0.052F, -0.083F)}, 0.007F);
    draw({waist(0.07F, -0.05F), waist(0.068F, -0.1F), waist(0.05F, -0.155F)}, 0.008F);
    // The back.
    draw({at(0, 0.19F), at(0, 0.02F), waist(0, -0.15F)}, 0.009F, false, -1);
    draw({at(0.045F, 0.14F), at(0.075F, 0.06F), at(0.13F, 0.07F)}, 0.008F, true, -1);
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
        {.detail = {0.009F, 0.0017F}, .ink = 0.9F, .isSeamless = true});
    Solid all;
    for (const float across : {-1.5F, -0.5F, 0.5F, 1.5F})
    {
        const float shorter = 1 - 0.06F * std::abs(across - 0.5F);
        const Vector3 aside{0, 0, across * 0.0215F * s};
        const Vector3 tip = j.fingertips + j.along * (0.028F * s * shorter) + aside;
        const Solid finger = Both(
            Rod(j.knuckles - j.along * (0.012F * s) + aside, 0.0145F * s, j.fingertips + aside, 0.0135F * s),
            Rod(j.fingertips + aside, 0.0135F * s, tip, 0.0125F * s));
        body.Add(
            fingers, Doubled(finger), {Joint::LeftFingers, Joint::LeftFingertips},
            {.detail = {fine.cell, 0.0024F, 0.008F}, .ink = 1.1F, .isCloth = true, .isSeamless = true});
        all = all ? Both(all, Doubled(finger)) : Doubled(finger);
    }
    // Between the fingers: what a fist shows.
    for (const float across : {-1.0F, 0.0F, 1.0F})
    {
        const Vector3 aside{0, 0, across * 0.0215F * s};
        body.Draw(
            body.Paint("Ink", ZUB::Palette::ink),
            {{j.knuckles - j.along * (0.01F * s) + aside, Mix(j.knuckles, j.fingertips, 0.5F) + aside,
              j.fingertips - j.along * (0.004F * s) + aside},
             0.006F * s,
             j.palm * -1,
             true,
             0.003F,
             0.6F},
            all, {Joint::LeftFingers, Joint::LeftFingertips});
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
        // Its lids, which show when clips close it.
        if (!look.isStill)
            body.Draw(
                ink,
                {{{at.x - side * 0.2F * eyeScale.x * r, at.y - 0.07F * r, 0},
                  {at.x + side * 0.05F * r, at.y - 0.01F * r, 0},
                  {at.x + side * 0.26F * eyeScale.x * r, at.y + 0.06F * r, 0}},
                 0.012F,
                 {0, 0, 1},
                 false,
                 0.001F},
                head, {Joint::Head});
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
            {Joint::Head}, {.detail = {0.007F, 0.001F}, .ink = 0, .isSeamless = true});
    if (look.hasNose)
    {
        // One side of the nose, and below it.
        const float tip = face.y - 0.27F * length * r;
        const auto draw = [&](std::vector<Vector3> way, float width) {
            body.Draw(ink, {std::move(way), width, {0, 0, 1}, false, 0.002F}, head, {Joint::Head});
        };
        const Solid nose =
            Rod(face + Vector3{0, 0.02F, 0.93F} * r, 0.05F * r, face + Vector3{0, -0.25F * length, 1.0F} * r,
                0.1F * r * wide);
        body.Draw(
            ink,
            {{{face.x - 0.13F * wide * r, tip - 0.02F * r, 0},
              {face.x - 0.02F * r, tip - 0.085F * r, 0},
              {face.x + 0.13F * wide * r, tip - 0.02F * r, 0}},
             0.0055F,
             {0, 0, 1},
             false,
             0.002F},
            Both(head, nose), {Joint::Head});
        draw({{face.x + 0.1F * r, face.y + 0.2F * r, 0}, {face.x + 0.07F * r, face.y + 0.04F * r, 0}}, 0.004F);
    }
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
        // Closed, it is a line; clips open another one over it.
        const auto shape = [r](std::initializer_list<Vector2> corners) {
            std::vector<Vector2> result;
            for (const Vector2 corner : corners)
                result.push_back(corner * r);
            return result;
        };
        body.Draw(
            ink,
            {{{at.x - 0.27F * r, at.y + 0.055F * r, 0},
              {at.x - 0.1F * r, at.y - 0.005F * r, 0},
              {at.x + 0.12F * r, at.y, 0},
              {at.x + 0.3F * r, at.y + 0.1F * r, 0}},
             0.0085F,
             {0, 0, 1},
             false,
             0.002F},
            ground, {Joint::Head});
        body.Draw(
            ink,
            {{{at.x - 0.08F * r, at.y - 0.15F * r, 0}, {at.x + 0.08F * r, at.y - 0.15F * r, 0}},
             0.005F,
             {0, 0, 1},
             false,
             0.002F},
            ground, {Joint::Head});
        body.AddPatch(
            ink,
            shape(
                {{-0.27F, 0.11F},
                 {-0.1F, 0.15F},
                 {0.1F, 0.15F},
                 {0.27F, 0.11F},
                 {0.35F, -0.16F},
                 {0.2F, -0.32F},
                 {-0.2F, -0.32F},
                 {-0.35F, -0.16F}}),
            at, ground, 0.003F, Joint::Mouth);
        body.AddPatch(
            body.Paint("Gum", ZUB::Palette::Hex(0x7A1730), true),
            shape(
                {{-0.22F, 0.09F},
                 {0.22F, 0.09F},
                 {0.29F, -0.15F},
                 {0.17F, -0.27F},
                 {-0.17F, -0.27F},
                 {-0.29F, -0.15F}}),
            at, ground, 0.0045F, Joint::Mouth);
        body.AddPatch(
            body.Paint("Tongue", ZUB::Palette::Hex(0xE8584A), true),
            shape({{-0.17F, -0.15F}, {0, -0.1F}, {0.17F, -0.15F}, {0.12F, -0.25F}, {-0.12F, -0.25F}}), at, ground,
            0.006F, Joint::Mouth);
        const std::uint8_t teeth = body.Paint("Teeth", ZUB::Palette::Hex(0xFFF8E8), true);
        body.AddPatch(
            teeth, shape({{-0.21F, 0.085F}, {0, 0.11F}, {0.21F, 0.085F}, {0.235F, 0}, {0, 0.015F}, {-0.235F, 0}}), at,
            ground, 0.0065F, Joint::Mouth);
    }
}

} // namespace Art
