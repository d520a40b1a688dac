#pragma once

#include "services/Backend.h"

#include <functional>
#include <string>
#include <string_view>

// Serialises backend requests and their replies as JSON. Malformed input throws a Platform::JsonError.
namespace ZUB
{

// Replaces a credential with the secret that is sent to the server instead.
using SecretExchange = std::function<std::string(const std::string& secret)>;

std::string WriteRequest(BackendRequest request, const SecretExchange& exchange);
BackendRequest ReadRequest(std::string_view text);

std::string WriteReply(BackendReply reply);
// The request determines the answer's type.
BackendReply ReadReply(const BackendRequest& request, std::string_view text);

} // namespace ZUB
