#include "fighters/Avatar.h"

#include "fighters/AvatarPieces.h"
#include "fighters/Headdress.h"
#include "fighters/Originals.h"
#include "fighters/Wardrobe.h"
#include "framework/look/Palette.h"

#include <algorithm>
#include <atomic>
#include <functional>
#include <future>
#include <stdexcept>

namespace Art
{

using namespace Platform;
using ZUB::Palette::Hex;

namespace
{

constexpr Detail k_skinDetail{0.014F, 0.0018F, 0.014F};

std::string_view NameOf(const AvatarLook& look, std::string_view kind)
{
    const auto piece = look.pieces.find(kind);
    return piece == look.pieces.end() ? std::string_view() : std::string_view(piece->second);
}

// The piece of this kind that the player chose. By default, it's the first.
template <typename T>
const T& ChoiceOf(const AvatarLook& look, std::string_view kind, std::span<const T> all)
{
    const auto found = std::ranges::find(all, NameOf(look, kind), &T::name);
    return found == all.end() ? all.front() : *found;
}

// Replaces an outfit by its single pieces and their colours.
AvatarLook Unpacked(AvatarLook look)
{
    const auto outfit = std::ranges::find(AllOutfits(), NameOf(look, "Outfit"), &Outfit::name);
    if (outfit == AllOutfits().end())
        return look;
    for (const auto& [kind, name] :
         {std::pair("Top", outfit->top), {"Bottom", outfit->bottom}, {"Footwear", outfit->footwear}})
    {
        look.pieces.erase(kind);
        if (!name.empty())
            look.pieces.emplace(kind, name);
    }
    for (const auto& [material, rgb] : outfit->dyes)
        if (!material.empty())
            look.colors.try_emplace(std::string(material), Hex(rgb));
    return look;
}

Build BuildOf(const AvatarLook& look)
{
    Build build =
        look.isFeminine
            ? Build{.isFeminine = true, .legs = 1.06F, .shoulders = 0.9F, .head = 0.96F, .hands = 0.9F, .feet = 0.95F}
            : Build{.arms = 1.04F, .shoulders = 1.14F, .chest = 1.1F, .limbs = 1.12F};
    if (const Original* const original = FindOriginal(NameOf(look, "BodyShape")))
    {
        build = original->build;
        build.isFeminine = look.isFeminine;
    }
    const BodyShape& body = ChoiceOf(look, "BodyShape", AllBodyShapes());
    build.shoulders *= body.shoulders;
    build.chest *= body.chest;
    build.waist *= body.waist;
    build.limbs *= body.limbs;
    const FaceShape& face = ChoiceOf(look, "FaceShape", AllFaceShapes());
    build.jaw = face.jaw;
    build.cheeks = face.cheeks;
    build.chin = face.chin;
    return build;
}

// Resets the face's proportions, so that pieces below the neck are cached once for all faces.
Build WithoutFace(Build build)
{
    build.jaw = build.cheeks = build.chin = 1;
    return build;
}

std::uint8_t Skin(Sculptor& body) { return body.Paint("Skin", {}); }

// Adds only the visible skin, because the rest would poke through the clothes when they bend.
void AddTrunk(Sculptor& body, float sleeve)
{
    const Joints& j = body.joints;
    const auto armsFrom = [&](Vector3 place) {
        const float thick = 0.096F * body.build.limbs;
        return Doubled(Intersection(Rod(j.arm, thick, j.wrist, thick), Behind(place, j.along * -1)));
    };
    Solid shown = Above(j.belt - 0.01F);
    if (sleeve == k_sleeveless)
        shown = Union(Grown(TankTopOpenings(body), 0.015F), armsFrom(j.arm));
    else if (sleeve != k_bare)
        shown =
            Union(Rod(j.neck - Vector3{0, 0.03F, 0}, 0.075F, j.head, 0.1F), armsFrom(Mix(j.elbow, j.wrist, sleeve)));
    const Solid skin = Intersection(BareTop(body), shown);
    body.Add(Skin(body), skin, k_upperBody, {k_skinDetail});
    if (sleeve == k_bare)
        DrawMuscles(body, BareTop(body));
}

void AddThighs(Sculptor& body)
{
    const Joints& j = body.joints;
    body.Add(
        Skin(body),
        Doubled(
            Intersection(Leg(body, 0.07F, 0.055F), Intersection(Below(Mix(j.thigh, j.knee, 0.5F).y), Above(0.09F)))),
        {Joint::LeftThigh, Joint::LeftShin}, {{0.013F, 0.0018F, 0.014F}});
}

void AddBelt(Sculptor& body) { AddSash(body, body.Paint("Trim", ZUB::Palette::gold), 0.037F, 0.026F); }

void AddSkull(Sculptor& body)
{
    body.Add(Skin(body), Head(body), {Joint::Head}, {{0.012F, 0.0016F, 0.05F}});
    AddEars(body, Skin(body));
}

// The parts of a face. Together, their names are the face's key in the cache.
struct Features
{
    const Original* original; // the fighter whose eyes the avatar has; null to use `eyes`
    const EyeShape& eyes;
    const EyebrowStyle& brows;
    const NoseShape& nose;
    const BeardStyle* beard; // null for none
    bool isMasked;
    bool isFeminine;
    bool isStill;

