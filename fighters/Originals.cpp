#include "fighters/Originals.h"

#include "fighters/AvatarPieces.h"
#include "fighters/Wardrobe.h"
#include "framework/look/Palette.h"

#include <algorithm>
#include <stdexcept>

namespace Art
{

using namespace Platform;
using ZUB::Palette::Hex;

namespace
{

// Wraps the forearm down to the hand. `from` is the share of its length that stays bare.
void WrapWrists(Sculptor& body, std::uint8_t color, float from, const Look& look, float thickness = 0.006F)
{
    const Joints& j = body.joints;
    body.Add(
        color,
        Doubled(Grown(Intersection(Forearm(body), Behind(Mix(j.elbow, j.wrist, from), j.along * -1)), thickness)),
        {Joint::LeftForearm}, look);
}

void WearEmber(Sculptor& body)
{
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::chili);
    AddLooseTrousers(body, body.Paint("Cloth", Hex(0x5B3C97)), 0.098F, 0.128F, 0.15F, true);
    AddSash(body, trim, 0.034F, 0.014F);
    AddKnot(body, trim);
    WrapWrists(body, trim, 0.5F, {{0.011F, 0.002F}});
}

void WearHeron(Sculptor& body)
{
    const std::uint8_t cloth = body.Paint("Cloth", ZUB::Palette::chili);
    const std::uint8_t wraps = body.Paint("Wraps", ZUB::Palette::bone);
    AddTankTop(body, cloth);
    AddShorts(body, cloth);
    AddLegWraps(body, wraps);
    AddSash(body, wraps, 0.03F, 0.016F);
    WrapWrists(body, wraps, 0.45F, {{0.011F, 0.002F}});
}

void WearAnvil(Sculptor& body)
{
    const Joints& j = body.joints;
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::gold);
    const std::uint8_t leather = body.Paint("Leather", Hex(0x2B1A26));
    AddLooseTrousers(body, body.Paint("Cloth", Hex(0x37406B)), 0.09F, 0.125F, 0.13F);
    AddSash(body, trim, 0.045F, 0.034F);
    body.Add(leather, Block({0, j.belt, 0.207F}, {0.06F, 0.045F, 0.02F}, 0.01F), {Joint::Hips}, {{0.009F, 0.0018F}});
    AddShoes(body, body.Paint("Shoes", Hex(0x5A2E20)), leather);
    // Golden bands on wrists and knuckles.
    WrapWrists(body, trim, 0.66F, {{0.012F, 0.0016F}}, 0.009F);
    const Vector3 band = Mix(j.knuckles, j.fingertips, 0.55F);
    body.Add(
        trim,
        Doubled(
            Rod(band - Vector3{0, 0, 0.03F * j.hand}, 0.0215F * j.hand, band + Vector3{0, 0, 0.03F * j.hand},
                0.0215F * j.hand)),
        {Joint::LeftFingers}, {{0.01F, 0.0018F}, 0.8F});
}

void WearLantern(Sculptor& body)
{
    const Joints& j = body.joints;
    const std::uint8_t cloth = body.Paint("Cloth", ZUB::Palette::deep);
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::gold);
    const Solid robe = Tunic(body, 0.014F, 0.1F);
    body.Add(cloth, Intersection(robe, Above(j.belt - 0.04F)), k_upperBody, {{0.015F, 0.002F, 0.016F}});
    DrawCreases(body, robe);
    // Sleeves that widen towards the hand.
    body.Add(
        cloth, Doubled(Rod(Mix(j.elbow, j.wrist, -0.05F), 0.07F, Mix(j.elbow, j.wrist, 0.82F), 0.108F)),
        {Joint::LeftArm, Joint::LeftForearm}, {{0.013F, 0.0018F, 0.012F}});
    // Skirts in front and behind, over wide trousers.
    AddLooseTrousers(body, body.Paint("Underwear", Hex(0x24386F)), 0.112F, 0.135F, 0.1F);
    AddSkirts(body, cloth);
    AddSash(body, trim, 0.032F, 0.03F);
    AddShoes(body, body.Paint("Dark", Hex(0x1B1230)), trim);
}

