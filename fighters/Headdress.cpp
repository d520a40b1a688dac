#include "fighters/Headdress.h"

#include "fighters/Body.h"

#include <algorithm>
#include <cmath>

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
            Intersection(
                Union(
                    Blade(first, 0.022F, second, 0.045F, flat, 0.25F),
                    Blade(second, 0.045F, third, 0.055F, flat, 0.25F)),
                Behind(third, Vector3{0.1F, -0.7F, -1})),
            {Joint::Tail0, Joint::Tail1, Joint::Tail2, Joint::Tail3}, {{0.009F, 0.002F, 0.012F}, 0.8F, true});
    }
    body.Add(color, Ball(knot, {0.035F, 0.03F, 0.028F}), {Joint::Head}, {{0.009F, 0.0015F}, 0.8F});
}

// Hair that is close to the skull, from a hairline in front to the neck.
Solid Scalp(const Joints& j, float thickness, float front, float neck)
{
    const float r = j.headRadius;
    return Intersection(
        Grown(Ball(j.face + Vector3{0, 0.1F * r, -0.05F * r}, {0.96F * r, 0.96F * r, r}), thickness),
        Union(
            Behind(j.face + Vector3{0, front * r, 0.5F * r}, {0, -0.92F, 0.4F}),
            Intersection(Behind(j.face - Vector3{0, 0, 0.2F * r}, {0, 0.3F, 1}), Above(j.face.y + neck * r))));
}

// Highlights on hair, as strokes side by side.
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

} // namespace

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
        color, Intersection(Grown(head, 0.011F), Intersection(Above(brow.y - 0.11F * r), Below(brow.y + 0.12F * r))),
        {Joint::Head}, {{0.01F, 0.0013F}, 0.8F});
    AddRibbons(body, color);
}

