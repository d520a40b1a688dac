#pragma once

#include "services/Backend.h"
#include "services/local/PlayerTokens.h"

#include <memory>

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

struct LocalBackendSettings
{
    std::string databasePath; // created if it is missing; several clients may share it
    std::string contentFolder = "content/backend";
    std::string shopKeyPath; // the shop's key file; without it, nothing can be bought for real money
    std::shared_ptr<PlayerTokens> tokens = std::make_shared<PlayerTokens>(); // shared with the chat
    // Off for tests that step frames: requests are then carried out at once, and answered in the next frame.
    bool hasThread = true;
};

// A backend within the client, with a database on this machine. The current date comes from the frame loop.
// Requests run one at a time on a thread of their own, because each waits for the disk.
class LocalBackend final : public IBackend
{
public:
    // Throws a std::runtime_error that says what is wrong with the database or the content; neither is changed then.
    LocalBackend(const LocalBackendSettings& settings, Platform::FrameLoop& frames);
    // Finishes all queued requests first.
    ~LocalBackend() override;

    void Handle(const std::string& ticket, BackendRequest request, Reply reply) override;

private:
    Platform::FrameLoop& _frames;
    std::unique_ptr<class LocalServer> _server;
    std::unique_ptr<class Worker> _worker; // null if hasThread is false
};

} // namespace ZUB
