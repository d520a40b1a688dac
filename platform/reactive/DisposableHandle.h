#pragma once

#include "platform/base/Disposable.h"

#include <functional>
#include <memory>
#include <utility>

namespace Platform
{

// RAII handle that ends something, such as a subscription or an open screen, when it is disposed or destroyed. To tie
// several handles to one lifetime, add them to a CompositeDisposable.
class [[nodiscard]] DisposableHandle
{
public:
    DisposableHandle() = default;
    explicit DisposableHandle(std::shared_ptr<IDisposable> disposable) : _disposable(std::move(disposable)) {}
    // Calls the function once, when disposed.
    explicit DisposableHandle(std::function<void()> onDispose);

    // Calls Dispose. Exceptions are logged, because a destructor can't throw.
    ~DisposableHandle()
    {
        if (_disposable)
            DisposeAndLogFailure();
    }
    DisposableHandle(DisposableHandle&&) noexcept = default;
    DisposableHandle& operator=(DisposableHandle&& other) noexcept;

    void Dispose();
    explicit operator bool() const { return _disposable != nullptr; }

    // Transfers ownership: the caller has to dispose.
    std::shared_ptr<IDisposable> Release() { return std::move(_disposable); }

private:
    void DisposeAndLogFailure() noexcept;

    std::shared_ptr<IDisposable> _disposable;
};

// Calls a function on every disposal.
class DisposableAction final : public IDisposable
{
public:
    explicit DisposableAction(std::function<void()> callback) : _callback(std::move(callback)) {}

    void Dispose() override
    {
        if (_callback)
            _callback();
    }

private:
    std::function<void()> _callback;
};

} // namespace Platform
