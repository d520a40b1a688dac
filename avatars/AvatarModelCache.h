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

// A disk cache for the models of saved avatars. Entries expire within a day, so that other players' new clothes show
// up. Thread-safe.
class AvatarModelCache
{
public:
    // Clears the cache if another version of the app has filled it.
    AvatarModelCache(std::string folder, Platform::IPreferences& preferences);

    // The query holds the options with which the model was requested.
    std::optional<std::string> Find(const std::string& address, const std::string& query) const;

    // A counter that Forget increments. Callers read it before they request a model, so that Keep can drop outdated
    // answers.
    std::uint64_t Generation() const;
    void Keep(
        const std::string& address, const std::string& query, const std::string& file, std::uint64_t requestGeneration);
    // Deletes the address's models for all queries.
    void Forget(const std::string& address);

private:
    std::string FolderOf(const std::string& address) const;

    const std::string _folder;
    mutable std::mutex _mutex;
    std::uint64_t _generation = 0;
};

} // namespace ZUB
