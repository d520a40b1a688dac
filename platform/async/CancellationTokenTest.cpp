#include "platform/async/CancellationToken.h"

#include "platform/async/CompletionSource.h"
#include "platform/base/LogCapture.h"

#include <gmock/gmock.h>

#include <optional>
#include <stdexcept>
#include <vector>

namespace Platform
{
namespace
{

using testing::ElementsAre;

class CancellationTokenTest : public testing::Test
{
protected:
    std::function<void()> Note(int number)
    {
        return [this, number] { heard.push_back(number); };
    }

    std::vector<int> heard;
    CancellationSource source;
    const CancellationToken token = source.Token();
};

TEST_F(CancellationTokenTest, TellsItsCallbacksOnceInOrder)
{
    const auto first = token.Register(Note(1));
    const auto second = token.Register(Note(2));
    EXPECT_NO_THROW(token.ThrowIfCancellationRequested());

    source.Cancel();
    source.Cancel();
    EXPECT_THAT(heard, ElementsAre(1, 2));
    EXPECT_THROW(token.ThrowIfCancellationRequested(), OperationCancelled);

    const auto late = token.Register(Note(3));
    EXPECT_THAT(heard, ElementsAre(1, 2, 3));
}

TEST_F(CancellationTokenTest, ForgetsWhatIsDisposedEvenWhileCallbacksRun)
{
    auto disposed = token.Register(Note(1));
    disposed.Dispose();
    CancellationRegistration own, next;
    own = token.Register([&] {
        own.Dispose();
        next.Dispose();
        heard.push_back(2);
    });
    next = token.Register(Note(3));
    const auto last = token.Register(Note(4));

    source.Cancel();
    EXPECT_THAT(heard, ElementsAre(2, 4));
}

TEST_F(CancellationTokenTest, ACallbackThatThrowsKeepsTheOthersFromNothing)
{
    Log::Capture log;
    const auto broken = token.Register([] { throw std::runtime_error("broken"); });
    const auto next = token.Register(Note(1));
    source.Cancel();
    EXPECT_THAT(heard, ElementsAre(1));
    EXPECT_THAT(log.Texts(Log::Level::Error), ElementsAre(testing::HasSubstr("broken")));
}

TEST_F(CancellationTokenTest, ACallbackMayEndTheSource)
{
    auto own = std::make_unique<CancellationSource>();
    const auto first = own->Token().Register([&] { own.reset(); });
    const auto second = own->Token().Register(Note(1));
    own->Cancel();
    EXPECT_THAT(heard, ElementsAre(1));
}

TEST_F(CancellationTokenTest, LinkedSourcesFollowEitherParentButNotTheOtherWay)
{
    const CancellationSource other;
    const CancellationSource byFirst(token, other.Token()), bySecond(other.Token(), token), alone(token);
    alone.Cancel();
    EXPECT_FALSE(source.IsCancellationRequested());

    source.Cancel();
    EXPECT_TRUE(byFirst.IsCancellationRequested());
    EXPECT_TRUE(bySecond.IsCancellationRequested());
    EXPECT_FALSE(other.IsCancellationRequested());
    EXPECT_TRUE(CancellationSource(token).IsCancellationRequested());
}

TEST_F(CancellationTokenTest, ALinkedTokenWorksWithoutItsSource)
{
    const auto registration = CancellationSource(CancellationSource(token).Token()).Token().Register(Note(1));
    source.Cancel();
    EXPECT_THAT(heard, ElementsAre(1));
}

// If a token that nobody can cancel any more kept its callbacks, a coroutine and the callback that should cancel it
// would keep each other alive for ever.
TEST_F(CancellationTokenTest, LetsGoOfCallbacksThatNobodyCanCallAnyMore)
{
    const auto held = std::make_shared<int>();
    std::optional<CancellationSource> parent(std::in_place);
    std::optional<CancellationSource> linked(std::in_place, parent->Token());
    const auto registration = linked->Token().Register([held] {});

    linked.reset();
    EXPECT_EQ(held.use_count(), 2); // the parent can still call the callback
    parent.reset();
    EXPECT_EQ(held.use_count(), 1);
    EXPECT_FALSE(token.IsCancellationRequested());
}

} // namespace
} // namespace Platform
