#pragma once

#include "platform/async/Link.h"
#include "platform/async/Shared.h"

#include <array>
#include <functional>
#include <memory>

namespace Platform
{

// Thrown where a cancelled task is awaited. Not a std::exception, so that error handlers don't swallow it.
class OperationCancelled
{};

// A cancellation callback without an allocation: called at most once, and unregistered by its destructor. Where an
// allocation doesn't matter, CancellationToken::Register with a function is simpler.
class CancellationCallback : public Link<CancellationCallback>
{
public:
    virtual void OnCancelled() noexcept = 0;
    // Called when all sources are destroyed, so that the token can't be cancelled any more.
    virtual void OnAbandoned() noexcept {}

protected:
    ~CancellationCallback() = default;

private:
    friend class CancellationToken;
    // Keeps a linked token alive, because its parents can still cancel it.
    Detail::Shared<Detail::RefCounted> _token;
};

// RAII handle for a callback: unregisters it when destroyed.
class [[nodiscard]] CancellationRegistration
{
public:
    CancellationRegistration() = default;
    void Dispose() { _callback.reset(); }

private:
    friend class CancellationToken;
    class Function;
    struct Delete
    {
        void operator()(Function* callback) const;
    };

    std::unique_ptr<Function, Delete> _callback;
};

// Tells a task that its result is no longer wanted. A default token is never cancelled. For the main thread.
class CancellationToken
{
public:
    CancellationToken() = default;

    bool IsCancellationRequested() const { return _state && _state->isCancelled; }
    bool CanBeCancelled() const { return _state && (_state->isCancelled || _state->sources > 0); }
    void ThrowIfCancellationRequested() const
    {
        if (IsCancellationRequested())
            throw OperationCancelled();
    }

    // Callbacks run inside Cancel, in the order of registration, or at once if the token is already cancelled. If a
    // callback throws, the exception is logged, and the others still run.
    CancellationRegistration Register(std::function<void()> callback) const;
    void Register(CancellationCallback& callback) const;

private:
    friend class CancellationSource;
    struct State;

    // Cancels a linked token when its parent is cancelled.
    class Parent final : public CancellationCallback
    {
    public:
        void Connect(const CancellationToken& parent, State& child);
        void OnCancelled() noexcept override;
        void OnAbandoned() noexcept override;

    private:
        State* _child = nullptr;
    };

    struct State final : Detail::RefCounted
    {
        void Cancel() noexcept;
        void RemoveSource() noexcept;

        LinkList<CancellationCallback> callbacks;
        std::array<Parent, 2> parents;
        int sources = 0; // sources and parents that can still cancel the token
        bool isCancelled = false;
    };

    Detail::Shared<State> _state;
};

// Cancels a token. Copies cancel the same token. Destroying a source cancels nothing.
class CancellationSource
{
public:
    CancellationSource();
    // Creates a linked source, which is also cancelled when either parent is.
    explicit CancellationSource(const CancellationToken& parent, const CancellationToken& otherParent = {});
    CancellationSource(const CancellationSource& other);
    CancellationSource(CancellationSource&&) noexcept = default;
    CancellationSource& operator=(CancellationSource other) noexcept;
    ~CancellationSource();

    const CancellationToken& Token() const { return _token; }
    bool IsCancellationRequested() const { return _token.IsCancellationRequested(); }

    // Runs all callbacks, and resumes the coroutines that wait with the token, before it returns.
    void Cancel() const;

private:
    CancellationToken _token;
};

} // namespace Platform
