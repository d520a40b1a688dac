#include "views/common/SplashDescriptions.h"

#include "framework/screens/Screens.h"

#include <algorithm>
#include <ranges>

namespace ZUB
{

using namespace Platform;

SplashDescriptions::SplashDescriptions(std::vector<Entry> others) : _entries(std::move(others))
{
    _entries.push_back({TypeId::Of<InitializeAppScreen>(), "splash-description.initializing-app"});
    _entries.push_back({TypeId::Of<LoginScreen>(), "splash-description.logging-in"});
    _entries.push_back({TypeId::Of<LoadPlayerDataScreen>(), "splash-description.loading-player-data"});
}

std::vector<TypeId> SplashDescriptions::Screens() const
{
    std::vector<TypeId> screens;
    for (const Entry& entry : _entries)
        screens.push_back(entry.screen);
    return screens;
}

std::string SplashDescriptions::GetDescription(const ZUB::Screens& screens) const
{
    if (screens)
        for (const auto& screen : std::views::reverse(*screens))
            if (const auto found = std::ranges::find(_entries, screen->ControllerType(), &Entry::screen);
                found != _entries.end())
                return found->text;
    return "splash-description.loading";
}

} // namespace ZUB
