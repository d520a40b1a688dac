#include "battle/runtime/RecordedPlayer.h"
#include "battle/runtime/RulesVersion.h"
#include "battle/runtime/ScoreAIUpdater.h"
#include "battle/runtime/TestFrozenContent.h"
#include "platform/base/Random.h"
#include "platform/base/Text.h"
#include "simulation/StateHash.h"

#include <gmock/gmock.h>

#include <cstdlib>

namespace ZUB
{
namespace
{

constexpr int k_battles[] = {1, 2, 3, 54}; // in battle 54, a super's trigger beats a hit of the same tick

std::string FileOf(int battle, const std::string& part)
{
    return Platform::Format("battle/runtime/fixtures/Battle{0}.{1}.txt", battle, part);
}

// Records a battle between a strong and a weak AI.
void Record(TestFrozenContent& content, int number)
{
    Platform::Random random(static_cast<std::uint64_t>(number));
    HeadlessBattle battle(content.jobs, 0);
    for (const int player : {0, 1})
        battle.AddPlayer(std::make_unique<ScoreAIUpdater>(
            battle.Inputs(), player, AISettings().CreateMaxInputAndTicksPerInputFromTrophies(5000 - 4000 * player),
            random));
    const std::uint64_t hash = StateHash(content.Play(battle));
    for (const int player : {0, 1})
        Platform::WriteFile(FileOf(number, Platform::Format("player{0}", player)), ToText(battle.Played(player)));
    Platform::WriteFile(FileOf(number, "hash"), std::to_string(hash) + "\n");
}

// The same inputs have to lead to the same battle on every machine, whatever was mispredicted. After a deliberate
// change of the rules, record new battles with RECORD_BATTLES=1.
TEST(RecordedBattleTest, EndsAsItAlwaysHas)
{
    TestFrozenContent content;
    std::uint64_t all = 0;
    for (const int number : k_battles)
    {
        if (std::getenv("RECORD_BATTLES"))
            Record(content, number);
        const std::uint64_t hash = std::stoull(Platform::ReadFile(FileOf(number, "hash")));
        all ^= hash;
        for (const int mispredicted : {0, 1, 8, 30})
        {
            HeadlessBattle battle(content.jobs, mispredicted);
            for (const int player : {0, 1})
            {
                const std::string file = FileOf(number, Platform::Format("player{0}", player));
                battle.AddPlayer(std::make_unique<RecordedPlayer>(
                    battle.Inputs(), player, ParseInputRecording(Platform::ReadFile(file), file)));
            }
            EXPECT_EQ(StateHash(content.Play(battle)), hash)
                << "battle " << number << " with " << mispredicted << " mispredicted ticks";
        }
    }
    EXPECT_EQ(k_rulesVersion, all) << "or games with other rules meet online, and each sees another fight";
}

TEST(InputRecordingTest, IsATextThatPeopleCanWrite)
{
    const InputRecording recording = ParseInputRecording("# my combo\n\n12 Normal\n 30 Super32 # !\n31 1\n", "moves");
    EXPECT_EQ(recording, (InputRecording{{12, 6}, {30, 22}, {31, 1}}));
    EXPECT_EQ(ToText(recording), "12 Normal\n30 Super32\n31 Guard\n");

    for (const auto& [text, fault] :
         {std::pair{"12", "moves:1: expected a tick and an input, as in \"412 HomingDash\""},
          {"12 Normal 3", "moves:1: expected a tick and an input, as in \"412 HomingDash\""},
          {"1 Idle\n-2 Idle", "moves:2: \"-2\" is not a tick"},
          {"1 23", "moves:1: \"23\" is not an input: expected 0 to 22, or a name like HomingDash"},
          {"1 dash", "moves:1: \"dash\" is not an input: expected 0 to 22, or a name like HomingDash"},
          {"1 0\n1 1", "moves:2: tick 1 is there twice"}})
        EXPECT_THAT([&] { ParseInputRecording(text, "moves"); }, testing::ThrowsMessage<std::runtime_error>(fault));
}

} // namespace
} // namespace ZUB
