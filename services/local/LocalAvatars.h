#pragma once

#include "services/AvatarService.h"

#include <memory>
#include <string>

namespace ZUB
{

class IAvatarStudio;
class Worker;

struct LocalAvatarSettings
{
    std::string folder; // holds users, drafts and avatars
    // The folders of the bundled avatars, which new players start with.
    std::string modelFolder = "content/figures";
    std::string portraitFolder = "content/portraits";
    std::string posterFolder = "content/posters"; // pictures of the avatars punching towards the viewer
    // Off for tests that step frames: requests are then answered within the call.
    bool hasThread = true;
};

// An avatar service within the client. Users authenticate with the tokens from their sign-in; models and portraits are
// visible to whoever knows the avatar's id.
class LocalAvatars final : public IAvatarService
{
public:
    // The studio must outlive this object.
    LocalAvatars(LocalAvatarSettings settings, const IAvatarStudio& studio);
    // Waits for the current request. Queued ones get no answer.
    ~LocalAvatars() override;

    void Handle(WebRequest request, Reply reply) override;

private:
    class Server;

    std::unique_ptr<Server> _server;
    std::unique_ptr<Worker> _worker;      // null if hasThread is false
    std::unique_ptr<Worker> _iconPainter; // separate, so that a page of icons doesn't delay the player's own avatar
};

} // namespace ZUB
