#include "tools/fighters/Fighters.h"

#include "tools/fighters/Body.h"
#include "views/widgets/Style.h"

#include <cmath>

namespace Art
{

using namespace Platform;
using ZUB::Palette::Hex;

namespace
{

const std::initializer_list<Joint> k_upperBody{Joint::Hips, Joint::Spine,        Joint::Chest,   Joint::Neck,
                                               Joint::Head, Joint::LeftShoulder, Joint::LeftArm, Joint::LeftForearm};
const std::initializer_list<Joint> k_lowerBody{Joint::Hips, Joint::LeftThigh, Joint::LeftShin};

Solid BareTop(const Sculptor& body)
{
    return Melted(Torso(body), Doubled(Melted(UpperArm(body), Forearm(body), 0.015F)), 0.035F);
}

Solid Trousers(const Sculptor& body, float knee, float hem)
{
    const Joints& j = body.joints;
    const float waist = body.build.waist;
    const Solid seat = Ball(j.hips - Vector3{0, 0.045F, 0.005F}, {0.172F * waist, 0.11F, 0.142F * waist});
    return Melted(seat, Doubled(Leg(body, knee, hem)), 0.045F);
}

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
            Both(Blade(first, 0.022F, second, 0.04F, flat, 0.25F), Blade(second, 0.04F, third, 0.028F, flat, 0.25F)),
            {Joint::Tail0, Joint::Tail1, Joint::Tail2, Joint::Tail3}, {{0.009F, 0.002F}, 0.8F});
    }
    body.Add(color, Ball(knot, {0.035F, 0.03F, 0.028F}), {Joint::Head}, {{0.009F, 0.0015F}, 0.8F});
}

// The hero of the posters: wild hair, a red band, fists wrapped in red.
GltfModel Ember()
{
    Sculptor body({.arms = 1.04F, .shoulders = 1.14F, .chest = 1.1F, .limbs = 1.12F});
    const Joints& j = body.joints;
    const float r = j.headRadius;
    const std::uint8_t skin = body.Paint("Skin", Hex(0xFFD3A3));
    const std::uint8_t cloth = body.Paint("Cloth", Hex(0x5B3C97));
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::chili);
    const std::uint8_t hair = body.Paint("Hair", Hex(0x2A1B3C));

    body.Add(skin, Shared(BareTop(body), Above(j.hips.y + 0.01F)), k_upperBody, {{0.014F, 0.0018F, 0.014F}});
    body.Add(skin, Head(body), {Joint::Head}, {{0.014F, 0.0018F, 0.012F}});
    body.Add(
        skin, Doubled(Ball(j.face + Vector3{0.94F * r, -0.08F * r, -0.02F * r}, {0.1F * r, 0.2F * r, 0.15F * r})),
        {Joint::Head}, {{0.008F, 0.0015F}, 0.7F});
    AddFace(body, skin, {.iris = Hex(0x5B3C97), .brow = hair, .browThickness = 1.1F});
    body.Add(cloth, Shared(Trousers(body, 0.092F, 0.125F), Above(0.12F)), k_lowerBody, {{0.014F, 0.002F, 0.014F}});
    body.Add(
        trim, Ring(j.hips + Vector3{0, 0.045F, 0}, {0.158F, 0.128F}, 0.03F, 0.022F), {Joint::Hips, Joint::Spine},
        {{0.012F, 0.0015F}});
    AddBareFeet(body, skin);
    AddHands(body, trim, trim);
    // Wrapped up to the middle of the forearm.
    body.Add(
        trim, Doubled(Grown(Shared(Forearm(body), Behind(Mix(j.elbow, j.wrist, 0.5F), j.along * -1)), 0.006F)),
        {Joint::LeftForearm}, {{0.011F, 0.002F}});

    const Solid head = Head(body);
    const Vector3 brow = j.face + Vector3{0, 0.47F * r, 0};
    body.Add(
        trim, Shared(Grown(head, 0.011F), Shared(Above(brow.y - 0.11F * r), Below(brow.y + 0.12F * r))), {Joint::Head},
        {{0.01F, 0.0013F}, 0.8F});
    AddRibbons(body, trim);

    Solid mop = Shared(
        Grown(Ball(j.face + Vector3{0, 0.12F * r, -0.06F * r}, {0.97F * r, 0.97F * r, r}), 0.014F),
        // From over the band in front to the neck, before the ears.
        Both(
            Behind(j.face + Vector3{0, 0.58F * r, 0.5F * r}, {0, -0.92F, 0.4F}),
            Shared(Behind(j.face - Vector3{0, 0, 0.22F * r}, {0, 0.3F, 1}), Above(j.face.y - 0.55F * r))));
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
    body.Add(hair, mop, {Joint::Head}, {{0.0065F, 0.002F, 0.006F}});
    return std::move(body).Finish();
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

