#include "propagator/DictionaryExtensions.h"
#include "propagator/TestGraph.h"
#include "propagator/ValueMapAccessor.h"

#include <gtest/gtest.h>

namespace Propagator
{
namespace
{

// A map with the keys 1 to 3. Logs each notification about one of them or about the list of keys.
class ValueMapTest : public testing::Test, public TestGraph
{
protected:
    ValueMapTest()
    {
        Build([this](NodeGroupComposer& composer) {
            dictionary = composer.ReactiveDictionary<int, std::string>();
            map = composer.Convert(dictionary);
        });
        for (const int key : {1, 2, 3})
        {
            dictionary->Set(key, "old");
            disposables.Add(map->Subscribe(key, [this, key] { Say(std::to_string(key)); }));
        }
        disposables.Add(map->Subscribe(
            [this](const Platform::SharedList<int>& keys) { Say("keys" + std::to_string(keys->size())); }));
        Pass();
    }

    std::shared_ptr<Platform::ReactiveDictionary<int, std::string>> dictionary;
    std::shared_ptr<IValueMap<int, std::string>> map;
};

TEST_F(ValueMapTest, TellsWhomAChangeConcerns)
{
    struct Case
    {
        const char* name;
        std::function<void()> change;
        const char* said;
    };
    const Case cases[] = {
        {"an equal value", [&] { dictionary->Set(2, "old"); }, ""},
        {"other values",
         [&] {
             dictionary->Set(2, "a");
             dictionary->Set(2, "b");
         },
         "2"},
        {"a new key", [&] { dictionary->Set(4, "new"); }, "keys4 1 2 3"},
        {"a removed key", [&] { dictionary->Remove(2); }, "keys3 1 2 3"},
        {"a key that comes back", [&] { dictionary->Set(2, "new"); }, "keys4 1 2 3"},
        {"cleared and filled",
         [&] {
             dictionary->Clear();
             dictionary->Set(5, "new");
         },
         "keys1 1 2 3"},
        {"cleared", [&] { dictionary->Clear(); }, "keys0 1 2 3"},
        {"cleared while empty", [&] { dictionary->Clear(); }, "keys0"},
    };
    for (const auto& [name, change, expected] : cases)
    {
        change();
        EXPECT_EQ(Pass(), expected) << name;
        EXPECT_EQ(Pass(), "") << name;
    }
    EXPECT_EQ(map->GetSilently(1), "");
}

TEST_F(ValueMapTest, AKeysObservableLastsAsLongAsItsObservers)
{
    auto first = map->Subscribe(7, [] {});
    const auto* observable = &map->GetObservable(7);
    Platform::DisposableHandle second;
    second = map->Subscribe(7, [&] {
        Say("seven");
        second.Dispose(); // the last observer unsubscribes while it is notified
    });
    first.Dispose();
    EXPECT_EQ(&map->GetObservable(7), observable);
    dictionary->Set(7, "new");
    EXPECT_EQ(Pass(), "keys4 1 2 3 seven");
    EXPECT_FALSE(map->GetObservable(7).HasObservers());
    dictionary->Remove(7);
    EXPECT_EQ(Pass(), "keys3 1 2 3");
}

TEST_F(ValueMapTest, ReadersMayChangeTheDictionary)
{
    const auto handle = map->Subscribe(1, [&] {
        if (!dictionary->ContainsKey(9))
            dictionary->Set(9, "new");
    });
    dictionary->Set(1, "new");
    EXPECT_EQ(Pass(), "1 keys4 1 2 3");
}

TEST_F(ValueMapTest, AFailedReaderCostsNobodyTheirNews)
{
    bool fails = true;
    const auto bad = map->Subscribe(1, [&] {
        if (std::exchange(fails, false))
            throw std::runtime_error("broken");
    });
    dictionary->Set(4, "new");
    EXPECT_THROW(Pass(), std::runtime_error);
    dictionary->Set(1, "new");
    EXPECT_EQ(Pass(), "keys4 1 2 3");
}

TEST_F(ValueMapTest, AnEndedMapIsSilentAndLetsItsReadersLeave)
{
    auto late = map->Subscribe(2, [&] { Say("late"); });
    disposables.Dispose();
    dictionary->Set(2, "new");
    dictionary->Set(8, "new");
    EXPECT_EQ(Pass(), "");
    EXPECT_EQ(map->GetSilently(8), "new");
    late.Dispose();
}

TEST_F(ValueMapTest, AnAccessorIsOneKeyAsAValue)
{
    auto accessor = CreateAccessor(map, 4);
    said.clear();
    const auto handle = accessor->Subscribe([&](const std::string& value) { Say("[" + value + "]"); });
    EXPECT_EQ(said, "[]");
    accessor.reset();
    dictionary->Set(4, "a");
    EXPECT_EQ(Pass(), "keys4 1 2 3 [a]");
    dictionary->Set(4, "b");
    EXPECT_EQ(Pass(), "[b]");
    dictionary->Remove(4);
    EXPECT_EQ(Pass(), "keys3 1 2 3 []");
}

TEST_F(ValueMapTest, AKeyWakesItsReader)
{
    Build([this](NodeGroupComposer& composer) {
        composer.SmartFunctionNode(
            [this](auto& subscriptions) { Say("read:" + GetValue(subscriptions, map, 4, "missing map")); });
    });
    EXPECT_EQ(Pass(), "read:");
    dictionary->Set(4, "a");
    EXPECT_EQ(Pass(), "keys4 1 2 3 read:a");
    dictionary->Set(2, "b");
    EXPECT_EQ(Pass(), "2");
    dictionary->Set(4, "c");
    EXPECT_EQ(Pass(), "read:c");
}

TEST(DictionaryExtensionsTest, TrimToWhatIsKept)
{
    const auto numbers = [](int count) {
        auto dictionary = std::make_unique<Platform::ReactiveDictionary<int, bool>>();
        for (int i = 0; i < count; ++i)
            dictionary->Set(i, true);
        return dictionary;
    };
    const auto dictionary = numbers(6);
    RemoveIntKeysFrom(*dictionary, 4);
    EXPECT_EQ(dictionary->Keys(), (std::vector{0, 1, 2, 3}));
    RemoveKeysExcept(*dictionary, std::vector{2, 1, 9});
    EXPECT_EQ(dictionary->Keys(), (std::vector{1, 2}));
    int removals = 0;
    const auto handle = dictionary->ObserveChanged().Subscribe([&](const auto&) { ++removals; });
    RemoveKeysExcept(*dictionary, 2);
    RemoveKeysExcept(*dictionary, 2);
    EXPECT_EQ(dictionary->Keys(), std::vector{2});
    EXPECT_EQ(removals, 1);
    RemoveKeysExcept(*dictionary, std::vector<int>());
    EXPECT_EQ(dictionary->Count(), 0);
}

} // namespace
} // namespace Propagator
