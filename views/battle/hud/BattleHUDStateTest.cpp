#include "views/battle/hud/BattleHUDState.h"

#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/BattleInputModel.h"
#include "battle/runtime/PlayerInputs.h"
#include "battle/runtime/TestMatch.h"
#include "platform/base/CountedMemory.h"
#include "propagator/ConstantValue.h"
#include "propagator/TestGraph.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using Propagator::ConstantValue::Create;
using testing::ElementsAre;

struct CardNames final : ISimulationIdToAssetIdMapper
{
    std::vector<std::string> cards;
    std::vector<std::string> none;

    CardNames()
    {
        for (int i = 0; i < BattleConstants::DeckSize; ++i)
            cards.push_back("A card whose name is long " + std::to_string(i));
    }
    const std::string* GetCardId(int index) const override { return &cards.at(static_cast<std::size_t>(index)); }
    const std::string* GetStateId(int) const override { return nullptr; }
    const std::string* GetProjectileStateId(int) const override { return nullptr; }
    const std::string* GetHitId(int) const override { return nullptr; }
    const std::vector<std::string>& GetCardIds() const override { return cards; }
    const std::vector<std::string>& GetStateIds() const override { return none; }
    const std::vector<std::string>& GetProjectileStateIds() const override { return none; }
    const std::vector<std::string>& GetHitIds() const override { return none; }
};

