#include "platform/async/When.h"

#include "platform/async/CompletionSource.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace Platform
{
namespace
{

const auto k_failure = std::make_exception_ptr(std::runtime_error("broken"));

TEST(WhenAny, EndsWithTheFirstHoweverItEndsAndLeavesTheOthersAlone)
{
    CompletionSource<int> slow;
    CompletionSource<> quick;
    const Task<std::size_t> first = WhenAny({slow.GetTask(), quick.GetTask()});
    EXPECT_FALSE(first.HasEnded());
    quick.TrySetException(k_failure);
    EXPECT_EQ(first.Result(), 1u);

    // WhenAny must leave no waiter behind, because a loop may call it for hours with the same slow task.
    EXPECT_TRUE(slow.GetTask().State().waiters.IsEmpty());
    EXPECT_TRUE(slow.TrySetResult(1));
    EXPECT_EQ(WhenAny({slow.GetTask(), quick.GetTask()}).Result(), 0u);
}

TEST(WhenAny, StopsWithItsToken)
{
    CompletionSource<int> source;
    CancellationSource cancellation;
    const Task<int> waiting = Cancellable(source.GetTask(), cancellation.Token());
    cancellation.Cancel();
    EXPECT_TRUE(waiting.IsCancelled());
    EXPECT_FALSE(source.HasEnded());

    source.TrySetResult(3);
    EXPECT_TRUE(WhenAny({source.GetTask()}, cancellation.Token()).IsCancelled());
    EXPECT_EQ(Cancellable(source.GetTask(), CancellationToken()).Result(), 3);
}

// When the tasks' sources are gone, the coroutine that waits for them is destroyed, instead of leaking.
TEST(WhenAny, EndsWhenNothingCanWakeIt)
{
    const auto held = std::make_shared<int>();
    const auto wait = [](Task<> first, Task<> second, CancellationToken token, std::shared_ptr<int>) -> Task<> {
        co_await WhenAny({first, second}, token);
    };
    std::optional<CompletionSource<>> first(std::in_place), second(std::in_place);
    const CancellationSource cancellation;
    const Task<> waiting = wait(first->GetTask(), second->GetTask(), cancellation.Token(), held);

    first.reset();
    EXPECT_EQ(held.use_count(), 2);
    second.reset();
    EXPECT_EQ(held.use_count(), 1);
    EXPECT_FALSE(waiting.HasEnded());

    const Task<> late = wait(waiting, waiting, {}, held);
    EXPECT_EQ(held.use_count(), 1);
    EXPECT_FALSE(late.HasEnded());
}

} // namespace
} // namespace Platform
