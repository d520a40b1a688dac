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

class BackendSession;

// The game's client for its backend:
//
//     const auto catalog = co_await backend.Call(GetCatalogItemsRequest{}, token);
//
// Answers arrive at the start of a later frame. An error throws a BackendException; a request that times out
// (k_timeout) fails with NoConnection. Each client has a sign-in of its own.
class BackendClient
{
public:
    static constexpr std::chrono::seconds k_timeout{15};

    BackendClient(IBackend& backend, Platform::FrameLoop& frames);
    // Pending requests are cancelled, but the backend may still carry them out.
    ~BackendClient();
    BackendClient(const BackendClient&) = delete;
    BackendClient& operator=(const BackendClient&) = delete;

    template <typename Request>
    Platform::Task<typename Request::Answer> Call(Request request, const Platform::CancellationToken& token = {});

    // A session of the player who is signed in now. It keeps sending as this player, even after another one has signed
    // in.
    BackendSession Session() const;

    // Whether a player has signed in, and the id of the last one who did. Without a sign-in, the id is empty.
    bool IsSignedIn() const;
    const std::string& PlayerId() const;

private:
    friend class BackendSession;
    struct State;

    std::shared_ptr<State> _state;
};

// Sends requests as one player, even after another one has signed in to the client. Once the client is destroyed,
// requests are cancelled.
class BackendSession
{
public:
    template <typename Request>
    Platform::Task<typename Request::Answer> Call(Request request, const Platform::CancellationToken& token = {}) const
    {
        return Expect<typename Request::Answer>(Send(std::move(request), token));
    }

    // False once another player has signed in, because the game's models then hold that player's data.
    bool IsCurrent() const;

private:
    friend class BackendClient;
    explicit BackendSession(const std::shared_ptr<BackendClient::State>& state);

    Platform::Task<BackendReply> Send(BackendRequest request, const Platform::CancellationToken& token) const;

    template <typename Answer>
    static Platform::Task<Answer> Expect(Platform::Task<BackendReply> reply)
    {
        co_return std::get<Answer>(co_await std::move(reply));
    }

    std::weak_ptr<BackendClient::State> _state;
    std::string _playerId;
    std::string _ticket;
};

template <typename Request>
Platform::Task<typename Request::Answer> BackendClient::Call(Request request, const Platform::CancellationToken& token)
{
    return Session().Call(std::move(request), token);
}

} // namespace ZUB