void AddEars(Sculptor& body, std::uint8_t skin)
{
    const float r = body.joints.headRadius;
    body.Add(
        skin,
        Doubled(Ball(body.joints.face + Vector3{0.94F * r, -0.08F * r, -0.02F * r}, {0.1F * r, 0.2F * r, 0.15F * r})),
        {Joint::Head}, {{0.008F, 0.0015F}, 0.7F});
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

// Long legs, two knots of hair; kicks.
GltfModel Heron()
{
    Sculptor body(
        {.legs = 1.2F,
         .arms = 1.04F,
         .shoulders = 0.94F,
         .chest = 0.9F,
         .waist = 0.86F,
         .limbs = 0.92F,
         .head = 0.95F,
         .hands = 0.88F,
         .feet = 1.12F});
    const Joints& j = body.joints;
    const float r = j.headRadius;
    const std::uint8_t skin = body.Paint("Skin", Hex(0x96593A));
    const std::uint8_t cloth = body.Paint("Cloth", ZUB::Palette::chili);
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::bone);
    const std::uint8_t hair = body.Paint("Hair", Hex(0x1E1530));

    body.Add(skin, Shared(BareTop(body), Above(j.hips.y + 0.05F)), k_upperBody, {{0.013F, 0.0018F, 0.014F}});
    body.Add(skin, Head(body), {Joint::Head}, {{0.014F, 0.0018F, 0.012F}});
    AddEars(body, skin);
    AddFace(body, skin, {.iris = Hex(0x3B1E16), .brow = hair, .browThickness = 0.9F, .eyeSize = 1.08F, .lashes = 1});
    // A top without sleeves, on two straps.
    const Solid neckline = Ball(j.neck + Vector3{0, -0.01F, 0.06F}, {0.083F, 0.12F, 0.2F});
    const Solid armhole = Doubled(Ball(j.arm + Vector3{0.035F, 0.02F, 0}, {0.1F, 0.12F, 0.2F}));
    const Solid top = Without(Without(Shared(Grown(Torso(body), 0.009F), Below(j.neck.y + 0.02F)), neckline), armhole);
    body.Add(cloth, top, {Joint::Hips, Joint::Spine, Joint::Chest, Joint::LeftShoulder}, {{0.012F, 0.0016F, 0.012F}});
    body.Add(
        cloth, Shared(Trousers(body, 0.078F, 0.06F), Above(Mix(j.thigh, j.knee, 0.45F).y)), k_lowerBody,
        {{0.012F, 0.0016F, 0.014F}});
    // Wrapped legs.
    body.Add(
        trim, Doubled(Shared(Shared(Leg(body, 0.07F, 0.055F), Below(Mix(j.thigh, j.knee, 0.46F).y)), Above(0.1F))),
        {Joint::LeftThigh, Joint::LeftShin}, {{0.011F, 0.0016F, 0.012F}});
    for (const float at : {0.15F, 0.42F, 0.69F})
    {
        const Vector3 place = Mix(j.knee, j.ankle, at);
        body.Add(
            trim,
            Doubled(Shared(
                Grown(Leg(body, 0.07F, 0.055F), 0.007F), Shared(Below(place.y + 0.022F), Above(place.y - 0.022F)))),
            {Joint::LeftShin}, {{0.011F, 0.0022F}, 0.6F});
    }
    body.Add(
        trim, Ring(j.hips + Vector3{0, 0.05F, 0}, {0.138F, 0.115F}, 0.03F, 0.02F), {Joint::Hips, Joint::Spine},
        {{0.012F, 0.0015F}});
    AddBareFeet(body, skin);
    AddHands(body, skin, skin);
    body.Add(
        trim, Doubled(Grown(Shared(Forearm(body), Behind(Mix(j.elbow, j.wrist, 0.45F), j.along * -1)), 0.006F)),
        {Joint::LeftForearm}, {{0.011F, 0.002F}});

    Solid mop = Scalp(j, 0.013F, 0.52F, -0.35F);
    mop = Melted(
        mop,
        Doubled(Rod(
            j.face + Vector3{0.25F, 0.85F, 0.3F} * r, 0.28F * r, j.face + Vector3{0.75F, 0.35F, 0.45F} * r, 0.08F * r)),
        0.05F * r);
    body.Add(hair, mop, {Joint::Head}, {{0.011F, 0.0018F, 0.01F}});
    const Vector3 knot = j.face + Vector3{0.78F, 1.08F, -0.35F} * r;
    body.Add(hair, Doubled(Ball(knot, {0.5F * r, 0.48F * r, 0.48F * r})), {Joint::Head}, {{0.012F, 0.0018F}});
    body.Add(
        cloth, Doubled(Rod(Mix(j.face, knot, 0.68F), 0.27F * r, Mix(j.face, knot, 0.74F), 0.27F * r)), {Joint::Head},
        {{0.01F, 0.0018F}, 0.8F});
    return std::move(body).Finish();
}

