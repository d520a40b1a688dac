#include "propagator/ConstantValue.h"
#include "propagator/TestGraph.h"
#include "propagator/ValueConverter.h"

#include <gtest/gtest.h>

namespace Propagator
{
namespace
{

class ValuesTest : public testing::Test, public TestGraph
{
protected:
    ValuesTest()
    {
        Build([this](NodeGroupComposer& composer) {
            _source = composer.ReactiveProperty(1);
            _value = composer.Convert(_source);
            _delayedSource = composer.ReactiveProperty(0);
            _delayed = composer.ConvertDelayed(_delayedSource);
        });
    }

    // Logs the name and the value's content, now and after each change.
    Platform::DisposableHandle Listen(const std::string& name, const std::shared_ptr<IValue<int>>& value)
    {
        return value->Subscribe([this, name](int content) { Say(name + std::to_string(content)); });
    }

    std::shared_ptr<Platform::ReactiveProperty<int>> _source;
    std::shared_ptr<IValue<int>> _value;
    std::shared_ptr<Platform::ReactiveProperty<int>> _delayedSource;
    std::shared_ptr<IValue<int>> _delayed;
};

TEST_F(ValuesTest, ReadersHearOnceInThePassWhatIsCurrentThen)
{
    const auto values = Listen("", _value);
    const auto changes = _value->Subscribe([&] { Say("changed"); });
    EXPECT_EQ(said, "1") << "only who takes the value hears it at subscription";
    EXPECT_EQ(Pass(), "1 changed") << "a new node tells once";

    for (const int value : {2, 3, 4})
        _source->SetValue(value);
    EXPECT_EQ(_value->GetSilently(), 4);
    EXPECT_EQ(Pass(), "4 changed");

    _source->SetValue(4);
    EXPECT_EQ(Pass(), "");
    _source->SetValue(5);
    _source->SetValue(4);
    EXPECT_EQ(Pass(), "4 changed") << "nobody compares over a pass";
    _source->SetValueAndForceNotify(4);
    EXPECT_EQ(Pass(), "4 changed");
}

TEST_F(ValuesTest, ADelayedValueTellsAtTheStartOfTheNextPass)
{
    Pass();
    const auto delayed = Listen("d", _delayed);
    const auto writer = _value->Subscribe([&] { _delayedSource->SetValue(_value->GetSilently()); });
    const auto values = Listen("v", _value);
    _source->SetValue(7);
    EXPECT_EQ(Pass(), "v7");
    _source->SetValue(8);
    EXPECT_EQ(Pass(), "d7 v8");
    EXPECT_EQ(Pass(), "d8");
}

TEST_F(ValuesTest, AnEndedValueIsReadableAndSilent)
{
    const auto values = Listen("", _value);
    disposables.Dispose();
    _source->SetValue(2);
    EXPECT_EQ(Pass(), "");
    EXPECT_EQ(_value->GetSilently(), 2);
    const auto late = Listen("late", _value);
    EXPECT_EQ(said, "late2");
}

TEST_F(ValuesTest, AConverterStoresNothingAndMayGoBeforeItsReaders)
{
    Pass();
    int conversions = 0;
    auto parity = Convert(_value, [&](int value) {
        ++conversions;
        return value % 2;
    });
    const auto handle = Listen("", parity);
    EXPECT_EQ(parity->GetSilently(), 1);
    EXPECT_EQ(conversions, 2);
    parity.reset();
    _source->SetValue(3);
    EXPECT_EQ(Pass(), "1") << "also when the result is the same";
}

TEST_F(ValuesTest, ConstantsAreSharedAndSilent)
{
    EXPECT_EQ(ConstantValue::Create<int>(), ConstantValue::Create<int>());
    EXPECT_NE(ConstantValue::Create(5), ConstantValue::Create(5));
    EXPECT_TRUE(ConstantValue::True()->GetSilently());
    const auto handle = Listen("", ConstantValue::Create(5));
    EXPECT_EQ(said, "5");
    EXPECT_FALSE(ConstantValue::False()->Subscribe([] {}));
}

TEST_F(ValuesTest, NamesItselfForDevelopers)
{
    const auto text = std::make_shared<Platform::ReactiveProperty<std::string>>("abc");
    EXPECT_EQ(ReadOnlyValueNode<int>(graph, _source).ToString(), "ReadOnlyValueNode<int>: 1");
    EXPECT_EQ(ReadOnlyValueDelayedNode<int>(graph, _source).ToString(), "ValueDelayedNode<int>: 1");
}

} // namespace
} // namespace Propagator
