#include "fighters/Wardrobe.h"

#include "framework/look/Palette.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

// Two ribbons that fly from the back of the head.
void AddRibbons(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    const Vector3 knot = j.face + Vector3{0, 0.2F * r, -1.0F * r};
    for (const float side : {-1.0F, 1.0F})
    {
        const Vector3 first = knot + Vector3{side * 0.03F, 0.01F, -0.02F};
        const Vector3 second = knot + Vector3{side * 0.07F, -0.015F + side * 0.02F, -0.24F};
        const Vector3 third = knot + Vector3{side * 0.1F, -0.05F + side * 0.04F, -0.48F - side * 0.06F};
        const Vector3 flat{1, 0.25F * side, 0};
        body.Add(
            color,
            Shared(
                Both(
                    Blade(first, 0.022F, second, 0.045F, flat, 0.25F),
                    Blade(second, 0.045F, third, 0.055F, flat, 0.25F)),
                Behind(third, Vector3{0.1F, -0.7F, -1})),
            {Joint::Tail0, Joint::Tail1, Joint::Tail2, Joint::Tail3}, {{0.009F, 0.002F, 0.012F}, 0.8F, true});
    }
    body.Add(color, Ball(knot, {0.035F, 0.03F, 0.028F}), {Joint::Head}, {{0.009F, 0.0015F}, 0.8F});
}

// What lies close to the skull, from a hairline in front to the neck.
Solid Scalp(const Joints& j, float thickness, float front, float neck)
{
    const float r = j.headRadius;
    return Shared(
        Grown(Ball(j.face + Vector3{0, 0.1F * r, -0.05F * r}, {0.96F * r, 0.96F * r, r}), thickness),
        Both(
            Behind(j.face + Vector3{0, front * r, 0.5F * r}, {0, -0.92F, 0.4F}),
            Shared(Behind(j.face - Vector3{0, 0, 0.2F * r}, {0, 0.3F, 1}), Above(j.face.y + neck * r))));
}

// Below the belt's middle: what hangs from it reaches only just into it, or would come through when it moves.
constexpr float k_waistband = 0.02F;

// Trousers as wide as the belt that holds them, and up to its top.
Solid Gathered(const Sculptor& body, float knee, float hem)
{
    const Joints& j = body.joints;
    const float wide = body.build.waist * (body.build.isFeminine ? 1.09F : 1);
    const Solid seat = Melted(
        Ball(j.hips - Vector3{0, 0.045F, 0.005F}, {0.158F * wide, 0.12F, 0.132F * wide}), Grown(Torso(body), 0.004F),
        0.02F);
    // Gathered towards the belt.
    const float middle = j.hips.y - 0.18F;
    const Solid gathered =
        Both(Below(middle), Ball({0, middle, 0}, {0.26F * std::sqrt(body.build.waist), 0.295F, 0.25F}));
    const Solid below = Shared(gathered, Below(j.belt + 0.035F));
    return Shared(Melted(seat, Doubled(Leg(body, knee, hem)), 0.045F), below);
}

} // namespace

Solid BareTop(const Sculptor& body)
{
    return Melted(Torso(body), Doubled(Melted(UpperArm(body), Forearm(body), 0.015F)), 0.035F);
}

Solid Trousers(const Sculptor& body, float knee, float hem)
{
    return Shared(Gathered(body, knee, hem), Below(body.joints.belt - k_waistband));
}

// Clothes over the trunk and the arms, down to a share of the forearm.
Solid Tunic(const Sculptor& body, float thickness, float sleeve)
{
    const Joints& j = body.joints;
    const Solid whole = Grown(BareTop(body), thickness);
    const Vector3 end = Mix(j.elbow, j.wrist, sleeve);
    const Solid arms = [end, along = j.along](Vector3 p) { return Dot(Vector3{std::abs(p.x), p.y, p.z} - end, along); };
    return Shared(whole, Shared(arms, Below(j.neck.y + 0.015F)));
}

// Cloth that hangs from the knee to a wide hem, in folds that run down.
Solid Folded(Solid cloth, const Sculptor& body)
{
    const Joints& j = body.joints;
    return [cloth = std::move(cloth), knee = j.knee, ankle = j.ankle](Vector3 p) {
        const float far = cloth(p);
        if (std::abs(far) > 0.04F)
            return far;
        const float down = std::clamp((knee.y + 0.08F - p.y) / (knee.y - ankle.y), 0.0F, 1.0F);
        const Vector3 bone = Mix(knee, ankle, down);
        const float angle = std::atan2(p.z - bone.z, std::abs(p.x) - bone.x);
        return far - 0.011F * down * std::sin(5 * angle + 0.8F);
    };
}

