#include "tools/fighters/Avatar.h"

#include "tools/fighters/Wardrobe.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace Art
{

using namespace Platform;
using ZUB::Palette::Hex;

namespace
{

// What a piece is painted with.
struct Wearer
{
    Sculptor& body;
    const AvatarLook& look;

    std::uint8_t Paint(std::string_view material, const Color& usual) const
    {
        const auto chosen = look.colors.find(material);
        return body.Paint(material, chosen == look.colors.end() ? usual : chosen->second);
    }
    std::uint8_t Hair() const { return Paint("Hair", Hex(0x2A1B3C)); }
    std::uint8_t Trim() const { return Paint("Trim", ZUB::Palette::gold); }
    std::uint8_t Top() const { return Paint("Top", ZUB::Palette::chili); }
    std::uint8_t Bottom() const { return Paint("Bottom", Hex(0x5B3C97)); }
    std::uint8_t Shoes() const { return Paint("Shoes", Hex(0x2B1B45)); }
    std::uint8_t Headwear() const { return Paint("Headwear", ZUB::Palette::chili); }
};

void AddTrousers(Sculptor& body, std::uint8_t color, float knee, float hem, float end)
{
    body.Add(color, Shared(Trousers(body, knee, hem), Above(end)), k_lowerBody, {{0.014F, 0.002F, 0.014F}});
}

void AddCroppedHair(Sculptor& body, std::uint8_t color)
{
    const Joints& j = body.joints;
    const float r = j.headRadius;
    // A flat top with corners.
    const Solid crown = Block(j.face + Vector3{0, 0.86F, -0.12F} * r, {0.78F * r, 0.36F * r, 0.72F * r}, 0.16F * r);
    const Solid scalp = Shared(
        Grown(Ball(j.face + Vector3{0, 0.1F, -0.05F} * r, {0.96F * r, 0.96F * r, r}), 0.008F),
        Both(
            Behind(j.face + Vector3{0, 0.56F, 0.5F} * r, {0, -0.92F, 0.4F}),
            Shared(Behind(j.face - Vector3{0, 0, 0.2F * r}, {0, 0.3F, 1}), Above(j.face.y - 0.3F * r))));
    body.Add(color, Melted(scalp, crown, 0.1F * r), {Joint::Head}, {{0.011F, 0.0018F, 0.008F}});
}

void AddGlasses(Sculptor& body, std::uint8_t color)
{
    const Vector3 face = body.joints.face;
    const float r = body.joints.headRadius;
    const Solid lens = [face, r](Vector3 p) {
        const Vector3 q = Vector3{std::abs(p.x), p.y, p.z} - face - Vector3{0.38F, -0.02F, 1.0F} * r;
        return std::hypot(std::hypot(q.x, q.y) - 0.3F * r, q.z) - 0.035F * r;
    };
    Solid frame = Both(
        lens,
        Rod(face + Vector3{-0.1F, 0.02F, 1.04F} * r, 0.03F * r, face + Vector3{0.1F, 0.02F, 1.04F} * r, 0.03F * r));
    frame = Both(
        frame, Doubled(Rod(face + Vector3{0.68F, 0, 0.95F} * r, 0.03F * r, face + Vector3{1.0F, 0, 0} * r, 0.03F * r)));
    body.Add(color, frame, {Joint::Head}, {{0.006F, 0.0014F}, 0.6F});
}

struct Piece
{
    std::string_view kind;
    std::string_view name;
    void (*add)(const Wearer& wearer);
};

// In the order in which they are put on.
constexpr Piece k_pieces[] = {
    {"Bottom", "Trousers", [](const Wearer& w) { AddTrousers(w.body, w.Bottom(), 0.092F, 0.125F, 0.12F); }},
    {"Bottom", "Shorts", [](const Wearer& w) { AddShorts(w.body, w.Bottom()); }},
    {"Bottom", "Tights", [](const Wearer& w) { AddTrousers(w.body, w.Bottom(), 0.076F, 0.058F, 0.13F); }},
    {"Bottom", "Wraps",
     [](const Wearer& w) {
         AddShorts(w.body, w.Bottom());
         AddLegWraps(w.body, w.Paint("Wraps", ZUB::Palette::bone));
     }},
    {"Top", "TankTop", [](const Wearer& w) { AddTankTop(w.body, w.Top()); }},
    {"Top", "Shirt",
     [](const Wearer& w) {
         w.body.Add(
             w.Top(), Shared(Tunic(w.body, 0.01F, -0.35F), Above(w.body.joints.hips.y)), k_upperBody,
             {{0.013F, 0.0018F, 0.014F}});
     }},
    {"Top", "Tailcoat", [](const Wearer& w) { AddTailcoat(w.body, w.Top()); }},
    {"Footwear", "Shoes", [](const Wearer& w) { AddShoes(w.body, w.Shoes(), w.Trim()); }},
    {"Footwear", "Boots",
     [](const Wearer& w) {
         AddBootlegs(w.body, w.Shoes());
         AddShoes(w.body, w.Shoes(), w.Trim());
     }},
    {"HairStyle", "Wild", [](const Wearer& w) { AddWildHair(w.body, w.Hair()); }},
    {"HairStyle", "Buns", [](const Wearer& w) { AddBuns(w.body, w.Hair(), w.Trim()); }},
    {"HairStyle", "Ponytail", [](const Wearer& w) { AddPonytail(w.body, w.Hair(), w.Trim()); }},
    {"HairStyle", "Cropped", [](const Wearer& w) { AddCroppedHair(w.body, w.Hair()); }},
    {"Headwear", "Band", [](const Wearer& w) { AddHeadband(w.body, w.Headwear()); }},
    {"Headwear", "Cap", [](const Wearer& w) { AddCap(w.body, w.Headwear()); }},
    {"Headwear", "Hood", [](const Wearer& w) { AddHood(w.body, w.Headwear(), w.Paint("Dark", Hex(0x1B1230))); }},
    {"FaceMask", "Cloth", [](const Wearer& w) { AddMask(w.body, w.Paint("Mask", ZUB::Palette::bone)); }},
    {"Glasses", "Round", [](const Wearer& w) { AddGlasses(w.body, w.Paint("Glasses", ZUB::Palette::ink)); }},
    // Made along with the body.
    {"BeardStyle", "Block", nullptr},
    {"BodyShape", "Slim", nullptr},
    {"BodyShape", "Athletic", nullptr},
    {"BodyShape", "Strong", nullptr},
};

constexpr auto k_names = [] {
    std::array<AvatarPiece, std::size(k_pieces)> names;
    for (std::size_t i = 0; i < names.size(); i++)
        names[i] = {k_pieces[i].kind, k_pieces[i].name};
    return names;
}();

bool Wears(const AvatarLook& look, std::string_view kind, std::string_view name)
{
    const auto piece = look.pieces.find(kind);
    return piece != look.pieces.end() && piece->second == name;
}

Build BuildOf(const AvatarLook& look)
{
    Build build =
        look.isFeminine
            ? Build{.legs = 1.06F, .shoulders = 0.95F, .chest = 0.92F, .waist = 0.88F, .limbs = 0.93F, .head = 0.96F, .hands = 0.9F, .feet = 0.95F}
            : Build{.arms = 1.04F, .shoulders = 1.14F, .chest = 1.1F, .limbs = 1.12F};
    const float more = Wears(look, "BodyShape", "Strong") ? 1.18F : Wears(look, "BodyShape", "Slim") ? 0.9F : 1;
    for (float* size : {&build.shoulders, &build.chest, &build.waist, &build.limbs})
        *size *= more;
    return build;
}

// Only what shows, or it would come through the clothes when they bend.
Solid BareSkin(const Sculptor& body, const AvatarLook& look)
{
    const Joints& j = body.joints;
    const bool hasShirt = Wears(look, "Top", "Shirt");
    if (!hasShirt && !Wears(look, "Top", "Tailcoat"))
        return Shared(BareTop(body), Above(j.hips.y + 0.04F));
    const Solid neck = Rod(j.neck - Vector3{0, 0.03F, 0}, 0.075F, j.head, 0.1F);
    const Solid arms = Doubled(Behind(Mix(j.elbow, j.wrist, hasShirt ? -0.45F : 0.85F), j.along * -1));
    return Shared(BareTop(body), Both(neck, arms));
}

} // namespace

std::span<const AvatarPiece> AllAvatarPieces() { return k_names; }

GltfModel MakeAvatar(const AvatarLook& look)
{
    for (const auto& [kind, name] : look.pieces)
        if (std::ranges::none_of(
                k_pieces, [&](const Piece& piece) { return piece.kind == kind && piece.name == name; }))
            throw std::invalid_argument("There is no " + kind + " \"" + name + "\".");

    Sculptor body(BuildOf(look));
    const Joints& j = body.joints;
    const Wearer wearer{body, look};
    const std::uint8_t skin = wearer.Paint("Skin", Hex(0xE6B189));
    body.Add(skin, BareSkin(body, look), k_upperBody, {{0.014F, 0.0018F, 0.014F}});
    body.Add(skin, Head(body), {Joint::Head}, {{0.014F, 0.0018F, 0.012F}});
    AddEars(body, skin);
    AddHands(body, skin, skin);
    const bool hasShoes = look.pieces.contains("Footwear");
    if (!hasShoes)
        AddBareFeet(body, skin);
    // Everybody wears something.
    const bool hasShorts = !look.pieces.contains("Bottom") || Wears(look, "Bottom", "Shorts");
    if (hasShorts)
        body.Add(
            skin, Doubled(Shared(Leg(body, 0.07F, 0.055F), Shared(Below(Mix(j.thigh, j.knee, 0.5F).y), Above(0.09F)))),
            {Joint::LeftThigh, Joint::LeftShin}, {{0.013F, 0.0018F, 0.014F}});
    if (!look.pieces.contains("Bottom"))
        AddShorts(body, wearer.Bottom());
    if (look.isFeminine && !look.pieces.contains("Top"))
        AddTankTop(body, wearer.Top());
    const float waist = body.build.waist;
    body.Add(
        wearer.Trim(), Ring(j.hips + Vector3{0, 0.047F, 0}, {0.16F * waist, 0.132F * waist}, 0.026F, 0.02F),
        {Joint::Hips, Joint::Spine}, {{0.012F, 0.0016F}});

    Face face{
        .iris = Hex(0x5B3C97),
        .brow = wearer.Paint("Brow", Hex(0x2A1B3C)),
        .browThickness = look.isFeminine ? 0.85F : 1.1F,
        .eyeSize = look.isFeminine ? 1.08F : 1,
        .lashes = look.isFeminine ? 1.0F : 0};
    if (const auto iris = look.colors.find("Iris"); iris != look.colors.end())
        face.iris = iris->second;
    if (Wears(look, "BeardStyle", "Block") && !look.pieces.contains("FaceMask"))
    {
        face.beard = BlockBeard(body);
        body.Add(wearer.Paint("Beard", Hex(0x2A1B3C)), face.beard, {Joint::Head}, {{0.011F, 0.0016F, 0.008F}});
    }
    face.hasMouth = face.hasNose = !look.pieces.contains("FaceMask");
    AddFace(body, skin, face);

    const bool hidesHair = Wears(look, "Headwear", "Hood") || Wears(look, "Headwear", "Cap");
    for (const Piece& piece : k_pieces)
        if (piece.add && Wears(look, piece.kind, piece.name) && !(piece.kind == "HairStyle" && hidesHair))
            piece.add(wearer);
    return std::move(body).Finish();
}

} // namespace Art
