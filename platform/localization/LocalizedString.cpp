#include "platform/localization/LocalizedString.h"

#include "platform/base/Text.h"
#include "platform/localization/Localization.h"
#include "platform/text/RichText.h"

namespace Platform
{
namespace
{

class FixedVariable final : public IBindingVariable
{
public:
    explicit FixedVariable(BindingValue value) : _value(std::move(value)) {}
    BindingValue GetSourceValue(const Placeholder*) override { return _value; }

private:
    BindingValue _value;
};

// Finds the first of the end characters that is neither escaped nor inside a nested placeholder.
std::size_t FindEnd(std::string_view text, std::size_t from, std::string_view ends)
{
    int depth = 0;
    for (std::size_t i = from; i < text.size(); ++i)
        if (text[i] == '\\')
            ++i;
        else if (depth == 0 && ends.find(text[i]) != std::string_view::npos)
            return i;
        else if (text[i] == '{')
            ++depth;
        else if (text[i] == '}')
            --depth;
    return std::string_view::npos;
}

bool IsTrue(const BindingValue& value)
{
    return std::visit(
        []<typename T>(const T& held) {
            if constexpr (std::same_as<T, std::string>)
                return !held.empty();
            else if constexpr (std::same_as<T, std::shared_ptr<LocalizedString>>)
                return held && !held->GetText().empty();
            else
                return held != T();
        },
        value);
}

} // namespace

std::string ToText(const BindingValue& value, std::string_view format)
{
    return std::visit(
        [format]<typename T>(const T& held) -> std::string {
            if constexpr (std::same_as<T, std::string>)
                return held;
            else if constexpr (std::same_as<T, bool> || std::same_as<T, int> || std::same_as<T, float>)
                return Format(format.empty() ? "{0}" : "{0:" + std::string(format) + "}", held);
            else if constexpr (std::same_as<T, TimeSpan>)
                return format.empty() ? ToText(held) : FormatTime(held, format);
            else if constexpr (std::same_as<T, std::shared_ptr<LocalizedString>>)
                return held ? held->GetText() : "";
            else
                return "";
        },
        value);
}

void LocalizedString::Set(std::string name, BindingValue value)
{
    if (const auto* text = std::get_if<std::shared_ptr<LocalizedString>>(&value); text && *text)
        SetVariable(std::move(name), *text); // a text is itself a variable, so its changes are observed
    else
        SetVariable(std::move(name), std::make_shared<FixedVariable>(std::move(value)));
}

void LocalizedString::SetVariable(std::string name, std::shared_ptr<IBindingVariable> variable)
{
    _variables[std::move(name)] = std::move(variable);
}

std::string LocalizedString::GetText()
{
    if (_entry.empty() || _isWriting) // a text that contains itself would never end
        return "";
    struct Writing
    {
        explicit Writing(bool& mark) : isWriting(mark) { isWriting = true; }
        ~Writing() { isWriting = false; } // also reset if a variable throws
        bool& isWriting;
    } writing(_isWriting);

    _sources.clear();
    std::string text;
    if (Localization* localization = Localization::Current())
    {
        Observe(localization->SelectedChanged());
        Write(localization->Pattern(_table, _entry), text);
    }
    else
        text = _entry;
    return text;
}

void LocalizedString::Write(std::string_view pattern, std::string& text)
{
    for (std::size_t i = 0; i < pattern.size(); ++i)
    {
        const char c = pattern[i];
        if ((c == '{' || c == '}') && pattern.substr(i + 1).starts_with(c))
            ++i;
        else if (const std::size_t end = c == '{' ? FindEnd(pattern, i + 1, "}") : std::string_view::npos;
                 end != std::string_view::npos)
        {
            WritePlaceholder(pattern.substr(i + 1, end - i - 1), text);
            i = end;
            continue;
        }
        text += c;
    }
}

void LocalizedString::WritePlaceholder(std::string_view placeholder, std::string& text)
{
    const std::size_t pathEnd = std::min(placeholder.find_first_of(":?"), placeholder.size());
    const std::string_view rest = placeholder.substr(std::min(pathEnd + 1, placeholder.size()));
    const bool chooses = placeholder.substr(pathEnd).starts_with('?');
    const Placeholder selector{placeholder.substr(0, pathEnd), chooses ? "" : rest};
    std::shared_ptr<IBindingVariable> variable;
    const BindingValue value = Find(selector, variable);
    if (chooses)
    {
        const std::size_t middle = std::min(FindEnd(rest, 0, "|"), rest.size());
        Write(IsTrue(value) ? rest.substr(0, middle) : rest.substr(std::min(middle + 1, rest.size())), text);
    }
    else if (const auto* plain = std::get_if<std::string>(&value))
        text += EscapeTags(*plain);
    else
        text += ToText(value, selector.format);
}

// Also returns the last variable. Keep it alive while the value is in use, because the value may point into it.
BindingValue LocalizedString::Find(const Placeholder& placeholder, std::shared_ptr<IBindingVariable>& variable)
{
    BindingValue value;
    for (std::size_t first = 0, end = 0; end < placeholder.path.size(); first = end + 1)
    {
        end = std::min(placeholder.path.find('.', first), placeholder.path.size());
        const std::string_view key = placeholder.path.substr(first, end - first);
        std::shared_ptr<IBindingVariable> next;
        if (first == 0)
        {
            const auto own = _variables.find(key);
            next = own == _variables.end() ? nullptr : own->second;
        }
        else if (auto* const* group = std::get_if<IBindingVariableGroup*>(&value); group && *group)
            (*group)->TryGetValue(key, next);
        if (!next)
            return {};
        variable = std::move(next);
        if (auto* changing = dynamic_cast<IBindingValueChanged*>(variable.get()))
            Observe(changing->ValueChanged());
        value = variable->GetSourceValue(&placeholder);
    }
    return value;
}

} // namespace Platform
