#include "fighters/Fighters.h"

#include "fighters/Headdress.h"
#include "fighters/Originals.h"
#include "fighters/Wardrobe.h"
#include "framework/look/Palette.h"

namespace Art
{

using namespace Platform;
using ZUB::Palette::Hex;

namespace
{

// Has wild hair, a red headband, and fists wrapped in red.
GltfModel Ember()
{
    const Original& ember = TheOriginal("Ember");
    Sculptor body(ember.build);
    const Joints& j = body.joints;
    const std::uint8_t skin = body.Paint("Skin", Hex(0xFFD3A3));
    const std::uint8_t trim = body.Paint("Trim", ZUB::Palette::chili);
    const std::uint8_t hair = body.Paint("Hair", Hex(0x3A2463));

    body.Add(skin, Intersection(BareTop(body), Above(j.belt - 0.04F)), k_upperBody, {{0.011F, 0.0017F, 0.016F}});
    DrawMuscles(body, BareTop(body));
    body.Add(skin, Head(body), {Joint::Head}, {{0.012F, 0.0016F, 0.05F}});
    AddEars(body, skin);
    Face face = ember.face;
    face.brow = hair;
    AddFace(body, skin, face);
    ember.wear(body);
    AddBareFeet(body, skin);
    AddHands(body, trim, trim);

    AddHeadband(body, trim);
    AddWildHair(body, hair);
    return std::move(body).Finish();
}

// Has long legs and two hair buns, and fights with kicks.
GltfModel Heron()
{
    const Original& heron = TheOriginal("Heron");
    Sculptor body(heron.build);
    const Joints& j = body.joints;
    const std::uint8_t skin = body.Paint("Skin", Hex(0x96593A));
    const std::uint8_t hair = body.Paint("Hair", Hex(0x1E1530));

    // Only the visible skin, because the rest would poke through the top when it bends.
    const Solid arms = Doubled(Intersection(Rod(j.arm, 0.1F, j.wrist, 0.1F), Behind(j.arm, j.along * -1)));
    body.Add(
        skin, Intersection(BareTop(body), Union(Grown(TankTopOpenings(body), 0.015F), arms)), k_upperBody,
        {{0.013F, 0.0018F, 0.014F}});
    body.Add(skin, Head(body), {Joint::Head}, {{0.012F, 0.0016F, 0.05F}});
    AddEars(body, skin);
    Face face = heron.face;
    face.brow = hair;
    AddFace(body, skin, face);
    heron.wear(body);
    AddBareFeet(body, skin);
    AddHands(body, skin, skin);

    AddBuns(body, hair, body.Paint("Cloth", ZUB::Palette::chili));
    return std::move(body).Finish();
}

// A huge man with a beard and the largest fists.
GltfModel Anvil()
{
    const Original& anvil = TheOriginal("Anvil");
    Sculptor body(anvil.build);
    const Joints& j = body.joints;
    const std::uint8_t skin = body.Paint("Skin", Hex(0xC98350));
    const std::uint8_t hair = body.Paint("Hair", Hex(0x2B1A26));

    body.Add(skin, Intersection(BareTop(body), Above(j.belt - 0.04F)), k_upperBody, {{0.014F, 0.0018F, 0.018F}});
    DrawMuscles(body, BareTop(body));
    body.Add(skin, Head(body), {Joint::Head}, {{0.012F, 0.0016F, 0.05F}});
    AddEars(body, skin);
    Face face = anvil.face;
    face.brow = hair;
    face.beard = BlockBeard(body);
    body.Add(hair, face.beard, {Joint::Head}, {{0.011F, 0.0016F, 0.008F}});
    AddFace(body, skin, face);
    AddCap(body, body.Paint("Trim", ZUB::Palette::gold));
    anvil.wear(body);
    AddHands(body, skin, skin);
    return std::move(body).Finish();
}

// Wears a hood, in which only two bright eyes are visible.
GltfModel Lantern()
{
    const Original& lantern = TheOriginal("Lantern");
    Sculptor body(lantern.build);
    const std::uint8_t skin = body.Paint("Skin", Hex(0xE6B189));
    const std::uint8_t hair = body.Paint("Hair", ZUB::Palette::bone);

    body.Add(skin, Head(body), {Joint::Head}, {{0.014F, 0.002F, 0.012F}});
    Face face = lantern.face;
    face.brow = hair;
    face.hasMouth = face.hasNose = false;
    AddFace(body, skin, face);
    AddMask(body, hair);
    AddHood(body, body.Paint("Cloth", ZUB::Palette::deep), body.Paint("Dark", Hex(0x1B1230)));
    lantern.wear(body);
    AddHands(body, skin, skin);
    return std::move(body).Finish();
}

// Has white hair, and fights with blades.
GltfModel Thorn()
{
    const Original& thorn = TheOriginal("Thorn");
    Sculptor body(thorn.build);
    const Joints& j = body.joints;
    const std::uint8_t skin = body.Paint("Skin", Hex(0xFFDDBB));
    const std::uint8_t hair = body.Paint("Hair", Hex(0xF4F0FF));

    body.Add(
        skin, Intersection(Torso(body), Rod(j.neck - Vector3{0, 0.03F, 0}, 0.075F, j.head, 0.1F)),
        {Joint::Chest, Joint::Neck, Joint::Head}, {{0.012F, 0.0018F, 0.01F}});
    body.Add(skin, Head(body), {Joint::Head}, {{0.012F, 0.0016F, 0.05F}});
    AddEars(body, skin);
    Face face = thorn.face;
    face.brow = body.Paint("Brow", Hex(0x2B1B45));
    AddFace(body, skin, face);
    thorn.wear(body);
    AddHands(body, skin, skin);

    AddPonytail(body, hair, body.Paint("Trim", ZUB::Palette::gold));
    return std::move(body).Finish();
}

} // namespace

std::vector<std::pair<std::string, GltfModel (*)()>> AllFighters()
{
    return {{"Ember", Ember}, {"Heron", Heron}, {"Anvil", Anvil}, {"Lantern", Lantern}, {"Thorn", Thorn}};
}

} // namespace Art
