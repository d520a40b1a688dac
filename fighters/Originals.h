#pragma once

#include "fighters/Face.h"

#include <span>
#include <string_view>

namespace Art
{

// One of the game's own fighters. Players' avatars can take over his build, his eyes or his clothes.
struct Original
{
    std::string_view name;
    Build build;
    Face face;                    // `brow` is only set later, when the model has its materials
    void (*wear)(Sculptor& body); // adds the outfit, except for what is on the head
    float sleeve;                 // the share of the forearm that it covers; see Garment::sleeve
    bool hasShoes = false;
};

std::span<const Original> AllOriginals();
const Original* FindOriginal(std::string_view name); // null if there is none
// Throws std::logic_error for an unknown name.
const Original& TheOriginal(std::string_view name);

} // namespace Art
