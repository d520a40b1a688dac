#pragma once

#include "views/framework/ScreenPresenter.h"

#include <string>

namespace ZUB
{

struct Area;

// The height at which his knees are, as a share of the screen's: lists begin there.
inline constexpr float k_listTop = 0.555F;

// Keeps the player's fighter in the upper half of the screen, on the ground of its area.
void PresentFighterAboveList(
    Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Area& area,
    std::string animationId = "HomeBattler");

} // namespace ZUB
