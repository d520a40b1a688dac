#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleContent.h"
#include "battle/content/BattleDefinition.h"
#include "battle/content/BattleInitialSettings.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/content/BattleTutorialData.h"
#include "battle/content/CardSimulationData.h"
#include "battle/content/MoveDamage.h"
#include "battle/content/OpponentDataDefinition.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/JsonReader.h"
#include "platform/frame/FrameLoop.h"
#include "simulation/BattleModel.h"
#include "simulation/BattleSnapshot.h"
#include "simulation/GameInputActions.h"
#include "simulation/IBattleInputs.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <set>

namespace ZUB
{
namespace
{

const std::shared_ptr<const Platform::AssetFolder>& Folder()
{
    static const auto k_folder = OpenBattleContent();
    return k_folder;
}

// All battle content in one set of databases: it has a battler for each move set, and each battler has all cards.
class ContentTest : public testing::Test
{
protected:
    struct Everything
    {
        Everything()
        {
            RegisterBattleContent(assets, Folder());
            for (const auto& moveSet : opponents->basicStateSets)
            {
                definition.battlers.push_back({.basicStateSet = moveSet});
                for (const auto& card : opponents->cards)
                    definition.battlers.back().deck.push_back({card});
            }
            const auto preload = database.PreloadFromBattleDefinition(definition);
            while (!preload.HasEnded())
                frameLoop.Step(1.0 / 60);
            if (preload.IsFailed())
                std::rethrow_exception(preload.Exception());
            databases = BattleSimulationDatabasesCreator().Create(definition, database);
        }

        Platform::FrameLoop frameLoop;
        Platform::Jobs jobs;
        Platform::Assets assets{frameLoop, jobs};
        AssetsDatabase database{assets};
        std::shared_ptr<const OpponentDataDefinition> opponents =
            LoadBattleContent<OpponentDataDefinition>(*Folder(), "OpponentData");
        BattleDefinition definition;
        BattleSimulationDatabases databases;
    };
    static const Everything& All()
    {
        static const Everything k_everything;
        return k_everything;
    }

    // One line for each mistake. A broken record that several others reference is reported only once.
    static const std::set<std::string>& Mistakes()
    {
        static const auto k_mistakes = [] {
            std::set<std::string> mistakes;
            const auto attempt = [&](auto step) {
                try
                {
                    step();
                }
                catch (const std::exception& mistake)
                {
                    mistakes.insert(mistake.what());
                }
            };
            attempt([&] {
                for (const auto& [id, path] : Folder()->Files())
                    attempt([&] { LoadBattleContent<ContentData>(*Folder(), id); });
            });
            if (mistakes.empty())
                attempt(All);
            return mistakes;
        }();
        return k_mistakes;
    }

    void SetUp() override
    {
        if (!Mistakes().empty())
            GTEST_SKIP() << "The content has mistakes that EveryFileIsSound lists";
    }

