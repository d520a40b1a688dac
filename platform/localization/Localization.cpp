#include "platform/localization/Localization.h"

#include "platform/base/JsonReader.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"

#include <stdexcept>

namespace Platform
{
namespace
{

constexpr std::string_view k_preference = "SelectedLocale";

// Keys are lower-case without spaces; anything else is a plain text.
bool IsKey(std::string_view entry)
{
    return std::ranges::any_of(entry, [](char c) { return c >= 'a' && c <= 'z'; }) &&
           std::ranges::none_of(entry, [](char c) { return c == ' ' || (c >= 'A' && c <= 'Z'); });
}

} // namespace

static void Read(JsonReader& json, Locale& locale)
{
    json.Required("code", locale.code);
    json.Required("name", locale.name);
    json.Required("shortDatePattern", locale.shortDatePattern);
    json.Field("decimalMark", locale.decimalMark);
}

Localization::Localization(IPreferences& preferences, std::string folder)
    : _preferences(preferences), _folder(std::move(folder))
{
    const std::string path = _folder + "/locales.json";
    std::vector<std::shared_ptr<const Locale>> locales;
    for (Locale& locale : ReadJsonFile<std::vector<Locale>>(path))
        locales.push_back(std::make_shared<Locale>(std::move(locale)));
    if (locales.empty())
        throw std::runtime_error(path + ": expected a language");
    _locales = MakeSharedList(std::move(locales));

    _fallback = Read(*_locales->front());
    const std::shared_ptr<const Locale> remembered = Find(_preferences.GetText(k_preference));
    _selected = remembered ? remembered : _locales->front();
    _tables = Read(*_selected);
    s_current = this;
}

Localization::~Localization()
{
    if (s_current == this)
        s_current = nullptr;
}

std::shared_ptr<const Locale> Localization::Find(std::string_view code) const
{
    for (const auto& locale : *_locales)
        if (locale->code == code)
            return locale;
    return nullptr;
}

void Localization::Select(std::shared_ptr<const Locale> locale)
{
    if (!locale)
        return;
    _preferences.SetText(k_preference, locale->code); // even if it is spoken already: the system's may change
    _preferences.Save();
    if (locale != _selected)
        Speak(std::move(locale));
}

void Localization::SetSystemLanguage(std::string_view code)
{
    auto locale = Find(code);
    if (locale && !_preferences.Has(k_preference))
        Speak(std::move(locale));
}

void Localization::Speak(std::shared_ptr<const Locale> locale)
{
    _tables = Read(*locale);
    _selected = std::move(locale);
    _selectedChanged.Notify();
}

// Reads the language's file. If it is damaged, the texts of the first language are used.
std::shared_ptr<const Localization::Tables> Localization::Read(const Locale& locale) const
{
    if (_fallback && &locale == _locales->front().get())
        return _fallback;
    try
    {
        return std::make_shared<Tables>(ReadJsonFile<Tables>(_folder + "/" + locale.code + ".json"));
    }
    catch (const std::exception& failure)
    {
        Log::Error(std::string("Failed to load texts: ") + failure.what());
        return std::make_shared<Tables>();
    }
}

std::string_view Localization::Pattern(const std::string& table, const std::string& entry)
{
    for (const Tables* tables : {_tables.get(), _fallback.get()})
        if (const auto texts = tables->find(table); texts != tables->end())
            if (const auto text = texts->second.find(entry); text != texts->second.end())
                return text->second;
    if (IsKey(entry) && _missing.insert(table + "/" + entry).second)
        Log::Warning("No text for " + table + "/" + entry);
    return entry;
}

} // namespace Platform
