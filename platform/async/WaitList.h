#pragma once

#include "platform/async/Task.h"

#include <functional>

namespace Platform
{

// Tasks that wait for the same recurring moment, such as the next frame.
class WaitList
{
public:
    WaitList() = default;
    // Pending waits fail, as with CompletionSource.
    ~WaitList();

    // Ends at the next Resume or, with a condition, at the first one when it holds. If the condition throws, the task
    // fails.
    Task<> Wait(CancellationToken token, std::function<bool()> condition = {});

    // Ends the waiting tasks, in the order in which they began to wait. Waits that begin meanwhile end at the next
    // call.
    void Resume();

    bool IsEmpty() const { return _waits.IsEmpty(); }

private:
    class Entry;

    LinkList<Entry> _waits;
};

} // namespace Platform
