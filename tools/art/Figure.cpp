#include "tools/art/Figure.h"

#include "tools/art/Painting.h"

namespace Art
{

using namespace Platform;

void PrintFighter(Painting& painting, const Pose& pose, const Outfit& outfit, Vector2 hip, float head, float facing)
{
    const auto at = [&](Vector2 joint) { return hip + Vector2{facing * joint.x, joint.y} * head; };
    const float line = 0.07F * head;
    const float shade = 0.16F * head;
    const Vector2 chest = at(pose.chest);
    const Vector2 skull = at(pose.head);
    const Vector2 spine = (chest - hip) / std::max(Length(chest - hip), 1.0F);
    const Vector2 across = Vector2{spine.y, -spine.x} * facing; // to the front

    const auto print = [&](const Shape& shape, const Color& color, const Color& dark) {
        painting.Print(shape, color, dark, outfit.line, line, shade);
    };
    const auto arm = [&](std::size_t side) {
        const Vector2 shoulder = chest + across * (side == 0 ? -0.12F * head : 0.22F * head) + spine * (0.12F * head);
        const Vector2 elbow = at(pose.elbows[side]);
        const Vector2 hand = at(pose.hands[side]);
        const Shape upper = Limb(shoulder, 0.32F * head, elbow, 0.2F * head);
        const Shape lower = Limb(elbow, 0.23F * head, hand, 0.16F * head);
        print(Melted(upper, lower, 0.1F * head), outfit.skin, outfit.skinShade);
        const Vector2 way = (hand - elbow) / std::max(Length(hand - elbow), 1.0F);
        print(
            Limb(hand - way * (0.12F * head), 0.22F * head, hand + way * (0.12F * head), 0.31F * head), outfit.ribbon,
            outfit.ribbon);
    };
    const auto leg = [&](std::size_t side) {
        const Vector2 top = hip + across * (side == 0 ? -0.08F * head : 0.12F * head);
        const Vector2 knee = at(pose.knees[side]);
        const Vector2 foot = at(pose.feet[side]);
        const Vector2 shin = (foot - knee) / std::max(Length(foot - knee), 1.0F);
        // The toes point forwards.
        const Vector2 toes = foot + Vector2{-shin.y, shin.x} * (0.42F * head * facing) + shin * (0.1F * head);
        print(Limb(foot, 0.2F * head, toes, 0.17F * head), outfit.skin, outfit.skinShade);
        const Shape thigh = Limb(top, 0.4F * head, knee, 0.31F * head);
        const Shape calf = Limb(knee, 0.29F * head, foot - shin * (0.2F * head), 0.37F * head);
        print(Melted(thigh, calf, 0.12F * head), outfit.cloth, outfit.clothShade);
    };

    // The ribbon behind everything.
    const Vector2 wind = Vector2{facing * pose.wind.x, pose.wind.y} / Length(pose.wind) * head;
    const Vector2 knot = skull - Vector2{0.4F * head * facing, 0};
    for (const float spread : {0.28F, -0.12F})
    {
        const Vector2 bend = knot + wind * 0.7F + Vector2{0, spread * head};
        const Vector2 end = knot + wind * 1.5F + Vector2{0, 1.2F * spread * head - 0.12F * head};
        print(
            Both(Limb(knot, 0.06F * head, bend, 0.14F * head), Limb(bend, 0.14F * head, end, 0.03F * head)),
            outfit.ribbon, outfit.ribbon);
    }

    arm(1);
    leg(1);
    const Shape trunk = Melted(
        Limb(hip, 0.33F * head, chest, 0.5F * head),
        Limb(chest + across * (0.1F * head), 0.4F * head, chest + spine * (0.2F * head), 0.32F * head), 0.1F * head);
    print(trunk, outfit.skin, outfit.skinShade);
    leg(0);
    print(
        Limb(
            hip - across * (0.3F * head) + spine * (0.1F * head), 0.1F * head,
            hip + across * (0.34F * head) + spine * (0.1F * head), 0.1F * head),
        outfit.ribbon, outfit.ribbon);

    // Head: hair with spikes to the back, a face without features but the brow's shadow.
    print(Limb(chest + spine * (0.3F * head), 0.16F * head, skull, 0.16F * head), outfit.skin, outfit.skinShade);
    const auto hair = [&](float x, float y) { return skull + Vector2{facing * x, y} * head; };
    print(
        Area(
            {hair(0.42F, 0.2F), hair(0.5F, 0.56F), hair(0.12F, 0.52F), hair(0, 0.78F), hair(-0.26F, 0.5F),
             hair(-0.6F, 0.6F), hair(-0.5F, 0.24F), hair(-0.76F, 0.06F), hair(-0.42F, -0.1F), hair(-0.3F, -0.34F),
             hair(0, 0)}),
        outfit.line, outfit.line);
    const Shape face =
        Melted(Disc(hair(0.04F, 0.04F), 0.4F * head), Disc(hair(0.2F, -0.24F), 0.2F * head), 0.2F * head);
    print(face, outfit.skin, outfit.skinShade);
    painting.Print(
        Shared(Grown(face, 0.02F * head), Limb(hair(-0.5F, 0.16F), 0.11F * head, hair(0.6F, 0.2F), 0.11F * head)),
        outfit.ribbon);
    painting.Print(
        Area({hair(0.14F, 0.02F), hair(0.4F, 0.08F), hair(0.36F, -0.08F), hair(0.22F, -0.07F)}), outfit.line);

    arm(0);
}

} // namespace Art
