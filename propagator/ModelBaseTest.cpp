#include "propagator/ModelBase.h"

#include "propagator/TestGraph.h"

#include <gtest/gtest.h>

namespace Propagator
{
namespace
{

struct PlayerModel final : ModelBase
{
    using ModelBase::DisposableAction;
    using ModelBase::ModelBase;

    Field<int> level{*this, 3};
    Field<std::string> name{*this};
    MapField<std::string, int> cards{*this};
};

class ModelBaseTest : public testing::Test, public TestGraph
{};

TEST_F(ModelBaseTest, FieldsAreWrittenAtOnceAndTellInThePass)
{
    PlayerModel model(graph, {0, 1000});
    const auto level = model.level.Value()->Subscribe([&](int value) { Say(std::to_string(value)); });
    const auto name = model.name.Value()->Subscribe([&] { Say("name"); });
    const auto cards = model.cards.ValueMap()->Subscribe([&] { Say("cards"); });
    EXPECT_EQ(Pass(), "3 name") << "new values tell once, in the order of the fields";

    model.level.Set(4);
    model.level.Set(5);
    model.cards.ReactiveDictionary()->Set("Ana", 1);
    EXPECT_EQ(model.level.Value()->GetSilently(), 5);
    EXPECT_EQ(Pass(), "5 cards");
}

TEST_F(ModelBaseTest, AnEndedModelIsReadableAndSilent)
{
    auto model = std::make_unique<PlayerModel>(graph, PriorityInterval(0, 1000));
    const auto levelValue = model->level.Value();
    const auto cards = model->cards.ValueMap();
    const auto handle = levelValue->Subscribe([&](int) { Say("level"); });
    model->cards.ReactiveDictionary()->Set("Ana", 1);
    model->DisposableAction([&] { Say("first"); });
    model->DisposableAction([&] { Say("second"); });
    Pass();

    said.clear();
    model->Dispose();
    model->Dispose();
    EXPECT_EQ(said, "first second");
    model->level.Set(4);
    const ReactivePropertyValueNodePair<int> late(*model, 1);
    const auto lateHandle = late.Value()->Subscribe([&] { Say("late"); });
    EXPECT_EQ(Pass(), "");

    model.reset();
    Platform::Bin::Empty();
    EXPECT_EQ(levelValue->GetSilently(), 4);
    EXPECT_EQ(cards->GetSilently("Ana"), 1);
}

} // namespace
} // namespace Propagator
