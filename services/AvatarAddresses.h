#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace ZUB
{

// Where the avatar service keeps finished avatars.
inline constexpr const char* k_avatarModelEndpoint = "https://models.zub.example/";
// The API for editing avatars.
inline constexpr const char* k_avatarApiEndpoint = "https://api.zub.example/";

inline std::string AvatarModelAddress(const std::string& avatarId) { return k_avatarModelEndpoint + avatarId + ".glb"; }

// Only letters and digits, because ids become parts of URLs and file names.
inline bool IsAvatarId(std::string_view id)
{
    constexpr std::size_t k_longest = 64;
    return !id.empty() && id.size() <= k_longest && std::ranges::all_of(id, [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    });
}

// Whether the URL belongs to the avatar service, and not to the game's own content.
inline bool IsAvatarAddress(std::string_view address)
{
    return address.starts_with(k_avatarModelEndpoint) || address.starts_with(k_avatarApiEndpoint);
}

// The URL of the model with its unsaved changes.
inline std::string AvatarPreviewAddress(const std::string& avatarId)
{
    return std::string(k_avatarApiEndpoint) + "v2/avatars/" + avatarId + ".glb?preview=true";
}
// The avatar's id in a model URL such as "…/<id>.glb?preview=true", on any host.
inline std::string AvatarIdIn(const std::string& address)
{
    const std::string path = address.substr(0, address.find('?'));
    const std::size_t slash = path.rfind('/');
    return path.substr(slash + 1, path.rfind('.') - slash - 1);
}

// The id of a finished avatar, from its model's URL. Any other string is returned unchanged, as an id.
inline std::string AvatarIdOf(const std::string& address)
{
    const std::string_view endpoint = k_avatarModelEndpoint;
    constexpr std::string_view k_ending = ".glb";
    return address.starts_with(endpoint) && address.ends_with(k_ending)
               ? address.substr(endpoint.size(), address.size() - endpoint.size() - k_ending.size())
               : address;
}

} // namespace ZUB