// Ends in a ragged hem.
Solid Torn(Solid cloth, const Sculptor& body, float height)
{
    const Joints& j = body.joints;
    return Shared(std::move(cloth), [=, ankle = j.ankle](Vector3 p) {
        const float angle = std::atan2(p.z - ankle.z, std::abs(p.x) - ankle.x) * 4 / std::numbers::pi_v<float>;
        const float tooth = std::abs(angle - std::round(angle)) * 2; // 0 to 1
        return (height + 0.035F * tooth - p.y) * 0.75F;
    });
}

void DrawFolds(Sculptor& body, const Solid& cloth)
{
    const Joints& j = body.joints;
    const std::uint8_t ink = body.Ink();
    const auto draw = [&](std::vector<Vector3> way, float width, float from) {
        body.Draw(
            ink, {std::move(way), width, {0.2F, 0, from}}, cloth,
            {Joint::Hips, Joint::LeftThigh, Joint::LeftShin, Joint::LeftCuff});
    };
    const Vector3 knee = j.knee;
    draw({{0.03F, j.thigh.y - 0.11F, 0}, {0.075F, j.thigh.y - 0.105F, 0}}, 0.007F, 1);
    draw({knee + Vector3{-0.07F, 0.03F, 0}, knee + Vector3{-0.02F, 0, 0}, knee + Vector3{0.03F, 0.01F, 0}}, 0.008F, 1);
    draw(
        {knee + Vector3{0.07F, -0.03F, 0}, knee + Vector3{0.02F, -0.06F, 0}, knee + Vector3{-0.02F, -0.055F, 0}},
        0.007F, 1);
    draw({knee + Vector3{0.03F, -0.16F, 0}, knee + Vector3{0.035F, -0.27F, 0}}, 0.007F, 1);
    draw(
        {knee + Vector3{0.06F, 0.0F, 0}, knee + Vector3{0.0F, 0.02F, 0}, knee + Vector3{-0.05F, -0.01F, 0}}, 0.008F,
        -1);
}

void AddLooseTrousers(Sculptor& body, std::uint8_t color, float knee, float hem, float end, bool isTorn)
{
    Solid cloth = Folded(Trousers(body, knee, hem), body);
    cloth = isTorn ? Torn(std::move(cloth), body, end) : Shared(std::move(cloth), Above(end));
    body.Add(
        color, cloth, {Joint::Hips, Joint::LeftThigh, Joint::LeftShin, Joint::LeftCuff}, {{0.013F, 0.0028F, 0.014F}});
    DrawFolds(body, cloth);
}

// Where a top is pulled: from the armpits over the breast, above the belt, in the elbows.
void DrawCreases(Sculptor& body, const Solid& cloth)
{
    const Joints& j = body.joints;
    const Build& b = body.build;
    const std::uint8_t ink = body.Ink();
    const float wide = b.chest * std::sqrt(b.shoulders);
    const auto draw = [&](std::vector<Vector3> way, float width, float from) {
        body.Draw(
            ink, {std::move(way), width, {0, 0, from}}, cloth,
            {Joint::Hips, Joint::Spine, Joint::Chest, Joint::LeftShoulder, Joint::LeftArm});
    };
    const auto at = [&](float x, float y) { return Vector3{x, j.chest.y + y, 0}; };
    draw({at(0.15F * wide, 0.1F), at(0.1F * wide, 0.058F), at(0.045F * wide, 0.05F)}, 0.008F, 1);
    draw({at(0.135F * wide, 0.05F), at(0.09F * wide, 0.018F)}, 0.007F, 1);
    draw({at(0.105F * b.waist, -0.13F), at(0.06F * b.waist, -0.105F), at(0.02F * b.waist, -0.11F)}, 0.008F, 1);
    draw({at(0.11F * b.waist, -0.08F), at(0.07F * b.waist, -0.07F)}, 0.007F, 1);
    draw({at(0.12F * wide, 0.1F), at(0.07F * wide, 0.03F)}, 0.008F, -1);
    draw({at(0.1F * b.waist, -0.12F), at(0.03F * b.waist, -0.1F)}, 0.008F, -1);
}

