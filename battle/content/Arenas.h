#pragma once

#include "battle/content/ContentData.h"

namespace ZUB
{

// The scene names of the arenas for each kind of battle.
struct Arenas : ContentData
{
    std::string fight;    // matches, offline and online
    std::string practice; // tutorials and tests

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

} // namespace ZUB