    std::string Name() const
    {
        std::string name = "Face";
        for (const std::string_view part :
             {original ? original->name : eyes.name, brows.name, nose.name, beard ? beard->name : std::string_view()})
            name += "," + std::string(part);
        return name + (isMasked ? ",masked" : "") + (isFeminine ? ",feminine" : "") + (isStill ? ",still" : "");
    }

    void operator()(Sculptor& body) const
    {
        const Solid chin = beard ? beard->make(body) : nullptr;
        Face face{
            .iris = Hex(0x5B3C97),
            .browThickness = isFeminine ? 0.85F : 1.1F,
            .eyeSize = isFeminine ? 1.08F : 1,
            .eyeShape = eyes.shape,
            .eyeTilt = eyes.tilt,
            .lashes = isFeminine ? 1.0F : 0};
        if (original)
            face = original->face;
        face.brow = body.Paint("Brow", Hex(0x2A1B3C));
        face.browThickness *= brows.thickness;
        face.browTilt *= brows.tilt;
        face.noseShape = nose.shape;
        face.hasMouth = face.hasNose = !isMasked;
        face.isStill = isStill;
        face.beard = chin;
        AddFace(body, Skin(body), face);
        if (chin)
            body.Add(body.Paint("Beard", Hex(0x2A1B3C)), chin, {Joint::Head}, {{0.011F, 0.0016F, 0.008F}});
    }
};

// A part of an avatar's model, such as the hands or a garment. Cached by its build and name.
struct Piece
{
    Build build;
    std::string name; // identifies everything that `add` depends on
    std::function<void(Sculptor& body)> add;
};

std::vector<Piece> PiecesOf(const AvatarLook& look, std::span<const Garment* const> worn, bool hasExpressions)
{
    const Build build = BuildOf(look);
    const Build neckDown = WithoutFace(build);
    const Original* const costume = FindOriginal(NameOf(look, "Outfit"));
    std::vector<Piece> pieces;
    float sleeve = costume ? costume->sleeve : k_bare;
    for (const Garment* garment : worn)
        sleeve = std::max(sleeve, garment->sleeve);
    pieces.push_back(
        {neckDown, "Trunk" + std::to_string(sleeve), [sleeve](Sculptor& body) { AddTrunk(body, sleeve); }});
    pieces.push_back({neckDown, "Hands", [](Sculptor& body) {
                          const std::uint8_t hands = body.Paint("Hands", {});
                          AddHands(body, hands, hands);
                      }});
    if (!look.pieces.contains("Footwear") && !(costume && costume->hasShoes))
        pieces.push_back({neckDown, "Feet", [](Sculptor& body) { AddBareFeet(body, Skin(body)); }});
    if (std::ranges::any_of(worn, &Garment::showsThighs))
        pieces.push_back({neckDown, "Thighs", AddThighs});
    if (costume)
        pieces.push_back({neckDown, "Costume" + std::string(costume->name), costume->wear});
    else
        pieces.push_back({neckDown, "Belt", AddBelt});

    pieces.push_back({build, "Head", AddSkull});
    const bool isMasked = look.pieces.contains("FaceMask");
    const bool hasBeard = look.pieces.contains("BeardStyle") && !look.isFeminine && !isMasked;
    const Features face{
        FindOriginal(NameOf(look, "EyeShape")),
        ChoiceOf(look, "EyeShape", AllEyeShapes()),
        ChoiceOf(look, "EyebrowStyle", AllEyebrowStyles()),
        ChoiceOf(look, "NoseShape", AllNoseShapes()),
        hasBeard ? &ChoiceOf(look, "BeardStyle", AllBeardStyles()) : nullptr,
        isMasked,
        look.isFeminine,
        !hasExpressions};
    pieces.push_back({build, face.Name(), face});

    const bool hidesHair = std::ranges::any_of(worn, &Garment::coversHair);
    for (const Garment* garment : worn)
    {
        const auto& [kind, name] = garment->piece;
        const bool isOfBody = kind == "Top" || kind == "Bottom" || kind == "Footwear";
        if (kind != "HairStyle" || !hidesHair)
            pieces.push_back({isOfBody ? neckDown : build, std::string(kind) + std::string(name), garment->add});
    }
    return pieces;
}

// Calls the function with each index below `count`, on a few threads, because one thread would need a quarter of a
// second for an uncached avatar. The client keeps the other cores. Rethrows the function's exceptions.
void InParallel(std::size_t count, const std::function<void(std::size_t)>& function)
{
    constexpr std::size_t k_threads = 4;
    std::atomic<std::size_t> next = 0;
    const auto work = [&] {
        for (std::size_t i = next++; i < count; i = next++)
            function(i);
    };
    std::vector<std::future<void>> helpers; // if work() throws here, their destructors wait for the threads
    for (std::size_t i = 1; i < std::min(count, k_threads); i++)
        helpers.push_back(std::async(std::launch::async, work));
    work();
    for (auto& helper : helpers)
        helper.get();
}

} // namespace

std::span<const AvatarPiece> AllAvatarPieces()
{
    static const std::vector<AvatarPiece> s_pieces = [] {
        std::vector<AvatarPiece> pieces;
        const auto add = [&pieces](std::string_view kind, const auto& all) {
            for (const auto& piece : all)
                pieces.push_back({kind, piece.name});
        };
        add("Outfit", AllOutfits());
        for (const Garment& garment : AllGarments())
            pieces.push_back(garment.piece);
        add("FaceShape", AllFaceShapes());
        add("EyeShape", AllEyeShapes());
        add("EyebrowStyle", AllEyebrowStyles());
        add("NoseShape", AllNoseShapes());
        add("BeardStyle", AllBeardStyles());
        add("BodyShape", AllBodyShapes());
        add("BodyShape", AllOriginals());
        add("EyeShape", AllOriginals());
        return pieces;
    }();
    return s_pieces;
}

std::vector<std::shared_ptr<const Sculptor>> Tailor::Find(std::span<const Key> keys)
{
    const std::scoped_lock lock(_mutex);
    std::vector<std::shared_ptr<const Sculptor>> known;
    for (const Key& key : keys)
    {
        const auto found = _pieces.find(key);
        known.push_back(found == _pieces.end() ? nullptr : found->second);
    }
    return known;
}

void Tailor::Keep(const Key& key, std::shared_ptr<const Sculptor> piece)
{
    constexpr std::size_t k_max = 500; // pieces, of some 50 kB each
    const std::scoped_lock lock(_mutex);
    if (_pieces.size() >= k_max)
        _pieces.clear();
    _pieces[key] = std::move(piece);
}

GltfModel Tailor::Make(const AvatarLook& chosen, const AvatarMake& make)
{
    for (const auto& [kind, name] : chosen.pieces)
        if (std::ranges::none_of(
                AllAvatarPieces(), [&](const AvatarPiece& piece) { return piece.kind == kind && piece.name == name; }))
            throw std::invalid_argument("There is no " + kind + " \"" + name + "\".");

    AvatarLook look = Unpacked(chosen);
    if (!FindOriginal(NameOf(look, "Outfit"))) // default clothes, if the avatar wears no complete costume
    {
        look.pieces.try_emplace("Bottom", "Shorts");
        if (look.isFeminine)
            look.pieces.try_emplace("Top", "TankTop");
    }
    std::vector<const Garment*> worn;
    for (const Garment& garment : AllGarments())
    {
        if (NameOf(look, garment.piece.kind) != garment.piece.name)
            continue;
        worn.push_back(&garment);
        for (const auto& [material, rgb] : garment.dyes)
            if (!material.empty())
                look.colors.try_emplace(std::string(material), Hex(rgb));
    }
    look.colors.try_emplace("Skin", Hex(0xE6B189));
    look.colors.try_emplace("Hands", look.colors["Skin"]); // unless the outfit wraps them in another colour

    const std::vector<Piece> pieces = PiecesOf(look, worn, make.hasExpressions);
    std::vector<Key> keys;
    for (const Piece& piece : pieces)
        keys.emplace_back(piece.build, make.coarseness, piece.name);
    auto made = Find(keys);
    std::vector<std::size_t> missing;
    for (std::size_t i = 0; i < made.size(); i++)
        if (!made[i])
            missing.push_back(i);
    InParallel(missing.size(), [&](std::size_t number) {
        const std::size_t i = missing[number];
        const auto piece = std::make_shared<Sculptor>(pieces[i].build, make.coarseness);
        pieces[i].add(*piece);
        made[i] = piece;
        Keep(keys[i], piece);
    });
    Sculptor body(BuildOf(look), make.coarseness);
    for (const auto& piece : made)
        body.Add(*piece);

    GltfModel model = std::move(body).Finish();
    for (GltfModel::Material& material : model.materials)
        if (const auto color = look.colors.find(material.name); color != look.colors.end())
            material.color = color->second;
    if (make.isTPose)
        for (Bone& bone : model.bones)
            if (bone.name == "LeftArm" || bone.name == "RightArm")
                bone.rest.rotation = {};
    return model;
}

} // namespace Art
