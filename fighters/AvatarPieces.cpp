#include "fighters/AvatarPieces.h"

#include "fighters/Headdress.h"
#include "fighters/Wardrobe.h"
#include "framework/look/Palette.h"

#include <cmath>

namespace Art
{

using namespace Platform;
using ZUB::Palette::Hex;

namespace
{

std::uint8_t Hair(Sculptor& body) { return body.Paint("Hair", Hex(0x2A1B3C)); }
std::uint8_t Trim(Sculptor& body) { return body.Paint("Trim", ZUB::Palette::gold); }
std::uint8_t Top(Sculptor& body) { return body.Paint("Top", ZUB::Palette::chili); }
std::uint8_t Bottom(Sculptor& body) { return body.Paint("Bottom", Hex(0x5B3C97)); }
std::uint8_t Shoes(Sculptor& body) { return body.Paint("Shoes", Hex(0x2B1B45)); }
std::uint8_t Headwear(Sculptor& body) { return body.Paint("Headwear", ZUB::Palette::chili); }

// ---- Clothes

void AddTrousers(Sculptor& body, float knee, float hem, float end)
{
    AddLooseTrousers(body, Bottom(body), knee, hem, end);
}

void AddWraps(Sculptor& body)
{
    AddShorts(body, Bottom(body));
    AddLegWraps(body, body.Paint("Wraps", ZUB::Palette::bone));
}

void AddShirt(Sculptor& body)
{
    const Solid cloth = Intersection(Tunic(body, 0.01F, -0.35F), Above(body.joints.belt - 0.04F));
    body.Add(Top(body), cloth, k_upperBody, {{0.013F, 0.0018F, 0.014F}});
    DrawCreases(body, cloth);
}

// A long, loose sweater with a scarf-like collar.
void AddSweater(Sculptor& body)
{
    const Joints& j = body.joints;
    body.Add(
        Top(body), Intersection(Tunic(body, 0.016F, 0.9F), Above(j.belt - 0.08F)), k_upperBody,
        {{0.014F, 0.0019F, 0.016F}});
    body.Add(
        Top(body), Ring(j.neck + Vector3{0, 0.012F, 0.004F}, {0.092F, 0.088F}, 0.026F, 0.022F),
        {Joint::Chest, Joint::Neck}, {{0.011F, 0.0018F}});
}

void AddBoots(Sculptor& body)
{
    AddBootlegs(body, Shoes(body));
    AddShoes(body, Shoes(body), Trim(body));
}

// ---- Hair

// Hair that is close to the skull and leaves the face free.
Solid Cut(const Joints& j, float thickness)
{
    const float r = j.headRadius;
    return Intersection(
        Grown(Ball(j.face + Vector3{0, 0.1F, -0.05F} * r, {0.96F * r, 0.96F * r, r}), thickness),
        Union(
            Behind(j.face + Vector3{0, 0.56F, 0.5F} * r, {0, -0.92F, 0.4F}),
            Intersection(Behind(j.face - Vector3{0, 0, 0.2F * r}, {0, 0.3F, 1}), Above(j.face.y - 0.3F * r))));
}

void AddBuzzCut(Sculptor& body)
{
    body.Add(Hair(body), Cut(body.joints, 0.006F), {Joint::Head}, {{0.011F, 0.0018F, 0.008F}});
}

void AddCropped(Sculptor& body)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    // A flat top with corners.
    const Solid crown = Block(j.face + Vector3{0, 0.86F, -0.12F} * r, {0.78F * r, 0.36F * r, 0.72F * r}, 0.16F * r);
    body.Add(Hair(body), SmoothUnion(Cut(j, 0.008F), crown, 0.1F * r), {Joint::Head}, {{0.011F, 0.0018F, 0.008F}});
}

void AddMohawk(Sculptor& body)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    Solid crest = Cut(j, 0.004F);
    for (const Vector3 tip :
         {Vector3{0, 1.5F, 1.05F}, Vector3{0, 1.95F, 0.45F}, Vector3{0, 2.05F, -0.25F}, Vector3{0, 1.75F, -0.95F},
          Vector3{0, 1.05F, -1.5F}, Vector3{0, 0.2F, -1.6F}})
    {
        const Vector3 root = j.face + Vector3{0, 0.1F, -0.05F} * r + Unit(tip) * (0.85F * r);
        crest = SmoothUnion(crest, Rod(root, 0.26F * r, j.face + tip * r, 0.015F * r), 0.04F * r);
    }
    body.Add(Hair(body), crest, {Joint::Head}, {{0.008F, 0.0019F, 0.007F}});
}

