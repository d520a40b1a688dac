#pragma once

#include "platform/base/Color.h"
#include "platform/figure/Gltf.h"

#include <map>
#include <span>
#include <string>
#include <string_view>

namespace Art
{

// What a player chooses for his own fighter: the name of a piece for each kind, such as {"HairStyle", "Buns"}. A kind
// that is left out isn't worn, or is as usual.
struct AvatarLook
{
    bool isFeminine = false;
    std::map<std::string, std::string, std::less<>> pieces;
    // By material: "Skin", "Hair", "Brow", "Beard", "Iris", "Top", "Bottom", "Shoes", "Headwear".
    std::map<std::string, Platform::Color, std::less<>> colors;
};

// All pieces that there are, kind by kind.
struct AvatarPiece
{
    std::string_view kind;
    std::string_view name;
};
std::span<const AvatarPiece> AllAvatarPieces();

// Takes a second or two. Throws std::invalid_argument for a piece that doesn't exist.
Platform::GltfModel MakeAvatar(const AvatarLook& look);

} // namespace Art
