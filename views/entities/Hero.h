#pragma once

#include "battle/content/ContentData.h"
#include "platform/base/JsonReader.h"

namespace ZUB
{

// The content record with a fighter's name.
struct Hero final : ContentData
{
    std::string displayName;

    void Read(Platform::JsonReader& json, const ContentLinks&) override { json.Required("displayName", displayName); }
};

inline std::string SafeDisplayName(const Hero* hero) { return hero ? hero->displayName : "NONE"; }

} // namespace ZUB
