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

// Plays many battles and counts who wins. Each player has a few more or fewer trophies than asked for, as those who
// meet in the game: two masters who think in every tick would play nearly the same battle again and again.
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

    static const std::vector<std::string>& StartingDeck(); // that new players have
    const std::vector<std::string>& Cards() const;
    const std::vector<std::string>& MoveSets() const;
    Battle Play(int seed, const std::array<PlayerArguments, 2>& players);
    // How many of the battles the player wins. The players swap sides after each one.
    int Wins(const PlayerArguments& player, const PlayerArguments& opponent, int battles);
    // The same for a deck of nothing but this card, against an equal player who has the starting deck.
    int WinsAlone(const std::string& card, PlayerArguments player, int battles);

private:
    const Arguments _arguments;
    Platform::FrameLoop _frameLoop;
    Platform::Jobs _jobs{1}; // one battle's forecasts are too short to share them out
    Platform::Assets _assets;
    std::shared_ptr<const Platform::AssetFolder> _content;
    std::shared_ptr<const ZUB::OpponentDataDefinition> _opponents;
    ZUB::AssetsDatabase _everything; // so that no battle has to read it again
};
