#pragma once

#include <string>

namespace ZUB
{

// Where the avatar service keeps finished avatars.
inline constexpr const char* k_avatarModelEndpoint = "https://models.zub.example/";

inline std::string AvatarModelAddress(const std::string& avatarId) { return k_avatarModelEndpoint + avatarId + ".glb"; }

} // namespace ZUB
