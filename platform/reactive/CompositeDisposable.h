#pragma once

#include "platform/base/Disposable.h"
#include "platform/reactive/DisposableHandle.h"

#include <memory>
#include <vector>

namespace Platform
{

// Owns disposables that end together: disposes each once, in the order of adding, and releases it. Their memory is
// freed at the end of the frame (see Bin). What is added after Dispose is disposed at once.
class CompositeDisposable final : public IDisposable
{
public:
    CompositeDisposable() = default;
    ~CompositeDisposable() override;
    CompositeDisposable(const CompositeDisposable&) = delete;
    CompositeDisposable& operator=(const CompositeDisposable&) = delete;

    // Null is ignored.
    void Add(std::shared_ptr<IDisposable> disposable);
    void Add(DisposableHandle handle) { Add(handle.Release()); }

    // If a disposable throws, the others are still disposed, and the first exception is rethrown afterwards.
    void Dispose() override;
    bool IsDisposed() const { return _isDisposed; }

private:
    std::vector<std::shared_ptr<IDisposable>> _items;
    bool _isDisposed = false;
};

// Adds the disposable and hands it back, so that it can be made, owned and used in one line.
template <typename T>
std::shared_ptr<T> AddTo(std::shared_ptr<T> disposable, CompositeDisposable& owner)
{
    owner.Add(disposable);
    return disposable;
}
inline void AddTo(DisposableHandle handle, CompositeDisposable& owner) { owner.Add(std::move(handle)); }

} // namespace Platform
