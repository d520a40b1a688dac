#pragma once

#include "fighters/Face.h"

#include <span>
#include <string_view>

namespace Art
{

// What the game's own fighters are like: their build, their eyes and what they wear. Players' avatars can be like them,
// piece by piece.
struct Original
{
    std::string_view name;
    Build build;
    Face face;                    // without its colours of hair
    void (*wear)(Sculptor& body); // all but what is on the head
    float sleeve;                 // as a garment's
    bool hasShoes = false;
};

std::span<const Original> AllOriginals();
const Original* FindOriginal(std::string_view name); // null for none
// One that exists.
const Original& TheOriginal(std::string_view name);

} // namespace Art
