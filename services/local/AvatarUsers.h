#pragma once

#include "services/AvatarService.h"

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace ZUB
{

// Those who may change avatars, each in a file. A token is its user's id and a secret; the file knows only the secret's
// digest. Who can't prove who they are gets an AvatarRefusal.
class AvatarUsers
{
public:
    explicit AvatarUsers(std::string folder) : _folder(std::move(folder)) {}

    // Somebody new. The answer holds their id and tokens.
    nlohmann::ordered_json SignIn() const;
    // New tokens for the old user.
    nlohmann::ordered_json Renew(const std::string& refreshToken) const;
    // The id of who asks.
    std::string UserOf(const WebRequest& request) const;

private:
    std::string PathOf(const std::string& id) const { return _folder + "/" + id + ".json"; }
    nlohmann::ordered_json GiveTokens(const std::string& id) const;
    std::string Prove(const std::string& token, const char* kind) const;

    const std::string _folder;
};

} // namespace ZUB