void AddAfro(Sculptor& body)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    Solid cloud = Ball(j.face + Vector3{0, 0.72F, -0.3F} * r, {1.38F * r, 1.18F * r, 1.22F * r});
    for (const Vector3 bump :
         {Vector3{1.0F, 1.2F, 0.1F}, Vector3{-1.05F, 1.15F, 0.05F}, Vector3{0.1F, 1.7F, 0.1F},
          Vector3{1.15F, 0.3F, -0.5F}, Vector3{-1.15F, 0.3F, -0.5F}, Vector3{0, 0.4F, -1.35F},
          Vector3{0.45F, 1.35F, 0.5F}, Vector3{-0.5F, 1.35F, 0.5F}})
        cloud = SmoothUnion(cloud, Ball(j.face + bump * r, {0.42F * r, 0.4F * r, 0.4F * r}), 0.12F * r);
    const Solid face = Ball(j.face + Vector3{0, -0.35F, 1.15F} * r, {0.92F * r, 0.98F * r, 1.0F * r});
    body.Add(Hair(body), Difference(cloud, face), {Joint::Head}, {{0.013F, 0.0021F, 0.012F}});
}

// Hair down to the chin, with a straight fringe.
void AddBob(Sculptor& body)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    Solid bell = Ball(j.face + Vector3{0, 0.14F, -0.1F} * r, {1.1F * r, 1.03F * r, 1.08F * r});
    bell = SmoothUnion(
        bell,
        Doubled(
            Rod(j.face + Vector3{0.78F, 0.1F, -0.25F} * r, 0.34F * r, j.face + Vector3{0.86F, -0.78F, 0.05F} * r,
                0.3F * r)),
        0.2F * r);
    bell =
        SmoothUnion(bell, Ball(j.face + Vector3{0, -0.35F, -0.62F} * r, {0.95F * r, 0.62F * r, 0.52F * r}), 0.2F * r);
    bell = Intersection(bell, Above(j.face.y - 0.95F * r));
    const Solid face = Block(j.face + Vector3{0, -0.62F, 1.1F} * r, {0.72F * r, 1.0F * r, 0.98F * r}, 0.18F * r);
    body.Add(Hair(body), Difference(bell, face), {Joint::Head}, {{0.0105F, 0.0018F, 0.008F}});
}

// ---- On the head

void AddRoundGlasses(Sculptor& body)
{
    const Vector3 face = body.joints.face;
    const float r = body.joints.headRadius;
    const Solid lens = [face, r](Vector3 p) {
        const Vector3 q = Vector3{std::abs(p.x), p.y, p.z} - face - Vector3{0.38F, -0.02F, 1.0F} * r;
        return std::hypot(std::hypot(q.x, q.y) - 0.3F * r, q.z) - 0.035F * r;
    };
    Solid frame = Union(
        lens,
        Rod(face + Vector3{-0.1F, 0.02F, 1.04F} * r, 0.03F * r, face + Vector3{0.1F, 0.02F, 1.04F} * r, 0.03F * r));
    frame = Union(
        frame, Doubled(Rod(face + Vector3{0.68F, 0, 0.95F} * r, 0.03F * r, face + Vector3{1.0F, 0, 0} * r, 0.03F * r)));
    body.Add(body.Paint("Glasses", ZUB::Palette::ink), frame, {Joint::Head}, {{0.006F, 0.0014F}, 0.6F});
}