// A mountain with a beard; fists like anvils.
GltfModel Anvil()
{
    Sculptor body(
        {.legs = 1.0F,
         .arms = 1.2F,
         .shoulders = 1.74F,
         .chest = 1.58F,
         .waist = 1.42F,
         .limbs = 1.62F,
         .head = 1.02F,
         .hands = 1.32F,
         .feet = 1.3F});
    const Joints& j = body.joints;
    const float r = j.headRadius;
    const std::uint8_t skin = body.Paint("Skin", Hex(0xC98350));
    const std::uint8_t cloth = body.Paint("Cloth", Hex(0x37406B));
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::gold);
    const std::uint8_t hair = body.Paint("Hair", Hex(0x2B1A26));
    const std::uint8_t boots = body.Paint("Shoes", Hex(0x5A2E20));

    body.Add(skin, Shared(BareTop(body), Above(j.hips.y + 0.01F)), k_upperBody, {{0.016F, 0.002F, 0.018F}});
    body.Add(skin, Head(body), {Joint::Head}, {{0.014F, 0.0018F, 0.012F}});
    AddEars(body, skin);
    // The beard stands off the chin, cut like a block.
    const Solid head = Head(body);
    Solid beard = Shared(
        Grown(head, 0.022F),
        Shared(Below(j.face.y - 0.22F * r), Behind(j.face + Vector3{0, -0.2F, -0.1F} * r, {0, -0.45F, -0.9F})));
    beard = Melted(
        beard,
        Block(j.face + Vector3{0, -0.95F * r, 0.5F * r}, {0.52F * r, 0.42F * r, 0.36F * r}, 0.08F * r, {-12, 0, 0}),
        0.08F * r);
    body.Add(hair, beard, {Joint::Head}, {{0.011F, 0.0016F, 0.008F}});
    AddFace(
        body, skin,
        {.iris = Hex(0x3B1E16),
         .brow = hair,
         .browThickness = 1.7F,
         .browTilt = 1.3F,
         .eyeSize = 0.88F,
         .beard = beard});
    // A cap with a stiff rim.
    body.Add(
        trim,
        Shared(
            Grown(Ball(j.face + Vector3{0, 0.14F, -0.04F} * r, {0.98F * r, 1.0F * r, 1.02F * r}), 0.02F),
            Behind(j.face + Vector3{0, 0.42F, 0.6F} * r, {0, -0.97F, 0.12F})),
        {Joint::Head}, {{0.012F, 0.0018F}});
    body.Add(
        trim,
        Shared(
            Grown(head, 0.034F), Shared(
                                     Behind(j.face + Vector3{0, 0.4F, 0.6F} * r, {0, -0.97F, 0.12F}),
                                     Behind(j.face + Vector3{0, 0.62F, 0.6F} * r, {0, 0.97F, -0.12F}))),
        {Joint::Head}, {{0.011F, 0.0018F}});

    body.Add(cloth, Shared(Trousers(body, 0.13F, 0.125F), Above(0.13F)), k_lowerBody, {{0.015F, 0.002F, 0.016F}});
    body.Add(
        trim, Ring(j.hips + Vector3{0, 0.05F, 0}, {0.225F, 0.178F}, 0.05F, 0.028F), {Joint::Hips, Joint::Spine},
        {{0.013F, 0.0018F}});
    body.Add(
        hair, Block(j.hips + Vector3{0, 0.05F, 0.2F}, {0.06F, 0.045F, 0.02F}, 0.01F), {Joint::Hips},
        {{0.009F, 0.0018F}});
    AddShoes(body, boots, hair);
    AddHands(body, skin, skin);
    // Golden bands on wrists and knuckles.
    body.Add(
        trim, Doubled(Grown(Shared(Forearm(body), Behind(Mix(j.elbow, j.wrist, 0.66F), j.along * -1)), 0.009F)),
        {Joint::LeftForearm}, {{0.012F, 0.0016F}});
    const Vector3 band = Mix(j.knuckles, j.fingertips, 0.55F);
    body.Add(
        trim,
        Doubled(
            Rod(band - Vector3{0, 0, 0.03F * j.hand}, 0.0185F * j.hand, band + Vector3{0, 0, 0.03F * j.hand},
                0.0185F * j.hand)),
        {Joint::LeftFingers}, {{0.01F, 0.0018F}, 0.8F});
    return std::move(body).Finish();
}

