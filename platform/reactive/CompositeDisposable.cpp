#include "platform/reactive/CompositeDisposable.h"

#include "platform/async/Failure.h"
#include "platform/base/Bin.h"

#include <exception>

namespace Platform
{

CompositeDisposable::~CompositeDisposable()
{
    if (!_items.empty())
        CallAndLogFailure("A disposal failed", [this] { Dispose(); });
}

void CompositeDisposable::Add(std::shared_ptr<IDisposable> disposable)
{
    if (!disposable)
        return;
    if (!_isDisposed)
        return _items.push_back(std::move(disposable));
    Bin::Add(disposable);
    disposable->Dispose();
}

void CompositeDisposable::Dispose()
{
    _isDisposed = true;
    std::exception_ptr failure;
    for (auto& item : std::exchange(_items, {}))
    {
        try
        {
            item->Dispose();
        }
        catch (...)
        {
            if (!failure)
                failure = std::current_exception();
        }
        Bin::Add(std::move(item));
    }
    if (failure)
        std::rethrow_exception(failure);
}

} // namespace Platform
