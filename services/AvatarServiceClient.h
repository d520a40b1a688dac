#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "services/AvatarService.h"

#include <memory>
#include <stdexcept>

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

class AvatarServiceError : public std::runtime_error
{
public:
    AvatarServiceError(int status, const std::string& text) : std::runtime_error(text), _status(status) {}

    int Status() const { return _status; } // HTTP status; 0 if no response came

private:
    int _status;
};

// The game's client for the avatar service. Responses arrive at the start of a later frame.
class AvatarServiceClient
{
public:
    static constexpr double k_timeout = 60; // seconds: creating a model is slow
    static constexpr std::size_t k_largestAnswer = std::size_t{32} << 20;

    AvatarServiceClient(IAvatarService& service, Platform::FrameLoop& frames);
    // Pending requests are cancelled.
    ~AvatarServiceClient();
    AvatarServiceClient(const AvatarServiceClient&) = delete;
    AvatarServiceClient& operator=(const AvatarServiceClient&) = delete;

    // Returns the response's body. Throws an AvatarServiceError with the service's own message if the request fails.
    Platform::Task<std::string> Send(WebRequest request, const Platform::CancellationToken& token = {});

private:
    struct State;

    std::shared_ptr<State> _state;
};

} // namespace ZUB
