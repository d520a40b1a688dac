#include "platform/reactive/Notifier.h"

#include "platform/base/Bin.h"
#include "platform/reactive/Subject.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

namespace Platform
{
namespace
{

class NotifierTest : public testing::Test
{
protected:
    ~NotifierTest() override
    {
        _handles.clear();
        Bin::Empty();
    }

    // Subscribes an observer that records its name and then runs the action.
    void Add(char name, std::function<void()> action = {})
    {
        _handles.push_back(_notifier->Subscribe([this, name, action = std::move(action)] {
            _said += name;
            if (action)
                action();
        }));
    }

    std::string Notify()
    {
        _said.clear();
        _notifier->Notify();
        return _said;
    }

    std::shared_ptr<Notifier> _notifier = std::make_shared<Notifier>();
    std::vector<DisposableHandle> _handles;
    std::string _said;
};

TEST_F(NotifierTest, ObserversComeAndGoWhileTheyAreTold)
{
    Add('a', [&] { _handles[0].Dispose(); });
    Add('b', [&] {
        _handles[2].Dispose(); // the next observer
        _handles[4].Dispose(); // the last observer
        if (_handles.size() == 5)
            Add('n');
    });
    Add('c');
    Add('d');
    Add('e');
    EXPECT_EQ(Notify(), "abd");
    EXPECT_EQ(Notify(), "bdn");
}

TEST_F(NotifierTest, CanBeNotifiedAndEndedWhileItNotifies)
{
    int depth = 0;
    Add('a', [&] {
        if (++depth < 3)
            _notifier->Notify();
    });
    Add('b');
    EXPECT_EQ(Notify(), "aaabbb");
    Add('c', [&] { _notifier.reset(); });
    Add('d');
    EXPECT_EQ(Notify(), "abc");
    _handles.clear(); // handles may outlive their notifier
}

TEST_F(NotifierTest, AFailureLeavesItUsable)
{
    Add('a', [&] {
        if (_handles.size() == 2)
            throw std::runtime_error("broken");
    });
    Add('b');
    EXPECT_THROW(Notify(), std::runtime_error);
    Add('c');
    EXPECT_EQ(Notify(), "abc");
}

TEST_F(NotifierTest, ObservationsCanMove)
{
    struct Counter final : IObserver
    {
        void OnNext() override { ++count; }
        int count = 0;
    } counter;

    std::vector<Observation> observations;
    for (int i = 0; i < 5; ++i)
        observations.emplace_back(*_notifier, counter);
    std::swap(observations[0], observations[4]);
    std::swap(observations[1], observations[2]);
    observations[3] = std::move(observations[0]);
    Add('z');
    EXPECT_EQ(Notify(), "z");
    EXPECT_EQ(counter.count, 4);
    observations.clear();
    EXPECT_EQ(Notify(), "z");
    EXPECT_EQ(counter.count, 4);
}

TEST(SubjectTest, AnInnerValueArrivesBeforeTheOuterOneGoesOn)
{
    Subject<int> subject;
    std::vector<int> heard;
    const auto first = subject.Subscribe([&](int value) {
        if (value == 1)
            subject.OnNext(2);
    });
    const auto second = subject.Subscribe([&](int value) { heard.push_back(value); });
    subject.OnNext(1);
    EXPECT_EQ(heard, (std::vector{2, 1}));
}

} // namespace
} // namespace Platform
