#pragma once

#include "services/Chat.h"

namespace ZUB
{

class PlayerTokens;

// Chat between clients that share a folder on one machine. Each client has a socket there, named after its player. So
// no server is needed, and the operating system tells who sent a message and which clients are gone.
class LocalChat final : public IChatService
{
public:
    // The tokens have to be the same object as the backend's.
    LocalChat(std::string folder, std::shared_ptr<const PlayerTokens> tokens)
        : _folder(std::move(folder)), _tokens(std::move(tokens))
    {}

    std::unique_ptr<IChatClient> CreateClient(IChatListener& listener) override;

private:
    std::string _folder;
    std::shared_ptr<const PlayerTokens> _tokens;
};

} // namespace ZUB
