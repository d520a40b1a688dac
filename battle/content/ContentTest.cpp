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
#include "platform/frame/FrameLoop.h"
#include "simulation/BattleModel.h"
#include "simulation/BattleSnapshot.h"
#include "simulation/GameInputActions.h"
#include "simulation/IBattleInputs.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <map>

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

    static const StateData& StateOf(int id) { return All().databases.StateDatabase.Item(id); }
    static const std::string& NameOf(int id) { return *All().database.GetStateId(id); }
    static const std::vector<CardData>& Cards() { return All().databases.CardDatabase.Entries; }
};

TEST_F(ContentTest, EveryFileIsSound)
{
    for (const auto& [id, path] : Folder()->Files())
    {
        EXPECT_LE(id.size(), 29U) << path << ": the game server's messages hold no longer ids";
        EXPECT_NO_THROW(LoadBattleContent<ContentData>(*Folder(), id)) << path;
    }
    EXPECT_FALSE(LoadBattleContent<BattleTutorialData>(*Folder(), "BasicBattleTutorial")->Steps.empty());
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
                EXPECT_TRUE(HasWithinSuper(StateOf(action.StateId), goesOn)) << NameOf(action.StateId);
        const int finisher = card.CinematicFinisherAction.StateId;
        EXPECT_TRUE(HasWithinSuper(StateOf(finisher), strikes)) << NameOf(finisher);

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
    static bool Shows(const Story& story, CardActionData action)
    {
        return std::ranges::find(story.states, action.StateId) != story.states.end();
    }

    static constexpr int k_start = 190; // both stand after the intro
};

TEST_F(PlayedContentTest, EveryCardHurtsWhoStandsClose)
{
    for (int card = 0; card < std::ssize(Cards()); card++)
    {
        const auto story = Play({card}, {{0, GameInputActions::Card0}});
        EXPECT_GT(story.damage, 0) << *All().database.GetCardId(card);
        EXPECT_EQ(NameOf(story.states.back()), "Stand") << *All().database.GetCardId(card);
    }
}

TEST_F(PlayedContentTest, EverySuperPlaysToItsEnd)
{
    const int count = static_cast<int>(Cards().size());
    for (int first = 0; first < count; first++)
        for (int second = 0; second < count; second++)
        {
            if (!Follows(second, first))
                continue;
            const auto name = *All().database.GetCardId(first) + " + " + *All().database.GetCardId(second);
            const auto pair = Play({first, second}, {{0, GameInputActions::Super01}});
            EXPECT_TRUE(Shows(pair, Cards()[first].CinematicStarterAction)) << name;
            EXPECT_TRUE(Shows(pair, Cards()[second].CinematicFinisherAction)) << name;
            EXPECT_EQ(pair.phase, TickType::Normal) << name;
            EXPECT_EQ(NameOf(pair.states.back()), "Stand") << name;

            for (int third = 0; third < count; third++)
            {
                if (!Follows(third, second))
                    continue;
                const auto three =
                    Play({first, second, third}, {{0, GameInputActions::Super01}, {10, GameInputActions::Card2}});
                EXPECT_TRUE(Shows(three, Cards()[second].CinematicLinkerAction)) << name;
                EXPECT_TRUE(Shows(three, Cards()[third].CinematicFinisherAction)) << name;
                EXPECT_EQ(three.phase, TickType::Normal) << name;
                EXPECT_GT(three.damage, 200) << name;
            }
        }
}

} // namespace
} // namespace ZUB
