#pragma once

#include "battle/runtime/BattleDrivers.h"

#include <memory>
#include <string>

namespace Platform
{
class Random;
}

namespace ZUB
{
class CircularBattleInputs;
}

struct PlayerArguments;

// Makes the player that the arguments ask for: an AI or a recording. `inputs` and `random` must outlive the player.
// Throws UsageError, which names the option.
std::unique_ptr<ZUB::IBattleAIUpdater> MakePlayer(
    ZUB::CircularBattleInputs& inputs, int index, const std::string& option, const PlayerArguments& arguments,
    Platform::Random& random);
