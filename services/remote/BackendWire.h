#pragma once

#include "services/Backend.h"

#include <functional>
#include <string>
#include <string_view>

// Requests to the backend and their replies as JSON. What arrives damaged throws a Platform::JsonError.
namespace ZUB
{

// Gives another secret in place of the one that the player proves themselves with.
using SecretExchange = std::function<std::string(const std::string& secret)>;

std::string WriteRequest(BackendRequest request, const SecretExchange& exchange);
BackendRequest ReadRequest(std::string_view text);

std::string WriteReply(BackendReply reply);
// The request tells what is an answer to it.
BackendReply ReadReply(const BackendRequest& request, std::string_view text);

} // namespace ZUB
