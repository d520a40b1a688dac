#include "propagator/SmartObservableSubscriptions.h"

#include "propagator/ConstantValue.h"
#include "propagator/TestGraph.h"

#include <gtest/gtest.h>

#include <random>

namespace Propagator
{
namespace
{

struct Counter final : Platform::IObserver
{
    void OnNext() override { ++count; }
    int count = 0;
};

class SmartFunctionNodeTest : public testing::Test, public TestGraph
{
protected:
    using Value = std::shared_ptr<IValue<int>>;

    void AddSources(int count)
    {
        Build(
            [&](NodeGroupComposer& composer) {
                for (int i = 0; i < count; ++i)
                {
                    sources.push_back(composer.ReactiveProperty(0));
                    values.push_back(composer.Convert(sources.back()));
                }
            },
            {0, 1000});
    }

    // Changes the source, and returns whether the node runs in the next pass.
    bool Wakes(int source)
    {
        sources[source]->SetValue(sources[source]->Value() + 1);
        return !Pass().empty();
    }

    std::vector<std::shared_ptr<Platform::ReactiveProperty<int>>> sources;
    std::vector<Value> values;
    std::vector<int> read; // indices of the values that the node reads, in this order
};

TEST_F(SmartFunctionNodeTest, ExactlyWhatTheLastRunReadWakesIt)
{
    constexpr int k_sources = 12;
    AddSources(k_sources);
    std::shared_ptr<SmartFunctionNode> node;
    Build([&](NodeGroupComposer& composer) {
        node = composer.SmartFunctionNode([&](auto& subscriptions) {
            Say("run");
            for (const int i : read)
                GetValue(subscriptions, values[i]);
        });
    });
    EXPECT_EQ(Pass(), "run");

    std::mt19937 random(1);
    const auto pick = [&](int end) { return static_cast<int>(random() % static_cast<unsigned>(end)); };
    for (int round = 0; round < 200; ++round)
    {
        read.clear();
        for (int i = pick(k_sources * 2); i > 0; --i)
            read.push_back(pick(k_sources)); // the same source may be read several times
        node->SetDirty();
        EXPECT_EQ(Pass(), "run");
        for (int i = 0; i < k_sources; ++i)
            ASSERT_EQ(Wakes(i), std::ranges::count(read, i) > 0) << "round " << round;
    }
}

TEST_F(SmartFunctionNodeTest, AFailedRunIsClosedAndKeepsItsDependencies)
{
    AddSources(2);
    bool fails = false;
    Build([&](NodeGroupComposer& composer) {
        composer.SmartFunctionNode([&](auto& subscriptions) {
            Say("run");
            GetValue(subscriptions, values[0]);
            if (fails)
                throw std::runtime_error("broken");
            GetValue(subscriptions, values[1]);
        });
    });
    Pass();
    fails = true;
    EXPECT_THROW(Wakes(0), std::runtime_error);
    EXPECT_THROW(Wakes(1), std::runtime_error);
    fails = false;
    EXPECT_TRUE(Wakes(1));
    EXPECT_TRUE(Wakes(0));
}

TEST_F(SmartFunctionNodeTest, MissingValuesReadAsTheDefault)
{
    Counter counter;
    SmartObservableSubscriptions subscriptions(counter);
    EXPECT_EQ(GetValue(subscriptions, Value(), 7), 7);
    EXPECT_EQ(GetValue(subscriptions, ConstantValue::Create(3), 7), 3);
    EXPECT_EQ(GetValue(subscriptions, std::shared_ptr<IValueMap<std::string, int>>(), "key", 7), 7);
}

TEST_F(SmartFunctionNodeTest, RunsMustBeOpenedAndClosedInTurn)
{
    AddSources(2);
    Pass();
    Counter counter;
    SmartObservableSubscriptions subscriptions(counter);
    const auto wake = [&] {
        counter.count = 0;
        Wakes(0);
        Wakes(1);
        return counter.count;
    };

    EXPECT_THROW(subscriptions.FinishUpdatingDependencies(), std::logic_error);
    subscriptions.StartUpdatingDependencies();
    EXPECT_THROW(subscriptions.StartUpdatingDependencies(), std::logic_error);
    GetValue(subscriptions, values[0]);
    subscriptions.FinishUpdatingDependencies();
    GetValue(subscriptions, values[1]); // reads between two runs
    EXPECT_EQ(wake(), 2);

    subscriptions.StartUpdatingDependencies();
    GetValue(subscriptions, values[0]);
    subscriptions.Dispose();
    subscriptions.FinishUpdatingDependencies();
    EXPECT_EQ(wake(), 0);
    GetValue(subscriptions, values[1]);
    EXPECT_EQ(wake(), 1);
}

} // namespace
} // namespace Propagator