void AddSash(Sculptor& body, std::uint8_t color, float height, float thickness)
{
    const Joints& j = body.joints;
    const Solid trunk = Both(Torso(body), Gathered(body, 0.09F, 0.1F));
    body.Add(
        color, Shared(Grown(trunk, thickness), Shared(Above(j.belt - height), Below(j.belt + height))), {Joint::Hips},
        {.detail = {0.012F, 0.0015F}, .isCloth = true});
}

// Tied at one hip, with two ends that hang from the leg.
void AddKnot(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    const float waist = body.build.waist;
    const Vector3 knot{-0.085F * waist, j.belt - 0.005F, 0.135F * waist};
    body.Add(color, Ball(knot, {0.036F, 0.034F, 0.028F}), {Joint::Hips}, {{0.009F, 0.0015F}, 0.8F});
    for (const auto& [way, width] :
         {std::pair(Vector3{-0.05F, -0.3F, 0.045F}, 0.036F), {Vector3{0.045F, -0.22F, 0.06F}, 0.032F}})
    {
        const Vector3 end = knot + way;
        Solid strip = Blade(knot, 0.02F, end, width, {0.1F, 0.1F, 1}, 0.34F);
        // Cut aslant.
        strip = Shared(strip, Behind(end + Vector3{0, 0.02F, 0}, {way.x > 0 ? 0.6F : -0.6F, -1, 0}));
        body.Add(
            color, strip, {Joint::Hips, Joint::LeftApron, Joint::LeftApronHem},
            {.detail = {0.009F, 0.0022F, 0.012F}, .ink = 0.8F, .isCloth = true});
    }
}

void AddEars(Sculptor& body, std::uint8_t skin)
{
    const float r = body.joints.headRadius;
    body.Add(
        skin,
        Doubled(Ball(body.joints.face + Vector3{0.94F * r, -0.08F * r, -0.02F * r}, {0.1F * r, 0.2F * r, 0.15F * r})),
        {Joint::Head}, {{0.008F, 0.0015F}, 0.7F});
}

void AddHeadband(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    const Solid head = Head(body);
    const Vector3 brow = j.face + Vector3{0, 0.47F * r, 0};
    body.Add(
        color, Shared(Grown(head, 0.011F), Shared(Above(brow.y - 0.11F * r), Below(brow.y + 0.12F * r))), {Joint::Head},
        {{0.01F, 0.0013F}, 0.8F});
    AddRibbons(body, color);
}

// Light on hair, in strokes side by side.
void AddShine(Sculptor& body, std::uint8_t color, const Solid& hair, float height)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    for (const auto& [x, length] : {std::pair(-0.6F, 0.4F), {-0.42F, 0.7F}, {-0.22F, 0.45F}, {0.5F, 0.5F}})
    {
        const Vector3 top = j.face + Vector3{x * 1.02F, height + length / 2, 0} * r;
        const Vector3 low = j.face + Vector3{x, height - length / 2, 0} * r;
        body.Draw(
            color, {{top, low}, 0.1F * r, {0, 0.25F, 1}, false, 0.003F, 0, SkinMesh::k_shine}, hair, {Joint::Head});
    }
}

void AddWildHair(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    Solid mop = Shared(
        Grown(Ball(j.face + Vector3{0, 0.12F * r, -0.06F * r}, {0.97F * r, 0.97F * r, r}), 0.014F),
        // From over the band in front to the neck, before the ears.
        Both(
            Behind(j.face + Vector3{0, 0.5F * r, 0.5F * r}, {0, -0.92F, 0.4F}),
            Shared(Behind(j.face - Vector3{0, 0, 0.22F * r}, {0, 0.3F, 1}), [=](Vector3 p) {
                const float lock = std::abs(std::remainder(std::atan2(p.x - j.face.x, j.face.z - p.z) * 2.4F, 1.0F));
                return (j.face.y - (0.78F - 0.7F * lock) * r - p.y) * 0.7F; // in pointed locks
            })));
    for (const Vector3 tip :
         {Vector3{0.1F, 1.95F, 0.75F}, Vector3{0.75F, 1.75F, 0.2F}, Vector3{-0.65F, 1.85F, 0.15F},
          Vector3{0, 2.05F, -0.35F}, Vector3{1.15F, 1.15F, -0.6F}, Vector3{-1.15F, 1.2F, -0.55F},
          Vector3{0.4F, 1.65F, -1.15F}, Vector3{-0.5F, 1.55F, -1.2F}, Vector3{0.85F, 0.35F, -1.35F},
          Vector3{-0.85F, 0.4F, -1.3F}, Vector3{0, 0.75F, -1.75F}, Vector3{0.45F, -0.45F, -1.2F},
          Vector3{-0.45F, -0.4F, -1.2F}})
    {
        const Vector3 root =
            j.face + Vector3{0, 0.15F * r, -0.05F * r} + Unit(tip - Vector3{0, 0.15F, 0}) * (0.72F * r);
        mop = Melted(mop, Rod(root, 0.42F * r, j.face + tip * r, 0.01F * r), 0.03F * r);
    }
    body.Add(color, mop, {Joint::Head}, {{0.0065F, 0.002F, 0.006F}});
    AddShine(body, color, mop, 0.95F);
}