    static const StateData& StateOf(int id) { return All().databases.stateDatabase.Item(id); }
    static const std::string& NameOf(int id) { return *All().database.GetStateId(id); }
    static const CardSimulationData& Card(int id)
    {
        static std::map<int, std::shared_ptr<const CardSimulationData>> s_cards;
        auto& card = s_cards[id];
        if (!card)
            card = LoadBattleContent<CardSimulationData>(*Folder(), *All().database.GetCardId(id));
        return *card;
    }
    static const std::vector<CardData>& Cards() { return All().databases.cardDatabase.entries; }
};

struct ContentFilesTest : ContentTest
{
    void SetUp() override {}
};

TEST_F(ContentFilesTest, EveryFileIsSound)
{
    for (const auto& mistake : Mistakes())
        ADD_FAILURE() << mistake;
}

TEST_F(ContentTest, EveryFileIsUsed)
{
    const auto& database = All().database;
    for (const auto& [id, path] : Folder()->Files())
    {
        EXPECT_LE(id.size(), 29U) << path << ": the game server's messages hold no longer ids";
        const auto record = LoadBattleContent<ContentData>(*Folder(), id);
        if (dynamic_cast<const CardSimulationData*>(record.get()))
            EXPECT_GE(database.GetIndex<CardSimulationData>(id), 0) << path << ": OpponentData.json doesn't list it";
        if (dynamic_cast<const State*>(record.get()))
            EXPECT_GE(database.GetIndex<State>(id), 0) << path << ": no card, move set or reaction leads to it";
    }
}

TEST_F(ContentTest, TutorialHasItsTexts)
{
    using Texts = std::map<std::string, std::string>;
    const auto texts = Platform::ReadJsonFile<std::map<std::string, Texts>>("content/strings/en.json").at("Core");
    const auto tutorial = LoadBattleContent<BattleTutorialData>(*Folder(), "BasicBattleTutorial");
    EXPECT_THAT(texts, testing::Contains(testing::Key(tutorial->title)));
    for (const auto& step : tutorial->steps)
    {
        EXPECT_THAT(texts, testing::Contains(testing::Key(step.title)));
        for (const auto& task : step.tasks)
            for (const auto& key : {task.text, task.action})
                EXPECT_THAT(texts, testing::Contains(testing::Key(key)));
    }
}

TEST_F(ContentTest, HasTheCardsAndMoveSetsThatTheGameNames)
{
    const std::vector<std::string> cards{"AxeKick",      "EnergyBall", "SpinKick",      "DynamicEntry",
                                         "Flurry",       "LungePunch", "GroundPound",   "PowerSmash",
                                         "BackstepShot", "SpreadShot", "VolleyShot",    "ChargeShot",
                                         "Thrust",       "JumpSlash",  "UppercutSlash", "ShieldBash"};
    EXPECT_THAT(All().database.GetCardIds(), testing::IsSupersetOf(cards));
    const std::vector<std::string> moveSets{
        "DefaultSet", "KickAndArrowSet", "MixedStarterSet", "MixedSwordSet", "SwordAndPunchSet"};
    EXPECT_THAT(All().opponents->basicStateSets, testing::IsSupersetOf(moveSets));
}

// Whether the predicate holds for a keyframe that comes before the state's super phase ends.
bool HasWithinSuper(const StateData& state, auto predicate)
{
    return std::ranges::any_of(state.keyframes, [&](const StateKeyframe& keyframe) {
        return predicate(keyframe) && keyframe.tick <= state.superDuration;
    });
}

TEST_F(ContentTest, SupersCanGoOnAndEnd)
{
    const auto goesOn = [](const StateKeyframe& keyframe) {
        return HasAny(keyframe.cancellableInto.actionType, ActionType::Cinematic);
    };
    const auto strikes = [](const StateKeyframe& keyframe) {
        return keyframe.hitDef && !keyframe.hitDef->isSecondaryHit;
    };
    for (const auto& card : Cards())
    {
        for (const auto& action :
             {card.cinematicStarterAction, card.cinematicPreLinkerAction, card.cinematicLinkerAction,
              card.cinematicPreFinisherAction})
            if (action.stateId >= 0)
                EXPECT_TRUE(HasWithinSuper(StateOf(action.stateId), goesOn))
                    << NameOf(action.stateId) << ": the super ends here, before its next card";
        for (const auto& action : {card.cinematicLinkerAction, card.cinematicFinisherAction})
            EXPECT_TRUE(HasWithinSuper(StateOf(action.stateId), strikes))
                << NameOf(action.stateId) << ": its main hit comes after the super's time";

        const auto& activation = StateOf(card.activationAction.stateId);
        for (const auto& keyframe : activation.keyframes)
            if (keyframe.hitDef || !keyframe.projectiles.empty())
                EXPECT_GE(keyframe.tick, activation.superDuration + 2)
                    << NameOf(card.activationAction.stateId) << ": it would be lost while the opponent is frozen";
    }
}

TEST_F(ContentTest, DodgingALotTires)
{
    for (const auto& battler : All().databases.battlerDatabase->entries)
        for (const auto& action : {battler.dodgeActions[0].dodgeLeftAction, battler.dodgeActions[0].dodgeRightAction})
            EXPECT_LT(StateOf(action.stateId).keyframes.back().tick, 60) << NameOf(action.stateId);
}

// Battler 0 plays cards, while battler 1 stands within reach and does nothing.
class PlayedContentTest : public ContentTest
{
protected:
    struct Story
    {
        std::vector<int> states; // all states of battler 0, in order
        int damage = 0;
        TickType phase = TickType::Normal;
    };

