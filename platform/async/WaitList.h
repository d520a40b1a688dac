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
    // Those who still wait fail, as with CompletionSource.
    ~WaitList();

    // The next moment or, with a condition, the first at which it holds. What the condition throws fails the task.
    Task<> Wait(CancellationToken token, std::function<bool()> condition = {});

    // The moment has come. Tasks end in the order in which they began to wait; who waits anew meanwhile waits for the
    // next moment.
    void Resume();

    bool IsEmpty() const { return _waits.IsEmpty(); }

private:
    class Entry;

    LinkList<Entry> _waits;
};

} // namespace Platform
