#pragma once

#include <initializer_list>
#include <map>
#include <string>
#include <string_view>

namespace Platform
{

// The files of a folder and of all folders in it, by content id: a file's name up to its last '.'. Ids are looked up
// and never made into paths, so path traversal is impossible. Immutable, hence thread-safe.
class AssetFolder
{
public:
    // Only includes files with one of the extensions, such as ".png". Throws when the folder can't be read or two files
    // share an id.
    AssetFolder(std::string path, std::initializer_list<std::string_view> extensions);

    const std::string& Path() const { return _path; }
    const std::map<std::string, std::string, std::less<>>& Files() const { return _files; } // paths by id

    // The file's path. Null if no file has this id.
    const std::string* Find(std::string_view id) const;

private:
    std::string _path;
    std::map<std::string, std::string, std::less<>> _files;
};

} // namespace Platform
