#include "platform/reactive/DisposableHandle.h"

#include "platform/async/Failure.h"
#include "platform/base/Bin.h"

namespace Platform
{
namespace
{

class Once final : public IDisposable
{
public:
    explicit Once(std::function<void()> function) : _function(std::move(function)) {}

    void Dispose() override
    {
        if (const auto function = std::exchange(_function, nullptr))
            function();
    }

private:
    std::function<void()> _function;
};

} // namespace

DisposableHandle::DisposableHandle(std::function<void()> onDispose)
    : _disposable(std::make_shared<Once>(std::move(onDispose)))
{}

DisposableHandle& DisposableHandle::operator=(DisposableHandle&& other) noexcept
{
    if (this != &other)
    {
        if (_disposable)
            DisposeAndLogFailure();
        _disposable = std::move(other._disposable);
    }
    return *this;
}

void DisposableHandle::Dispose()
{
    if (const auto disposable = std::move(_disposable))
    {
        Bin::Add(disposable);
        disposable->Dispose();
    }
}

void DisposableHandle::DisposeAndLogFailure() noexcept
{
    CallAndLogFailure("A disposal failed", [this] { Dispose(); });
}

} // namespace Platform
