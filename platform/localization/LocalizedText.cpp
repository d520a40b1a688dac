#include "platform/localization/LocalizedText.h"

#include "platform/localization/LocalizedString.h"
#include "platform/text/Text.h"

namespace Platform
{

LocalizedText::LocalizedText() : _string(std::make_shared<LocalizedString>()) {}
LocalizedText::~LocalizedText() = default;

void LocalizedText::SetReference(std::string table, std::string entry)
{
    SetString(std::make_shared<LocalizedString>(std::move(table), std::move(entry)));
}

void LocalizedText::SetString(std::shared_ptr<LocalizedString> string)
{
    // Read before _string changes, because the observation ends when the previous string is destroyed.
    const bool isObserving = _observation.Source();
    _string = string ? std::move(string) : std::make_shared<LocalizedString>();
    if (isObserving)
        OnEnable();
}

void LocalizedText::Set(std::string name, BindingValue value) { _string->Set(std::move(name), std::move(value)); }

void LocalizedText::Refresh() { _string->Refresh(); }

void LocalizedText::OnEnable()
{
    _observation = Observation(_string->ValueChanged(), *this);
    OnNext();
}

void LocalizedText::OnNext()
{
    if (auto* text = Object().Find<Text>())
        text->SetText(_string->GetText());
}

LocalizedText& Localized(Text& text) { return text.Object().FindOrAdd<LocalizedText>(); }

} // namespace Platform
