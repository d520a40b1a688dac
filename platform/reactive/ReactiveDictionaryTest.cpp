#include "platform/reactive/ReactiveDictionary.h"

#include <gtest/gtest.h>

#include <string>

namespace Platform
{
namespace
{

class ReactiveDictionaryTest : public testing::Test
{
protected:
    ReactiveDictionaryTest()
    {
        _changes = _dictionary.ObserveChanged().Subscribe([this](const auto& change) {
            _said += change.key ? *change.key : "reset";
            _said += change.oldValue ? "-" + std::to_string(*change.oldValue) : "";
            _said += change.newValue ? "+" + std::to_string(*change.newValue) : "";
            _said += " ";
        });
        _counts = _dictionary.ObserveCountChanged().Subscribe(
            [this](int count) { _said += "#" + std::to_string(count) + " "; });
    }

    std::string Said() { return std::exchange(_said, {}); }

    ReactiveDictionary<std::string, int> _dictionary;
    std::string _said;
    DisposableHandle _changes;
    DisposableHandle _counts;
};

TEST_F(ReactiveDictionaryTest, TellsEachChangeThenTheCount)
{
    _dictionary.Set("a", 1);
    _dictionary.Add("b", 2);
    EXPECT_EQ(Said(), "a+1 #1 b+2 #2 ");
    _dictionary.Set("a", 3);
    EXPECT_EQ(Said(), "a-1+3 ");
    EXPECT_THROW(_dictionary.Add("a", 4), std::invalid_argument);
    EXPECT_TRUE(_dictionary.Remove("a"));
    EXPECT_FALSE(_dictionary.Remove("a"));
    EXPECT_EQ(Said(), "a-3 #1 ");
    _dictionary.Clear();
    _dictionary.Clear();
    EXPECT_EQ(Said(), "reset #0 reset ");
    _dictionary.Dispose();
    _dictionary.Set("c", 5);
    EXPECT_EQ(Said(), "");
    EXPECT_EQ(*_dictionary.Find("c"), 5);
}

TEST_F(ReactiveDictionaryTest, ANewEntryTakesThePlaceVacatedLast)
{
    for (const char* key : {"a", "b", "c", "d"})
        _dictionary.Set(key, 0);
    _dictionary.Remove("a");
    _dictionary.Remove("c");
    _dictionary.Set("e", 0);
    EXPECT_EQ(_dictionary.Keys(), (std::vector<std::string>{"b", "e", "d"}));
    _dictionary.Set("f", 0);
    _dictionary.Set("g", 0);
    EXPECT_EQ(_dictionary.Keys(), (std::vector<std::string>{"f", "b", "e", "d", "g"}));
    _dictionary.Remove("b");
    _dictionary.Clear();
    _dictionary.Set("h", 0);
    _dictionary.Set("i", 0);
    EXPECT_EQ(_dictionary.Keys(), (std::vector<std::string>{"h", "i"}));
}

} // namespace
} // namespace Platform