void AddWildHair(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    Solid mop = Intersection(
        Grown(Ball(j.face + Vector3{0, 0.12F * r, -0.06F * r}, {0.97F * r, 0.97F * r, r}), 0.014F),
        // Everything above the band, and behind the ears down to the neck.
        Union(
            Behind(j.face + Vector3{0, 0.5F * r, 0.5F * r}, {0, -0.92F, 0.4F}),
            Intersection(Behind(j.face - Vector3{0, 0, 0.22F * r}, {0, 0.3F, 1}), [=](Vector3 p) {
                const float lock = std::abs(std::remainder(std::atan2(p.x - j.face.x, j.face.z - p.z) * 2.4F, 1.0F));
                return (j.face.y - (0.78F - 0.7F * lock) * r - p.y) * 0.7F; // ends in pointed locks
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
        mop = SmoothUnion(mop, Rod(root, 0.42F * r, j.face + tip * r, 0.01F * r), 0.03F * r);
    }
    body.Add(color, mop, {Joint::Head}, {{0.0065F, 0.002F, 0.006F}});
    AddShine(body, color, mop, 0.95F);
}

void AddBuns(Sculptor& body, std::uint8_t hair, std::uint8_t band)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    Solid mop = Scalp(j, 0.013F, 0.52F, -0.35F);
    mop = SmoothUnion(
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
    Solid beard = Intersection(
        Grown(Head(body), 0.022F),
        Intersection(Below(j.face.y - 0.22F * r), Behind(j.face + Vector3{0, -0.2F, -0.1F} * r, {0, -0.45F, -0.9F})));
    return SmoothUnion(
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
        Intersection(
            Grown(Ball(j.face + Vector3{0, 0.14F, -0.04F} * r, {0.98F * r, 1.0F * r, 1.02F * r}), 0.02F),
            Behind(j.face + Vector3{0, 0.42F, 0.6F} * r, {0, -0.97F, 0.12F})),
        {Joint::Head}, {{0.012F, 0.0018F}});
    body.Add(
        color,
        Intersection(
            Grown(Head(body), 0.034F), Intersection(
                                           Behind(j.face + Vector3{0, 0.4F, 0.6F} * r, {0, -0.97F, 0.12F}),
                                           Behind(j.face + Vector3{0, 0.62F, 0.6F} * r, {0, 0.97F, -0.12F}))),
        {Joint::Head}, {{0.011F, 0.0018F}});
}

void AddMask(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    Solid mask = Intersection(Grown(Head(body), 0.012F), Behind(j.face + Vector3{0, -0.2F, 0.9F} * r, {0, 1, -0.22F}));
    mask = SmoothUnion(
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
    hood = SmoothUnion(
        hood, Rod(j.face + Vector3{0, 0.75F, -0.3F} * r, 0.7F * r, j.face + Vector3{0, 1.5F, -0.95F} * r, 0.04F * r),
        0.35F * r);
    hood =
        SmoothUnion(hood, Rod(j.neck - Vector3{0, 0.02F, 0.02F}, 0.155F, j.neck + Vector3{0, 0.05F, 0}, 0.14F), 0.1F);
    body.Add(
        color, Difference(hood, opening), {Joint::Head, Joint::Neck, Joint::Chest}, {{0.013F, 0.0018F, 0.008F}, 1.1F});
    body.Add(
        dark, Difference(Grown(Head(body), 0.02F), Grown(opening, -0.004F)), {Joint::Head}, {{0.012F, 0.0022F}, 0});
}

void AddPonytail(Sculptor& body, std::uint8_t hair, std::uint8_t band)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    Solid mop = Scalp(j, 0.02F, 0.62F, -0.5F);
    // Pointed strands over the brow and in front of the ears.
    for (const auto& [from, to] :
         {std::pair(Vector3{0.1F, 0.95F, 0.5F}, Vector3{0.42F, 0.28F, 1.02F}),
          {Vector3{-0.1F, 0.95F, 0.5F}, Vector3{-0.15F, 0.3F, 1.12F}},
          {Vector3{-0.4F, 0.85F, 0.4F}, Vector3{-0.68F, 0.3F, 0.86F}},
          {Vector3{0.7F, 0.6F, 0.15F}, Vector3{1.0F, -0.85F, 0.3F}},
          {Vector3{-0.7F, 0.6F, 0.15F}, Vector3{-1.0F, -0.85F, 0.3F}},
          {Vector3{0.3F, 0.85F, -0.3F}, Vector3{0.9F, 1.2F, -1.05F}},
          {Vector3{-0.3F, 0.85F, -0.3F}, Vector3{-0.8F, 1.3F, -0.95F}}})
        mop = SmoothUnion(mop, Rod(j.face + from * r, 0.3F * r, j.face + to * r, 0.01F * r), 0.03F * r);
    body.Add(hair, mop, {Joint::Head}, {{0.007F, 0.0019F, 0.007F}});
    // The ponytail, in three jagged strands.
    const Vector3 knot = j.face + Vector3{0, 0.2F * r, -1.0F * r};
    body.Add(
        band, Rod(knot + Vector3{0, 0.01F, 0.01F}, 0.052F, knot + Vector3{0, 0, -0.03F}, 0.052F), {Joint::Head},
        {{0.01F, 0.0016F}, 0.8F});
    Solid tail = SmoothUnion(
        Rod(knot, 0.045F, knot + Vector3{0, 0, -0.16F}, 0.088F),
        Rod(knot + Vector3{0, 0, -0.16F}, 0.088F, knot + Vector3{0, -0.03F, -0.62F}, 0.005F), 0.03F);
    for (const auto& [from, to] :
         {std::pair(Vector3{0.02F, 0.02F, -0.18F}, Vector3{0.1F, 0.1F, -0.42F}),
          {Vector3{-0.02F, -0.02F, -0.22F}, Vector3{-0.09F, -0.12F, -0.46F}},
          {Vector3{0, 0.03F, -0.12F}, Vector3{-0.06F, 0.14F, -0.3F}}})
        tail = Union(tail, Rod(knot + from, 0.06F, knot + to, 0.004F));
    body.Add(hair, tail, {Joint::Tail0, Joint::Tail1, Joint::Tail2, Joint::Tail3}, {{0.008F, 0.0022F, 0.008F}});
}

} // namespace Art