struct BattleHUDStateTest : testing::Test
{
    BattleHUDStateTest()
    {
        Propagator::AutoPriorityProvider provider({10'000, 1'000'000});
        Propagator::NodeGroupComposer composer(match.graph, provider, disposables);
        const auto unowned = [](auto& model) {
            return std::shared_ptr<std::decay_t<decltype(model)>>(std::shared_ptr<void>(), &model);
        };
        state = ReadBattle(
            composer, {Create<std::shared_ptr<IObservableBattleDefinitionModel>>(unowned(definition)),
                       Create<std::shared_ptr<IObservableBattleSimulationModel>>(unowned(match.model)),
                       Create<std::shared_ptr<IObservableBattleInputModel>>(unowned(input))});
    }
    ~BattleHUDStateTest() override
    {
        disposables.Dispose();
        Platform::Bin::Empty();
    }

    // The local player is battler 1, whose cards come in the order of his deck.
    void Begin(
        TestContent::Inputs inputs = {}, int stamina = BattleConstants::InitialStamina,
        int timeLimit = BattleConstants::EndlessTimeLimitTicks, int health = BattleConstants::InitialHealth)
    {
        definition.SetBattleView(
            std::make_shared<BattleViewDefinition>(BattleViewDefinition{{{"Chidi", ""}, {"Ada", ""}}, ""}), 1, false);
        match.model.SetSimulationIdToAssetIdMapper(std::make_shared<CardNames>());
        TestContent::Settings settings;
        settings.isFixedDeckOrder = true;
        settings.stamina = stamina;
        settings.timeLimitTicks = timeLimit;
        settings.health = health;
        for (auto& codes : inputs.players)
            codes.resize(1000);
        match.Begin(std::make_shared<BattleInputs>(std::vector{inputs.players[0], inputs.players[1]}), settings);
    }
    void Frame(int frame)
    {
        match.Frame(frame);
        match.graph.Propagate(true);
    }
    std::vector<bool> Disabled() const
    {
        std::vector<bool> disabled;
        for (const HandSlotInput& slot : state.hand)
            disabled.push_back(slot.disabled->GetSilently());
        return disabled;
    }

    TestMatch match;
    BattleDefinitionModel definition{match.graph, {100, 200}};
    BattleInputModel input{match.graph, {200, 300}};
    Platform::CompositeDisposable disposables;
    BattleHUDState state;
};

TEST_F(BattleHUDStateTest, ShowsTheFightFromTheLocalPlayersSide)
{
    match.graph.Propagate(true);
    EXPECT_EQ(state.message.gameState->GetSilently(), TickType::Invalid);

    Begin();
    Frame(10);
    EXPECT_NE(state.message.gameState->GetSilently(), TickType::Invalid);
    EXPECT_EQ(state.localBattler.name->GetSilently(), "Ada");
    EXPECT_EQ(state.targetBattler.name->GetSilently(), "Chidi");
    EXPECT_EQ(state.targetBattler.currentHealth->GetSilently(), BattleConstants::InitialHealth);
    EXPECT_EQ(state.time->GetSilently(), -1);
    EXPECT_FALSE(state.sequence.continuable->GetSilently());
    EXPECT_EQ(state.hand[3].cardId->GetSilently(), "A card whose name is long 3");
}

// Each card ends in the stance in which the deck's next card begins, and stances repeat after three cards. So card 1
// fits after card 0, and cards 0 and 3 fit after card 2.
TEST_F(BattleHUDStateTest, WhileACardIsDragged_TheOthersShowWhetherTheyFit)
{
    Begin();
    Frame(400);
    EXPECT_THAT(Disabled(), ElementsAre(false, false, false, false));
    input.SetDraggingCardIndex(0);
    Frame(401);
    EXPECT_THAT(Disabled(), ElementsAre(false, false, true, true));
    input.SetDraggingCardIndex(2);
    Frame(402);
    EXPECT_THAT(Disabled(), ElementsAre(false, true, false, false));
    EXPECT_EQ(state.fittingSuper->GetSilently(), GameInputActions::Super01);
}

TEST_F(BattleHUDStateTest, APressedCardWaitsForTheBattler_UntilItIsPlayedOrTooLate)
{
    TestContent::Inputs inputs;
    inputs.Set(1, 400, GameInputActions::Card0);
    inputs.Set(1, 403, GameInputActions::Card1); // while the first card is still being played
    Begin(inputs);
    const auto waiting = [&](int slot) { return state.hand[static_cast<std::size_t>(slot)].isWaiting->GetSilently(); };
    Frame(401);
    const int card = state.hand[1].card->GetSilently();
    EXPECT_FALSE(waiting(0));
    for (const auto& [frame, isWaiting] : {std::pair(402, false), {404, true}, {412, true}, {414, false}})
    {
        Frame(frame);
        EXPECT_EQ(waiting(1), isWaiting) << frame;
    }
    EXPECT_EQ(state.hand[1].card->GetSilently(), card);
    input.SetWaitingCard(GameInputActions::Card1);
    Frame(415);
    EXPECT_TRUE(waiting(1)) << "it will be pressed again";
}

TEST_F(BattleHUDStateTest, APressThatCantBePaid_IsToldAtOnce)
{
    TestContent::Inputs inputs;
    inputs.Set(1, 200, GameInputActions::Card3); // costs 2 points of stamina
    inputs.Set(1, 220, GameInputActions::Card0); // costs 1 point
    Begin(inputs, 1);
    for (const auto& [frame, isLacking] : {std::pair(200, false), {202, true}, {214, false}, {222, false}})
    {
        Frame(frame);
        EXPECT_EQ(state.lacksStamina->GetSilently(), isLacking) << frame;
    }
}

// The opponent strikes back at once. The simulation keeps counting the hits on him until he stands still, so the HUD
// has to end the combo.
TEST_F(BattleHUDStateTest, ARowOfHitsEndsWhenThePlayerIsStruck)
{
    TestContent::Inputs inputs;
    inputs.Set(1, 200, GameInputActions::HomingDash);
    inputs.Set(0, 250, GameInputActions::HomingDash);
    inputs.Set(1, 300, GameInputActions::HomingDash);
    Begin(inputs);
    int now = 200;
    for (const auto& [frame, hits] : {std::pair(220, 1), {262, 1}, {264, 0}, {300, 0}, {320, 1}})
    {
        while (now < frame)
            Frame(++now);
        EXPECT_EQ(state.hitCounter.hitCount->GetSilently(), hits) << frame;
        EXPECT_EQ(state.hitCounter.totalDamage->GetSilently(), hits * 40) << frame;
        EXPECT_EQ(match.model.GetBattleModel()->BattleState().coreState.battlers[0].hitCounter.value, 1) << frame;
    }
}

// The opponent's inputs arrive late. Until they do, he is predicted to stand still, which resets the simulation's hit
// counter. The rollback then restores the old count.
TEST_F(BattleHUDStateTest, AComboThatHasEndedDoesntComeBackWithARollback)
{
    constexpr int k_latency = 28; // ticks
    TestContent::Inputs inputs;
    inputs.Set(1, 200, GameInputActions::HomingDash);
    inputs.Set(0, 250, GameInputActions::HomingDash);
    inputs.Set(0, 295, GameInputActions::Backdash);
    Begin();
    const auto received = std::make_shared<BattleInputs>(2);
    match.Begin(received);
    const auto receive = [&](int player, int end) {
        auto& codes = inputs.players[static_cast<std::size_t>(player)];
        codes.resize(1000);
        auto& list = *received->GetPlayerInputs(player);
        for (int tick = list.InputCount(); tick < end; ++tick)
            list.SetInput(tick, codes[static_cast<std::size_t>(tick)]);
    };
    for (int frame = 1; frame <= 330; ++frame)
    {
        receive(1, frame);
        receive(0, frame - k_latency);
        Frame(frame);
        if (frame > 262 + k_latency)
            EXPECT_EQ(state.hitCounter.hitCount->GetSilently(), 0) << frame;
    }
}

TEST_F(BattleHUDStateTest, APredictedEndIsConfirmedOnceAllInputsHaveArrived)
{
    constexpr int k_latency = 10; // ticks
    const auto received = std::make_shared<BattleInputs>(2);
    Begin();
    TestContent::Settings settings;
    settings.timeLimitTicks = 60;
    match.Begin(received, settings);
    int predictedAt = 0;
    int confirmedAt = 0;
    for (int frame = 1; frame <= 320; ++frame)
    {
        for (const int player : {0, 1})
            if (frame > k_latency)
                received->GetPlayerInputs(player)->SetInput(frame - k_latency - 1, 0);
        Frame(frame);
        if (predictedAt == 0 && state.message.gameState->GetSilently() == TickType::KOPause)
            predictedAt = frame;
        if (confirmedAt == 0 && state.message.isEndConfirmed->GetSilently())
            confirmedAt = frame;
    }
    EXPECT_GT(predictedAt, 0);
    EXPECT_EQ(confirmedAt, predictedAt + k_latency);
}

TEST_F(BattleHUDStateTest, AtTheEnd_TheHandLeavesAsItWas)
{
    Begin({}, BattleConstants::InitialStamina, 60);
    for (int frame = 200; frame < 300; ++frame)
    {
        Frame(frame);
        EXPECT_THAT(Disabled(), ElementsAre(false, false, false, false)) << frame;
    }
    EXPECT_EQ(state.message.gameState->GetSilently(), TickType::KOPause);
}

TEST_F(BattleHUDStateTest, ASuperIsShownInTheOrderInWhichItIsPlayed)
{
    TestContent::Inputs inputs;
    inputs.Set(1, 400, GameInputActions::Super01);
    Begin(inputs);
    Frame(410);
    EXPECT_EQ(state.sequence.cardCount->GetSilently(), 2);
    EXPECT_TRUE(state.sequence.continuable->GetSilently());
    EXPECT_EQ(state.sequence.cards[0]->GetSilently(), "A card whose name is long 0");
    EXPECT_EQ(state.sequence.cards[1]->GetSilently(), "A card whose name is long 1");
    EXPECT_EQ(state.sequence.cards[2]->GetSilently(), "");
}

TEST_F(BattleHUDStateTest, AfterTheLastBlow_NeitherHitsNorCardsHideTheWinner)
{
    TestContent::Inputs inputs;
    inputs.Set(1, 400, GameInputActions::Super01);
    Begin(inputs, BattleConstants::InitialStamina, BattleConstants::EndlessTimeLimitTicks, 1);
    for (int frame = 400; frame < 900 && state.message.gameState->GetSilently() != TickType::KOFinish; ++frame)
        Frame(frame);
    EXPECT_EQ(state.message.gameState->GetSilently(), TickType::KOFinish);
    EXPECT_EQ(state.hitCounter.hitCount->GetSilently(), 0);
    EXPECT_EQ(state.sequence.cardCount->GetSilently(), 0);
}

TEST_F(BattleHUDStateTest, AFrameThatChangesNothing_DoesntAllocate)
{
    Begin(*TestContent::CreateFight(3, 900));
    for (int frame = 0; frame < 900; ++frame)
    {
        match.Frame(frame);
        match.graph.Propagate(true);
        match.Frame(frame); // announces the same state once more
        const long before = Platform::t_allocations;
        match.graph.Propagate(true);
        EXPECT_EQ(Platform::t_allocations, before) << "frame " << frame;
    }
}

} // namespace
} // namespace ZUB
