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

// Makes the player that the arguments ask for: an AI, a DullPlayer or a recording. `inputs` and `random` must outlive
// the player. Throws a UsageError that names the option if there is no such player.
std::unique_ptr<ZUB::IBattleAIUpdater> MakePlayer(
    ZUB::CircularBattleInputs& inputs, int index, const std::string& option, const PlayerArguments& arguments,
    Platform::Random& random);
