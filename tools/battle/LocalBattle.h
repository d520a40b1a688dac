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
    // Loads the battle's content into the database, which must outlive this.
    LocalBattle(
        const Arguments& arguments, const Platform::AssetFolder& content, ZUB::AssetsDatabase& database,
        Platform::FrameLoop& frameLoop, Platform::Jobs& jobs);

    Platform::Random random;
    ZUB::BattleDefinition definition;
    std::array<Platform::Random, 2> choices; // one for each player, so that an AI's choices don't depend on the other's
    ZUB::HeadlessBattle battle;
};
