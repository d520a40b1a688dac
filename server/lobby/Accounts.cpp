#include "server/lobby/Accounts.h"

namespace ZUB
{

BackendReply Accounts::Answer(const std::string& ticket, const BackendRequest& request)
{
    const std::scoped_lock lock(_mutex);
    return _backend.Answer(ticket, request, std::chrono::floor<std::chrono::seconds>(std::chrono::system_clock::now()));
}

} // namespace ZUB