    // `cards` is the player's hand, in this order. `inputs` are by tick, counted from k_start.
    static Story Play(std::vector<int> cards, std::map<int, GameInputActions> inputs)
    {
        auto databases = std::make_shared<BattleSimulationDatabases>(All().databases);
        auto& battlers = databases->battlerDatabase->entries;
        battlers.resize(2);
        battlers[0].deck.assign(12, {cards.front()});
        for (std::size_t i = 0; i < cards.size(); i++)
            battlers[0].deck[i].cardId = cards[i];
        battlers[1] = battlers[0];

        class Inputs : public IBattleInputs
        {
        public:
            std::map<int, GameInputActions> inputs;
            int GetInput(int frame, int player) const override
            {
                const auto input = inputs.find(frame);
                return player == 0 && input != inputs.end() ? static_cast<int>(input->second) : 0;
            }
            int GetFirstUnconfirmedIndex() const override { return 0; }
        };
        const auto script = std::make_shared<Inputs>();
        for (const auto& [tick, input] : inputs)
            script->inputs[k_start + tick] = input;

        BattleModel model(databases, BattleInitialSettings(false, true, 3000, 20, -1), script);
        while (model.BattleState().coreState.globalBattleState.globalTick < k_start)
            model.Tick(false);
        auto state = model.BattleState();
        state.coreState.battlers[0].position.value = {0, 0};
        state.coreState.battlers[1].position.value = {1.4F, 0};
        BattleSnapshot together;
        together.CreateSnapshot(state);
        model.RollbackToSnapshot(together);

        Story story;
        const auto& battler = model.BattleState().coreState.battlers;
        for (int tick = 0; tick < 700; tick++)
        {
            model.Tick(false);
            if (story.states.empty() || story.states.back() != battler[0].state.stateId)
                story.states.push_back(battler[0].state.stateId);
        }
        story.damage = battler[1].health.maxValue - battler[1].health.value;
        story.phase = model.BattleState().coreState.globalBattleState.tickType;
        return story;
    }

    static bool Follows(int card, int former) { return Cards()[card].initialStanceId == Cards()[former].finalStanceId; }
    static void ExpectShown(const Story& story, CardActionData action, const std::string& super)
    {
        std::string states;
        for (const int state : story.states)
            states += (states.empty() ? "" : ", ") + NameOf(state);
        EXPECT_THAT(story.states, testing::Contains(action.stateId))
            << super << " never comes to " << NameOf(action.stateId) << ". It goes " << states;
    }

    static constexpr int k_start = 190; // ticks; by then the intro is over, and both battlers are idle
};

TEST_F(PlayedContentTest, EveryCardHurtsWhoStandsClose)
{
    for (int card = 0; card < std::ssize(Cards()); card++)
    {
        const auto& name = *All().database.GetCardId(card);
        const auto story = Play({card}, {{0, GameInputActions::Card0}});
        const auto told = MoveDamage::Of(*Card(card).singleCardState);
        EXPECT_EQ(story.damage, told.damage) << name << ", played alone";
        EXPECT_EQ(NameOf(story.states.back()), "Stand") << name << " doesn't end";
    }
}

TEST_F(PlayedContentTest, EverySuperPlaysToItsEnd)
{
    const int count = static_cast<int>(Cards().size());
    const auto expectWhole = [](const Story& story, const std::string& name) {
        EXPECT_EQ(story.phase, TickType::Normal) << name << " doesn't end";
        EXPECT_EQ(NameOf(story.states.back()), "Stand") << name << " doesn't end";
    };
    for (int first = 0; first < count; first++)
        for (int second = 0; second < count; second++)
        {
            if (!Follows(second, first))
                continue;
            const auto name = *All().database.GetCardId(first) + " + " + *All().database.GetCardId(second);
            const auto pair = Play({first, second}, {{0, GameInputActions::Super01}});
            ExpectShown(pair, Cards()[first].cinematicStarterAction, name);
            ExpectShown(pair, Cards()[second].cinematicFinisherAction, name);
            expectWhole(pair, name);
            EXPECT_EQ(
                pair.damage, MoveDamage::Of(*Card(first).cinematicStarterState).damage +
                                 MoveDamage::Of(*Card(second).cinematicFinisherState).damage)
                << name;

            for (int third = 0; third < count && !HasFailure(); third++)
            {
                if (!Follows(third, second))
                    continue;
                const auto longer = name + " + " + *All().database.GetCardId(third);
                const auto three =
                    Play({first, second, third}, {{0, GameInputActions::Super01}, {10, GameInputActions::Card2}});
                ExpectShown(three, Cards()[second].cinematicLinkerAction, longer);
                ExpectShown(three, Cards()[third].cinematicFinisherAction, longer);
                expectWhole(three, longer);
                EXPECT_GT(three.damage, 200) << longer << " hardly hurts";
            }
            if (HasFailure())
                return; // stops at the first failure, because one broken card breaks hundreds of supers
        }
}

} // namespace
} // namespace ZUB
