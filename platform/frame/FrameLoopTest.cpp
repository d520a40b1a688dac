#include "platform/frame/FrameLoop.h"

#include "platform/async/CompletionSource.h"
#include "platform/base/Bin.h"
#include "platform/base/LogCapture.h"
#include "platform/frame/Background.h"

#include <gmock/gmock.h>

#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

namespace Platform
{
namespace
{

using testing::ElementsAre;

class FrameLoopTest : public testing::Test
{
protected:
    std::function<void()> Note(std::string name)
    {
        return [this, name] { heard.push_back(name); };
    }
    Task<> NoteAfter(Task<> task, std::string name)
    {
        co_await task;
        heard.push_back(name);
    }
    // The number of frames until the task ends.
    int FramesUntilEndOf(const Task<>& task, double frameDuration)
    {
        int frames = 0;
        for (; !task.HasEnded() && frames < 1000; ++frames)
            loop.Step(frameDuration);
        return frames;
    }

    std::vector<std::string> heard;
    FrameLoop loop;
    CancellationSource cancellation;
    const CancellationToken token = cancellation.Token();
};

// A coroutine mustn't hang silently when the source that it waits for is destroyed.
TEST_F(FrameLoopTest, FailsAWaitThatNobodyCanEndInTheNextFrame)
{
    const auto held = std::make_shared<int>();
    const auto wait = [](Task<> task, std::vector<std::string>& heard, std::shared_ptr<int>) -> Task<> {
        try
        {
            co_await task;
        }
        catch (const std::exception& failure)
        {
            heard.emplace_back(failure.what());
        }
    };
    std::optional<CompletionSource<>> source(std::in_place);
    const Task<> waiting = wait(source->GetTask(), heard, held);
    source.reset();
    EXPECT_FALSE(waiting.HasEnded()) << "never within the destructor";
    loop.Step(0.1);
    EXPECT_TRUE(waiting.IsCompleted());
    EXPECT_THAT(heard, ElementsAre("Nobody can end this wait any more."));

    std::optional<FrameLoop> shortLived(std::in_place);
    const Task<> last = wait(CompletionSource<>().GetTask(), heard, held);
    EXPECT_EQ(held.use_count(), 2);
    shortLived.reset();
    loop.Step(0.1);
    EXPECT_EQ(held.use_count(), 1) << "the frames went on elsewhere";
}

TEST_F(FrameLoopTest, RunsItsPhasesInOrder)
{
    std::vector<DisposableHandle> hooks;
    for (const auto& [event, name] : std::vector<std::pair<FrameEvent, std::string>>{
             {FrameEvent::Draw, "draw"},
             {FrameEvent::Layout, "layout"},
             {FrameEvent::PostLateUpdate, "post-late update"},
             {FrameEvent::LateUpdate, "late update"},
             {FrameEvent::PostUpdate, "post-update"},
             {FrameEvent::Update, "update"},
             {FrameEvent::Completions, "completions"},
             {FrameEvent::Input, "input"}})
        hooks.push_back(loop.On(event, Note(name)));
    loop.Post(Note("posted"));
    const Task<> update = NoteAfter(loop.NextUpdate(token), "next update");
    Bin::Add(std::shared_ptr<void>(&loop, [note = Note("freed")](void*) { note(); }));

    loop.Step(0.1);
    EXPECT_THAT(
        heard, ElementsAre(
                   "input", "posted", "completions", "next update", "update", "post-update", "late update",
                   "post-late update", "layout", "draw", "freed"));
}

TEST_F(FrameLoopTest, GoesOnWhenAHookThrowsOrLeaves)
{
    Log::Capture log;
    DisposableHandle own, leaving;
    own = loop.On(FrameEvent::Update, [&] {
        own.Dispose();
        leaving.Dispose();
        throw std::runtime_error("broken");
    });
    leaving = loop.On(FrameEvent::Update, Note("left"));
    const auto next = loop.On(FrameEvent::Update, Note("next"));
    loop.Post([] { throw std::runtime_error("broken, too"); });
    const auto late = loop.On(FrameEvent::LateUpdate, Note("late"));

    loop.Step(0.1);
    loop.Step(0.1);
    EXPECT_THAT(heard, ElementsAre("next", "late", "next", "late"));
    EXPECT_EQ(log.Texts(Log::Level::Error).size(), 2u);
}

TEST_F(FrameLoopTest, WaitsInALoopTakeOneFrameEachAndKeepTheirOrder)
{
    const auto repeat = [](FrameLoop& loop, std::vector<std::string>& heard, std::string name) -> Task<> {
        for (;;)
        {
            co_await loop.NextUpdate({});
            heard.push_back(name);
        }
    };
    const Task<> first = repeat(loop, heard, "first"), second = repeat(loop, heard, "second");
    loop.Step(0.1);
    loop.Step(0.1);
    EXPECT_THAT(heard, ElementsAre("first", "second", "first", "second"));
}

TEST_F(FrameLoopTest, DelaysFollowTheirClock)
{
    EXPECT_EQ(FramesUntilEndOf(loop.Delay(1, token), 0.1), 10);
    EXPECT_EQ(FramesUntilEndOf(loop.Delay(0, token), 0.1), 1);
    EXPECT_EQ(FramesUntilEndOf(loop.Delay(0.9, token), 5), 3); // a frame advances game time by at most 0.3 s
    EXPECT_EQ(FramesUntilEndOf(loop.DelayRealTime(10, token), 5), 2);

    loop.SetTimeScale(0.5);
    EXPECT_EQ(FramesUntilEndOf(loop.Delay(1, token), 0.1), 20);
    EXPECT_EQ(FramesUntilEndOf(loop.DelayRealTime(1, token), 0.1), 10);
}

TEST_F(FrameLoopTest, ClocksCountWhatTheyShould)
{
    using namespace std::chrono_literals;
    const auto date = std::chrono::system_clock::time_point(1'000'000s);
    loop.SetUtcNow(date);
    loop.SetTimeScale(2);
    loop.Step(0.125);
    loop.Step(1);

    EXPECT_DOUBLE_EQ(loop.GameTime(), 0.25 + 0.6);
    EXPECT_DOUBLE_EQ(loop.FrameDuration(), 0.6);
    EXPECT_DOUBLE_EQ(loop.RealTime(), 1.125);
    EXPECT_DOUBLE_EQ(loop.UnscaledFrameDuration(), 1);
    EXPECT_EQ(loop.FrameCount(), 2);
    EXPECT_EQ(loop.UtcNow(), date + 1125ms);
}

TEST_F(FrameLoopTest, UntilLooksOnceAFrame)
{
    int looks = 0;
    const Task<> third = loop.Until([&] { return ++looks == 3; }, token);
    const Task<> broken = loop.Until([]() -> bool { throw std::runtime_error("broken"); }, token);
    EXPECT_EQ(FramesUntilEndOf(third, 0.1), 3);
    EXPECT_TRUE(broken.IsFailed());
}

TEST_F(FrameLoopTest, CancelledWaitsEndAtOnceAndLeaveNothingBehind)
{
    const auto held = std::make_shared<int>();
    const Task<> until = loop.Until([held] { return false; }, token);
    const Task<> delay = loop.Delay(1, token);
    const Task<> waiter = NoteAfter(delay, "never");
    loop.Step(0.1);

    cancellation.Cancel();
    EXPECT_TRUE(until.IsCancelled());
    EXPECT_TRUE(waiter.IsCancelled());
    EXPECT_EQ(held.use_count(), 1);
    for (const auto& late : {loop.NextUpdate(token), loop.Delay(1, token)})
        EXPECT_TRUE(late.IsCancelled());
    loop.Step(2);
    EXPECT_THAT(heard, ElementsAre());
}

TEST_F(FrameLoopTest, WaitsMayBeCancelledWhileTheyAreLookedAt)
{
    const Task<> before = loop.Until([] { return false; }, token);
    const Task<> own = loop.Until(
        [this] {
            cancellation.Cancel();
            return true;
        },
        token);
    const Task<> after = loop.NextUpdate(token), other = loop.NextUpdate({});
    loop.Step(0.1);
    EXPECT_TRUE(before.IsCancelled());
    EXPECT_TRUE(own.IsCancelled());
    EXPECT_TRUE(after.IsCancelled());
    EXPECT_TRUE(other.IsCompleted());
}

TEST_F(FrameLoopTest, BackgroundResultsArriveOnTheMainThread)
{
    Jobs jobs(2);
    const auto mainThread = std::this_thread::get_id();
    const auto use = [](Task<std::unique_ptr<int>> number) -> Task<std::thread::id> {
        EXPECT_EQ(*co_await std::move(number), 7);
        co_return std::this_thread::get_id();
    };
    const Task<std::thread::id> user = use(RunInBackground(loop, jobs, [mainThread] {
        EXPECT_NE(std::this_thread::get_id(), mainThread);
        return std::make_unique<int>(7);
    }));
    const Task<> broken = RunInBackground(loop, jobs, [] { throw std::runtime_error("broken"); });
    while (!user.HasEnded() || !broken.HasEnded())
    {
        loop.Step(0.001);
        std::this_thread::yield();
    }
    EXPECT_EQ(user.Result(), mainThread);
    EXPECT_TRUE(broken.IsFailed());
}

TEST_F(FrameLoopTest, TellsOfPauseFocusAndQuitOnce)
{
    std::vector<DisposableHandle> hooks;
    for (const auto& [event, name] : std::vector<std::pair<FrameEvent, std::string>>{
             {FrameEvent::Paused, "paused"},
             {FrameEvent::Resumed, "resumed"},
             {FrameEvent::FocusGained, "focus gained"},
             {FrameEvent::FocusLost, "focus lost"},
             {FrameEvent::Quit, "quit"}})
        hooks.push_back(loop.On(event, Note(name)));
    for (const bool on : {true, true, false})
    {
        loop.SetPaused(on);
        loop.SetFocused(on);
    }
    EXPECT_THAT(heard, ElementsAre("paused", "resumed", "focus lost"));

    heard.clear();
    loop.SetTargetFrameRate(1000);
    const auto quit = loop.On(FrameEvent::Update, [this] {
        if (loop.FrameCount() == 3)
            loop.Quit();
    });
    loop.Run();
    EXPECT_EQ(loop.FrameCount(), 3);
    EXPECT_THAT(heard, ElementsAre("quit"));
}

} // namespace
} // namespace Platform
