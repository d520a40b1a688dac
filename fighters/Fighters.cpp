#include "fighters/Fighters.h"

#include "fighters/Wardrobe.h"
#include "framework/look/Palette.h"

namespace Art
{

using namespace Platform;
using ZUB::Palette::Hex;

namespace
{

// The hero of the posters: wild hair, a red band, fists wrapped in red.
GltfModel Ember()
{
    Sculptor body(
        {.legs = 1.02F,
         .arms = 1.06F,
         .shoulders = 1.22F,
         .chest = 1.12F,
         .waist = 0.96F,
         .limbs = 1.16F,
         .head = 0.95F,
         .hands = 1.06F,
         .feet = 1.06F});
    const Joints& j = body.joints;
    const std::uint8_t skin = body.Paint("Skin", Hex(0xFFD3A3));
    const std::uint8_t cloth = body.Paint("Cloth", Hex(0x5B3C97));
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::chili);
    const std::uint8_t hair = body.Paint("Hair", Hex(0x3A2463));

    body.Add(skin, Shared(BareTop(body), Above(j.hips.y + 0.01F)), k_upperBody, {{0.011F, 0.0017F, 0.016F}});
    DrawMuscles(body, BareTop(body));
    body.Add(skin, Head(body), {Joint::Head}, {{0.012F, 0.0016F, 0.05F}});
    AddEars(body, skin);
    AddFace(body, skin, {.iris = Hex(0x5B3C97), .brow = hair, .browThickness = 1.1F});
    AddLooseTrousers(body, cloth, 0.098F, 0.128F, 0.15F, true);
    AddSash(body, trim, 0.034F, 0.014F);
    AddKnot(body, trim);
    AddBareFeet(body, skin);
    AddHands(body, trim, trim);
    // Wrapped up to the middle of the forearm.
    body.Add(
        trim, Doubled(Grown(Shared(Forearm(body), Behind(Mix(j.elbow, j.wrist, 0.5F), j.along * -1)), 0.006F)),
        {Joint::LeftForearm}, {{0.011F, 0.002F}});

    AddHeadband(body, trim);
    AddWildHair(body, hair);
    return std::move(body).Finish();
}

// Long legs, two knots of hair; kicks.
GltfModel Heron()
{
    Sculptor body(
        {.isFeminine = true,
         .legs = 1.18F,
         .arms = 1.04F,
         .shoulders = 0.95F,
         .limbs = 1.04F,
         .head = 0.95F,
         .hands = 0.88F,
         .feet = 1.08F});
    const Joints& j = body.joints;
    const std::uint8_t skin = body.Paint("Skin", Hex(0x96593A));
    const std::uint8_t cloth = body.Paint("Cloth", ZUB::Palette::chili);
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::bone);
    const std::uint8_t hair = body.Paint("Hair", Hex(0x1E1530));

    // Only what shows, or it would come through the top when they bend.
    const Solid arms = Doubled(Shared(Rod(j.arm, 0.1F, j.wrist, 0.1F), Behind(j.arm, j.along * -1)));
    body.Add(
        skin, Shared(BareTop(body), Both(Grown(TankTopOpenings(body), 0.015F), arms)), k_upperBody,
        {{0.013F, 0.0018F, 0.014F}});
    body.Add(skin, Head(body), {Joint::Head}, {{0.012F, 0.0016F, 0.05F}});
    AddEars(body, skin);
    AddFace(body, skin, {.iris = Hex(0x3B1E16), .brow = hair, .browThickness = 0.9F, .eyeSize = 1.08F, .lashes = 1});
    AddTankTop(body, cloth);
    AddShorts(body, cloth);
    AddLegWraps(body, trim);
    AddSash(body, trim, 0.03F, 0.016F);
    AddBareFeet(body, skin);
    AddHands(body, skin, skin);
    body.Add(
        trim, Doubled(Grown(Shared(Forearm(body), Behind(Mix(j.elbow, j.wrist, 0.45F), j.along * -1)), 0.006F)),
        {Joint::LeftForearm}, {{0.011F, 0.002F}});

