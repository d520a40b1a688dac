#include "services/BackendClient.h"

#include "platform/async/CompletionSource.h"
#include "platform/frame/FrameLoop.h"

namespace ZUB
{
namespace
{

struct WaitingCall
{
    Platform::CompletionSource<BackendReply> answer;
    Platform::CancellationRegistration cancellation;
    double deadline = 0;
};

} // namespace

// Tasks may only be completed on the main thread, but replies come on any thread. So reply callbacks hold only the
// call's number, with which the main thread finds the task here.
struct BackendClient::State
{
    IBackend& backend;
    Platform::FrameLoop& frames;
    SignInAnswer player;
    std::map<std::uint64_t, WaitingCall> calls; // by number, so the oldest comes first
    std::uint64_t lastNumber = 0;
    Platform::DisposableHandle watch;

    std::optional<WaitingCall> Take(std::uint64_t number)
    {
        auto node = calls.extract(number);
        if (node.empty())
            return std::nullopt; // cancelled or timed out
        return std::move(node.mapped());
    }

    void End(std::uint64_t number, BackendReply reply)
    {
        const auto call = Take(number);
        if (!call)
            return;
        if (auto* error = std::get_if<BackendError>(&reply))
        {
            call->answer.TrySetException(std::make_exception_ptr(BackendException(std::move(*error))));
            return;
        }
        if (const auto* signIn = std::get_if<SignInAnswer>(&reply))
            player = *signIn;
        call->answer.TrySetResult(std::move(reply));
    }

    void GiveUpOverdue()
    {
        while (!calls.empty() && calls.begin()->second.deadline <= frames.RealTime())
            End(calls.begin()->first, BackendError(BackendErrorCode::NoConnection, "No answer came in time"));
    }
};

BackendClient::BackendClient(IBackend& backend, Platform::FrameLoop& frames)
    : _state(std::make_shared<State>(backend, frames))
{
    _state->watch = frames.On(Platform::FrameEvent::Completions, [weak = std::weak_ptr(_state)] {
        if (const auto state = weak.lock())
            state->GiveUpOverdue();
    });
}

BackendClient::~BackendClient()
{
    const auto calls = std::exchange(_state->calls, {});
    for (const auto& [number, call] : calls)
        call.answer.TrySetCancelled();
}

bool BackendClient::IsSignedIn() const { return !_state->player.ticket.empty(); }
const std::string& BackendClient::PlayerId() const { return _state->player.playerId; }

BackendSession BackendClient::Session() const { return BackendSession(_state); }

BackendSession::BackendSession(const std::shared_ptr<BackendClient::State>& state)
    : _state(state), _playerId(state->player.playerId), _ticket(state->player.ticket)
{}

bool BackendSession::IsCurrent() const
{
    const auto state = _state.lock();
    return state && state->player.playerId == _playerId;
}

Platform::Task<BackendReply>
BackendSession::Send(BackendRequest request, const Platform::CancellationToken& token) const
{
    const auto state = _state.lock();
    if (!state || token.IsCancellationRequested())
        return Platform::Task<BackendReply>::FromCancelled();

    const std::uint64_t number = ++state->lastNumber;
    const std::weak_ptr weak = _state;
    WaitingCall& call = state->calls[number];
    call.deadline = state->frames.RealTime() + std::chrono::duration<double>(BackendClient::k_timeout).count();
    call.cancellation = token.Register([weak, number] {
        const auto state = weak.lock();
        if (const auto cancelled = state ? state->Take(number) : std::nullopt)
            cancelled->answer.TrySetCancelled();
    });
    auto task = call.answer.GetTask();

    state->backend.Handle(_ticket, std::move(request), [weak, number, &frames = state->frames](BackendReply reply) {
        frames.Post([weak, number, reply = std::move(reply)]() mutable {
            if (const auto state = weak.lock())
                state->End(number, std::move(reply));
        });
    });
    return task;
}

} // namespace ZUB
