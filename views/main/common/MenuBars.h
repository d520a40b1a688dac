#pragma once

#include "views/framework/ScreenPresenter.h"
#include "views/main/common/NavigationBar.h"

namespace ZUB
{

// Heights that the menu's bars cover at the top and bottom of the screen.
inline constexpr float k_barsAbove = 152;
inline constexpr float k_barsBelow = 206;

// Requests the bars for a screen that is one of the menu's tabs: the currencies above, the tabs below.
void RequestMenuBars(
    Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, NavigationBarButtonType tab);

} // namespace ZUB
