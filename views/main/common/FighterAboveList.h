#pragma once

#include "views/framework/ScreenPresenter.h"

#include <string>

namespace ZUB
{

struct Area;

// Upper edge of lists, as a fraction of the screen's height from the bottom: at the fighter's knees.
inline constexpr float k_listTop = 0.555F;

// Slides in a list's rows one after the other. `inside` is the object within the row that moves.
void SlideIn(Platform::SceneObject& inside, int row);

// Adds a list's background, and returns the parent for the list. `covered` is the height at the bottom that the list
// leaves free for other elements.
Platform::SceneObject& AddListGround(Platform::SceneObject& parent, float covered);

// Requests the shared widget that shows the player's fighter, with this animation.
void RequestFighter(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, std::string animationId);

// Keeps the player's fighter in the upper half of the screen, on a background in the colours of `area`.
void PresentFighterAboveList(
    Propagator::NodeGroupComposer& composer, const PresentedScreen& screen, const Area& area,
    std::string animationId = "HomeBattler");

} // namespace ZUB
