#pragma once

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleDefinition.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/frame/FrameLoop.h"
#include "simulation/GameResult.h"
#include "tools/battle/Arguments.h"

#include <iosfwd>
#include <optional>

namespace Platform
{
class AssetFolder;
}
namespace ZUB
{
struct OpponentDataDefinition;
}

// Plays many battles, each as the battle runner would with the same seed, and counts who wins.
class Balance
{
public:
    struct Battle
    {
        ZUB::BattleDefinition definition;
        ZUB::GameResult result;
        int ticks = 0; // with all bows
    };

    explicit Balance(Arguments arguments);

    const std::vector<std::string>& Cards() const;
    const std::vector<std::string>& MoveSets() const;
    Battle Play(int seed, const std::array<PlayerArguments, 2>& players);
    // How many of so many battles such a player wins, who stands on either side in turns.
    int Wins(const PlayerArguments& player, const PlayerArguments& opponent, int battles);
    // The same for a deck of nothing but this card, against the one that players start with. Both have the same move
    // set, or any if none is named.
    int WinsAlone(const std::string& card, int battles, const std::optional<std::string>& moveSet = {});

private:
    const Arguments _arguments;
    Platform::FrameLoop _frameLoop;
    Platform::Jobs _jobs{1}; // one battle's forecasts are too short to share them out
    Platform::Assets _assets;
    std::shared_ptr<const Platform::AssetFolder> _content;
    std::shared_ptr<const ZUB::OpponentDataDefinition> _opponents;
    ZUB::AssetsDatabase _everything; // so that no battle has to read it again
};

// All series that tell whether the content is fair, as tables.
void TellBalance(const Arguments& arguments, std::ostream& out);
