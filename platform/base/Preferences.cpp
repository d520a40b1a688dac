#include "platform/base/Preferences.h"

#include "platform/base/File.h"
#include "platform/base/Log.h"

#include <nlohmann/json.hpp>

#include <filesystem>

namespace Platform
{
namespace
{

using nlohmann::json;

class FilePreferences : public IPreferences
{
public:
    explicit FilePreferences(std::string path) : _path(std::move(path))
    {
        if (!_path.empty())
            RemoveLeftovers(_path);
        Load();
    }

    int GetInt(std::string_view key, int absent) const override
    {
        auto* value = Find(key);
        if (!value || !value->is_number_integer())
            return absent;
        auto number = value->get<std::int64_t>();
        return std::in_range<int>(number) ? static_cast<int>(number) : absent;
    }
    std::string GetText(std::string_view key, std::string_view absent) const override
    {
        auto* value = Find(key);
        return value && value->is_string() ? value->get<std::string>() : std::string(absent);
    }

    void SetInt(std::string_view key, int value) override { Set(key, value); }
    void SetText(std::string_view key, std::string_view value) override { Set(key, value); }

    bool Has(std::string_view key) const override { return Find(key) != nullptr; }
    void Delete(std::string_view key) override
    {
        Load();
        _values.erase(key);
        _changes[std::string(key)] = nullptr; // even if the key is absent, because another process may have set it
    }

    void Save() override
    {
        Load();
        if (_path.empty() || _changes.empty())
            return;
        try
        {
            if (_isUnread)
                throw std::runtime_error(_path + ": can't be read, and holds older ones");
            if (_hasDamagedFile)
                SetAside();
            if (std::filesystem::exists(_path)) // another process may have changed other preferences
                if (auto latest = json::parse(ReadFile(_path), nullptr, false); latest.is_object())
                {
                    latest.merge_patch(_changes);
                    _values = std::move(latest);
                }
            WriteFile(_path, _values.dump(4, ' ', false, json::error_handler_t::replace) + "\n");
            _changes.clear();
            _hasFailedToSave = false;
        }
        catch (const std::exception& error)
        {
            if (!std::exchange(_hasFailedToSave, true)) // logged only once, because callers keep retrying
                Log::Error(std::string("Preferences aren't saved: ") + error.what());
        }
    }

private:
    const json* Find(std::string_view key) const
    {
        Load();
        auto found = _values.find(key);
        return found == _values.end() ? nullptr : &*found;
    }

    template <typename T>
    void Set(std::string_view key, T value)
    {
        Load();
        json& stored = _values[std::string(key)];
        if (stored != value)
            stored = _changes[std::string(key)] = value;
    }

    // Reads the file once. If that fails, the next access tries again. The file's values override those that were set
    // before it could be read, because the file holds the player's credentials.
    void Load() const
    {
        if (!_isUnread)
            return;
        try
        {
            const bool isThere = !_path.empty() && std::filesystem::exists(_path);
            const auto content = isThere ? ReadFile(_path) : "{}";
            _isUnread = false;
            Read(content);
        }
        catch (const std::exception& error)
        {
            if (!std::exchange(_hasFailed, true))
                Log::Error(std::string("Preferences can't be read just now: ") + error.what());
        }
    }

    void Read(const std::string& content) const
    {
        const auto values = json::parse(content, nullptr, false);
        if (values.is_object())
        {
            for (const auto& [key, value] : values.items())
                _changes.erase(key);
            return _values.update(values);
        }
        Log::Error("Preferences can't be read and start empty: " + _path + " is damaged");
        _hasDamagedFile = true;
        try
        {
            SetAside();
        }
        catch (const std::exception& failure)
        {
            Log::Error(failure.what());
        }
    }

    // Renames the damaged file, which may be recoverable. Until this succeeds, no preferences are written.
    void SetAside() const
    {
        std::string aside = _path + ".damaged";
        for (int i = 2; std::filesystem::exists(aside); i++)
            aside = _path + ".damaged" + std::to_string(i);
        std::filesystem::rename(_path, aside);
        _hasDamagedFile = false;
        Log::Warning("The damaged file is kept as " + aside);
    }

    std::string _path;
    mutable json _values = json::object();
    mutable json _changes = json::object(); // since the last save; null for deleted preferences
    mutable bool _isUnread = true;
    mutable bool _hasFailed = false;
    mutable bool _hasDamagedFile = false;
    bool _hasFailedToSave = false;
};

} // namespace

std::unique_ptr<IPreferences> OpenPreferences(std::string path)
{
    return std::make_unique<FilePreferences>(std::move(path));
}

} // namespace Platform
