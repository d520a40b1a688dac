#pragma once

#include <string>
#include <string_view>

namespace ZUB
{

// Where the avatar service keeps finished avatars.
inline constexpr const char* k_avatarModelEndpoint = "https://models.zub.example/";

inline std::string AvatarModelAddress(const std::string& avatarId) { return k_avatarModelEndpoint + avatarId + ".glb"; }
// The other way round. What is no address of a model is an id already.
inline std::string AvatarIdOf(const std::string& address)
{
    const std::string_view endpoint = k_avatarModelEndpoint;
    constexpr std::string_view k_ending = ".glb";
    return address.starts_with(endpoint) && address.ends_with(k_ending)
               ? address.substr(endpoint.size(), address.size() - endpoint.size() - k_ending.size())
               : address;
}

} // namespace ZUB