// A dark visor, in one piece around the face.
void AddVisor(Sculptor& body)
{
    const Vector3 face = body.joints.face;
    const float r = body.joints.headRadius;
    const Solid shield = Intersection(
        Difference(
            Ball(face + Vector3{0, 0, 0.05F * r}, {1.08F * r, 1.1F * r, 1.1F * r}),
            Ball(face + Vector3{0, 0, 0.02F * r}, {1.0F * r, 1.0F * r, 1.0F * r})),
        Block(face + Vector3{0, 0, 0.7F} * r, {1.3F * r, 0.25F * r, 0.8F * r}, 0.08F * r));
    body.Add(body.Paint("Visor", ZUB::Palette::deep), shield, {Joint::Head}, {{0.007F, 0.0015F}, 0.8F});
}

void AddBeanie(Sculptor& body)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    const Vector3 up{0, 0.96F, -0.28F};
    const Vector3 rim = j.face + Vector3{0, 0.42F, 0} * r;
    Solid cap = Intersection(
        SmoothUnion(
            Grown(Ball(j.face + Vector3{0, 0.2F, -0.05F} * r, {0.98F * r, 1.0F * r, 1.02F * r}), 0.016F),
            Ball(j.face + Vector3{0, 1.0F, -0.4F} * r, {0.6F * r, 0.45F * r, 0.55F * r}), 0.3F * r),
        Behind(rim, up * -1));
    body.Add(Headwear(body), cap, {Joint::Head}, {{0.012F, 0.0018F}});
    const Solid fold = Intersection(
        Grown(Ball(j.face + Vector3{0, 0.2F, -0.05F} * r, {0.98F * r, 1.0F * r, 1.02F * r}), 0.03F),
        Intersection(Behind(rim - up * (0.02F * r), up * -1), Behind(rim + up * (0.3F * r), up)));
    body.Add(Trim(body), fold, {Joint::Head}, {{0.011F, 0.0018F}});
}

void AddHorns(Sculptor& body)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    const Solid horn = SmoothUnion(
        Rod(j.face + Vector3{0.5F, 0.75F, 0.25F} * r, 0.24F * r, j.face + Vector3{0.98F, 1.2F, 0.3F} * r, 0.17F * r),
        Rod(j.face + Vector3{0.98F, 1.2F, 0.3F} * r, 0.17F * r, j.face + Vector3{1.0F, 1.85F, 0.5F} * r, 0.01F * r),
        0.08F * r);
    body.Add(body.Paint("Horns", ZUB::Palette::bone), Doubled(horn), {Joint::Head}, {{0.009F, 0.0018F}});
}

// ---- Beards

// A beard from ear to ear under the chin, which leaves the mouth free.
Solid Curtain(const Sculptor& body)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    const Solid jaw = Intersection(
        Grown(Head(body), 0.012F),
        Intersection(Below(j.face.y + 0.05F * r), Behind(j.face + Vector3{0, 0, 0.05F} * r, {0, -0.1F, -1})));
    return Difference(jaw, Ball(j.face + Vector3{0, -0.28F, 1.0F} * r, {0.72F * r, 0.58F * r, 0.9F * r}));
}

Solid Goatee(const Sculptor& body)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    const Solid chin = Intersection(
        Grown(Head(body), 0.01F), Ball(j.face + Vector3{0, -0.88F, 0.9F} * r, {0.36F * r, 0.4F * r, 0.6F * r}));
    return SmoothUnion(
        chin, Rod(j.face + Vector3{0, -0.95F, 0.68F} * r, 0.17F * r, j.face + Vector3{0, -1.42F, 0.82F} * r, 0.02F * r),
        0.06F * r);
}

