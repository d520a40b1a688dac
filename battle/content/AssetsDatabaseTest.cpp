#include "battle/content/AssetsDatabase.h"

#include "battle/content/BasicStateSetSimulationData.h"
#include "battle/content/BattleContent.h"
#include "battle/content/BattleDefinition.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/content/CardSimulationData.h"
#include "platform/assets/Assets.h"
#include "platform/base/File.h"
#include "platform/base/Jobs.h"
#include "platform/base/LogCapture.h"
#include "platform/base/Text.h"
#include "platform/frame/FrameLoop.h"

#include <gmock/gmock.h>

#include <cfenv>
#include <filesystem>

namespace ZUB
{
namespace
{

using testing::ElementsAre;
using testing::HasSubstr;

// Works on a copy of the game's content, so that tests can corrupt it.
class AssetsDatabaseTest : public testing::Test
{
protected:
    AssetsDatabaseTest()
    {
        std::filesystem::copy("content/battle", _root, std::filesystem::copy_options::recursive);
        RegisterBattleContent(_assets, OpenBattleContent(_root));
    }
    ~AssetsDatabaseTest() override { std::filesystem::remove_all(_root); }

    void Write(const std::string& file, const std::string& text) { Platform::WriteFile(_root + "/" + file, text); }

    Platform::Task<> Preload(const BattleDefinition& definition)
    {
        auto preload = _database.PreloadFromBattleDefinition(definition);
        while (!preload.HasEnded())
            _frameLoop.Step(1.0 / 60);
        return preload;
    }

    std::string Failure(const BattleDefinition& definition)
    {
        const auto preload = Preload(definition);
        try
        {
            if (preload.IsFailed())
                std::rethrow_exception(preload.Exception());
        }
        catch (const std::exception& exception)
        {
            return exception.what();
        }
        return "";
    }

    static BattlerDefinition Battler(std::vector<BattlerCard> deck, std::string moveSet = "DefaultSet")
    {
        return {.basicStateSet = std::move(moveSet), .deck = std::move(deck)};
    }

