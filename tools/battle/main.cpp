// Plays a whole battle without a screen and tells its story: ./run battle [--help]
#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleContent.h"
#include "battle/content/BattleInitialSettings.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/runtime/HeadlessBattle.h"
#include "battle/runtime/RecordedPlayer.h"
#include "battle/runtime/ScoreAIUpdater.h"
#include "platform/assets/Assets.h"
#include "platform/base/File.h"
#include "platform/base/Jobs.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"
#include "platform/frame/FrameLoop.h"
#include "simulation/BattleConstants.h"
#include "simulation/BattleModel.h"
#include "simulation/StateHash.h"
#include "tools/battle/Arguments.h"
#include "tools/battle/Battlers.h"
#include "tools/battle/BattleStory.h"

#include <chrono>
#include <cinttypes>
#include <cstdio>
#include <filesystem>
#include <limits>
#include <thread>
#include <unistd.h>

using namespace ZUB;
using Platform::Format;

namespace
{

// In colours where a person reads.
std::array<std::string, 2> PlayerNames()
{
    if (isatty(STDOUT_FILENO))
        return {"\033[1;31mAda\033[0m", "\033[1;34mBo\033[0m"};
    return {"Ada", "Bo"};
}

void AddPlayer(HeadlessBattle& battle, int index, const PlayerArguments& arguments, Platform::Random& random)
{
    if (arguments.who == "ai")
    {
        const AIStrength strength = AISettings().CreateMaxInputAndTicksPerInputFromTrophies(arguments.trophies);
        battle.AddPlayer(std::make_unique<ScoreAIUpdater>(battle.Inputs(), index, strength, random));
        return;
    }
    InputRecording recording;
    if (arguments.who != "idle")
    {
        if (!std::filesystem::exists(arguments.who))
            throw UsageError(
                Format("--player{0}: expected ai, idle or a file of inputs, not \"{1}\"", index, arguments.who));
        recording = ParseInputRecording(Platform::ReadFile(arguments.who), arguments.who);
    }
    battle.AddPlayer(std::make_unique<RecordedPlayer>(battle.Inputs(), index, recording));
}

Platform::Random NextRandom(Platform::Random& random)
{
    return Platform::Random(static_cast<std::uint64_t>(random.Range(0, std::numeric_limits<int>::max())));
}

void Preload(AssetsDatabase& database, const BattleDefinition& definition, Platform::FrameLoop& frameLoop)
{
    const auto preload = database.PreloadFromBattleDefinition(definition);
    while (!preload.HasEnded())
        frameLoop.Step(1.0 / 60);
    if (preload.IsFailed())
        std::rethrow_exception(preload.Exception());
}

void Introduce(const BattleDefinition& definition, const std::array<std::string, 2>& names, int seed)
{
    std::printf("Battle %d\n\n", seed);
    for (std::size_t i = 0; i < 2; i++)
    {
        const BattlerDefinition& battler = definition.Battlers[i];
        std::string deck;
        for (const BattlerCard& card : battler.Deck)
            deck += (deck.empty() ? "" : ", ") + card.CardId;
        std::printf(
            "%s (player %zu), level %d, fights with the %s and %s.\n", names[i].c_str(), i, battler.Level,
            battler.BasicStateSet.c_str(), deck.c_str());
    }
    std::printf("\n");
}

// One tick after the other, each in its time.
void PlayInRealTime(HeadlessBattle& battle)
{
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, BattleConstants::TicksPerSecond>>;
    const auto start = std::chrono::steady_clock::now();
    for (Ticks ticks(1); !battle.IsOver(); ticks++)
    {
        battle.Step();
        std::this_thread::sleep_until(start + ticks);
    }
}

void PrintOutcome(const BattleState& state)
{
    const GameResult& result = state.CoreState.GameResult;
    const auto& [battler0, battler1] = state.CoreState.Battlers;
    const auto health = [](const auto& battler) { return std::max(battler.Health.Value, 0); };
    const auto lost = [](const auto& battler) { return battler.Health.MaxValue - battler.Health.Value; };
    std::printf(
        "{\"ticks\": %d, \"endReason\": \"%s\", \"winner\": %d, \"health\": [%d, %d], \"damage\": [%d, %d], "
        "\"overkill\": [%d, %d], \"hash\": \"%016" PRIx64 "\"}\n",
        state.CoreState.GlobalBattleState.GlobalTick, result.GameEndReason == GameEndReason::KO ? "KO" : "TimeOut",
        result.WinnerId, health(battler0), health(battler1), lost(battler1), lost(battler0), result.ScoreData0.Overkill,
        result.ScoreData1.Overkill, StateHash(state));
}

void Run(const Arguments& arguments)
{
    Platform::FrameLoop frameLoop;
    Platform::Jobs jobs;
    Platform::Assets assets(frameLoop, jobs);
    const auto content = OpenBattleContent();
    RegisterBattleContent(assets, content);

    Platform::Random random(static_cast<std::uint64_t>(arguments.seed));
    const BattleDefinition definition = ChooseBattlers(arguments, *content, random);
    AssetsDatabase database(assets);
    Preload(database, definition, frameLoop);

    // A generator each, so that an ai does the same whoever is against it.
    std::array<Platform::Random, 2> choices{NextRandom(random), NextRandom(random)};
    HeadlessBattle battle(jobs, arguments.mispredictedTicks);
    for (const int player : {0, 1})
        AddPlayer(battle, player, arguments.players[player], choices[player]);
    battle.Model().CreateBattleModel(
        definition,
        BattleInitialSettings(
            false, false, arguments.health, BattleConstants::InitialStamina,
            arguments.timeLimit * BattleConstants::TicksPerSecond),
        battle.BattleInputs(), database, BattleSimulationDatabasesCreator());

    const std::array<std::string, 2> names = PlayerNames();
    BattleStory story(database, names);
    Platform::DisposableHandle telling;
    if (!arguments.isQuiet)
    {
        Introduce(definition, names, arguments.seed);
        telling = battle.Model().TickConfirmed().Subscribe([&](const auto& tick) { story.Tell(tick.BattleModel); });
    }
    if (arguments.isRealTime)
        PlayInRealTime(battle);
    const BattleState& end = battle.Run();

    for (const int player : {0, 1})
        if (const std::string& file = arguments.players[player].recordFile; !file.empty())
            Platform::WriteFile(file, ToText(battle.Played(player)));
    PrintOutcome(end);
}

} // namespace

int main(int argc, char** argv)
{
    try
    {
        const Arguments arguments = ParseArguments({argv + 1, argv + argc});
        if (arguments.wantsHelp)
            std::printf("%s", k_help);
        else
            Run(arguments);
        return 0;
    }
    catch (const std::exception& error)
    {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    }
}
