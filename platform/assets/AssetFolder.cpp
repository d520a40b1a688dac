#include "platform/assets/AssetFolder.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

namespace Platform
{

AssetFolder::AssetFolder(std::string path, std::initializer_list<std::string_view> extensions) : _path(std::move(path))
{
    for (const auto& entry : std::filesystem::recursive_directory_iterator(_path))
    {
        const auto extension = entry.path().extension().string();
        if (!entry.is_regular_file() || std::ranges::find(extensions, extension) == extensions.end())
            continue;
        const auto [other, isNew] = _files.emplace(entry.path().stem().string(), entry.path().string());
        if (!isNew)
            throw std::runtime_error(
                "Two files are called " + other->first + ": " + other->second + " and " + entry.path().string());
    }
}

const std::string* AssetFolder::Find(std::string_view id) const
{
    const auto file = _files.find(id);
    return file == _files.end() ? nullptr : &file->second;
}

} // namespace Platform
