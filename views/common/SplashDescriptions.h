#pragma once

#include "views/framework/PresenterExtension.h"

#include <string>
#include <vector>

namespace ZUB
{

// What the splash says while a screen is on top.
class SplashDescriptions
{
public:
    struct Entry
    {
        Platform::TypeId screen;
        std::string text; // an entry of the table "Core"
    };

    // The start-up's screens, and those that only rooms further down know.
    explicit SplashDescriptions(std::vector<Entry> others = {});

    std::vector<Platform::TypeId> Screens() const;
    // That of the topmost screen that has one.
    std::string GetDescription(const ZUB::Screens& screens) const;

private:
    std::vector<Entry> _entries;
};

} // namespace ZUB
