#include "tools/battle/Players.h"

#include "battle/runtime/CircularPlayerInputs.h"
#include "battle/runtime/RecordedPlayer.h"
#include "battle/runtime/ScoreAIUpdater.h"
#include "platform/base/File.h"
#include "platform/base/Text.h"
#include "platform/commands/Program.h"
#include "tools/battle/Arguments.h"
#include "tools/battle/DullPlayer.h"

#include <filesystem>

using namespace ZUB;

std::unique_ptr<IBattleAIUpdater> MakePlayer(
    CircularBattleInputs& inputs, int index, const std::string& option, const PlayerArguments& arguments,
    Platform::Random& random)
{
    if (arguments.who == "ai")
    {
        const AIStrength strength = AISettings().CreateMaxInputAndTicksPerInputFromTrophies(arguments.trophies);
        return std::make_unique<ScoreAIUpdater>(inputs, index, strength, random);
    }
    if (const auto play = ParseDullPlay(arguments.who))
        return std::make_unique<DullPlayer>(*inputs.GetPlayerInputs(index), *play);
    InputRecording recording;
    if (arguments.who != "idle")
    {
        if (!std::filesystem::exists(arguments.who))
            throw Platform::UsageError(Platform::Format(
                "{0}: expected ai, idle, normal, dash, guard or a file of inputs, not \"{1}\"", option, arguments.who));
        recording = ParseInputRecording(Platform::ReadFile(arguments.who), arguments.who);
    }
    return std::make_unique<RecordedPlayer>(inputs, index, recording);
}