// A hood with two bright eyes in it.
GltfModel Lantern()
{
    Sculptor body(
        {.legs = 1.0F,
         .arms = 1.0F,
         .shoulders = 1.02F,
         .chest = 1.0F,
         .waist = 1.04F,
         .limbs = 1.0F,
         .head = 0.98F,
         .hands = 0.95F});
    const Joints& j = body.joints;
    const float r = j.headRadius;
    const std::uint8_t skin = body.Paint("Skin", Hex(0xE6B189));
    const std::uint8_t cloth = body.Paint("Cloth", ZUB::Palette::deep);
    const std::uint8_t under = body.Paint("Underwear", Hex(0x24386F));
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::gold);
    const std::uint8_t hair = body.Paint("Hair", ZUB::Palette::bone);
    const std::uint8_t dark = body.Paint("Dark", Hex(0x1B1230));

    const Solid head = Head(body);
    body.Add(skin, head, {Joint::Head}, {{0.014F, 0.002F, 0.012F}});
    AddFace(
        body, skin,
        {.iris = ZUB::Palette::sky,
         .brow = hair,
         .browThickness = 1.25F,
         .browTilt = 1.2F,
         .eyeSize = 1.05F,
         .hasMouth = false,
         .hasNose = false});
    // A cloth over mouth and nose, which ends in a point.
    Solid mask = Shared(Grown(head, 0.012F), Behind(j.face + Vector3{0, -0.2F, 0.9F} * r, {0, 1, -0.22F}));
    mask = Melted(
        mask, Rod(j.face + Vector3{0, -0.7F, 0.62F} * r, 0.34F * r, j.face + Vector3{0, -1.55F, 0.7F} * r, 0.03F * r),
        0.1F * r);
    body.Add(hair, mask, {Joint::Head, Joint::Neck}, {{0.011F, 0.0016F, 0.01F}});

    // The hood: a peak behind, an opening in front, dark within.
    const Solid opening = Ball(j.face + Vector3{0, -0.12F, 1.28F} * r, {0.8F * r, 1.02F * r, 1.1F * r});
    Solid hood = Ball(j.face + Vector3{0, 0.02F, -0.08F} * r, {1.24F * r, 1.3F * r, 1.26F * r});
    hood = Melted(
        hood, Rod(j.face + Vector3{0, 0.75F, -0.3F} * r, 0.7F * r, j.face + Vector3{0, 1.5F, -0.95F} * r, 0.04F * r),
        0.35F * r);
    hood = Melted(hood, Rod(j.neck - Vector3{0, 0.02F, 0.02F}, 0.155F, j.neck + Vector3{0, 0.05F, 0}, 0.14F), 0.1F);
    body.Add(
        cloth, Without(hood, opening), {Joint::Head, Joint::Neck, Joint::Chest}, {{0.013F, 0.0018F, 0.008F}, 1.1F});
    body.Add(dark, Without(Grown(head, 0.02F), Grown(opening, -0.004F)), {Joint::Head}, {{0.012F, 0.0022F}, 0});

    const Solid robe = Tunic(body, 0.014F, 0.1F);
    body.Add(cloth, Shared(robe, Above(j.hips.y - 0.03F)), k_upperBody, {{0.015F, 0.002F, 0.016F}});
    // Sleeves that widen towards the hand.
    body.Add(
        cloth, Doubled(Rod(Mix(j.elbow, j.wrist, -0.05F), 0.07F, Mix(j.elbow, j.wrist, 0.82F), 0.108F)),
        {Joint::LeftArm, Joint::LeftForearm}, {{0.013F, 0.0018F, 0.012F}});
    // Skirts in front and behind, over wide trousers.
    body.Add(under, Shared(Trousers(body, 0.112F, 0.135F), Above(0.1F)), k_lowerBody, {{0.015F, 0.002F, 0.016F}});
    for (const float side : {1.0F, -1.0F})
    {
        const Vector3 top = j.hips + Vector3{0, 0.02F, side * 0.122F};
        const Vector3 low{0, j.knee.y - 0.02F, side * 0.24F};
        body.Add(
            cloth, Blade(top, 0.12F, low, 0.15F, {0, 0.1F * side, 1}, 0.16F), {Joint::Hips, Joint::LeftThigh},
            {{0.012F, 0.002F, 0.012F}, 1, true});
    }
    body.Add(
        trim, Ring(j.hips + Vector3{0, 0.045F, 0}, {0.176F, 0.15F}, 0.032F, 0.02F), {Joint::Hips, Joint::Spine},
        {{0.012F, 0.0016F}});
    AddShoes(body, dark, trim);
    AddHands(body, skin, skin);
    return std::move(body).Finish();
}

