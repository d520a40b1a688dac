#include "platform/async/CancellationToken.h"

#include "platform/async/Failure.h"

#include <utility>

namespace Platform
{

class CancellationRegistration::Function final : public CancellationCallback
{
public:
    explicit Function(std::function<void()> function) : _function(std::move(function)) {}

    // The function is moved out first, because it may dispose its registration and so destroy this object.
    void OnCancelled() noexcept override
    {
        const auto function = std::exchange(_function, nullptr);
        CallAndLogFailure("A cancellation callback failed", function);
    }
    void OnAbandoned() noexcept override { const auto function = std::exchange(_function, nullptr); }

private:
    std::function<void()> _function;
};

void CancellationRegistration::Delete::operator()(Function* callback) const { delete callback; }

CancellationRegistration CancellationToken::Register(std::function<void()> callback) const
{
    CancellationRegistration registration;
    if (CanBeCancelled())
    {
        registration._callback.reset(new CancellationRegistration::Function(std::move(callback)));
        Register(*registration._callback);
    }
    return registration;
}

void CancellationToken::Register(CancellationCallback& callback) const
{
    if (IsCancellationRequested())
        callback.OnCancelled();
    else if (CanBeCancelled())
    {
        _state->callbacks.AddLast(callback);
        callback._token = Detail::Shared<Detail::RefCounted>(&*_state);
    }
}

void CancellationToken::State::Cancel() noexcept
{
    if (std::exchange(isCancelled, true))
        return;
    const Detail::Shared keep(this);
    while (auto* callback = callbacks.TakeFirst())
        callback->OnCancelled();
}

void CancellationToken::State::RemoveSource() noexcept
{
    if (--sources > 0 || isCancelled)
        return;
    const Detail::Shared keep(this);
    while (auto* callback = callbacks.TakeFirst())
        callback->OnAbandoned();
}

void CancellationToken::Parent::Connect(const CancellationToken& parent, State& child)
{
    _child = &child;
    if (parent.CanBeCancelled())
        ++child.sources;
    parent.Register(*this);
}

void CancellationToken::Parent::OnCancelled() noexcept { _child->Cancel(); }
void CancellationToken::Parent::OnAbandoned() noexcept { _child->RemoveSource(); }

CancellationSource::CancellationSource()
{
    _token._state = Detail::Shared(new CancellationToken::State);
    _token._state->sources = 1;
}

CancellationSource::CancellationSource(const CancellationToken& parent, const CancellationToken& otherParent)
    : CancellationSource()
{
    _token._state->parents[0].Connect(parent, *_token._state);
    _token._state->parents[1].Connect(otherParent, *_token._state);
}

CancellationSource::CancellationSource(const CancellationSource& other) : _token(other._token)
{
    ++_token._state->sources;
}

CancellationSource& CancellationSource::operator=(CancellationSource other) noexcept
{
    std::swap(_token, other._token);
    return *this;
}

CancellationSource::~CancellationSource()
{
    if (_token._state)
        _token._state->RemoveSource();
}

void CancellationSource::Cancel() const { _token._state->Cancel(); }

} // namespace Platform
