#include "views/framework/ScreenRouting.h"

#include "framework/screens/Screens.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using enum ViewTransition;

const std::vector<PresenterExtension> k_table = {
    {Keys<StoreScreen>(), Horizontal, nullptr, 0},
    {Keys<HomeScreen>(), Horizontal, nullptr, 2},
    {Keys<FriendsListScreen>(), Horizontal, nullptr, 3},
    {Keys<SettingsScreen>(), Right},
    {Keys<OptionsDialogScreen>(), None},
    {Keys<AudioSettingsScreen, VideoSettingsScreen>(), Overlay},
    {Keys<CardInfoScreen, CardUpgradeScreen>(), Cover},
};

template <typename... TScreens>
Screens Stack()
{
    int priority = 0;
    return MakeSharedList<Screens::element_type::value_type>(
        {std::make_shared<ScreenInstanceData>(priority++, TypeId::Of<TScreens>(), nullptr)...});
}

// The visible runs, such as "HomeScreen+OptionsDialogScreen*2", where two dialogs form one run.
std::string Describe(const std::vector<ScreenRouting::Run>& runs)
{
    std::string text;
    for (const auto& [extension, screens] : runs)
    {
        text += (text.empty() ? "" : "+") + k_table[extension].keys.front().Name();
        if (screens->size() > 1)
            text += "*" + std::to_string(screens->size());
    }
    return text;
}

TEST(ScreenRouting, ShowsTheTopAndTheNearestOpaqueRunBelowAnOverlay)
{
    struct Unknown
    {};
    const std::pair<Screens, std::string> cases[] = {
        {Stack<>(), ""},
        {Stack<HomeScreen, StoreScreen>(), "StoreScreen"},
        {Stack<HomeScreen, OptionsDialogScreen>(), "HomeScreen+OptionsDialogScreen"},
        {Stack<HomeScreen, AudioSettingsScreen, OptionsDialogScreen>(), "HomeScreen+OptionsDialogScreen"},
        {Stack<AudioSettingsScreen, OptionsDialogScreen>(), "OptionsDialogScreen"},
        {Stack<HomeScreen, CardInfoScreen, CardUpgradeScreen>(), "CardInfoScreen*2"},
        {Stack<HomeScreen, OptionsDialogScreen, OptionsDialogScreen>(), "HomeScreen+OptionsDialogScreen*2"},
        // A screen that no row handles splits the run around it.
        {Stack<HomeScreen, OptionsDialogScreen, Unknown, OptionsDialogScreen>(), "HomeScreen+OptionsDialogScreen"},
    };
    for (const auto& [stack, seen] : cases)
        EXPECT_EQ(Describe(ScreenRouting().Route(stack, k_table)), seen);
}

TEST(ScreenRouting, MovesTheWayThatTheScreensLie)
{
    ScreenRouting routing;
    const std::pair<Screens, ViewTransition> steps[] = {
        {Stack<HomeScreen>(), None}, // the first appears without a transition
        {Stack<HomeScreen, StoreScreen>(), Left},
        {Stack<HomeScreen>(), Right},
        {Stack<HomeScreen, FriendsListScreen>(), Right},
        {Stack<HomeScreen>(), Left},
        {Stack<StoreScreen>(), Left}, // replaces HomeScreen
        {Stack<HomeScreen>(), Right},
        {Stack<HomeScreen, AudioSettingsScreen>(), Overlay},
        {Stack<HomeScreen>(), Overlay},
        {Stack<HomeScreen, SettingsScreen>(), Right},
        {Stack<HomeScreen>(), Left},
        {Stack<HomeScreen, CardInfoScreen>(), Cover},
        {Stack<HomeScreen>(), Cover},
        {Stack<>(), None},
        {Stack<>(), Overlay},
        {Stack<HomeScreen>(), Right}, // an empty stack counts as the leftmost tab
    };
    for (std::size_t i = 0; i < std::size(steps); ++i)
    {
        routing.Route(steps[i].first, k_table);
        EXPECT_EQ(routing.Transition(), steps[i].second) << "step " << i;
    }
}

} // namespace
} // namespace ZUB
