#pragma once

#include "platform/async/CompletionSource.h"
#include "platform/base/Jobs.h"
#include "platform/frame/FrameLoop.h"

#include <optional>
#include <type_traits>
#include <utility>

namespace Platform
{

// Calls the function on a worker thread. The task ends on the main thread, with the result. The function must not
// capture tasks, their sources or tokens: their reference counts aren't thread-safe. The loop must outlive the jobs.
template <typename Function, typename Result = std::invoke_result_t<Function&>>
Task<Result> RunInBackground(FrameLoop& loop, Jobs& jobs, Function function)
{
    struct Work
    {
        Function function;
        CompletionSource<Result> source;
        std::optional<Detail::ValueOf<Result>> result;
        std::exception_ptr failure;

        void Run()
        {
            try
            {
                if constexpr (std::is_void_v<Result>)
                    function();
                else
                    result.emplace(function());
            }
            catch (...)
            {
                failure = std::current_exception();
            }
        }

        void HandOver()
        {
            if (failure)
                source.TrySetException(failure);
            else if constexpr (std::is_void_v<Result>)
                source.TrySetResult();
            else
                source.TrySetResult(std::move(*result));
        }
    };

    auto work = std::make_shared<Work>(Work{std::move(function)});
    auto task = work->source.GetTask();
    // The work is moved, never copied, so that it and its task source are destroyed on the main thread.
    jobs.InBackground([&loop, work = std::move(work)]() mutable {
        work->Run();
        loop.Post([work = std::move(work)] { work->HandOver(); });
    });
    return task;
}

} // namespace Platform
