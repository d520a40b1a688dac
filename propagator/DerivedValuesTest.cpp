#include "propagator/ObservableExtensions.h"
#include "propagator/TestGraph.h"
#include "propagator/ValueExtensions.h"

#include <gtest/gtest.h>

namespace Propagator
{
namespace
{

struct Deck
{
    std::shared_ptr<IValue<int>> size;
};

// The tests derive a size from a deck. Both the deck and its size can be null, and both can change.
class DerivedValuesTest : public testing::Test, public TestGraph
{
protected:
    DerivedValuesTest()
    {
        Build(
            [this](NodeGroupComposer& composer) {
                for (auto& size : sizes)
                {
                    size = composer.ReactiveProperty(static_cast<int>(&size - sizes) + 1);
                    decks.push_back(std::make_shared<Deck>(Deck{composer.Convert(size)}));
                }
                decks.push_back(std::make_shared<Deck>()); // without a size
                deck = composer.ReactiveProperty<std::shared_ptr<Deck>>();
                deckValue = composer.Convert(deck);
            },
            {0, 1000});
    }

    // Logs the value's content with Say at each notification.
    void Follow(const std::shared_ptr<IValue<int>>& value)
    {
        disposables.Add(value->Subscribe([&, value] { Say(std::to_string(value->GetSilently())); }));
    }

    std::shared_ptr<Platform::ReactiveProperty<int>> sizes[2];
    std::vector<std::shared_ptr<Deck>> decks;
    std::shared_ptr<Platform::ReactiveProperty<std::shared_ptr<Deck>>> deck;
    std::shared_ptr<IValue<std::shared_ptr<Deck>>> deckValue;
};

TEST_F(DerivedValuesTest, SelectedInTheSamePass)
{
    Build([this](NodeGroupComposer& composer) {
        Follow(SelectToValue(decks[0]->size, composer, [](int size) { return size / 10; }));
    });
    EXPECT_EQ(Pass(), "0");
    sizes[0]->SetValue(25);
    EXPECT_EQ(Pass(), "2");
    sizes[0]->SetValue(29);
    EXPECT_EQ(Pass(), "") << "the same result tells nobody";
}

TEST_F(DerivedValuesTest, NullIsPassedOnOrPassedOver)
{
    std::shared_ptr<IValue<int>> any;
    std::shared_ptr<IValue<int>> lastKnown;
    Build([&](NodeGroupComposer& composer) {
        const auto index = [this](const std::shared_ptr<Deck>& value) {
            return value ? static_cast<int>(std::ranges::find(decks, value) - decks.begin()) + 1 : -1;
        };
        any = SelectToValue(deckValue, composer, index);
        lastKnown = SelectFromNotNullToValue(deckValue, composer, index);
    });
    const auto after = [&](std::shared_ptr<Deck> next) {
        deck->SetValue(std::move(next));
        Pass();
        return std::pair(any->GetSilently(), lastKnown->GetSilently());
    };
    EXPECT_EQ(std::pair(any->GetSilently(), lastKnown->GetSilently()), std::pair(0, 0));
    EXPECT_EQ(after(nullptr), std::pair(-1, 0));
    EXPECT_EQ(after(decks[1]), std::pair(2, 2));
    EXPECT_EQ(after(nullptr), std::pair(-1, 2));
}

TEST_F(DerivedValuesTest, InnerValuesAreFollowed)
{
    std::shared_ptr<IValue<int>> inner;
    std::shared_ptr<IValue<int>> lastKnown;
    ReadOnlyProperty<int> innerProperty;
    ReadOnlyProperty<int> lastKnownProperty;
    Build([&](NodeGroupComposer& composer) {
        const auto size = [](const std::shared_ptr<Deck>& value) { return value ? value->size : nullptr; };
        inner = ExtractToValue(deckValue, composer, size);
        lastKnown = ExtractFromNotNullToValue(deckValue, composer, size);
        innerProperty = ExtractToProperty(deckValue, composer, size);
        lastKnownProperty = ExtractFromNotNullToProperty(deckValue, composer, size);
    });
    using All = std::array<int, 4>;
    const auto all = [&] {
        Pass();
        return All{inner->GetSilently(), lastKnown->GetSilently(), innerProperty->Value(), lastKnownProperty->Value()};
    };
    EXPECT_EQ(all(), (All{0, 0, 0, 0}));
    deck->SetValue(decks[0]);
    EXPECT_EQ(all(), (All{1, 1, 1, 1}));
    sizes[0]->SetValue(5);
    EXPECT_EQ(all(), (All{5, 5, 5, 5}));
    deck->SetValue(decks[1]);
    sizes[0]->SetValue(6);
    EXPECT_EQ(all(), (All{2, 2, 2, 2}));
    deck->SetValue(nullptr);
    EXPECT_EQ(all(), (All{0, 2, 0, 2}));
    sizes[1]->SetValue(7);
    EXPECT_EQ(all(), (All{0, 2, 0, 7})) << "only the stream of the last deck goes on";
    deck->SetValue(decks[2]);
    EXPECT_EQ(all()[0], 0) << "an extractor may find nothing";
    EXPECT_EQ(all()[1], 0);

    disposables.Dispose();
    sizes[1]->SetValue(8);
    EXPECT_EQ(lastKnownProperty->Value(), 7);
}

TEST_F(DerivedValuesTest, PropertiesOverStreams)
{
    int asked = 0;
    ReadOnlyProperty<int> safe;
    ReadOnlyProperty<int> lastKnown;
    ReadOnlyProperty<bool> isNull;
    ReadOnlyProperty<bool> numberIsNotNull;
    ReadOnlyProperty<std::shared_ptr<Deck>> lastDeck;
    Build([&](NodeGroupComposer& composer) {
        const auto selector = [&](const std::shared_ptr<Deck>&) { return ++asked; };
        safe = SafeSelectToProperty(deck, composer, selector, 9);
        lastKnown =
            SelectFromNotNullToProperty(deck, composer, [](const auto& value) { return value->size->GetSilently(); });
        isNull = ToProperty(IsNull(deck), composer);
        numberIsNotNull = ToProperty(IsNotNull(sizes[0]), composer);
        lastDeck = WhereNotNullToProperty(deck, composer);
    });
    EXPECT_EQ(safe->Value(), 9);
    EXPECT_EQ(asked, 0);
    EXPECT_TRUE(isNull->Value());
    EXPECT_TRUE(numberIsNotNull->Value());
    deck->SetValue(decks[1]);
    EXPECT_EQ(safe->Value(), 1);
    EXPECT_FALSE(isNull->Value());
    deck->SetValue(nullptr);
    EXPECT_EQ(safe->Value(), 9);
    EXPECT_EQ(lastKnown->Value(), 2);
    EXPECT_EQ(lastDeck->Value(), decks[1]);
}

} // namespace
} // namespace Propagator