    AddBuns(body, hair, cloth);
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
    const std::uint8_t skin = body.Paint("Skin", Hex(0xC98350));
    const std::uint8_t cloth = body.Paint("Cloth", Hex(0x37406B));
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::gold);
    const std::uint8_t hair = body.Paint("Hair", Hex(0x2B1A26));
    const std::uint8_t boots = body.Paint("Shoes", Hex(0x5A2E20));

    body.Add(skin, Shared(BareTop(body), Above(j.hips.y + 0.01F)), k_upperBody, {{0.014F, 0.0018F, 0.018F}});
    DrawMuscles(body, BareTop(body));
    body.Add(skin, Head(body), {Joint::Head}, {{0.012F, 0.0016F, 0.05F}});
    AddEars(body, skin);
    const Solid beard = BlockBeard(body);
    body.Add(hair, beard, {Joint::Head}, {{0.011F, 0.0016F, 0.008F}});
    AddFace(
        body, skin,
        {.iris = Hex(0x3B1E16),
         .brow = hair,
         .browThickness = 1.7F,
         .browTilt = 1.3F,
         .eyeSize = 0.88F,
         .beard = beard});
    AddCap(body, trim);
    AddLooseTrousers(body, cloth, 0.09F, 0.125F, 0.13F);
    AddSash(body, trim, 0.045F, 0.027F);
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
            Rod(band - Vector3{0, 0, 0.03F * j.hand}, 0.0215F * j.hand, band + Vector3{0, 0, 0.03F * j.hand},
                0.0215F * j.hand)),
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
    AddMask(body, hair);
    AddHood(body, cloth, dark);
    const Solid robe = Tunic(body, 0.014F, 0.1F);
    body.Add(cloth, Shared(robe, Above(j.hips.y + 0.01F)), k_upperBody, {{0.015F, 0.002F, 0.016F}});
    DrawCreases(body, robe);
    // Sleeves that widen towards the hand.
    body.Add(
        cloth, Doubled(Rod(Mix(j.elbow, j.wrist, -0.05F), 0.07F, Mix(j.elbow, j.wrist, 0.82F), 0.108F)),
        {Joint::LeftArm, Joint::LeftForearm}, {{0.013F, 0.0018F, 0.012F}});
    // Skirts in front and behind, over wide trousers.
    AddLooseTrousers(body, under, 0.112F, 0.135F, 0.1F);
    AddSkirts(body, cloth);
    AddSash(body, trim, 0.032F, 0.03F);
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
    const std::uint8_t skin = body.Paint("Skin", Hex(0xFFDDBB));
    const std::uint8_t cloth = body.Paint("Cloth", Hex(0x46296E));
    const std::uint8_t trousers = body.Paint("Trousers", Hex(0xEDE6FA));
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::gold);
    const std::uint8_t hair = body.Paint("Hair", Hex(0xF4F0FF));
    const std::uint8_t boots = body.Paint("Shoes", Hex(0x2B1B45));

    body.Add(
        skin, Shared(Torso(body), Rod(j.neck - Vector3{0, 0.03F, 0}, 0.075F, j.head, 0.1F)),
        {Joint::Chest, Joint::Neck, Joint::Head}, {{0.012F, 0.0018F, 0.01F}});
    body.Add(skin, Head(body), {Joint::Head}, {{0.012F, 0.0016F, 0.05F}});
    AddEars(body, skin);
    AddFace(
        body, skin,
        {.iris = ZUB::Palette::mint,
         .brow = body.Paint("Brow", Hex(0x2B1B45)),
         .browThickness = 0.8F,
         .browTilt = 1.2F,
         .eyeSize = 1.08F,
         .lashes = 1});

    AddTailcoat(body, cloth);
    body.Add(
        trousers, Shared(Trousers(body, 0.074F, 0.06F), Above(Mix(j.knee, j.ankle, 0.25F).y)), k_lowerBody,
        {{0.013F, 0.0018F, 0.014F}});
    AddBootlegs(body, boots);
    AddShoes(body, boots, trim);
    AddSash(body, trim, 0.028F, 0.024F);
    AddHands(body, skin, skin);

    AddPonytail(body, hair, trim);
    return std::move(body).Finish();
}

} // namespace

std::vector<std::pair<std::string, GltfModel (*)()>> AllFighters()
{
    return {{"Ember", Ember}, {"Heron", Heron}, {"Anvil", Anvil}, {"Lantern", Lantern}, {"Thorn", Thorn}};
}

} // namespace Art
