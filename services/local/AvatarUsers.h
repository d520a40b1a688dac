#pragma once

#include "services/AvatarService.h"

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace ZUB
{

// The avatar service's user accounts, each in a file. A token consists of the user's id and a secret, of which the file
// has only the hash. An invalid token throws an AvatarRefusal.
class AvatarUsers
{
public:
    explicit AvatarUsers(std::string folder) : _folder(std::move(folder)) {}

    // Creates a user. The answer holds their id and tokens.
    nlohmann::ordered_json SignIn() const;
    // New tokens for an existing user.
    nlohmann::ordered_json Renew(const std::string& refreshToken) const;
    // The id of the user who sent the request.
    std::string UserOf(const WebRequest& request) const;

private:
    std::string PathOf(const std::string& id) const { return _folder + "/" + id + ".json"; }
    nlohmann::ordered_json GiveTokens(const std::string& id) const;
    std::string Prove(const std::string& token, const char* kind) const;

    const std::string _folder;
};

} // namespace ZUB
