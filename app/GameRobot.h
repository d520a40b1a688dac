#pragma once

#include "platform/robot/Robot.h"

namespace ZUB
{

class Game;

// What the game knows beyond touches: buttons by their names, as in "Reject" or "Card AxeKick", and messages, as in
// OpenStoreSectionMessage {"categoryId": "Coins"}. Both wait until somebody answers.
void TeachNames(Platform::Robot& robot, Game& game);

} // namespace ZUB
