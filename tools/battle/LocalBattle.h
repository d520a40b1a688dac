#pragma once

#include "battle/content/BattleDefinition.h"
#include "battle/runtime/HeadlessBattle.h"
#include "platform/base/Random.h"

#include <array>

namespace Platform
{
class AssetFolder;
}
namespace ZUB
{
class AssetsDatabase;
}
struct Arguments;

// The battle that the arguments ask for, ready to run.
struct LocalBattle
{
    // The database gets what this battle needs, and must outlive it.
    LocalBattle(
        const Arguments& arguments, const Platform::AssetFolder& content, ZUB::AssetsDatabase& database,
        Platform::FrameLoop& frameLoop, Platform::Jobs& jobs);

    Platform::Random random;
    ZUB::BattleDefinition definition;
    std::array<Platform::Random, 2> choices; // a generator each, so that an ai does the same whoever is against it
    ZUB::HeadlessBattle battle;
};
