#pragma once

#include "battle/content/ContentData.h"

namespace ZUB
{

// Where players fight, by the names that the views know.
struct Arenas : ContentData
{
    std::string fight;    // on this machine and online
    std::string practice; // tutorials and tests

    void Read(Platform::JsonReader& json, const ContentLinks& content) override;
};

} // namespace ZUB