constexpr std::array<Garment, 37> k_garments{{
    {{"Bottom", "Trousers"}, [](Sculptor& body) { AddTrousers(body, 0.092F, 0.125F, 0.12F); }},
    {{"Bottom", "TrousersNight"},
     [](Sculptor& body) { AddTrousers(body, 0.092F, 0.125F, 0.12F); },
     {{{"Bottom", 0x32254C}}}},
    {{"Bottom", "Shorts"}, [](Sculptor& body) { AddShorts(body, Bottom(body)); }, {}, k_bare, false, true},
    {{"Bottom", "ShortsChili"},
     [](Sculptor& body) { AddShorts(body, Bottom(body)); },
     {{{"Bottom", 0xFF4527}}},
     k_bare,
     false,
     true},
    {{"Bottom", "Tights"}, [](Sculptor& body) { AddTrousers(body, 0.076F, 0.058F, 0.13F); }},
    {{"Bottom", "Wraps"}, AddWraps, {{{"Bottom", 0x0E8F78}}}},
    {{"Top", "TankTop"}, [](Sculptor& body) { AddTankTop(body, Top(body)); }, {}, k_sleeveless},
    {{"Top", "TankTopMint"}, [](Sculptor& body) { AddTankTop(body, Top(body)); }, {{{"Top", 0x2FD6A3}}}, k_sleeveless},
    {{"Top", "Shirt"}, AddShirt, {{{"Top", 0xFFC320}}}, -0.45F},
    {{"Top", "ShirtSky"}, AddShirt, {{{"Top", 0x4FB4FF}}}, -0.45F},
    {{"Top", "Sweater"}, AddSweater, {{{"Top", 0xE58A0B}}}, 0.82F},
    {{"Top", "SweaterPine"}, AddSweater, {{{"Top", 0x0E8F78}}}, 0.82F},
    {{"Top", "Tailcoat"}, [](Sculptor& body) { AddTailcoat(body, Top(body)); }, {}, 0.85F},
    {{"Footwear", "Shoes"}, [](Sculptor& body) { AddShoes(body, Shoes(body), Trim(body)); }},
    {{"Footwear", "ShoesChili"},
     [](Sculptor& body) { AddShoes(body, Shoes(body), Trim(body)); },
     {{{"Shoes", 0xFF4527}}}},
    {{"Footwear", "Boots"}, AddBoots},
    {{"Footwear", "BootsAmber"}, AddBoots, {{{"Shoes", 0xA8622C}}}},
    {{"HairStyle", "Wild"}, [](Sculptor& body) { AddWildHair(body, Hair(body)); }},
    {{"HairStyle", "Buns"}, [](Sculptor& body) { AddBuns(body, Hair(body), Trim(body)); }},
    {{"HairStyle", "Ponytail"}, [](Sculptor& body) { AddPonytail(body, Hair(body), Trim(body)); }},
    {{"HairStyle", "BuzzCut"}, AddBuzzCut},
    {{"HairStyle", "Cropped"}, AddCropped},
    {{"HairStyle", "Bob"}, AddBob},
    {{"HairStyle", "Afro"}, AddAfro},
    {{"HairStyle", "Mohawk"}, AddMohawk},
    {{"Headwear", "Band"}, [](Sculptor& body) { AddHeadband(body, Headwear(body)); }},
    {{"Headwear", "BandMint"}, [](Sculptor& body) { AddHeadband(body, Headwear(body)); }, {{{"Headwear", 0x2FD6A3}}}},
    {{"Headwear", "Cap"}, [](Sculptor& body) { AddCap(body, Headwear(body)); }, {}, k_bare, true},
    {{"Headwear", "CapGold"},
     [](Sculptor& body) { AddCap(body, Headwear(body)); },
     {{{"Headwear", 0xFFC320}}},
     k_bare,
     true},
    {{"Headwear", "Beanie"}, AddBeanie, {{{"Headwear", 0x1F6FD0}}}, k_bare, true},
    {{"Headwear", "Hood"},
     [](Sculptor& body) { AddHood(body, Headwear(body), body.Paint("Dark", Hex(0x1B1230))); },
     {},
     k_bare,
     true},
    {{"Headwear", "HoodDeep"},
     [](Sculptor& body) { AddHood(body, Headwear(body), body.Paint("Dark", Hex(0x1B1230))); },
     {{{"Headwear", 0x1F6FD0}}},
     k_bare,
     true},
    {{"Headwear", "Horns"}, AddHorns},
    {{"FaceMask", "Cloth"}, [](Sculptor& body) { AddMask(body, body.Paint("Mask", ZUB::Palette::bone)); }},
    {{"FaceMask", "ClothNight"},
     [](Sculptor& body) { AddMask(body, body.Paint("Mask", ZUB::Palette::bone)); },
     {{{"Mask", 0x432C66}}}},
    {{"Glasses", "Round"}, AddRoundGlasses},
    {{"Glasses", "Visor"}, AddVisor},
}};

