#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "services/Backend.h"

#include <chrono>
#include <memory>

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

// The game's way to its backend:
//
//     const auto catalog = co_await backend.Call(GetCatalogItemsRequest{}, token);
//
// Answers arrive at the start of a later frame. A refusal throws a BackendException; so does, with NoConnection, a
// request that has no answer after k_answerLimit. Each client has a sign-in of its own.
class BackendClient
{
public:
    static constexpr std::chrono::seconds k_answerLimit{15};

    BackendClient(IBackend& backend, Platform::FrameLoop& frames);
    // Requests still under way end cancelled; the backend may carry them out all the same.
    ~BackendClient();
    BackendClient(const BackendClient&) = delete;
    BackendClient& operator=(const BackendClient&) = delete;

    template <typename Request>
    Platform::Task<typename Request::Answer> Call(Request request, const Platform::CancellationToken& token = {})
    {
        return Expect<typename Request::Answer>(Send(std::move(request), token));
    }

    // The last successful sign-in. The ids are empty before it.
    bool IsSignedIn() const;
    const std::string& PlayerId() const;
    const BackendEntity& Entity() const;

private:
    struct State;

    Platform::Task<BackendReply> Send(BackendRequest request, const Platform::CancellationToken& token);

    template <typename Answer>
    static Platform::Task<Answer> Expect(Platform::Task<BackendReply> reply)
    {
        co_return std::get<Answer>(co_await std::move(reply));
    }

    std::shared_ptr<State> _state;
};

} // namespace ZUB
