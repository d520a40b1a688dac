#include "tools/battle/PlayBattle.h"

#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleContent.h"
#include "battle/runtime/HeadlessBattle.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/Text.h"
#include "platform/commands/Program.h"
#include "platform/frame/FrameLoop.h"
#include "platform/frame/FramePace.h"
#include "platform/window/Display.h"
#include "simulation/BattleConstants.h"
#include "tools/battle/Arguments.h"
#include "tools/battle/BattlePicture.h"
#include "tools/battle/BattleStory.h"
#include "tools/battle/LocalBattle.h"
#include "tools/battle/Outcome.h"

#include <filesystem>
#include <fstream>
#include <ostream>

using namespace ZUB;
using Platform::Format;

namespace
{

// Plays at 60 ticks a second, until the battle is over or the window is closed.
void PlayInRealTime(HeadlessBattle& battle, BattlePicture* picture, const Platform::FrameLoop& frameLoop)
{
    Platform::FramePace pace;
    while (!battle.IsOver() && !frameLoop.HasQuit())
    {
        battle.Step();
        if (picture)
            picture->Show(1.0F / BattleConstants::TicksPerSecond);
        pace.Wait(BattleConstants::TicksPerSecond);
    }
}

void TakePictures(HeadlessBattle& battle, BattlePicture& picture, const Arguments& arguments)
{
    std::filesystem::create_directories(arguments.pictureFolder);
    for (int tick = 1; tick <= arguments.lastPicture && !battle.IsOver(); tick++)
    {
        const bool isWanted = tick >= arguments.firstPicture && tick % arguments.pictureInterval == 0 &&
                              (!arguments.isOfSupers || picture.IsClimax());
        battle.Step(!isWanted);
        picture.Show(1.0F / BattleConstants::TicksPerSecond, isWanted);
        if (isWanted)
            picture.Save(Format("{0}/{1}.png", arguments.pictureFolder, std::to_string(100000 + tick).substr(1)));
    }
}

// Throws if the file can't be written. Checked before the battle, because the recording is only saved at its end.
void ExpectWritable(const std::string& option, const std::string& file)
{
    if (!file.empty() && !std::ofstream(file, std::ios::app))
        throw Platform::UsageError(Format("{0}: \"{1}\" can't be written", option, file));
}

void Write(const std::string& file, const InputRecording& recording)
{
    std::ofstream out(file);
    out << ToText(recording);
    if (!out.flush())
        throw std::runtime_error(file + ": can't be written");
}

} // namespace

void PlayBattle(const Arguments& arguments, const std::array<std::string, 2>& names, std::ostream& out)
{
    Platform::FrameLoop frameLoop;
    Platform::Jobs jobs;
    Platform::Assets assets(frameLoop, jobs);
    const auto content = OpenBattleContent();
    RegisterBattleContent(assets, content);

    AssetsDatabase database(assets);
    LocalBattle local(arguments, *content, database, frameLoop, jobs);
    HeadlessBattle& battle = local.battle;

    for (const int player : {0, 1})
        ExpectWritable(Format("--record{0}", player), arguments.players[player].recordFile);

    battle.Model().SetSimulationIdToAssetIdMapper({std::shared_ptr<void>(), &database});

    BattleStory story(database, names, out);
    Platform::DisposableHandle telling;
    if (!arguments.isQuiet)
    {
        out << Format("Battle {0}\n\n", arguments.seed);
        Introduce(local.definition, names, out);
        telling = battle.Model().TickConfirmed().Subscribe([&](const auto& tick) { story.Tell(tick.battleModel); });
    }
    ArenaLook arena = arguments.arena;
    if (!arena.mood)
        arena.mood = MoodOf(local.definition);
    arena.turn = SceneryAngleOf(local.definition);
    std::optional<BattlePicture> picture;
    if (arguments.isShown || !arguments.pictureFolder.empty())
        picture.emplace(
            frameLoop, assets, battle.Model(),
            std::vector<std::string>{arguments.players[0].fighter, arguments.players[1].fighter}, &arena);
    if (arguments.isShown && !Platform::Display::ShownWindow())
        throw Platform::UsageError("There is no display to show this on; --pictures FOLDER takes pictures instead.");
    if (!arguments.pictureFolder.empty())
        TakePictures(battle, *picture, arguments);
    if (arguments.isRealTime)
        PlayInRealTime(battle, picture ? &*picture : nullptr, frameLoop);
    const BattleState& end = battle.Run();

    for (const int player : {0, 1})
        if (const std::string& file = arguments.players[player].recordFile; !file.empty())
            Write(file, battle.Played(player));
    out << Outcome(end) << '\n';
}
