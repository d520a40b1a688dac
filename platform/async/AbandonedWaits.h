#pragma once

#include "platform/async/TaskState.h"

#include <vector>

namespace Platform
{

// Waits that can't complete any more, because their last CompletionSource is gone. The frame loop fails them at the
// next frame's start, so that the waiting coroutines notice, and never within the destructor that dropped the source.
// Once no more frames come, the waiting coroutines are destroyed without being resumed.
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
