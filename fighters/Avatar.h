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

// What a player chooses for his own fighter: the name of a piece for each kind, such as {"HairStyle", "Buns"}. A kind
// that is left out isn't worn, or is as usual.
struct AvatarLook
{
    bool isFeminine = false;
    std::map<std::string, std::string, std::less<>> pieces;
    // By material, instead of the pieces' own: "Skin", "Hair", "Brow", "Beard", "Iris", "Top".
    std::map<std::string, Platform::Color, std::less<>> colors;
};

// All pieces that there are, kind by kind.
struct AvatarPiece
{
    std::string_view kind;
    std::string_view name;
};
std::span<const AvatarPiece> AllAvatarPieces();

// How a model is wanted.
struct AvatarMake
{
    float coarseness = 1;       // 1 is as fine as it gets
    bool hasExpressions = true; // else no clip moves the face
    bool isTPose = false;       // else the arms hang halfway down
};

// Makes avatars, and remembers their pieces: what has been worn before takes some milliseconds, and a piece that is new
// to it some more. For any thread.
class Tailor
{
public:
    // Throws std::invalid_argument for a piece that doesn't exist.
    Platform::GltfModel Make(const AvatarLook& look, const AvatarMake& make = {});

private:
    using Key = std::tuple<Build, float, std::string>; // the coarseness, and what it is

    // Null for those that are new.
    std::vector<std::shared_ptr<const Sculptor>> Find(std::span<const Key> keys);
    void Keep(const Key& key, std::shared_ptr<const Sculptor> piece);

    std::mutex _mutex;
    std::map<Key, std::shared_ptr<const Sculptor>> _pieces;
};

} // namespace Art