Solid TankTopOpenings(const Sculptor& body)
{
    const Joints& j = body.joints;
    const Solid neckline = Ball(j.neck + Vector3{0, -0.01F, 0.06F}, {0.083F, 0.12F, 0.2F});
    const float strong = std::max(body.build.limbs, 1.0F);
    const Solid armhole = Doubled(Ball(j.arm + Vector3{0.035F, 0.02F, 0}, Vector3{0.1F, 0.12F, 0.2F} * strong));
    return Both(Above(j.neck.y + 0.02F), Both(neckline, armhole));
}

void AddTankTop(Sculptor& body, std::uint8_t color)
{
    const Solid cloth =
        Without(Shared(Grown(BareTop(body), 0.009F), Grown(Torso(body), 0.024F)), TankTopOpenings(body));
    body.Add(color, cloth, k_upperBody, {{0.012F, 0.0016F, 0.012F}}); // as the skin below, which would come through
    DrawCreases(body, cloth);
}

void AddShorts(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    body.Add(
        color, Shared(Trousers(body, 0.078F, 0.06F), Above(Mix(j.thigh, j.knee, 0.45F).y)), k_lowerBody,
        {{0.012F, 0.0016F, 0.014F}});
}

void AddLegWraps(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    body.Add(
        color, Doubled(Shared(Shared(Leg(body, 0.07F, 0.055F), Below(Mix(j.thigh, j.knee, 0.46F).y)), Above(0.1F))),
        {Joint::LeftThigh, Joint::LeftShin}, {{0.011F, 0.0016F, 0.012F}});
    for (const float at : {0.15F, 0.42F, 0.69F})
    {
        const Vector3 place = Mix(j.knee, j.ankle, at);
        body.Add(
            color,
            Doubled(Shared(
                Grown(Leg(body, 0.07F, 0.055F), 0.007F), Shared(Below(place.y + 0.022F), Above(place.y - 0.022F)))),
            {Joint::LeftShin}, {{0.011F, 0.0022F}, 0.6F});
    }
}

void AddBuns(Sculptor& body, std::uint8_t hair, std::uint8_t band)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    Solid mop = Scalp(j, 0.013F, 0.52F, -0.35F);
    mop = Melted(
        mop,
        Doubled(Rod(
            j.face + Vector3{0.25F, 0.85F, 0.3F} * r, 0.28F * r, j.face + Vector3{0.75F, 0.35F, 0.45F} * r, 0.08F * r)),
        0.05F * r);
    body.Add(hair, mop, {Joint::Head}, {{0.011F, 0.0018F, 0.01F}});
    AddShine(body, hair, mop, 0.8F);
    const Vector3 knot = j.face + Vector3{0.78F, 1.08F, -0.35F} * r;
    body.Add(hair, Doubled(Ball(knot, {0.5F * r, 0.48F * r, 0.48F * r})), {Joint::Head}, {{0.012F, 0.0018F}});
    body.Add(
        band, Doubled(Rod(Mix(j.face, knot, 0.68F), 0.27F * r, Mix(j.face, knot, 0.74F), 0.27F * r)), {Joint::Head},
        {{0.01F, 0.0018F}, 0.8F});
}

Solid BlockBeard(const Sculptor& body)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    Solid beard = Shared(
        Grown(Head(body), 0.022F),
        Shared(Below(j.face.y - 0.22F * r), Behind(j.face + Vector3{0, -0.2F, -0.1F} * r, {0, -0.45F, -0.9F})));
    return Melted(
        beard,
        Block(j.face + Vector3{0, -0.95F * r, 0.5F * r}, {0.52F * r, 0.42F * r, 0.36F * r}, 0.08F * r, {-12, 0, 0}),
        0.08F * r);
}

