#include "battle/content/AssetsDatabase.h"
#include "battle/content/BattleContent.h"
#include "battle/content/BattleDefinition.h"
#include "battle/content/BattleInitialSettings.h"
#include "battle/content/BattleSimulationDatabasesCreator.h"
#include "battle/content/BattleTutorialData.h"
#include "battle/content/CardSimulationData.h"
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

// Everything that the game's battles are made of, in one set of databases: a battler for each move set, who all hold
// all cards.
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
                definition.Battlers.push_back({.BasicStateSet = moveSet});
                for (const auto& card : opponents->cards)
                    definition.Battlers.back().Deck.push_back({card});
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

    // One line for each mistake. A record that several others name is a mistake of its own only.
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

    static const StateData& StateOf(int id) { return All().databases.StateDatabase.Item(id); }
    static const std::string& NameOf(int id) { return *All().database.GetStateId(id); }
    static const std::vector<CardData>& Cards() { return All().databases.CardDatabase.Entries; }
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
    EXPECT_THAT(texts, testing::Contains(testing::Key(tutorial->Title)));
    for (const auto& step : tutorial->Steps)
    {
        EXPECT_THAT(texts, testing::Contains(testing::Key(step.Title)));
        for (const auto& task : step.Tasks)
            for (const auto& key : {task.Text, task.Action})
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

// Whether a keyframe for which the predicate holds comes in time for the state's super phase.
bool HasWithinSuper(const StateData& state, auto predicate)
{
    return std::ranges::any_of(state.Keyframes, [&](const StateKeyframe& keyframe) {
        return predicate(keyframe) && keyframe.Tick <= state.SuperDuration;
    });
}

TEST_F(ContentTest, SupersCanGoOnAndEnd)
{
    const auto goesOn = [](const StateKeyframe& keyframe) {
        return HasAny(keyframe.CancellableInto.actionType, ActionType::Cinematic);
    };
    const auto strikes = [](const StateKeyframe& keyframe) {
        return keyframe.HitDef && !keyframe.HitDef->IsSecondaryHit;
    };
    for (const auto& card : Cards())
    {
        for (const auto& action :
             {card.CinematicStarterAction, card.CinematicPreLinkerAction, card.CinematicLinkerAction,
              card.CinematicPreFinisherAction})
            if (action.StateId >= 0)
                EXPECT_TRUE(HasWithinSuper(StateOf(action.StateId), goesOn))
                    << NameOf(action.StateId) << ": the super ends here, before its next card";
        for (const auto& action : {card.CinematicLinkerAction, card.CinematicFinisherAction})
            EXPECT_TRUE(HasWithinSuper(StateOf(action.StateId), strikes))
                << NameOf(action.StateId) << ": its main hit comes after the super's time";

        const auto& activation = StateOf(card.ActivationAction.StateId);
        for (const auto& keyframe : activation.Keyframes)
            if (keyframe.HitDef || !keyframe.Projectiles.empty())
                EXPECT_GE(keyframe.Tick, activation.SuperDuration + 2)
                    << NameOf(card.ActivationAction.StateId) << ": it would be lost while the opponent is frozen";
    }
}

TEST_F(ContentTest, DodgingALotTires)
{
    for (const auto& battler : All().databases.BattlerDatabase->Entries)
        for (const auto& action : {battler.DodgeActions[0].DodgeLeftAction, battler.DodgeActions[0].DodgeRightAction})
            EXPECT_LT(StateOf(action.StateId).Keyframes.back().Tick, 60) << NameOf(action.StateId);
}

// Battler 0 plays, battler 1 stands there.
class PlayedContentTest : public ContentTest
{
protected:
    struct Story
    {
        std::vector<int> states; // that battler 0 went through
        int damage = 0;
        TickType phase = TickType::Normal;
    };

    // The cards lie in the hand in this order.
    static Story Play(std::vector<int> cards, std::map<int, GameInputActions> inputs)
    {
        auto databases = std::make_shared<BattleSimulationDatabases>(All().databases);
        auto& battlers = databases->BattlerDatabase->Entries;
        battlers.resize(2);
        battlers[0].Deck.assign(12, {cards.front()});
        for (std::size_t i = 0; i < cards.size(); i++)
            battlers[0].Deck[i].CardId = cards[i];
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
        while (model.BattleState().CoreState.GlobalBattleState.GlobalTick < k_start)
            model.Tick(false);
        auto state = model.BattleState();
        state.CoreState.Battlers[0].Position.Value = {0, 0};
        state.CoreState.Battlers[1].Position.Value = {1.4F, 0};
        BattleSnapshot together;
        together.CreateSnapshot(state);
        model.RollbackToSnapshot(together);

        Story story;
        const auto& battler = model.BattleState().CoreState.Battlers;
        for (int tick = 0; tick < 700; tick++)
        {
            model.Tick(false);
            if (story.states.empty() || story.states.back() != battler[0].State.StateId)
                story.states.push_back(battler[0].State.StateId);
        }
        story.damage = battler[1].Health.MaxValue - battler[1].Health.Value;
        story.phase = model.BattleState().CoreState.GlobalBattleState.TickType;
        return story;
    }

    static bool Follows(int card, int former) { return Cards()[card].InitialStanceId == Cards()[former].FinalStanceId; }
    static void ExpectShown(const Story& story, CardActionData action, const std::string& super)
    {
        std::string states;
        for (const int state : story.states)
            states += (states.empty() ? "" : ", ") + NameOf(state);
        EXPECT_THAT(story.states, testing::Contains(action.StateId))
            << super << " never comes to " << NameOf(action.StateId) << ". It goes " << states;
    }

    static constexpr int k_start = 190; // both stand after the intro
};

TEST_F(PlayedContentTest, EveryCardHurtsWhoStandsClose)
{
    for (int card = 0; card < std::ssize(Cards()); card++)
    {
        const auto& name = *All().database.GetCardId(card);
        const auto story = Play({card}, {{0, GameInputActions::Card0}});
        EXPECT_GT(story.damage, 0) << name << ", played alone, hits nobody";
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
            ExpectShown(pair, Cards()[first].CinematicStarterAction, name);
            ExpectShown(pair, Cards()[second].CinematicFinisherAction, name);
            expectWhole(pair, name);

            for (int third = 0; third < count && !HasFailure(); third++)
            {
                if (!Follows(third, second))
                    continue;
                const auto longer = name + " + " + *All().database.GetCardId(third);
                const auto three =
                    Play({first, second, third}, {{0, GameInputActions::Super01}, {10, GameInputActions::Card2}});
                ExpectShown(three, Cards()[second].CinematicLinkerAction, longer);
                ExpectShown(three, Cards()[third].CinematicFinisherAction, longer);
                expectWhole(three, longer);
                EXPECT_GT(three.damage, 200) << longer << " hardly hurts";
            }
            if (HasFailure())
                return; // one is enough to begin with: a broken card breaks hundreds
        }
}

} // namespace
} // namespace ZUB
