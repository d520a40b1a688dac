#pragma once

#include "fighters/Sculptor.h"
#include "platform/base/Color.h"
#include "platform/figure/Gltf.h"

#include <map>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

namespace Art
{

// What a player chooses for his own fighter: the name of a piece for each kind, such as {"HairStyle", "Buns"}. Kinds
// that are left out aren't worn, or have a default.
struct AvatarLook
{
    bool isFeminine = false;
    std::map<std::string, std::string, std::less<>> pieces;
    // Colours that replace the pieces' own, by material: "Skin", "Hair", "Brow", "Beard", "Iris", "Top".
    std::map<std::string, Platform::Color, std::less<>> colors;
};

// One of the pieces that a player can choose.
struct AvatarPiece
{
    std::string_view kind;
    std::string_view name;
};
std::span<const AvatarPiece> AllAvatarPieces();

// Options for the generated model.
struct AvatarMake
{
    float coarseness = 1;       // 1 is the finest mesh
    bool hasExpressions = true; // otherwise clips can't move the face
    bool isTPose = false;       // otherwise an A-pose: the arms hang halfway down
};

// Makes avatars, and caches their pieces: an avatar of cached pieces takes a few milliseconds, and each new piece some
// more. Thread-safe.
class Tailor
{
public:
    // Throws std::invalid_argument for a piece that doesn't exist.
    Platform::GltfModel Make(const AvatarLook& look, const AvatarMake& make = {});

private:
    using Key = std::tuple<Build, float, std::string>; // build, coarseness, and the piece's name

    // Null for pieces that aren't cached.
    std::vector<std::shared_ptr<const Sculptor>> Find(std::span<const Key> keys);
    void Keep(const Key& key, std::shared_ptr<const Sculptor> piece);

    std::mutex _mutex;
    std::map<Key, std::shared_ptr<const Sculptor>> _pieces;
};

} // namespace Art