void AddCap(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    body.Add(
        color,
        Shared(
            Grown(Ball(j.face + Vector3{0, 0.14F, -0.04F} * r, {0.98F * r, 1.0F * r, 1.02F * r}), 0.02F),
            Behind(j.face + Vector3{0, 0.42F, 0.6F} * r, {0, -0.97F, 0.12F})),
        {Joint::Head}, {{0.012F, 0.0018F}});
    body.Add(
        color,
        Shared(
            Grown(Head(body), 0.034F), Shared(
                                           Behind(j.face + Vector3{0, 0.4F, 0.6F} * r, {0, -0.97F, 0.12F}),
                                           Behind(j.face + Vector3{0, 0.62F, 0.6F} * r, {0, 0.97F, -0.12F}))),
        {Joint::Head}, {{0.011F, 0.0018F}});
}

void AddMask(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    Solid mask = Shared(Grown(Head(body), 0.012F), Behind(j.face + Vector3{0, -0.2F, 0.9F} * r, {0, 1, -0.22F}));
    mask = Melted(
        mask, Rod(j.face + Vector3{0, -0.7F, 0.62F} * r, 0.34F * r, j.face + Vector3{0, -1.55F, 0.7F} * r, 0.03F * r),
        0.1F * r);
    body.Add(color, mask, {Joint::Head, Joint::Neck}, {{0.011F, 0.0016F, 0.01F}});
}

void AddHood(Sculptor& body, std::uint8_t color, std::uint8_t dark)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    const Solid opening = Ball(j.face + Vector3{0, -0.12F, 1.28F} * r, {0.8F * r, 1.02F * r, 1.1F * r});
    Solid hood = Ball(j.face + Vector3{0, 0.02F, -0.08F} * r, {1.24F * r, 1.3F * r, 1.26F * r});
    hood = Melted(
        hood, Rod(j.face + Vector3{0, 0.75F, -0.3F} * r, 0.7F * r, j.face + Vector3{0, 1.5F, -0.95F} * r, 0.04F * r),
        0.35F * r);
    hood = Melted(hood, Rod(j.neck - Vector3{0, 0.02F, 0.02F}, 0.155F, j.neck + Vector3{0, 0.05F, 0}, 0.14F), 0.1F);
    body.Add(
        color, Without(hood, opening), {Joint::Head, Joint::Neck, Joint::Chest}, {{0.013F, 0.0018F, 0.008F}, 1.1F});
    body.Add(dark, Without(Grown(Head(body), 0.02F), Grown(opening, -0.004F)), {Joint::Head}, {{0.012F, 0.0022F}, 0});
}

namespace
{

// What hangs beside the middle, each side for itself: in one piece, they would grow together there, and tear.
void AddHalves(
    Sculptor& body, std::uint8_t color, const Solid& cloth, std::initializer_list<Joint> bones, const Look& look)
{
    const Solid right = Shared(cloth, Behind({0.003F, 0, 0}, {-1, 0, 0}));
    body.Add(color, right, bones, look);
    body.Add(color, [right](Vector3 p) { return right(Left(p)); }, bones, look);
}

} // namespace

void AddSkirts(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    const auto half = [&](float side) {
        const Vector3 top = j.hips + Vector3{0.062F, -0.02F, side * 0.15F};
        const Vector3 low{0.1F, j.knee.y + (side > 0 ? 0.06F : -0.02F), side * 0.165F};
        const Solid cloth = Blade(top, 0.08F, low, 0.115F, {0.25F, 0.1F * side, side}, 0.24F);
        return Shared(cloth, Below(j.belt - 0.01F));
    };
    const Look look{.detail = {0.012F, 0.002F, 0.02F}, .isCloth = true, .isSeamless = true};
    AddHalves(body, color, half(1), {Joint::Hips, Joint::LeftApron, Joint::LeftApronHem}, look);
    AddHalves(body, color, half(-1), {Joint::Hips, Joint::LeftCoattail, Joint::LeftCoattailHem}, look);
}

