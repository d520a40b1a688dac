#pragma once

#include "platform/localization/BindingVariable.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Platform
{

// A translated text: an entry of the string tables, with values for the variables in it. It is itself a variable, so
// other texts can contain it. Always held by a std::shared_ptr.
//
// In a text, {name} is a variable, {player.name} one of a group, {time:hh\:mm\:ss} has a format, and {amount?yes|no} is
// a condition: yes if the variable is true, not zero or not empty; both sides may hold placeholders. {{ and }} are
// braces. Unknown variables are left out. Tags in string variables aren't interpreted, because they may come from
// players.
class LocalizedString final : public IBindingValueChanged,
                              public std::enable_shared_from_this<LocalizedString>,
                              private IObserver
{
public:
    LocalizedString() = default; // shows nothing
    LocalizedString(std::string table, std::string entry) : _table(std::move(table)), _entry(std::move(entry)) {}

    const std::string& Table() const { return _table; }
    const std::string& Entry() const { return _entry; }
    // A new string for the same entry, without the variables.
    std::shared_ptr<LocalizedString> CopyReference() const { return std::make_shared<LocalizedString>(_table, _entry); }

    // Replaces the variable of that name. Call Refresh once all are set.
    void Set(std::string name, BindingValue value);
    void SetVariable(std::string name, std::shared_ptr<IBindingVariable> variable);
    void Refresh() { _valueChanged.Notify(); }

    std::string GetText();
    // Notifies on Refresh, and when the language or a variable in the last text has changed.
    Notifier& ValueChanged() override { return _valueChanged; }

    BindingValue GetSourceValue(const Placeholder*) override { return shared_from_this(); }

private:
    void OnNext() override { _valueChanged.Notify(); }
    void Observe(Notifier& source) { _sources.push_back(Observation(source, *this)); }

    void Write(std::string_view pattern, std::string& text);
    void WritePlaceholder(std::string_view placeholder, std::string& text);
    BindingValue Find(const Placeholder& placeholder, std::shared_ptr<IBindingVariable>& variable);

    std::string _table;
    std::string _entry;
    std::map<std::string, std::shared_ptr<IBindingVariable>, std::less<>> _variables;
    std::vector<Observation> _sources; // the language and the variables that the last text depends on
    Notifier _valueChanged;
    bool _isWriting = false;
};

} // namespace Platform
