#include "platform/reactive/CompositeDisposable.h"

#include "platform/base/Bin.h"
#include "platform/base/LogCapture.h"

#include <gtest/gtest.h>

#include <string>

namespace Platform
{
namespace
{

class CompositeDisposableTest : public testing::Test
{
protected:
    DisposableHandle Say(char name)
    {
        return DisposableHandle([this, name] { _said += name; });
    }

    std::string _said;
};

TEST_F(CompositeDisposableTest, DisposesInOrderOnceAndLateOnesAtOnce)
{
    CompositeDisposable composite;
    composite.Add(Say('a'));
    composite.Add(std::make_shared<DisposableAction>([&] {
        _said += 'b';
        composite.Add(Say('l'));
    }));
    composite.Add(nullptr);
    composite.Add(Say('c'));
    composite.Dispose();
    composite.Dispose();
    composite.Add(Say('d'));
    EXPECT_EQ(_said, "ablcd");
}

TEST_F(CompositeDisposableTest, AFailureDoesNotKeepTheRestAlive)
{
    CompositeDisposable composite;
    composite.Add(std::make_shared<DisposableAction>([] { throw std::runtime_error("first"); }));
    composite.Add(std::make_shared<DisposableAction>([] { throw std::runtime_error("second"); }));
    composite.Add(Say('c'));
    try
    {
        composite.Dispose();
        FAIL();
    }
    catch (const std::runtime_error& error)
    {
        EXPECT_STREQ(error.what(), "first");
    }
    EXPECT_EQ(_said, "c");

    // A handle's destructor can't throw, so it logs the failure.
    const Log::Capture log;
    {
        const DisposableHandle handle(std::function<void()>([] { throw std::runtime_error("broken"); }));
    }
    EXPECT_EQ(log.Texts(Log::Level::Error).size(), 1u);
}

TEST_F(CompositeDisposableTest, MemoryWaitsForTheBin)
{
    const auto memory = std::make_shared<int>();
    auto composite = std::make_unique<CompositeDisposable>();
    composite->Add(DisposableHandle([memory] {}));
    composite.reset();
    EXPECT_EQ(memory.use_count(), 1) << "an action that ran lets go at once";

    composite = std::make_unique<CompositeDisposable>();
    composite->Add(std::make_shared<DisposableAction>([memory] {}));
    composite.reset();
    EXPECT_EQ(memory.use_count(), 2);
    Bin::Empty();
    EXPECT_EQ(memory.use_count(), 1);
}

TEST_F(CompositeDisposableTest, AHandleEndsWithItsHolderOrItsSuccessor)
{
    DisposableHandle handle = Say('a');
    handle = Say('b');
    EXPECT_EQ(_said, "a");
    handle.Dispose();
    handle.Dispose();
    EXPECT_EQ(_said, "ab");
    {
        const auto last = Say('c');
    }
    EXPECT_EQ(_said, "abc");
}

} // namespace
} // namespace Platform