void WearThorn(Sculptor& body)
{
    const Joints& j = body.joints;
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::gold);
    const std::uint8_t boots = body.Paint("Shoes", Hex(0x2B1B45));
    AddTailcoat(body, body.Paint("Cloth", Hex(0x46296E)));
    body.Add(
        body.Paint("Trousers", Hex(0xEDE6FA)),
        Intersection(Trousers(body, 0.074F, 0.06F), Above(Mix(j.knee, j.ankle, 0.25F).y)), k_lowerBody,
        {{0.013F, 0.0018F, 0.014F}});
    AddBootlegs(body, boots);
    AddShoes(body, boots, trim);
    AddSash(body, trim, 0.028F, 0.024F);
}

} // namespace

std::span<const Original> AllOriginals()
{
    static const std::array s_originals{
        Original{
            .name = "Ember",
            .build =
                {.legs = 1.02F,
                 .arms = 1.06F,
                 .shoulders = 1.22F,
                 .chest = 1.12F,
                 .waist = 0.96F,
                 .limbs = 1.16F,
                 .head = 0.95F,
                 .hands = 1.06F,
                 .feet = 1.06F},
            .face = {.iris = Hex(0x5B3C97), .browThickness = 1.1F},
            .wear = WearEmber,
            .sleeve = k_bare},
        Original{
            .name = "Heron",
            .build =
                {.isFeminine = true,
                 .legs = 1.18F,
                 .arms = 1.04F,
                 .shoulders = 0.95F,
                 .limbs = 1.04F,
                 .head = 0.95F,
                 .hands = 0.88F,
                 .feet = 1.08F},
            .face = {.iris = Hex(0x3B1E16), .browThickness = 0.9F, .eyeSize = 1.08F, .lashes = 1},
            .wear = WearHeron,
            .sleeve = k_sleeveless},
        Original{
            .name = "Anvil",
            .build =
                {.legs = 1.0F,
                 .arms = 1.2F,
                 .shoulders = 1.74F,
                 .chest = 1.58F,
                 .waist = 1.42F,
                 .limbs = 1.62F,
                 .head = 1.02F,
                 .hands = 1.32F,
                 .feet = 1.3F},
            .face = {.iris = Hex(0x3B1E16), .browThickness = 1.7F, .browTilt = 1.3F, .eyeSize = 0.88F},
            .wear = WearAnvil,
            .sleeve = k_bare,
            .hasShoes = true},
        Original{
            .name = "Lantern",
            .build = {.shoulders = 1.02F, .waist = 1.04F, .head = 0.98F, .hands = 0.95F},
            .face = {.iris = ZUB::Palette::sky, .browThickness = 1.25F, .browTilt = 1.2F, .eyeSize = 1.05F},
            .wear = WearLantern,
            .sleeve = 0.8F,
            .hasShoes = true},
        Original{
            .name = "Thorn",
            .build =
                {.legs = 1.08F,
                 .arms = 1.03F,
                 .shoulders = 0.98F,
                 .chest = 0.92F,
                 .waist = 0.88F,
                 .limbs = 0.92F,
                 .head = 0.95F,
                 .hands = 0.88F,
                 .feet = 0.95F},
            .face =
                {.iris = ZUB::Palette::mint, .browThickness = 0.8F, .browTilt = 1.2F, .eyeSize = 1.08F, .lashes = 1},
            .wear = WearThorn,
            .sleeve = 0.85F,
            .hasShoes = true},
    };
    return s_originals;
}

const Original* FindOriginal(std::string_view name)
{
    const auto found = std::ranges::find(AllOriginals(), name, &Original::name);
    return found == AllOriginals().end() ? nullptr : &*found;
}

const Original& TheOriginal(std::string_view name)
{
    const Original* const original = FindOriginal(name);
    if (!original)
        throw std::logic_error("There is no original " + std::string(name));
    return *original;
}

} // namespace Art
