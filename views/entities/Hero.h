#pragma once

#include "battle/content/ContentData.h"
#include "platform/base/JsonReader.h"

namespace ZUB
{

// A fighter's name, as authors give it.
struct Hero final : ContentData
{
    std::string displayName;

    void Read(Platform::JsonReader& json, const ContentLinks&) override { json.Required("displayName", displayName); }
};

inline std::string SafeDisplayName(const Hero* hero) { return hero ? hero->displayName : "NONE"; }

} // namespace ZUB