void AddTailcoat(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    const Solid tunic = Tunic(body, 0.009F, 0.92F);
    body.Add(color, Shared(tunic, Above(j.belt - 0.04F)), k_upperBody, {{0.013F, 0.0018F, 0.014F}});
    DrawCreases(body, tunic);
    body.Add(
        color,
        Without(
            Rod(j.neck - Vector3{0, 0.03F, 0}, 0.094F, j.neck + Vector3{0, 0.045F, 0}, 0.104F),
            Both(Above(j.neck.y + 0.045F), Ball(j.neck + Vector3{0, 0.05F, 0.12F}, {0.06F, 0.12F, 0.08F}))),
        {Joint::Chest, Joint::Neck}, {{0.01F, 0.0018F}});
    // Beside the legs and behind them, where they end before the legs part: thighs come up in front.
    for (const auto& [root, way] :
         {std::pair(Vector3{0.1F, 0.02F, -0.09F}, Vector3{0.12F, -0.32F, -0.1F}),
          {Vector3{0.175F, 0.01F, -0.02F}, Vector3{0.11F, -0.43F, -0.05F}}})
    {
        const Vector3 top = j.hips + root;
        const Solid blade = Blade(top, 0.085F, top + way, 0.006F, {way.x * 0.6F, 0, way.z}, 0.22F);
        AddHalves(
            body, color, Shared(blade, Below(j.belt - k_waistband)),
            {Joint::Hips, Joint::LeftCoattail, Joint::LeftCoattailHem},
            {.detail = {0.009F, 0.002F, 0.008F}, .isCloth = true});
    }
}

void AddBootlegs(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    body.Add(
        color,
        Doubled(Shared(
            Grown(Leg(body, 0.074F, 0.056F), 0.011F), Shared(Below(Mix(j.knee, j.ankle, 0.3F).y), Above(0.09F)))),
        {Joint::LeftShin}, {{0.011F, 0.0018F, 0.01F}});
}

void AddPonytail(Sculptor& body, std::uint8_t hair, std::uint8_t band)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    Solid mop = Scalp(j, 0.02F, 0.62F, -0.5F);
    // Strands over the brow and before the ears, all of them pointed.
    for (const auto& [from, to] :
         {std::pair(Vector3{0.1F, 0.95F, 0.5F}, Vector3{0.42F, 0.28F, 1.02F}),
          {Vector3{-0.1F, 0.95F, 0.5F}, Vector3{-0.15F, 0.3F, 1.12F}},
          {Vector3{-0.4F, 0.85F, 0.4F}, Vector3{-0.68F, 0.3F, 0.86F}},
          {Vector3{0.7F, 0.6F, 0.15F}, Vector3{1.0F, -0.85F, 0.3F}},
          {Vector3{-0.7F, 0.6F, 0.15F}, Vector3{-1.0F, -0.85F, 0.3F}},
          {Vector3{0.3F, 0.85F, -0.3F}, Vector3{0.9F, 1.2F, -1.05F}},
          {Vector3{-0.3F, 0.85F, -0.3F}, Vector3{-0.8F, 1.3F, -0.95F}}})
        mop = Melted(mop, Rod(j.face + from * r, 0.3F * r, j.face + to * r, 0.01F * r), 0.03F * r);
    body.Add(hair, mop, {Joint::Head}, {{0.007F, 0.0019F, 0.007F}});
    // The tail, in three jagged strands.
    const Vector3 knot = j.face + Vector3{0, 0.2F * r, -1.0F * r};
    body.Add(
        band, Rod(knot + Vector3{0, 0.01F, 0.01F}, 0.052F, knot + Vector3{0, 0, -0.03F}, 0.052F), {Joint::Head},
        {{0.01F, 0.0016F}, 0.8F});
    Solid tail = Melted(
        Rod(knot, 0.045F, knot + Vector3{0, 0, -0.16F}, 0.088F),
        Rod(knot + Vector3{0, 0, -0.16F}, 0.088F, knot + Vector3{0, -0.03F, -0.62F}, 0.005F), 0.03F);
    for (const auto& [from, to] :
         {std::pair(Vector3{0.02F, 0.02F, -0.18F}, Vector3{0.1F, 0.1F, -0.42F}),
          {Vector3{-0.02F, -0.02F, -0.22F}, Vector3{-0.09F, -0.12F, -0.46F}},
          {Vector3{0, 0.03F, -0.12F}, Vector3{-0.06F, 0.14F, -0.3F}}})
        tail = Both(tail, Rod(knot + from, 0.06F, knot + to, 0.004F));
    body.Add(hair, tail, {Joint::Tail0, Joint::Tail1, Joint::Tail2, Joint::Tail3}, {{0.008F, 0.0022F, 0.008F}});
}

} // namespace Art
