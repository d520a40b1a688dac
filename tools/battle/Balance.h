#pragma once

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleDefinition.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/frame/FrameLoop.h"
#include "simulation/GameResult.h"
#include "tools/battle/Arguments.h"

namespace Platform
{
class AssetFolder;
}
namespace ZUB
{
struct OpponentDataDefinition;
}

// Plays many battles and counts who wins. Each player has slightly more or fewer trophies than asked for, as in real
// matches. Otherwise two strong AIs, which decide in every tick, would repeat nearly the same battle.
class Balance
{
public:
    struct Battle
    {
        ZUB::BattleDefinition definition;
        ZUB::GameResult result;
        int ticks = 0; // including the intro and the end
    };

    explicit Balance(Arguments arguments);

    static const std::vector<std::string>& StartingDeck(); // the deck of new players
    const std::vector<std::string>& Cards() const;
    const std::vector<std::string>& MoveSets() const;
    Battle Play(int seed, const std::array<PlayerArguments, 2>& players);
    // How many of the battles the player wins. The players swap sides after each battle.
    int Wins(const PlayerArguments& player, const PlayerArguments& opponent, int battles);
    // Like Wins, but the player's deck has only copies of `card`, and an equally strong opponent has the starting deck.
    int WinsAlone(const std::string& card, PlayerArguments player, int battles);

private:
    const Arguments _arguments;
    Platform::FrameLoop _frameLoop;
    Platform::Jobs _jobs{1}; // a battle's forecasts are too short to gain from more threads
    Platform::Assets _assets;
    std::shared_ptr<const Platform::AssetFolder> _content;
    std::shared_ptr<const ZUB::OpponentDataDefinition> _opponents;
    ZUB::AssetsDatabase _everything; // keeps all content loaded, so that battles don't read it again
};
