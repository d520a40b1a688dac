#include "tools/battle/LocalBattle.h"

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleInitialSettings.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "platform/base/Text.h"
#include "simulation/BattleConstants.h"
#include "tools/battle/Arguments.h"
#include "tools/battle/Battlers.h"
#include "tools/battle/Players.h"

#include <limits>

using namespace ZUB;

namespace
{

Platform::Random NextRandom(Platform::Random& random)
{
    return Platform::Random(static_cast<std::uint64_t>(random.Range(0, std::numeric_limits<int>::max())));
}

} // namespace

LocalBattle::LocalBattle(
    const Arguments& arguments, const Platform::AssetFolder& content, AssetsDatabase& database,
    Platform::FrameLoop& frameLoop, Platform::Jobs& jobs)
    : random(static_cast<std::uint64_t>(arguments.seed)), definition(ChooseBattlers(arguments, content, random)),
      choices{NextRandom(random), NextRandom(random)}, battle(jobs, arguments.mispredictedTicks)
{
    PreloadNow(database, definition, frameLoop);
    for (const int player : {0, 1})
        battle.AddPlayer(MakePlayer(
            battle.Inputs(), player, Platform::Format("--player{0}", player), arguments.players[player],
            choices[player]));
    battle.Model().CreateBattleModel(
        definition,
        BattleInitialSettings(
            false, false, arguments.health, BattleConstants::InitialStamina,
            arguments.timeLimit * BattleConstants::TicksPerSecond),
        battle.BattleInputs(), database, BattleSimulationDatabasesCreator());
}