    std::string _root = std::filesystem::temp_directory_path() / ("battle." + std::to_string(::getpid()));
    Platform::FrameLoop _frameLoop;
    Platform::Jobs _jobs;
    Platform::Assets _assets{_frameLoop, _jobs};
    AssetsDatabase _database{_assets};
};

TEST_F(AssetsDatabaseTest, NumbersContentInTheOrderInWhichItIsAskedFor)
{
    const BattleDefinition definition{{Battler({{"Thrust"}, {"AxeKick"}}), Battler({{"AxeKick"}, {"Flurry"}})}};
    ASSERT_TRUE(Preload(definition).IsCompleted());

    EXPECT_THAT(_database.GetCardIds(), ElementsAre("Thrust", "AxeKick", "Flurry"));
    EXPECT_EQ(_database.GetStateIds().front(), "Stand") << "the first battler's move set comes first";
    EXPECT_EQ(_database.GetIndex<CardSimulationData>("AxeKick"), 1);
    EXPECT_EQ(_database.Get<CardSimulationData>("AxeKick")->Id(), "AxeKick");

    EXPECT_EQ(_database.GetIndex<CardSimulationData>(""), -1);
    EXPECT_EQ(_database.GetIndex<CardSimulationData>("EnergyBall"), -1);
    EXPECT_EQ(_database.GetCardId(-1), nullptr);
    EXPECT_EQ(_database.GetCardId(3), nullptr);

    _database.UnloadAllPreloadedAssets();
    EXPECT_EQ(_database.GetIndex<CardSimulationData>("AxeKick"), -1);
    ASSERT_TRUE(Preload(definition).IsCompleted());
    EXPECT_EQ(_database.GetIndex<CardSimulationData>("AxeKick"), 1);
}

TEST_F(AssetsDatabaseTest, DeckStandsThreeTimesInItsOrder)
{
    const Platform::Log::Capture log;
    const BattleDefinition definition{{
        Battler(
            {{"Thrust", 1},
             {"AxeKick", 2},
             {"NobodyKnowsMe", 3},
             {"", 4},
             {"Flurry", 5},
             {"EnergyBall", 6},
             {"SpinKick", 7},
             {"JumpSlash", 8}}),
        Battler({}),
    }};
    ASSERT_TRUE(Preload(definition).IsCompleted());
    EXPECT_EQ(log.Texts(Platform::Log::Level::Warning).size(), 1U);

    const auto databases = BattleSimulationDatabasesCreator().Create(definition, _database);
    ASSERT_EQ(databases.battlerDatabase->entries.size(), 2U);
    const auto& deck = databases.battlerDatabase->entries[0].deck;
    ASSERT_EQ(deck.size(), 24U);
    for (int i = 0; i < 24; i++)
    {
        constexpr int k_cards[] = {0, 1, -1, -1, 2, 3, 4, 5};
        EXPECT_EQ(deck[i].cardId, k_cards[i % 8]) << i;
        EXPECT_EQ(deck[i].level, i % 8 + 1) << i;
    }
    EXPECT_TRUE(databases.battlerDatabase->entries[1].deck.empty());
}

TEST_F(AssetsDatabaseTest, NoBattleStartsOnBrokenContent)
{
    const struct
    {
        const char* file;
        std::string text;
        const char* error;
    } k_cases[] = {
        {"movesets/shared/Guard.json", "", "Guard.json: "},
        {"movesets/shared/Guard.json", R"({"class": "Gaurd"})", "Guard.json: class: there is no class \"Gaurd\""},
        {"movesets/shared/Guard.json", R"({"class": "IdleState"})",
         "DefaultSet.json: guardState: Guard is of class IdleState, not GuardState"},
        {"movesets/shared/Guard.json", R"({"class": "GuardState", "stamina": 3})",
         "Guard.json: unknown field \"stamina\""},
        {"movesets/shared/Enter.json", R"({"class": "IntroState", "duration": -5, "idleState": "Stand"})",
         "Enter.json: duration: expected a whole number from 1 to 3600"},
        {"movesets/shared/Enter.json", R"({"class": "IntroState", "idleState": "Stan"})",
         "Enter.json: idleState: nothing is called \"Stan\""},
        {"movesets/shared/Enter.json", R"({"class": "IntroState"})", "Enter.json: \"idleState\" is missing"},
        {"reactions/Stagger.json", R"({"class": "NormalHitReactionSet", "states": []})",
         "Stagger.json: expected at least one state"},
    };
    for (const auto& each : k_cases)
    {
        const auto path = _root + "/" + each.file;
        const auto sound = Platform::ReadFile(path);
        Write(each.file, each.text);
        const auto failure = Failure({{Battler({})}});
        EXPECT_THAT(failure, HasSubstr(each.error));
        EXPECT_EQ(failure.find('\n'), std::string::npos) << failure;
        Write(each.file, sound);
        _database.UnloadAllPreloadedAssets();
    }

    EXPECT_THAT(Failure({{Battler({}, "NoSuchSet")}}), HasSubstr("is called 'NoSuchSet'"));
    EXPECT_THAT(
        Failure({{Battler({}, "AxeKick")}}),
        HasSubstr("Type mismatch. Asset with GUID AxeKick is not of type BasicStateSetSimulationData"));
}

TEST_F(AssetsDatabaseTest, SaysWhichFieldsContradictEachOther)
{
    const std::string hit = R"({"hitEffectType": "Blow", "hitEffectLevel": "Tap", "hitEffectImpact": "Fist"})";
    const std::string strike = R"({"class": "SpecialStrikeState", "mainHitBox": {}, "mainHitDef": )" + hit;
    const auto secondary = [&](int tick) {
        return Platform::Format(R"({"hitTick": {0}, "hitBox": {}, "hitDef": {1}})", tick, hit);
    };
    const struct
    {
        std::string text;
        const char* error;
    } k_cases[] = {
        {strike + R"(, "duration": 30})", "cancellableFromTick (40) is later than duration (30)"},
        {strike + R"(, "secondaryHits": [)" + secondary(9) + ", " + secondary(9) + "]}",
         "expected secondaryHits in order, before mainHitTick (20)"},
        {strike + R"(, "secondaryHits": [)" + secondary(20) + "]}",
         "expected secondaryHits in order, before mainHitTick (20)"},
        {R"({"class": "SpotDodgeState", "dodgeStart": 11})", "dodgeStart (11) is later than dodgeEnd (10)"},
        {R"({"class": "GetUpState", "duration": 20})", "immunityDuration (30) is later than duration (20)"},
        {R"({"class": "OpponentDataDefinition", "basicStateSets": ["DefaultSet"], "cards": ["Thrust", "Thrist"]})",
         "cards[1]: nothing is called \"Thrist\""},
        {R"({"class": "ScriptedBattleData", "battlers": [{"deck": [{}, {"cardId": "Thrist"}]}]})",
         "battlers[0].deck[1].cardId: nothing is called \"Thrist\""},
    };
    for (const auto& each : k_cases)
    {
        Write("Wrong.json", each.text);
        const auto load = [this] { LoadBattleContent<ContentData>(*OpenBattleContent(_root), "Wrong"); };
        EXPECT_THAT(load, testing::ThrowsMessage<std::runtime_error>(_root + "/Wrong.json: " + each.error));
    }
}

// Some libraries change a thread's floating-point rounding mode as soon as they are loaded.
TEST_F(AssetsDatabaseTest, ComesOutTheSameHoweverTheThreadRounds)
{
    Write("Hunter.json", R"({"class": "NormalChaseState", "movementPerTick": 0.7, "nextState": "Stand"})");
    const BattleDefinition definition{{Battler({{"Thrust"}, {"SpreadShot"}})}};
    ASSERT_TRUE(Preload(definition).IsCompleted());
    const auto movements = [&] {
        std::vector<Float2> all;
        for (const auto& state : BattleSimulationDatabasesCreator().Create(definition, _database).stateDatabase.entries)
            for (const auto& keyframe : state.keyframes)
                all.push_back(keyframe.position);
        return all;
    };
    const auto expected = movements();

    std::fesetround(FE_UPWARD);
    const auto actual = movements();
    const auto hunter = LoadBattleContent<NormalChaseState>(*OpenBattleContent(_root), "Hunter");
    std::fesetround(FE_TONEAREST);
    EXPECT_EQ(actual, expected);
    EXPECT_EQ(hunter->movementPerTick, 0.7F);
}

TEST_F(AssetsDatabaseTest, CanBeLeftWhileItLoads)
{
    const auto preload = _database.PreloadFromBattleDefinition({{Battler({{"Thrust"}})}});
    _database.UnloadAllPreloadedAssets();
    for (int i = 0; i < 3; i++)
        _frameLoop.Step(1.0 / 60);
    EXPECT_TRUE(_database.GetCardIds().empty());
}

TEST_F(AssetsDatabaseTest, ContentMayNameWhatNamesIt)
{
    Write("Hunter.json", R"({"class": "NormalChaseState", "nextState": "Hunted"})");
    Write("Hunted.json", R"({"class": "NormalChaseState", "nextState": "Hunter"})");
    const auto hunter = LoadBattleContent<NormalChaseState>(*OpenBattleContent(_root), "Hunter");
    const auto* hunted = dynamic_cast<const NormalChaseState*>(hunter->nextState);
    ASSERT_NE(hunted, nullptr);
    EXPECT_EQ(hunted->nextState, hunter.get());
}

} // namespace
} // namespace ZUB
