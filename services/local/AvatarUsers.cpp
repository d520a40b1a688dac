#include "services/local/AvatarUsers.h"

#include "platform/base/File.h"
#include "services/AvatarAddresses.h"
#include "services/local/AvatarRefusal.h"
#include "services/local/Texts.h"

#include <nlohmann/json.hpp>

#include <chrono>
#include <filesystem>

namespace ZUB
{
namespace
{

using Json = nlohmann::ordered_json;

constexpr std::int64_t k_tokenSeconds = 24 * 60 * 60;

std::int64_t Now()
{
    return std::chrono::duration_cast<std::chrono::seconds>(std::chrono::system_clock::now().time_since_epoch())
        .count();
}

} // namespace

Json AvatarUsers::SignIn() const { return GiveTokens(RandomId()); }

Json AvatarUsers::Renew(const std::string& refreshToken) const
{
    return GiveTokens(Prove(refreshToken, "refreshToken"));
}

std::string AvatarUsers::UserOf(const WebRequest& request) const
{
    const auto header = request.headers.find("Authorization");
    constexpr std::string_view k_bearer = "Bearer ";
    RefuseUnless(header != request.headers.end() && header->second.starts_with(k_bearer), 401, "Sign in first");
    return Prove(header->second.substr(k_bearer.size()), "token");
}

Json AvatarUsers::GiveTokens(const std::string& id) const
{
    const std::string token = RandomId();
    const std::string refreshToken = RandomId();
    const Json user{{"token", Digest(token)}, {"refreshToken", Digest(refreshToken)}, {"ends", Now() + k_tokenSeconds}};
    Platform::WriteFile(PathOf(id), user.dump());
    return {
        {"id", id},
        {"name", ""},
        {"email", ""},
        {"token", id + "." + token},
        {"refreshToken", id + "." + refreshToken}};
}

std::string AvatarUsers::Prove(const std::string& token, const char* kind) const
{
    const std::string id = token.substr(0, token.find('.'));
    RefuseUnless(
        IsAvatarId(id) && token.size() > id.size() && std::filesystem::exists(PathOf(id)), 401, "Sign in first");
    try
    {
        const Json user = Json::parse(Platform::ReadFile(PathOf(id)));
        const bool isOver = std::string_view(kind) == "token" && user.at("ends").get<std::int64_t>() < Now();
        RefuseUnless(!isOver && user.at(kind) == Digest(token.substr(id.size() + 1)), 401, "Sign in again");
    }
    catch (const Json::exception&) // a damaged file can't verify the token
    {
        throw AvatarRefusal(401, "Sign in again");
    }
    return id;
}

} // namespace ZUB
