#include "fighters/Wardrobe.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Art
{

using namespace Platform;

namespace
{

// Metres below the belt's middle at which clothes begin: farther up, they would poke through the belt when they move.
constexpr float k_waistband = 0.02F;

// Trousers as wide as the belt that holds them, and up to its top.
Solid Gathered(const Sculptor& body, float knee, float hem)
{
    const Joints& j = body.joints;
    const float wide = body.build.waist * (body.build.isFeminine ? 1.09F : 1);
    const Solid seat = SmoothUnion(
        Ball(j.hips - Vector3{0, 0.045F, 0.005F}, {0.158F * wide, 0.12F, 0.132F * wide}), Grown(Torso(body), 0.004F),
        0.02F);
    // The cloth narrows towards the belt.
    const float middle = j.hips.y - 0.18F;
    const Solid gathered =
        Union(Below(middle), Ball({0, middle, 0}, {0.26F * std::sqrt(body.build.waist), 0.295F, 0.25F}));
    const Solid below = Intersection(gathered, Below(j.belt + 0.035F));
    return Intersection(SmoothUnion(seat, Doubled(Leg(body, knee, hem)), 0.045F), below);
}

} // namespace

Solid BareTop(const Sculptor& body)
{
    return SmoothUnion(Torso(body), Doubled(SmoothUnion(UpperArm(body), Forearm(body), 0.015F)), 0.035F);
}

Solid Trousers(const Sculptor& body, float knee, float hem)
{
    return Intersection(Gathered(body, knee, hem), Below(body.joints.belt - k_waistband));
}

Solid Tunic(const Sculptor& body, float thickness, float sleeve)
{
    const Joints& j = body.joints;
    const Solid whole = Grown(BareTop(body), thickness);
    const Vector3 end = Mix(j.elbow, j.wrist, sleeve);
    const Solid arms = [end, along = j.along](Vector3 p) { return Dot(Vector3{std::abs(p.x), p.y, p.z} - end, along); };
    return Intersection(whole, Intersection(arms, Below(j.neck.y + 0.015F)));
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

// Cuts cloth off at a height, with a ragged hem.
Solid Torn(Solid cloth, const Sculptor& body, float height)
{
    const Joints& j = body.joints;
    return Intersection(std::move(cloth), [=, ankle = j.ankle](Vector3 p) {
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
    cloth = isTorn ? Torn(std::move(cloth), body, end) : Intersection(std::move(cloth), Above(end));
    body.Add(
        color, cloth, {Joint::Hips, Joint::LeftThigh, Joint::LeftShin, Joint::LeftCuff}, {{0.013F, 0.0028F, 0.014F}});
    DrawFolds(body, cloth);
}

// Draws the creases of a top: from the armpits over the breast, and above the belt.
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
    const Solid trunk = Union(Torso(body), Gathered(body, 0.09F, 0.1F));
    body.Add(
        color, Intersection(Grown(trunk, thickness), Intersection(Above(j.belt - height), Below(j.belt + height))),
        {Joint::Hips}, {.detail = {0.012F, 0.0015F}, .isCloth = true});
}

// A belt's knot at one hip, with two ends that hang down the leg.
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
        // The end is cut diagonally.
        strip = Intersection(strip, Behind(end + Vector3{0, 0.02F, 0}, {way.x > 0 ? 0.6F : -0.6F, -1, 0}));
        body.Add(
            color, strip, {Joint::Hips, Joint::LeftApron, Joint::LeftApronHem},
            {.detail = {0.009F, 0.0022F, 0.012F}, .ink = 0.8F, .isCloth = true});
    }
}

Solid TankTopOpenings(const Sculptor& body)
{
    const Joints& j = body.joints;
    const Solid neckline = Ball(j.neck + Vector3{0, -0.01F, 0.06F}, {0.083F, 0.12F, 0.2F});
    const float strong = std::max(body.build.limbs, 1.0F);
    const Solid armhole = Doubled(Ball(j.arm + Vector3{0.035F, 0.02F, 0}, Vector3{0.1F, 0.12F, 0.2F} * strong));
    return Union(Above(j.neck.y + 0.02F), Union(neckline, armhole));
}

void AddTankTop(Sculptor& body, std::uint8_t color)
{
    const Solid cloth =
        Difference(Intersection(Grown(BareTop(body), 0.009F), Grown(Torso(body), 0.024F)), TankTopOpenings(body));
    body.Add(color, cloth, k_upperBody, {{0.012F, 0.0016F, 0.012F}}); // so fine that the skin doesn't poke through
    DrawCreases(body, cloth);
}

void AddShorts(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    body.Add(
        color, Intersection(Trousers(body, 0.078F, 0.06F), Above(Mix(j.thigh, j.knee, 0.45F).y)), k_lowerBody,
        {{0.012F, 0.0016F, 0.014F}});
}

void AddLegWraps(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    body.Add(
        color,
        Doubled(
            Intersection(Intersection(Leg(body, 0.07F, 0.055F), Below(Mix(j.thigh, j.knee, 0.46F).y)), Above(0.1F))),
        {Joint::LeftThigh, Joint::LeftShin}, {{0.011F, 0.0016F, 0.012F}});
    for (const float at : {0.15F, 0.42F, 0.69F})
    {
        const Vector3 place = Mix(j.knee, j.ankle, at);
        body.Add(
            color,
            Doubled(Intersection(
                Grown(Leg(body, 0.07F, 0.055F), 0.007F),
                Intersection(Below(place.y + 0.022F), Above(place.y - 0.022F)))),
            {Joint::LeftShin}, {{0.011F, 0.0022F}, 0.6F});
    }
}

namespace
{

// Adds cloth that hangs on both sides of the middle as two pieces: a single one would merge in the middle, and tear.
void AddHalves(
    Sculptor& body, std::uint8_t color, const Solid& cloth, std::initializer_list<Joint> bones, const Look& look)
{
    const Solid right = Intersection(cloth, Behind({0.003F, 0, 0}, {-1, 0, 0}));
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
        return Intersection(cloth, Below(j.belt - 0.01F));
    };
    const Look look{.detail = {0.012F, 0.002F, 0.02F}, .isCloth = true, .isSeamless = true};
    AddHalves(body, color, half(1), {Joint::Hips, Joint::LeftApron, Joint::LeftApronHem}, look);
    AddHalves(body, color, half(-1), {Joint::Hips, Joint::LeftCoattail, Joint::LeftCoattailHem}, look);
}

void AddTailcoat(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    const Solid tunic = Tunic(body, 0.009F, 0.92F);
    body.Add(color, Intersection(tunic, Above(j.belt - 0.04F)), k_upperBody, {{0.013F, 0.0018F, 0.014F}});
    DrawCreases(body, tunic);
    body.Add(
        color,
        Difference(
            Rod(j.neck - Vector3{0, 0.03F, 0}, 0.094F, j.neck + Vector3{0, 0.045F, 0}, 0.104F),
            Union(Above(j.neck.y + 0.045F), Ball(j.neck + Vector3{0, 0.05F, 0.12F}, {0.06F, 0.12F, 0.08F}))),
        {Joint::Chest, Joint::Neck}, {{0.01F, 0.0018F}});
    // The tails: long ones beside the legs, short ones behind them, and none in front, where thighs come up.
    for (const auto& [root, way] :
         {std::pair(Vector3{0.1F, 0.02F, -0.09F}, Vector3{0.12F, -0.32F, -0.1F}),
          {Vector3{0.175F, 0.01F, -0.02F}, Vector3{0.11F, -0.43F, -0.05F}}})
    {
        const Vector3 top = j.hips + root;
        const Solid blade = Blade(top, 0.085F, top + way, 0.006F, {way.x * 0.6F, 0, way.z}, 0.22F);
        AddHalves(
            body, color, Intersection(blade, Below(j.belt - k_waistband)),
            {Joint::Hips, Joint::LeftCoattail, Joint::LeftCoattailHem},
            {.detail = {0.009F, 0.002F, 0.008F}, .isCloth = true});
    }
}

void AddBootlegs(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    body.Add(
        color,
        Doubled(Intersection(
            Grown(Leg(body, 0.074F, 0.056F), 0.011F), Intersection(Below(Mix(j.knee, j.ankle, 0.3F).y), Above(0.09F)))),
        {Joint::LeftShin}, {{0.011F, 0.0018F, 0.01F}});
}

} // namespace Art
