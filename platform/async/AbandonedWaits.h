#pragma once

#include "platform/async/TaskState.h"

#include <vector>

namespace Platform
{

// Waits that can't complete any more, because their last CompletionSource was destroyed. The frame loop makes them fail
// at the start of the next frame, so that no coroutine resumes inside the destructor of the source. Once no more
// frames come, the waiting coroutines are destroyed without being resumed.
class AbandonedWaits
{
public:
    AbandonedWaits();
    ~AbandonedWaits();
    AbandonedWaits(const AbandonedWaits&) = delete;
    AbandonedWaits& operator=(const AbandonedWaits&) = delete;

    void Fail();

    static void Add(Detail::TaskState& task) noexcept;

private:
    std::vector<Detail::Shared<Detail::TaskState>> _tasks;
    AbandonedWaits* _outer;

    static inline AbandonedWaits* s_current = nullptr;
};

} // namespace Platform
