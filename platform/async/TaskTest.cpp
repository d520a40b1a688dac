#include "platform/async/Task.h"

#include "platform/async/CompletionSource.h"
#include "platform/base/LogCapture.h"

#include <gmock/gmock.h>

#include <stdexcept>
#include <string>
#include <vector>

namespace Platform
{
namespace
{

using testing::ElementsAre;
using testing::HasSubstr;

using Diary = std::vector<std::string>;

// Records its destruction.
struct Witness
{
    Witness(Diary& diary, std::string name) : diary(&diary), name(std::move(name)) {}
    Witness(Witness&& other) noexcept : diary(std::exchange(other.diary, nullptr)), name(std::move(other.name)) {}
    ~Witness()
    {
        if (diary)
            diary->push_back(name + " ended");
    }

    Diary* diary;
    std::string name;
};

Task<int> AddOne(Task<int> number) { co_return co_await number + 1; }

Task<> Await(Task<> task) { co_await task; }

Task<> Note(Task<> task, Diary& diary, std::string name)
{
    co_await task;
    diary.push_back(name);
}

Task<> Fail()
{
    throw std::runtime_error("broken");
    co_return;
}

TEST(Task, RunsToItsFirstRealWaitAndGoesOnInsideTheCompletion)
{
    CompletionSource<int> source;
    const Task<int> sum = AddOne(AddOne(source.GetTask()));
    EXPECT_FALSE(sum.HasEnded());

    EXPECT_TRUE(source.TrySetResult(40));
    EXPECT_EQ(sum.Result(), 42);

    EXPECT_FALSE(source.TrySetResult(50));
    EXPECT_FALSE(source.TrySetCancelled());
    EXPECT_EQ(source.GetTask().Result(), 40);
}

TEST(Task, HandsEveryKindOfEndingThroughAChainOfWaits)
{
    const auto failure = std::make_exception_ptr(std::runtime_error("broken"));
    struct Case
    {
        std::function<void(CompletionSource<int>&)> end;
        TaskStatus status;
    };
    for (const auto& [end, status] : {
             Case{[](auto& source) { source.TrySetResult(1); }, TaskStatus::Completed},
             Case{[&](auto& source) { source.TrySetException(failure); }, TaskStatus::Failed},
             Case{[](auto& source) { source.TrySetCancelled(); }, TaskStatus::Cancelled},
         })
    {
        CompletionSource<int> source;
        const Task<int> before = AddOne(AddOne(source.GetTask()));
        end(source);
        const Task<int> after = AddOne(source.GetTask());

        EXPECT_EQ(before.Status(), status);
        EXPECT_EQ(after.Status(), status);
        EXPECT_EQ(before.Exception(), status == TaskStatus::Failed ? failure : nullptr);
    }
}

TEST(Task, ReadyMadeTasksHaveEnded)
{
    EXPECT_EQ(AddOne(Task<int>::FromResult(1)).Result(), 2);
    EXPECT_TRUE(Await(CompletedTask()).IsCompleted());
    EXPECT_TRUE(Await(Task<>::FromCancelled()).IsCancelled());
    const Task<int> failed = Task<int>::FromException(std::make_exception_ptr(std::runtime_error("broken")));
    EXPECT_THROW(AddOne(failed).Result(), std::runtime_error);
}

TEST(Task, CancellationPassesHandlersOfFailures)
{
    const auto careful = [](Task<> task) -> Task<bool> {
        try
        {
            co_await task;
        }
        catch (const std::exception&)
        {
            co_return false;
        }
        co_return true;
    };
    EXPECT_TRUE(careful(Task<>::FromCancelled()).IsCancelled());
    EXPECT_FALSE(careful(Fail()).Result());
}

TEST(Task, ResumesItsWaitersInTheOrderInWhichTheyCame)
{
    Diary diary;
    CompletionSource<> source;
    const Task<> middle = Await(source.GetTask());
    std::vector<Task<>> waiters;
    for (const char* name : {"first", "second", "third"})
        waiters.push_back(Note(middle, diary, name));

    source.TrySetResult();
    EXPECT_THAT(diary, ElementsAre("first", "second", "third"));
}

TEST(Task, EndsItsFrameBeforeItsWaitersGoOn)
{
    Diary diary;
    CompletionSource<> source;
    const auto work = [](Task<> task, Witness, Diary& diary) -> Task<> {
        const Witness local(diary, "local");
        co_await task;
    };
    const Task<> waiter = Note(work(source.GetTask(), Witness(diary, "parameter"), diary), diary, "waiter");

    source.TrySetResult();
    EXPECT_THAT(diary, ElementsAre("local ended", "parameter ended", "waiter"));
}

TEST(Task, GivesAResultThatCannotBeCopiedToItsWaiter)
{
    const auto make = [](Task<> task) -> Task<std::unique_ptr<int>> {
        co_await task;
        co_return std::make_unique<int>(7);
    };
    const auto read = [](Task<std::unique_ptr<int>> task) -> Task<int> { co_return *co_await std::move(task); };
    CompletionSource<> source;
    const Task<int> early = read(make(source.GetTask()));
    source.TrySetResult();
    EXPECT_EQ(early.Result(), 7);
    EXPECT_EQ(read(make(CompletedTask())).Result(), 7);
}

TEST(Task, KeepsItsResultForOthersWhenOneWaiterLetsGoOfIt)
{
    const auto read = [](Task<std::string> task) -> Task<std::string> { co_return co_await std::move(task); };
    CompletionSource<std::string> source;
    const Task<std::string> shared = read(source.GetTask());
    const Task<std::string> early = read(shared);
    const std::string text = "a text too long for the small buffer of a string";
    source.TrySetResult(text);
    EXPECT_EQ(early.Result(), text);
    EXPECT_EQ(read(shared).Result(), text);
    EXPECT_EQ(shared.Result(), text);
}

constexpr int k_many = 1'000'000;

TEST(Task, AwaitsAMillionTasksThatFinishAtOnceOnAFlatStack)
{
    const auto loop = []() -> Task<int> {
        int sum = 0;
        for (int i = 0; i < k_many; ++i)
        {
            co_await CompletedTask();
            sum += co_await AddOne(Task<int>::FromResult(0));
        }
        co_return sum;
    };
    EXPECT_EQ(loop().Result(), k_many);
}

TEST(Task, ResumesAChainOfAMillionWaitsOnAFlatStack)
{
    CompletionSource<int> source;
    Task<int> last = source.GetTask();
    for (int i = 0; i < k_many; ++i)
        last = AddOne(std::move(last));

    source.TrySetResult(0);
    EXPECT_EQ(last.Result(), k_many);
}

TEST(Task, EndsAChainOfWaitsThatNobodyCanEndAnyMore)
{
    Diary diary;
    const auto work = [](Task<> task, Diary& diary) -> Task<> {
        const Witness local(diary, "local");
        co_await task;
        diary.push_back("went on");
    };
    std::optional<CompletionSource<>> source(std::in_place);
    Task<> last = work(source->GetTask(), diary);
    for (int i = 0; i < k_many; ++i)
        last = Await(std::move(last));

    auto copy = source;
    source.reset();
    EXPECT_THAT(diary, ElementsAre());
    copy.reset();
    EXPECT_THAT(diary, ElementsAre("local ended"));
    EXPECT_FALSE(last.HasEnded());

    const Task<> late = work(last, diary);
    EXPECT_THAT(diary, ElementsAre("local ended", "local ended")) << "a wait that begins too late would stay for ever";
    EXPECT_FALSE(late.HasEnded());
}

TEST(Task, ForgottenOnesLogTheirFailureAndNoCancellation)
{
    Log::Capture log;
    CompletionSource<> late;
    Await(late.GetTask()).Forget();
    Await(Task<>::FromCancelled()).Forget();
    EXPECT_TRUE(log.entries.empty());

    Fail().Forget();
    late.TrySetException(std::make_exception_ptr(std::runtime_error("late")));
    EXPECT_THAT(log.Texts(Log::Level::Error), ElementsAre(HasSubstr("broken"), HasSubstr("late")));
}

} // namespace
} // namespace Platform
