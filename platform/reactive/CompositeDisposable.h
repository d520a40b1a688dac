#pragma once

#include "platform/base/Disposable.h"
#include "platform/reactive/DisposableHandle.h"

#include <memory>
#include <vector>

namespace Platform
{

// Owns things that end together: disposes them once, in the order of adding, and lets go of them. Their memory waits in
// the bin. What is added later is disposed at once.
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

    // When something fails, the rest is disposed all the same, and the first failure is thrown afterwards.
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