constexpr std::array<Outfit, 12> k_outfits{{
    // The costumes of the game's own fighters, which Originals.cpp makes as a whole.
    {"Ember", "", "", "", {{{"Hands", 0xFF4527}}}},
    {"Heron", "", "", "", {{{"Trim", 0xFF4527}}}},
    {"Anvil"},
    {"Lantern"},
    {"Thorn"},
    {"Acrobat", "TankTop", "Tights", "Shoes", {{{"Top", 0x4FB4FF}, {"Bottom", 0x1F6FD0}, {"Shoes", 0xFFF0D4}}}},
    {"Wanderer", "Shirt", "Wraps", "", {{{"Top", 0x0E8F78}, {"Bottom", 0x432C66}}}},
    {"Duellist", "Tailcoat", "Tights", "Boots", {{{"Top", 0xC92516}, {"Bottom", 0x2B1B45}, {"Shoes", 0x17101F}}}},
    {"Runner", "TankTop", "Shorts", "Shoes", {{{"Top", 0xFFC320}, {"Bottom", 0x2B1B45}, {"Shoes", 0xFF4527}}}},
    {"Smith", "Shirt", "Trousers", "Boots", {{{"Top", 0xFFF0D4}, {"Bottom", 0x6B3A1E}, {"Shoes", 0x3D2317}}}},
    {"Sailor", "Sweater", "Trousers", "Boots", {{{"Top", 0xFFF0D4}, {"Bottom", 0x1F6FD0}, {"Shoes", 0x2B1B45}}}},
    {"Shade", "Sweater", "Tights", "Shoes", {{{"Top", 0x32254C}, {"Bottom", 0x1B1230}, {"Shoes", 0x432C66}}}},
}};

constexpr std::array<BodyShape, 4> k_bodyShapes{{
    {"average", 1, 1, 1, 1},
    {"athletic", 1.18F, 1.14F, 0.96F, 1.12F},
    {"heavyset", 1.34F, 1.34F, 1.28F, 1.36F},
    {"plussize", 1.1F, 1.3F, 1.62F, 1.32F},
}};

constexpr std::array<FaceShape, 5> k_faceShapes{{
    {"Oval", 1, 1, 1},
    {"Round", 1.2F, 1.04F, 0.9F},
    {"Square", 1.34F, 1, 1.04F},
    {"Heart", 0.8F, 1.02F, 1.04F},
    {"Long", 0.94F, 0.95F, 1.2F},
}};

constexpr std::array<EyeShape, 4> k_eyeShapes{{
    {"Open", {1, 1}, 0},
    {"Round", {0.94F, 1.22F}, 0},
    {"Narrow", {1.08F, 0.72F}, 0.08F},
    {"Cat", {1.06F, 0.95F}, 0.2F},
}};

constexpr std::array<EyebrowStyle, 4> k_eyebrowStyles{{
    {"Straight", 1, 1},
    {"Bushy", 1.7F, 1},
    {"Fine", 0.55F, 0.7F},
    {"Raised", 0.95F, -0.7F},
}};

constexpr std::array<NoseShape, 4> k_noseShapes{{
    {"Straight", {1, 1}},
    {"Broad", {1.5F, 1}},
    {"Small", {0.8F, 0.72F}},
    {"Long", {0.95F, 1.4F}},
}};

constexpr std::array<BeardStyle, 3> k_beardStyles{{
    {"Block", BlockBeard},
    {"Goatee", Goatee},
    {"Curtain", Curtain},
}};

} // namespace

std::span<const Garment> AllGarments() { return k_garments; }
std::span<const Outfit> AllOutfits() { return k_outfits; }
std::span<const BodyShape> AllBodyShapes() { return k_bodyShapes; }
std::span<const FaceShape> AllFaceShapes() { return k_faceShapes; }
std::span<const EyeShape> AllEyeShapes() { return k_eyeShapes; }
std::span<const EyebrowStyle> AllEyebrowStyles() { return k_eyebrowStyles; }
std::span<const NoseShape> AllNoseShapes() { return k_noseShapes; }
std::span<const BeardStyle> AllBeardStyles() { return k_beardStyles; }

} // namespace Art
