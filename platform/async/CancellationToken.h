#pragma once

#include "platform/async/Link.h"
#include "platform/async/Shared.h"

#include <functional>
#include <memory>

namespace Platform
{

// Thrown where a cancelled task is awaited. It is no std::exception, so that no handler of failures swallows it.
class OperationCancelled
{};

// Told once when a token is cancelled; leaves the token when it ends. Most callers want CancellationToken::Register.
class CancellationCallback : public Link<CancellationCallback>
{
public:
    virtual void OnCancelled() noexcept = 0;

protected:
    ~CancellationCallback() = default;
};

// Keeps a callback registered while it lives.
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

// Tells a task that its result is no longer wanted. A default token never does. For the main thread.
class CancellationToken
{
public:
    CancellationToken() = default;

    bool IsCancellationRequested() const { return _state && _state->isCancelled; }
    void ThrowIfCancellationRequested() const
    {
        if (IsCancellationRequested())
            throw OperationCancelled();
    }

    // Callbacks run in the order of registering, inside Cancel. On a token that is cancelled already, at once. What a
    // callback throws is logged.
    CancellationRegistration Register(std::function<void()> callback) const;
    void Register(CancellationCallback& callback) const;

    friend bool operator==(const CancellationToken&, const CancellationToken&) = default;

private:
    friend class CancellationSource;
    struct State final : Detail::Counted
    {
        bool isCancelled = false;
        LinkList<CancellationCallback> callbacks;
        CancellationRegistration parents[2];
    };

    explicit CancellationToken(Detail::Shared<State> state) : _state(std::move(state)) {}

    Detail::Shared<State> _state;
};

// Copies cancel the same token. The end of a source cancels nothing.
class CancellationSource
{
public:
    CancellationSource();
    // Linked: cancelled with either of the tokens, too.
    explicit CancellationSource(const CancellationToken& parent, const CancellationToken& otherParent = {});

    CancellationToken Token() const { return _token; }
    bool IsCancellationRequested() const { return _token.IsCancellationRequested(); }

    void Cancel() const;

private:
    static void Cancel(CancellationToken::State& state);

    CancellationToken _token;
};

} // namespace Platform
