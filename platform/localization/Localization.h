#pragma once

#include "platform/container/Inject.h"
#include "platform/reactive/Notifier.h"
#include "platform/reactive/SharedList.h"

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>

namespace Platform
{

class IPreferences;

// A language that the player can select.
struct Locale
{
    std::string code;             // "en"
    std::string name;             // in its own language: "Français"
    std::string shortDatePattern; // the pattern for FormatDate: "dd.MM.yyyy"
    std::string decimalMark = ".";
};

// The game's languages, and the texts of the selected one. Only one instance exists at a time, and texts find it by
// Current.
class Localization
{
public:
    using Dependencies = Inject<IPreferences>;
    // The preferences must outlive this object. Throws when the list of languages can't be read.
    explicit Localization(IPreferences& preferences, std::string folder = "content/strings");
    ~Localization();
    Localization(const Localization&) = delete;
    Localization& operator=(const Localization&) = delete;

    static Localization* Current() { return s_current; } // null if none exists

    // In the order in which they are offered. The first one is the fallback for missing texts.
    const SharedList<std::shared_ptr<const Locale>>& Locales() const { return _locales; }
    std::shared_ptr<const Locale> Find(std::string_view code) const; // null if there is no such locale

    const std::shared_ptr<const Locale>& Selected() const { return _selected; }
    // Selects a language, and saves the choice in the preferences. Null changes nothing.
    void Select(std::shared_ptr<const Locale> locale);
    // The language of the player's system, spoken until the player selects one. Ignored if there is no such locale.
    void SetSystemLanguage(std::string_view code);
    Notifier& SelectedChanged() { return _selectedChanged; }

    // The text as authored, with its placeholders. A missing entry is returned unchanged, so that plain texts can be
    // passed as well. If it looks like a key, lower-case without spaces, it is logged once.
    std::string_view Pattern(const std::string& table, const std::string& entry);

private:
    using Tables = std::map<std::string, std::map<std::string, std::string>>;

    std::shared_ptr<const Tables> Read(const Locale& locale) const;
    void Speak(std::shared_ptr<const Locale> locale);

    static inline Localization* s_current = nullptr;

    IPreferences& _preferences;
    std::string _folder;
    SharedList<std::shared_ptr<const Locale>> _locales;
    std::shared_ptr<const Locale> _selected;
    std::shared_ptr<const Tables> _fallback; // the texts of the first locale
    std::shared_ptr<const Tables> _tables;
    std::set<std::string> _missing;
    Notifier _selectedChanged;
};

} // namespace Platform
