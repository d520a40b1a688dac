#pragma once

#include "services/AvatarService.h"
#include "services/Backend.h"

#include <memory>

namespace ZUB
{

class RemoteServer;

// Sends backend requests to a server.
class RemoteBackend final : public IBackend
{
public:
    explicit RemoteBackend(std::shared_ptr<RemoteServer> server) : _server(std::move(server)) {}

    void Handle(const std::string& ticket, BackendRequest request, Reply reply) override;

private:
    std::shared_ptr<RemoteServer> _server;
};

// Sends avatar requests to a server.
class RemoteAvatars final : public IAvatarService
{
public:
    explicit RemoteAvatars(std::shared_ptr<RemoteServer> server) : _server(std::move(server)) {}

    void Handle(WebRequest request, Reply reply) override;

private:
    std::shared_ptr<RemoteServer> _server;
};

} // namespace ZUB
