#pragma once

#include "views/framework/ScreenPresenter.h"

#include <string>

namespace ZUB
{

struct Area;

// The height at which his knees are, as a share of the screen's: lists begin there.
inline constexpr float k_listTop = 0.555F;

// Rows arrive one after the other: this moves what is inside a row.
void SlideIn(Platform::SceneObject& inside, int row);

// Where the list stands, above this much that is covered. The ground goes on below it.
Platform::SceneObject& AddListGround(Platform::SceneObject& parent, float covered);

// Lets the player's fighter move so while the screen is the one that matters.
void RequestFighter(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, std::string animationId);

// Keeps the player's fighter in the upper half of the screen, on the ground of its area.
void PresentFighterAboveList(
    Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Area& area,
    std::string animationId = "HomeBattler");

} // namespace ZUB
