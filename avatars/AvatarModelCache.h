#pragma once

#include <cstdint>
#include <mutex>
#include <optional>
#include <string>

namespace Platform
{
class IPreferences;
}

namespace ZUB
{

// Keeps the models of finished avatars as files, so that a fighter who has been here before needn't come over the net
// again. Other players' new clothes show within a day. For any thread.
class AvatarModelCache
{
public:
    // What another version of the game has kept is dropped.
    AvatarModelCache(std::string folder, Platform::IPreferences& preferences);

    // A model's address, and the query that says how it is wanted.
    std::optional<std::string> Find(const std::string& address, const std::string& query) const;

    // Whoever asks the service notes the moment first: an answer from before the avatar was forgotten isn't kept.
    std::uint64_t Moment() const;
    void Keep(const std::string& address, const std::string& query, const std::string& file, std::uint64_t askedAt);
    // In all its forms.
    void Forget(const std::string& address);

private:
    std::string FolderOf(const std::string& address) const;

    const std::string _folder;
    mutable std::mutex _mutex;
    std::uint64_t _moment = 0;
};

} // namespace ZUB
