#include "services/AvatarServiceClient.h"

#include "platform/async/CompletionSource.h"
#include "platform/frame/FrameLoop.h"

#include <nlohmann/json.hpp>

namespace ZUB
{
namespace
{

struct Call
{
    std::string address;
    Platform::CompletionSource<std::string> answer;
    Platform::CancellationRegistration cancellation;
    double deadline = 0;
};

// The error message in the response's JSON, or the status if there is none.
std::string MessageOf(const WebReply& reply)
{
    const auto json = nlohmann::json::parse(reply.body, nullptr, false);
    const auto message = json.is_object() ? json.find("message") : json.end();
    return json.is_object() && message != json.end() && message->is_string() ? message->get<std::string>()
                                                                             : "status " + std::to_string(reply.status);
}

} // namespace

// Tasks may only be completed on the main thread, but replies come on any thread. So reply callbacks hold only the
// call's number, with which the main thread finds the task here.
struct AvatarServiceClient::State
{
    IAvatarService& service;
    Platform::FrameLoop& frames;
    std::map<std::uint64_t, Call> calls; // by number, so the oldest comes first
    std::uint64_t lastNumber = 0;
    Platform::DisposableHandle watch;

    void End(std::uint64_t number, WebReply reply)
    {
        auto node = calls.extract(number);
        if (node.empty())
            return; // cancelled or timed out
        const Call call = std::move(node.mapped());
        const auto fail = [&](const std::string& reason) {
            call.answer.TrySetException(
                std::make_exception_ptr(AvatarServiceError(reply.status, call.address + ": " + reason)));
        };
        if (!reply.IsGood())
            fail(reply.status == 0 ? "no answer came" : MessageOf(reply));
        else if (reply.body.size() > k_largestAnswer)
            fail("the answer is too large");
        else
            call.answer.TrySetResult(std::move(reply.body));
    }
};

AvatarServiceClient::AvatarServiceClient(IAvatarService& service, Platform::FrameLoop& frames)
    : _state(std::make_shared<State>(service, frames))
{
    _state->watch = frames.On(Platform::FrameEvent::Completions, [weak = std::weak_ptr(_state)] {
        const auto state = weak.lock();
        while (state && !state->calls.empty() && state->calls.begin()->second.deadline <= state->frames.RealTime())
            state->End(state->calls.begin()->first, {});
    });
}

AvatarServiceClient::~AvatarServiceClient()
{
    const auto calls = std::exchange(_state->calls, {});
    for (const auto& [number, call] : calls)
        call.answer.TrySetCancelled();
}

Platform::Task<std::string> AvatarServiceClient::Send(WebRequest request, const Platform::CancellationToken& token)
{
    if (token.IsCancellationRequested())
        return Platform::Task<std::string>::FromCancelled();
    const std::uint64_t number = ++_state->lastNumber;
    const std::weak_ptr weak = _state;
    Call& call = _state->calls[number];
    call.address = request.address.substr(0, request.address.find('?'));
    call.deadline = _state->frames.RealTime() + k_timeout;
    call.cancellation = token.Register([weak, number] {
        const auto state = weak.lock();
        if (auto node = state ? state->calls.extract(number) : decltype(state->calls)::node_type())
            node.mapped().answer.TrySetCancelled();
    });
    auto task = call.answer.GetTask();
    _state->service.Handle(std::move(request), [weak, number, &frames = _state->frames](WebReply reply) {
        frames.Post([weak, number, reply = std::move(reply)]() mutable {
            if (const auto state = weak.lock())
                state->End(number, std::move(reply));
        });
    });
    return task;
}

} // namespace ZUB
