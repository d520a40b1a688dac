#pragma once

#include "platform/async/TaskState.h"

#include <vector>

namespace Platform
{

// Waits that nobody can end any more, because the last CompletionSource has gone. Whoever owns the frames keeps one of
// these and fails such waits at the next frame's start, so that the flow hears of it; never within the destructor that
// dropped the source. When no more frames come, the waiting coroutines end where they stand: their locals are
// destroyed, their code doesn't continue.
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
