#include "metagame/PlayerInventory.h"

#include "metagame/BackendResults.h"
#include "propagator/TestGraph.h"

#include <gtest/gtest.h>

using namespace ZUB;
using namespace std::chrono;

namespace
{

class PlayerInventoryTest : public testing::Test
{
protected:
    ~PlayerInventoryTest() override { inventory.Dispose(); }

    Propagator::TestGraph graph;
    PlayerInventory inventory{graph.graph, {1000, 9000}};
};

constexpr OwnedCard k_none{-1};

} // namespace

TEST_F(PlayerInventoryTest, ReadsWhatTheBackendKeepsOfCards)
{
    inventory.LoadInventory({
        {.itemClass = "Card", .itemId = "Full", .remainingUses = 7, .customData = {{{"Level", "3"}, {"Spent", "4"}}}},
        {.itemClass = "Card", .itemId = "Bare"},
        {.itemClass = "Card", .itemId = "Twice", .remainingUses = 5},
        {.itemClass = "Card", .itemId = "Twice", .remainingUses = 2, .customData = {{{"Level", "high"}}}},
        {.itemClass = "BasicStateSet", .itemId = "DefaultSet"},
    });
    const auto card = [&](const char* id) { return inventory.GetCardData(id).value_or(k_none); };
    EXPECT_EQ(card("Full"), (OwnedCard{3, 7, 4}));
    EXPECT_EQ(card("Full").AvailableAmount(), 3);
    EXPECT_EQ(card("Bare"), OwnedCard());
    EXPECT_EQ(card("Twice"), (OwnedCard{0, 2, 0})) << "the later one counts, and nothing is added up";
    EXPECT_EQ(card("DefaultSet"), k_none);

    inventory.UpdateCardData("Full", {{"Level", "4"}});
    EXPECT_EQ(card("Full"), (OwnedCard{4, 7, 0}));
    inventory.UpdateCardData("Unknown", {{"Level", "4"}});
    EXPECT_FALSE(inventory.HasCard("Unknown"));

    inventory.LoadInventory({});
    EXPECT_FALSE(inventory.HasCard("Full"));
}

TEST_F(PlayerInventoryTest, FollowsATrainingFromItsGrantToItsEnd)
{
    GrantedItemInstance granted;
    granted.itemClass = "Training";
    granted.itemId = "TrainingShort";
    granted.itemInstanceId = "first";
    granted.customData = IPlayerInventory::CustomData{{"Slot", "2"}};
    inventory.UpdateInventory({granted});
    OwnedTraining expected{"first", "TrainingShort", 2};
    EXPECT_EQ(inventory.GetTrainingData("first"), expected);

    const DateTime end = sys_days(January / 1 / 2026);
    inventory.UpdateTrainingData("first", end, "TrainerBeka");
    inventory.UpdateTrainingData("first", {{"CompletionTime", "not a date"}});
    expected.completionTime = DateTime();
    expected.trainerId = "TrainerBeka";
    EXPECT_EQ(inventory.GetTrainingData("first"), expected) << "an unreadable end has passed, but there is one";
    inventory.UpdateTrainingData("first", {});
    expected.completionTime.reset();
    EXPECT_EQ(inventory.GetTrainingData("first"), expected);

    inventory.UpdateTrainingData("unknown", end, "TrainerBeka");
    EXPECT_EQ(inventory.GetTrainings(), std::vector<std::string>{"first"});
    inventory.ConsumeTraining("first");
    EXPECT_EQ(inventory.GetTrainings().size(), 0);
}

TEST_F(PlayerInventoryTest, TrainersLeaveWithTheLastOne)
{
    inventory.UpdateTrainerData("TrainerBeka", 2);
    EXPECT_EQ(inventory.GetTrainerAmount("TrainerBeka"), 2);
    inventory.UpdateTrainerData("TrainerBeka", 0);
    EXPECT_EQ(inventory.GetTrainerAmount("TrainerBeka"), 0);
    EXPECT_EQ(inventory.Trainers()->GetSilently()->size(), 0);
}
