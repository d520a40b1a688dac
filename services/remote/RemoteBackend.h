#pragma once

#include "services/AvatarService.h"
#include "services/Backend.h"

#include <memory>

namespace ZUB
{

class RemoteServer;

// The accounts that a server keeps.
class RemoteBackend final : public IBackend
{
public:
    explicit RemoteBackend(std::shared_ptr<RemoteServer> server) : _server(std::move(server)) {}

    void Handle(const std::string& ticket, BackendRequest request, Reply reply) override;

private:
    std::shared_ptr<RemoteServer> _server;
};

// The avatars that a server keeps.
class RemoteAvatars final : public IAvatarService
{
public:
    explicit RemoteAvatars(std::shared_ptr<RemoteServer> server) : _server(std::move(server)) {}

    void Handle(WebRequest request, Reply reply) override;

private:
    std::shared_ptr<RemoteServer> _server;
};

} // namespace ZUB