// White and sharp; fights with blades.
GltfModel Thorn()
{
    Sculptor body(
        {.legs = 1.08F,
         .arms = 1.03F,
         .shoulders = 0.98F,
         .chest = 0.92F,
         .waist = 0.88F,
         .limbs = 0.92F,
         .head = 0.95F,
         .hands = 0.88F,
         .feet = 0.95F});
    const Joints& j = body.joints;
    const float r = j.headRadius;
    const std::uint8_t skin = body.Paint("Skin", Hex(0xFFDDBB));
    const std::uint8_t cloth = body.Paint("Cloth", Hex(0x46296E));
    const std::uint8_t trousers = body.Paint("Trousers", Hex(0xEDE6FA));
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::gold);
    const std::uint8_t hair = body.Paint("Hair", Hex(0xF4F0FF));
    const std::uint8_t boots = body.Paint("Shoes", Hex(0x2B1B45));

    body.Add(
        skin, Shared(Torso(body), Rod(j.neck - Vector3{0, 0.03F, 0}, 0.075F, j.head, 0.1F)),
        {Joint::Chest, Joint::Neck, Joint::Head}, {{0.012F, 0.0018F, 0.01F}});
    body.Add(skin, Head(body), {Joint::Head}, {{0.014F, 0.0018F, 0.012F}});
    AddEars(body, skin);
    AddFace(
        body, skin,
        {.iris = ZUB::Palette::mint,
         .brow = body.Paint("Brow", Hex(0x2B1B45)),
         .browThickness = 0.8F,
         .browTilt = 1.2F,
         .eyeSize = 1.08F,
         .lashes = 1});

    const Solid tunic = Tunic(body, 0.009F, 0.92F);
    body.Add(cloth, Shared(tunic, Above(j.hips.y)), k_upperBody, {{0.013F, 0.0018F, 0.014F}});
    // A stiff collar, and tails like thorns.
    body.Add(
        cloth,
        Without(
            Rod(j.neck - Vector3{0, 0.03F, 0}, 0.094F, j.neck + Vector3{0, 0.045F, 0}, 0.104F),
            Both(Above(j.neck.y + 0.045F), Ball(j.neck + Vector3{0, 0.05F, 0.12F}, {0.06F, 0.12F, 0.08F}))),
        {Joint::Chest, Joint::Neck}, {{0.01F, 0.0018F}});
    for (const Vector3 way :
         {Vector3{0.13F, -0.42F, -0.06F}, Vector3{0.07F, -0.46F, -0.2F}, Vector3{0.1F, -0.3F, 0.14F}})
    {
        const Vector3 root = j.hips + Vector3{way.x * 0.75F, 0.02F, way.z > 0 ? 0.075F : -0.07F};
        body.Add(
            cloth, Doubled(Blade(root, 0.075F, root + way, 0.006F, {way.x * 0.6F, 0, way.z}, 0.22F)),
            {Joint::Hips, Joint::LeftThigh}, {{0.009F, 0.002F, 0.008F}, 1, true});
    }
    body.Add(
        trousers, Shared(Trousers(body, 0.074F, 0.06F), Above(Mix(j.knee, j.ankle, 0.25F).y)), k_lowerBody,
        {{0.013F, 0.0018F, 0.014F}});
    body.Add(
        boots,
        Doubled(Shared(
            Grown(Leg(body, 0.074F, 0.056F), 0.011F), Shared(Below(Mix(j.knee, j.ankle, 0.3F).y), Above(0.09F)))),
        {Joint::LeftShin}, {{0.011F, 0.0018F, 0.01F}});
    AddShoes(body, boots, trim);
    body.Add(
        trim, Ring(j.hips + Vector3{0, 0.05F, 0}, {0.142F, 0.118F}, 0.026F, 0.02F), {Joint::Hips, Joint::Spine},
        {{0.012F, 0.0015F}});
    AddHands(body, skin, skin);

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
        trim, Rod(knot + Vector3{0, 0.01F, 0.01F}, 0.052F, knot + Vector3{0, 0, -0.03F}, 0.052F), {Joint::Head},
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
    return std::move(body).Finish();
}

} // namespace

std::vector<std::pair<std::string, GltfModel (*)()>> AllFighters()
{
    return {{"Ember", Ember}, {"Heron", Heron}, {"Anvil", Anvil}, {"Lantern", Lantern}, {"Thorn", Thorn}};
}

} // namespace Art
