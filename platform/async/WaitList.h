#pragma once

#include "platform/async/Task.h"

#include <functional>

namespace Platform
{

// Tasks that wait for the same recurring event, such as the next frame.
class WaitList
{
public:
    WaitList() = default;
    // Pending waits fail, as with CompletionSource.
    ~WaitList();

    // The task ends at the next Resume or, with a condition, at the first Resume when the condition is true. If the
    // condition throws, the task fails.
    Task<> Wait(CancellationToken token, std::function<bool()> condition = {});

    // Ends the waiting tasks, in the order in which they began to wait. Waits that begin during Resume end at the
    // next Resume.
    void Resume();

private:
    class Entry;

    LinkList<Entry> _waits;
};

} // namespace Platform
