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
    std::string folder; // of users, drafts and avatars
    // Of the avatars that come with the game, and that new players get.
    std::string modelFolder = "content/figures";
    std::string portraitFolder = "content/portraits";
    std::string posterFolder = "content/posters"; // portraits that come at the viewer
    // Off for tests that step frames: requests are then answered within the call.
    bool hasThread = true;
};

// The avatar service inside the game. Its users prove themselves with the tokens they got when they signed in; whoever
// knows an avatar's address sees its model and portrait.
class LocalAvatars final : public IAvatarService
{
public:
    // The studio must outlive this.
    LocalAvatars(LocalAvatarSettings settings, const IAvatarStudio& studio);
    // What is being answered is waited for; what was asked after it gets no answer.
    ~LocalAvatars() override;

    void Handle(WebRequest request, Reply reply) override;

private:
    class Server;

    std::unique_ptr<Server> _server;
    std::unique_ptr<Worker> _worker;      // null without a thread
    std::unique_ptr<Worker> _iconPainter; // a page of icons doesn't hold up the fighter who waits for a hat
};

} // namespace ZUB
