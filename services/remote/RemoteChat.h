#pragma once

#include "services/Chat.h"

namespace ZUB
{

class RemoteServer;

// Chat with everybody who is signed in to the same server.
class RemoteChat final : public IChatService
{
public:
    explicit RemoteChat(std::shared_ptr<RemoteServer> server) : _server(std::move(server)) {}

    std::unique_ptr<IChatClient> CreateClient(IChatListener& listener) override;

private:
    std::shared_ptr<RemoteServer> _server;
};

} // namespace ZUB
