#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace Platform
{

// Small persistent settings, by key. A value that is absent, or was stored as another type, reads as the default.
class IPreferences
{
public:
    virtual ~IPreferences() = default;

    virtual int GetInt(std::string_view key, int absent = 0) const = 0;
    virtual std::string GetText(std::string_view key, std::string_view absent = "") const = 0;

    virtual void SetInt(std::string_view key, int value) = 0;
    virtual void SetText(std::string_view key, std::string_view value) = 0;

    virtual bool Has(std::string_view key) const = 0;
    virtual void Delete(std::string_view key) = 0;

    // Writes all changes to the disk, and reads what other processes have changed. If that fails repeatedly, only the
    // first failure is logged. The values are kept for the next try.
    virtual void Save() = 0;
};

// The preferences in a JSON file, or only in memory if the path is empty. A damaged file is logged and kept aside as
// "path.damaged", and the preferences start empty. A file that can't be opened is retried on every access, and nothing
// is written until that succeeds.
std::unique_ptr<IPreferences> OpenPreferences(std::string path);

} // namespace Platform
