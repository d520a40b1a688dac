#pragma once

#include "platform/base/Vector2.h"
#include "platform/robot/Robot.h"

#include <optional>
#include <string_view>

namespace ZUB
{

class Game;

// Where to press the button with this name. nullopt while it is hidden or disabled.
std::optional<Platform::Vector2> FindButton(std::string_view name);

// Lets the robot press buttons by their names, as in "Reject" or "Card AxeKick", as soon as they appear.
void TeachButtons(Platform::Robot& robot);

// Lets the robot press buttons, and publish messages as soon as they have a subscriber, as in
// OpenStoreSectionMessage {"categoryId": "Coins"}.
void TeachNames(Platform::Robot& robot, Game& game);

} // namespace ZUB
