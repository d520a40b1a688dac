#pragma once

#include "services/local/AvatarStudio.h"

#include <functional>
#include <string>

namespace ZUB
{

// A disk cache for the rendered models and pictures of avatars. Evicts the oldest file when full. Not thread-safe.
class AvatarWorks
{
public:
    static constexpr std::size_t k_max = 1000; // files of about 250 kB each

    explicit AvatarWorks(std::string folder, std::size_t most = k_max) : _folder(std::move(folder)), _most(most) {}

    std::string
    Get(const std::string& avatarId, const IAvatarStudio::Query& query, const char* ending,
        const std::function<std::string()>& make) const;
    void Forget(const std::string& avatarId) const;

private:
    bool HasRoom() const;
    void MakeRoom() const;

    const std::string _folder;
    const std::size_t _most;
};

} // namespace ZUB
