#pragma once

#include "fighters/Avatar.h"
#include "fighters/Body.h"

namespace Art
{

// A material's colour.
struct Dye
{
    std::string_view material;
    unsigned rgb = 0;
};

// Special values for a sleeve's length.
inline constexpr float k_bare = -2;       // trunk and arms are bare
inline constexpr float k_sleeveless = -1; // only the arms are bare

// Something to wear. Its shape depends on the body alone, so that it can be cached.
struct Garment
{
    AvatarPiece piece;
    void (*add)(Sculptor& body);
    std::array<Dye, 2> dyes = {}; // override the garment's default colours
    float sleeve = k_bare;        // the share of the forearm that the sleeve covers, or a special value
    bool coversHair = false;
    bool showsThighs = false;
};
std::span<const Garment> AllGarments(); // in the order in which they are put on

// A complete costume, which replaces single garments. If it names no garments, it's the costume of the Original with
// the same name.
struct Outfit
{
    std::string_view name;
    std::string_view top; // names of garments; empty for none
    std::string_view bottom;
    std::string_view footwear;
    std::array<Dye, 4> dyes;
};
std::span<const Outfit> AllOutfits();

struct BodyShape
{
    std::string_view name;
    float shoulders;
    float chest;
    float waist;
    float limbs;
};
std::span<const BodyShape> AllBodyShapes(); // the first is the default

struct FaceShape
{
    std::string_view name;
    float jaw;
    float cheeks;
    float chin;
};
std::span<const FaceShape> AllFaceShapes();

struct EyeShape
{
    std::string_view name;
    Vector2 shape;
    float tilt;
};
std::span<const EyeShape> AllEyeShapes();

struct EyebrowStyle
{
    std::string_view name;
    float thickness;
    float tilt;
};
std::span<const EyebrowStyle> AllEyebrowStyles();

struct NoseShape
{
    std::string_view name;
    Vector2 shape;
};
std::span<const NoseShape> AllNoseShapes();

struct BeardStyle
{
    std::string_view name;
    Solid (*make)(const Sculptor& body);
};
std::span<const BeardStyle> AllBeardStyles();

} // namespace Art
