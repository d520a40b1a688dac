#include "platform/async/WaitList.h"

namespace Platform
{

// The task's state is itself the list node, so that a wait costs one allocation. The list is the task's producer.
class WaitList::Entry final : public Detail::TaskResult<void>, public Link<Entry>, private CancellationCallback
{
public:
    Entry(const CancellationToken& token, std::function<bool()> condition) : _condition(std::move(condition))
    {
        AddProducer();
        token.Register(*this);
    }

    void Check() noexcept
    {
        const Detail::Shared keep(this);
        // The condition is moved out first, because it may cancel this entry.
        auto condition = std::exchange(_condition, nullptr);
        TaskStatus ending = TaskStatus::Completed;
        try
        {
            if (condition && !condition())
                ending = TaskStatus::Pending;
        }
        catch (...)
        {
            ending = Detail::EndingByException(exception);
        }

        if (ending != TaskStatus::Pending)
            Finish(ending);
        else if (status == TaskStatus::Pending)
            _condition = std::move(condition);
    }

    void Abandon()
    {
        CancellationCallback::Unlink();
        RemoveProducer();
    }

private:
    void OnCancelled() noexcept override { Finish(TaskStatus::Cancelled); }

    void Finish(TaskStatus ending) noexcept
    {
        if (status != TaskStatus::Pending)
            return;
        Link<Entry>::Unlink();
        CancellationCallback::Unlink();
        _condition = nullptr;
        End(ending);
        RemoveProducer();
    }

    std::function<bool()> _condition;
};

WaitList::~WaitList()
{
    while (Entry* entry = _waits.TakeFirst())
        entry->Abandon();
}

Task<> WaitList::Wait(CancellationToken token, std::function<bool()> condition)
{
    if (token.IsCancellationRequested())
        return Task<>::FromCancelled();
    auto& entry = *new Entry(token, std::move(condition));
    _waits.AddLast(entry);
    return Task<>(entry);
}

void WaitList::Resume()
{
    LinkList<Entry> due, checked;
    due.Append(_waits);
    while (Entry* entry = due.TakeFirst())
    {
        // Each entry is always in one of the lists, so that it can unlink itself if it is cancelled.
        checked.AddLast(*entry);
        entry->Check();
    }
    checked.Append(_waits);
    _waits.Append(checked);
}

} // namespace Platform
