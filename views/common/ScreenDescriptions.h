#pragma once

#include "views/framework/PresenterExtension.h"

#include <algorithm>
#include <ranges>
#include <span>
#include <string_view>
#include <vector>

namespace ZUB
{

// The text that a scene shows while a given screen is on top: a key in the string table "Core".
struct ScreenDescription
{
    Platform::TypeId screen;
    std::string_view text;
};

inline std::vector<Platform::TypeId> KeysOf(std::span<const ScreenDescription> descriptions)
{
    std::vector<Platform::TypeId> keys;
    for (const ScreenDescription& description : descriptions)
        keys.push_back(description.screen);
    return keys;
}

// The description of the topmost screen that has one.
inline std::string_view
Describe(const Screens& screens, std::span<const ScreenDescription> descriptions, std::string_view otherwise)
{
    if (screens)
        for (const auto& screen : std::views::reverse(*screens))
            if (const auto found =
                    std::ranges::find(descriptions, screen->ControllerType(), &ScreenDescription::screen);
                found != descriptions.end())
                return found->text;
    return otherwise;
}

} // namespace ZUB
