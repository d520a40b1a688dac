#include "fighters/Things.h"

#include "fighters/Energy.h"
#include "fighters/Sculptor.h"
#include "framework/look/Palette.h"

namespace Art
{

using namespace Platform;
using ZUB::Palette::Hex;

namespace
{

const Color k_steel = Hex(0xE6EDF7);
const Color k_leather = Hex(0x6B3A24);

GltfModel Sword()
{
    Sculptor thing;
    const std::uint8_t steel = thing.Paint("Blade", k_steel);
    const std::uint8_t gold = thing.Paint("Trim", ZUB::Palette::gold);
    const std::uint8_t grip = thing.Paint("Grip", k_leather);
    thing.Add(
        steel, Blade({0, 0, 0.1F}, 0.046F, {0, 0.04F, 0.98F}, 0.005F, {1, 0, 0}, 0.26F), {},
        {{0.007F, 0.001F, 0.003F}});
    thing.Add(gold, Rod({0, -0.07F, 0.085F}, 0.018F, {0, 0.07F, 0.085F}, 0.018F), {}, {{0.008F, 0.0012F}});
    thing.Add(grip, Rod({0, 0, -0.1F}, 0.015F, {0, 0, 0.08F}, 0.017F), {}, {{0.007F, 0.0012F}});
    thing.Add(gold, Ball({0, 0, -0.115F}, {0.024F, 0.024F, 0.024F}), {}, {{0.008F, 0.0012F}});
    return std::move(thing).Finish();
}

GltfModel Greatsword()
{
    Sculptor thing;
    const std::uint8_t steel = thing.Paint("Blade", k_steel);
    const std::uint8_t trim = thing.Paint("Trim", ZUB::Palette::chili);
    const std::uint8_t grip = thing.Paint("Grip", k_leather);
    const Solid blade = Union(
        Blade({0, 0.01F, 0.17F}, 0.07F, {0, 0.03F, 1.05F}, 0.095F, {1, 0, 0}, 0.22F),
        Blade({0, 0.03F, 1.05F}, 0.095F, {0, 0.1F, 1.36F}, 0.004F, {1, 0, 0}, 0.22F));
    thing.Add(steel, blade, {}, {{0.009F, 0.0014F, 0.003F}, 1.2F});
    thing.Add(trim, Block({0, 0.01F, 0.13F}, {0.03F, 0.13F, 0.028F}, 0.012F), {}, {{0.009F, 0.0012F}});
    thing.Add(grip, Rod({0, 0, -0.2F}, 0.018F, {0, 0, 0.11F}, 0.02F), {}, {{0.008F, 0.0012F}});
    thing.Add(trim, Ball({0, 0, -0.22F}, {0.032F, 0.032F, 0.032F}), {}, {{0.009F, 0.0012F}});
    return std::move(thing).Finish();
}

// A bow, held upright in the left hand, with the string behind it.
GltfModel Bow()
{
    Sculptor thing;
    const std::uint8_t wood = thing.Paint("Wood", Hex(0x8C4A22));
    const std::uint8_t trim = thing.Paint("Trim", ZUB::Palette::gold);
    const std::uint8_t string = thing.Paint("String", ZUB::Palette::bone);
    // The bow's limbs point along z, as blades do.
    const Vector3 mid{0, 0, 0.14F};
    const Vector3 bend{0, 0.04F, 0.4F};
    const Vector3 tip{0, -0.13F, 0.66F};
    Solid limb = Union(Rod(mid, 0.021F, bend, 0.02F), Rod(bend, 0.02F, tip, 0.009F));
    limb = Union(limb, [limb](Vector3 p) { return limb({p.x, p.y, -p.z}); });
    thing.Add(wood, limb, {}, {{0.008F, 0.0012F}});
    thing.Add(trim, Rod(mid * -1, 0.024F, mid, 0.024F), {}, {{0.008F, 0.0012F}});
    thing.Add(string, Rod({tip.x, tip.y, -tip.z}, 0.0055F, tip, 0.0055F), {}, {{0.0045F, 0.001F}, 0.4F});
    return std::move(thing).Finish();
}

// A shield on the left forearm. Its face looks along z.
GltfModel Shield()
{
    Sculptor thing;
    const std::uint8_t face = thing.Paint("Face", ZUB::Palette::chili);
    const std::uint8_t rim = thing.Paint("Rim", ZUB::Palette::gold);
    const Solid disc = Ball({0, 0, -0.1F}, {0.42F, 0.42F, 0.2F});
    const Solid front = Behind({0, 0, 0.015F}, {0, 0, -1});
    thing.Add(face, Intersection(disc, front), {}, {{0.014F, 0.0016F}});
    thing.Add(
        rim, [](Vector3 p) { return std::hypot(std::hypot(p.x, p.y) - 0.36F, p.z - 0.02F) - 0.03F; }, {},
        {{0.012F, 0.0016F}});
    thing.Add(rim, Ball({0, 0, 0.09F}, {0.09F, 0.09F, 0.05F}), {}, {{0.01F, 0.0014F}});
    return std::move(thing).Finish();
}

// `ahead` is the distance from the model's origin to the arrow's middle.
GltfModel Arrow(float ahead)
{
    Sculptor thing;
    const std::uint8_t steel = thing.Paint("Blade", k_steel);
    const std::uint8_t wood = thing.Paint("Wood", Hex(0x8C4A22));
    const std::uint8_t feather = thing.Paint("Feather", ZUB::Palette::chili);
    thing.Add(wood, Rod({0, 0, ahead - 0.34F}, 0.011F, {0, 0, ahead + 0.3F}, 0.011F), {}, {{0.006F, 0.0014F}});
    thing.Add(
        steel, Blade({0, 0, ahead + 0.3F}, 0.045F, {0, 0, ahead + 0.42F}, 0.003F, {1, 0, 0}, 0.35F), {},
        {{0.006F, 0.001F, 0.003F}});
    for (const Vector3 way : {Vector3{1, 0, 0}, Vector3{-1, 0, 0}, Vector3{0, 1, 0}})
        thing.Add(
            feather,
            Blade(
                {0, 0, ahead - 0.2F}, 0.012F, Vector3{0, 0, ahead - 0.36F} + way * 0.045F, 0.03F, Cross(way, {0, 0, 1}),
                0.2F),
            {}, {{0.006F, 0.0014F}, 0.7F});
    return std::move(thing).Finish();
}

} // namespace

std::vector<std::pair<std::string, GltfModel>> MakeThings()
{
    std::vector<std::pair<std::string, GltfModel>> things;
    things.push_back({"Sword", Sword()});
    things.push_back({"Greatsword", Greatsword()});
    things.push_back({"Bow", Bow()});
    things.push_back({"Shield", Shield()});
    things.push_back({"Arrow", Arrow(0)});
    things.push_back({"NockedArrow", Arrow(0.32F)});
    things.push_back({"Orb", Energy(0.23F, 1)});
    things.push_back({"Beam", Energy(0.25F, 4)});
    return things;
}

} // namespace Art
