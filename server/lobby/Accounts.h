#pragma once

#include "services/local/LocalServer.h"

#include <mutex>
#include <optional>
#include <unordered_map>

namespace ZUB
{

// The players' accounts and who is signed in to them. For any thread: requests are carried out one after the other.
class Accounts
{
public:
    Accounts(const std::string& databasePath, std::shared_ptr<ChatTokens> chatTokens)
        : _backend(databasePath, "content/backend", "", std::move(chatTokens))
    {}

    BackendReply Answer(const std::string& ticket, const BackendRequest& request);

private:
    std::mutex _mutex;
    LocalServer _backend; // without a shop: players sign their receipts themselves
};

} // namespace ZUB
