#pragma once

#include "platform/base/Vector2.h"
#include "platform/robot/Robot.h"

#include <optional>
#include <string_view>

namespace ZUB
{

class Game;

// Where a finger would press the button with this name. Nowhere while it can't be seen or doesn't answer.
std::optional<Platform::Vector2> FindButton(std::string_view name);

// False while there is none.
bool PressButton(Platform::Robot& robot, std::string_view name);

// What the game knows beyond touches: buttons by their names, as in "Reject" or "Card AxeKick", and messages, as in
// OpenStoreSectionMessage {"categoryId": "Coins"}. Both wait until somebody answers.
void TeachNames(Platform::Robot& robot, Game& game);

} // namespace ZUB
