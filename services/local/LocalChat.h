#pragma once

#include "services/Chat.h"

namespace ZUB
{

class PlayerTokens;

// Chat between the games that share a folder. Each has a socket in it, named after its player, so nobody has to run a
// server, and the operating system tells who sent a message and whose game is gone.
class LocalChat final : public IChatService
{
public:
    // The tokens are those of the backend.
    LocalChat(std::string folder, std::shared_ptr<const PlayerTokens> tokens)
        : _folder(std::move(folder)), _tokens(std::move(tokens))
    {}

    std::unique_ptr<IChatClient> CreateClient(IChatListener& listener) override;

private:
    std::string _folder;
    std::shared_ptr<const PlayerTokens> _tokens;
};

} // namespace ZUB
