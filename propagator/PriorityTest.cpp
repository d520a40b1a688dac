#include "propagator/PriorityProvider.h"

#include <gtest/gtest.h>

#include <functional>

namespace Propagator
{
namespace
{

std::string FailureOf(const std::function<void()>& action)
{
    try
    {
        action();
    }
    catch (const std::exception& error)
    {
        return error.what();
    }
    return "none";
}

PriorityRange Range(int start, int end, int step) { return {Priority(start), Priority(end), PrioritySpan(step)}; }

TEST(PriorityIntervalTest, RefusesWhatCannotBeCut)
{
    EXPECT_EQ(FailureOf([] { PriorityInterval(5, 5); }), "Start must be less than end.");
    EXPECT_FALSE(PriorityInterval().IsValid());
    EXPECT_EQ(PriorityInterval(), PriorityInterval::Suspended());
    EXPECT_EQ(
        FailureOf([] { PriorityInterval(0, 3).CreateRangeWithCapacity(4); }),
        "Capacity requested is too large. Start: 0 End: 3 Requested: 4");
    EXPECT_EQ(PriorityInterval(0, 4).CreateRangeWithCapacity(4), Range(0, 4, 1));
    EXPECT_THROW(PriorityInterval(0, 4).CreateRangeWithCapacity(0), std::domain_error);
}

TEST(PriorityRangeTest, CutsPieces)
{
    const PriorityRange range = Range(0, 100, 10);
    EXPECT_EQ(Range(1000, 9000, 500).FromStart(1).ToInterval(), PriorityInterval(1500, 9000));
    EXPECT_EQ(range.SkipFromEnd(3), Range(0, 70, 10));
    EXPECT_EQ(range.SkipFromStartAndEnd(2, 3), Range(20, 70, 10));
    EXPECT_EQ(range.SplitFromStart(4), std::pair(Range(0, 40, 10), Range(40, 100, 10)));
    EXPECT_EQ(range.SplitFromEnd(4), std::pair(Range(0, 60, 10), Range(60, 100, 10)));
    EXPECT_EQ(range.SplitFromStartAndEnd(1, 1), std::tuple(Range(0, 10, 10), Range(10, 90, 10), Range(90, 100, 10)));
    EXPECT_EQ(range.SubRange(1, -1), Range(10, 90, 10));
    EXPECT_EQ(range.SubRange(0, 0), range);
    EXPECT_EQ(range.SubRange(2, 5), Range(20, 50, 10));
    EXPECT_EQ(range.SubRange(-3, 0), Range(70, 100, 10));
    EXPECT_EQ(range[10], Priority(100));
    EXPECT_TRUE(range.HasEnoughCapacity(10));
    EXPECT_FALSE(range.HasEnoughCapacity(11));
    EXPECT_EQ(range.CreateWithCapacity(3), Range(0, 100, 33));
    EXPECT_EQ(range.EnsureCapacity(5), range);
    EXPECT_EQ(range.EnsureCapacity(20), Range(0, 100, 5));
}

TEST(PriorityRangeTest, SaysWhatDoesNotFit)
{
    const PriorityRange range = Range(0, 100, 10);
    const char* const tooLarge = "Count requested is too large.";
    const char* const isEmpty = "Start must be less than end.";
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { range.SkipFromStart(11); }, tooLarge},
        {[&] { range.SkipFromStart(1'000'000'000); }, tooLarge},
        {[&] { range.SplitFromEnd(11); }, tooLarge},
        {[&] { range.SkipFromStartAndEnd(6, 5); }, tooLarge},
        {[&] { range.SkipFromStart(10); }, isEmpty},
        {[&] { range.SplitFromStart(0); }, isEmpty},
        {[&] { range.CreateWithCapacity(101); }, "Capacity requested is too large. Requested:101 Available:100"},
        {[&] { range.EnsureCapacity(101); }, "Capacity requested is too large."},
    };
    for (const auto& [action, failure] : cases)
        EXPECT_EQ(FailureOf(action), failure);
    EXPECT_THROW(range[11], std::out_of_range);
}

// Uses names as the provider's elements, and records in _places which priority interval each name gets.
class PriorityProviderTest : public testing::Test
{
protected:
    struct Provider : PriorityProviderBase<std::string>
    {
        using PriorityProviderBase::PriorityProviderBase;
    };

    std::function<void(const std::string&, PriorityInterval)> Note()
    {
        return [this](const std::string& name, PriorityInterval interval) { _places[name] = interval; };
    }

    std::map<std::string, PriorityInterval> _places;
};

TEST_F(PriorityProviderTest, GivesEachSlotAStepAndLeavesTheFirstEmpty)
{
    Provider provider(Note());
    provider.SetPriorityInterval({0, 1}); // has no elements yet
    for (const char* name : {"a", "b", "c"})
    {
        provider.Next();
        provider.Add(name);
    }
    provider.SetPriorityInterval({1000, 9000});
    EXPECT_EQ(_places["a"], PriorityInterval(3000, 5000));
    EXPECT_EQ(_places["b"], PriorityInterval(5000, 7000));
    EXPECT_EQ(_places["c"], PriorityInterval(7000, 9000));
    provider.SetPriorityInterval({0, 10});
    EXPECT_EQ(_places["c"], PriorityInterval(6, 8));

    EXPECT_EQ(
        FailureOf([&] { provider.SetPriorityInterval({0, 3}); }),
        "Capacity requested is too large. Start: 0 End: 3 Requested: 4");
    EXPECT_EQ(_places["c"], PriorityInterval(6, 8));
    provider.SetPriorityInterval({});
    EXPECT_EQ(_places["c"], PriorityInterval());
}

TEST_F(PriorityProviderTest, SharesAndSkipsSlots)
{
    Provider provider(Note());
    provider.Next();
    provider.Add("a");
    provider.Add("beside a");
    provider.Reserve(2);
    provider.Add("b");
    provider.SetPriorityInterval({0, 100});
    EXPECT_EQ(_places["a"], PriorityInterval(25, 50));
    EXPECT_EQ(_places["beside a"], _places["a"]);
    EXPECT_EQ(_places["b"], PriorityInterval(75, 100));
}

TEST_F(PriorityProviderTest, AnAutomaticOnePlacesAtTheEndOfItsBlock)
{
    {
        AutoPriorityProviderBase<std::string> provider({0, 100}, Note());
        provider.Next();
        provider.Add("a");
        provider.Dispose();
        EXPECT_EQ(_places["a"], PriorityInterval(50, 100));
        provider.Next();
        provider.Add("b");
        provider.Dispose();
        EXPECT_EQ(_places["a"], PriorityInterval(33, 66));
    }
    const auto buildTooMuch = [&](bool failsBefore) {
        AutoPriorityProviderBase<std::string> provider({0, 1}, Note());
        provider.Next();
        provider.Add("c");
        if (failsBefore)
            throw std::runtime_error("The builder's own failure");
    };
    EXPECT_EQ(FailureOf([&] { buildTooMuch(false); }), "Capacity requested is too large. Start: 0 End: 1 Requested: 2");
    EXPECT_EQ(FailureOf([&] { buildTooMuch(true); }), "The builder's own failure");
    EXPECT_FALSE(_places.contains("c"));
}

} // namespace
} // namespace Propagator
