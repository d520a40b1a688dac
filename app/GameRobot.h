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

// The robot also presses buttons by their names, as in "Reject" or "Card AxeKick", once they are there.
void TeachButtons(Platform::Robot& robot);

// And publishes messages, as in OpenStoreSectionMessage {"categoryId": "Coins"}, once somebody waits for them.
void TeachNames(Platform::Robot& robot, Game& game);

} // namespace ZUB
