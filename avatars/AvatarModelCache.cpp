#include "avatars/AvatarModelCache.h"

#include "platform/base/File.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"

#include <chrono>
#include <filesystem>

namespace ZUB
{
namespace
{

constexpr const char* k_versionKey = "ReadyPlayerMeAvatarCacheVersion";
constexpr const char* k_version = "6.0.1";
constexpr std::chrono::hours k_freshness(24);

// Models that are older than this executable are stale, because they may lack bones that the animation clips move. So
// are models from the future, which were written while the device's clock was ahead.
bool IsFresh(const std::filesystem::path& path)
{
    std::error_code failure;
    const auto written = std::filesystem::last_write_time(path, failure);
    const auto age = std::filesystem::file_time_type::clock::now() - written;
    return !failure && age >= age.zero() && age < k_freshness &&
           written > std::filesystem::last_write_time("/proc/self/exe", failure) && !failure;
}

std::string NameOf(const std::string& text) { return std::to_string(std::hash<std::string>()(text)); }

} // namespace

AvatarModelCache::AvatarModelCache(std::string folder, Platform::IPreferences& preferences) : _folder(std::move(folder))
{
    std::error_code failure; // ignored, because the cache may be incomplete
    if (preferences.GetText(k_versionKey) != k_version)
    {
        preferences.SetText(k_versionKey, k_version);
        preferences.Save();
        std::filesystem::remove_all(_folder, failure);
    }
    for (const auto& avatar : std::filesystem::directory_iterator(_folder, failure))
        if (!IsFresh(avatar.path()))
            std::filesystem::remove_all(avatar.path(), failure);
}

std::string AvatarModelCache::FolderOf(const std::string& address) const { return _folder + "/" + NameOf(address); }

std::optional<std::string> AvatarModelCache::Find(const std::string& address, const std::string& query) const
{
    const std::string path = FolderOf(address) + "/" + NameOf(query);
    if (!IsFresh(path))
        return std::nullopt;
    try
    {
        return Platform::ReadFile(path);
    }
    catch (const std::runtime_error&) // deleted by Forget in the meantime
    {
        return std::nullopt;
    }
}

std::uint64_t AvatarModelCache::Generation() const
{
    const std::scoped_lock lock(_mutex);
    return _generation;
}

void AvatarModelCache::Keep(
    const std::string& address, const std::string& query, const std::string& file, std::uint64_t requestGeneration)
{
    const std::string path = FolderOf(address) + "/" + NameOf(query);
    const std::string temporary = path + " new";
    try
    {
        Platform::WriteFile(temporary, file);
    }
    catch (const std::runtime_error& failure)
    {
        Platform::Log::Warning("An avatar's model can't be kept: " + std::string(failure.what()));
        return;
    }
    // Locked only now, so that Forget doesn't have to wait for a slow disk.
    const std::scoped_lock lock(_mutex);
    std::error_code failure;
    if (requestGeneration == _generation)
        std::filesystem::rename(temporary, path, failure);
    else
        std::filesystem::remove(temporary, failure);
}

void AvatarModelCache::Forget(const std::string& address)
{
    const std::scoped_lock lock(_mutex);
    _generation++;
    std::error_code failure;
    std::filesystem::remove_all(FolderOf(address), failure);
}

} // namespace ZUB
