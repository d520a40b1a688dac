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

    int Status() const { return _status; } // as the web has it; 0 when no answer came

private:
    int _status;
};

// The game's way to the avatar service. Answers arrive at the start of a later frame.
class AvatarServiceClient
{
public:
    static constexpr double k_answerLimit = 60; // seconds: models take their time
    static constexpr std::size_t k_largestAnswer = std::size_t{32} << 20;

    AvatarServiceClient(IAvatarService& service, Platform::FrameLoop& frames);
    // Requests still under way end cancelled.
    ~AvatarServiceClient();
    AvatarServiceClient(const AvatarServiceClient&) = delete;
    AvatarServiceClient& operator=(const AvatarServiceClient&) = delete;

    // What comes back. Throws an AvatarServiceError, which carries the service's own words, when it refuses.
    Platform::Task<std::string> Send(WebRequest request, const Platform::CancellationToken& token = {});

private:
    struct State;

    std::shared_ptr<State> _state;
};

} // namespace ZUB
