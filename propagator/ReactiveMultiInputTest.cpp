#include "propagator/ReactiveMultiInput.h"

#include "propagator/ConstantValue.h"
#include "propagator/NodeGroup.h"
#include "propagator/TestGraph.h"

#include <gtest/gtest.h>

namespace Propagator
{
namespace
{

class ReactiveMultiInputTest : public testing::Test, public TestGraph
{
protected:
    ReactiveMultiInputTest()
    {
        Build([this](NodeGroupComposer& composer) {
            entries = composer.ReactiveMultiInput<std::string>();
            const auto list = composer.Convert(entries);
            values = composer.ReactiveMultiInputValue<std::string>();
            const auto valueList = composer.Convert(values);
            source = composer.ReactiveProperty<std::string>("x");
            sourceValue = composer.Convert(source);
            disposables.Add(list->Subscribe([this](const auto& items) { SayAll(items); }));
            disposables.Add(valueList->Subscribe([this](const auto& items) { SayAll(items); }));
        });
        EXPECT_EQ(said, "() ()");
        Pass();
    }

    void SayAll(const Platform::SharedList<std::string>& items)
    {
        std::string all;
        for (const std::string& item : *items)
            all += item;
        Say("(" + all + ")");
    }

    std::shared_ptr<ReactiveMultiInput<std::string>> entries;
    std::shared_ptr<ReactiveMultiInputValue<std::string>> values;
    std::shared_ptr<Platform::ReactiveProperty<std::string>> source;
    std::shared_ptr<IValue<std::string>> sourceValue;
};

TEST_F(ReactiveMultiInputTest, AnEntryStaysWhileSomebodyContributesIt)
{
    auto a = AddInput(entries, "a");
    auto b = AddInput(entries, "b");
    EXPECT_EQ(Pass(), "(ab)");
    auto sameA = AddInput(entries, "a");
    EXPECT_EQ(Pass(), "");
    a.Dispose();
    EXPECT_EQ(Pass(), "");
    sameA.Dispose();
    const auto c = AddInput(entries, "c");
    EXPECT_EQ(Pass(), "(cb)") << "a new entry takes the vacated place";

    entries->Remove("b");
    b.Dispose();
    EXPECT_EQ(Pass(), "(c)");
}

TEST_F(ReactiveMultiInputTest, ValuesAreFollowedAndTwoEqualOnesAreTwo)
{
    const auto constant = AddInput(values, ConstantValue::Create<std::string>("x"));
    auto followed = AddInput(values, sourceValue);
    EXPECT_EQ(Pass(), "(xx)");
    source->SetValue("y");
    EXPECT_EQ(Pass(), "(xy)");
    followed.Dispose();
    EXPECT_EQ(Pass(), "(x)");
    source->SetValue("z");
    EXPECT_EQ(Pass(), "");
}

TEST_F(ReactiveMultiInputTest, AGroupContributesWhileItLasts)
{
    NodeGroup group;
    NodeGroupComposer composer(graph, group.PriorityProvider(), group.DisposableObjects());
    AddInput(composer, entries, "a");
    EXPECT_EQ(Pass(), "(a)");
    group.Dispose();
    EXPECT_EQ(Pass(), "()");
}

TEST_F(ReactiveMultiInputTest, ContributionsMayOutliveTheSet)
{
    auto a = AddInput(entries, "a");
    disposables.Dispose();
    a.Dispose();
    EXPECT_EQ(entries->Count(), 0);
    EXPECT_EQ(Pass(), "");
}

} // namespace
} // namespace Propagator
