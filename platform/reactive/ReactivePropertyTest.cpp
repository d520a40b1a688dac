#include "platform/reactive/ReactiveProperty.h"

#include "platform/base/Bin.h"
#include "platform/reactive/SharedList.h"
#include "platform/reactive/StreamOperators.h"
#include "platform/reactive/Subject.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace Platform
{
namespace
{

TEST(ReactivePropertyTest, TellsWhatDiffersAndWhatIsForced)
{
    ReactiveProperty<std::string> property("a");
    std::string heard;
    const auto handle = property.Subscribe([&](const std::string& value) { heard += value; });
    property.SetValue("a");
    property.SetValue("b");
    property.SetValueAndForceNotify("b");
    EXPECT_EQ(heard, "abb");
    property.Dispose();
    property.SetValue("c");
    EXPECT_EQ(heard, "abb");
    EXPECT_EQ(property.Value(), "c");
}

TEST(ReactivePropertyTest, ComparesListsByIdentity)
{
    ReactiveProperty<SharedList<int>> property;
    int heard = 0;
    const auto handle = property.Subscribe([&](const auto&) { ++heard; });
    const auto list = MakeSharedList({1, 2});
    property.SetValue(list);
    property.SetValue(list);
    EXPECT_EQ(heard, 2);
    property.SetValue(MakeSharedList({1, 2}));
    EXPECT_EQ(heard, 3);
}

TEST(SharedListTest, CanBeWalkedRightWhereItIsReturned)
{
    const auto list = [](int count) {
        return count < 0 ? SharedList<int>() : MakeSharedList(std::vector<int>(count, 1));
    };
    int sum = 0;
    for (const int count : {3, 0, -1})
        for (const int item : list(count))
            sum += item;
    EXPECT_EQ(sum, 3);

    const auto canDereference = []<typename List>(List&&) { return requires { *std::declval<List>(); }; };
    const auto held = list(1);
    EXPECT_TRUE(canDereference(held));
    EXPECT_FALSE(canDereference(list(1))) << "the items would be gone before they are read";
}

TEST(StreamPropertyTest, TellsTheFirstValueWhateverItIsAndThenChanges)
{
    const auto source = std::make_shared<Subject<int>>();
    StreamProperty<int> property(source);
    std::vector<int> heard;
    const auto handle = property.Subscribe([&](int value) { heard.push_back(value); });
    EXPECT_EQ(property.Value(), 0);
    for (const int value : {0, 0, 1, 1})
        source->OnNext(value);
    EXPECT_EQ(heard, (std::vector{0, 1}));
    property.Dispose();
    source->OnNext(2);
    EXPECT_EQ(property.Value(), 1);
    EXPECT_FALSE(source->HasObservers());
}

TEST(StreamOperatorsTest, SwitchFollowsTheLatestStream)
{
    using Inner = std::shared_ptr<IStream<int>>;
    const auto a = std::make_shared<ReactiveProperty<int>>(1);
    const auto b = std::make_shared<ReactiveProperty<int>>(10);
    const auto outer = std::make_shared<ReactiveProperty<Inner>>(a);
    std::vector<int> heard;
    auto handle = Switch<int>(outer)->Subscribe([&](int value) {
        heard.push_back(value);
        if (value == 3)
            outer->SetValue(b); // while the previous stream is still notifying its observers
    });
    a->SetValue(2);
    a->SetValue(3);
    a->SetValue(4);
    b->SetValue(11);
    outer->SetValue(nullptr);
    b->SetValue(12);
    EXPECT_EQ(heard, (std::vector{1, 2, 3, 10, 11}));

    outer->SetValue(a);
    handle.Dispose();
    a->SetValue(5);
    EXPECT_EQ(heard.size(), 6u);
    Bin::Empty();
}

TEST(StreamOperatorsTest, SwitchIsSilentOnceItWasEnded)
{
    const auto inner = std::make_shared<ReactiveProperty<int>>(1);
    const auto outer = std::make_shared<ReactiveProperty<std::shared_ptr<IStream<int>>>>();
    std::vector<int> heard;
    DisposableHandle handle;
    handle = Switch<int>(outer)->Subscribe([&](int value) {
        heard.push_back(value);
        handle.Dispose();
    });
    outer->SetValue(inner); // the observer disposes the handle while Switch is still subscribing to inner
    inner->SetValue(2);
    EXPECT_EQ(heard, std::vector{1});
    Bin::Empty();
}

} // namespace
} // namespace Platform
