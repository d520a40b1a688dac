#pragma once

#include "platform/localization/BindingVariable.h"
#include "platform/scene/Component.h"

namespace Platform
{

class Text;

// Writes a localised string into the Text beside it, and again whenever the string changes. Switched off, it leaves the
// Text to others.
class LocalizedText : public Component, private IObserver
{
public:
    LocalizedText();
    ~LocalizedText() override;

    // A string without variables. No entry clears the text.
    void SetReference(std::string table, std::string entry);
    // Null clears the text.
    void SetString(std::shared_ptr<LocalizedString> string);
    const std::shared_ptr<LocalizedString>& GetString() const { return _string; }

    // A variable of the string. Call Refresh once all are set.
    void Set(std::string name, BindingValue value);
    void Refresh();

protected:
    void OnEnable() override;
    void OnDisable() override { _observation.Stop(); }

private:
    void OnNext() override;

    std::shared_ptr<LocalizedString> _string;
    Observation _observation;
};

// The one beside a text, which gets one if it has none. From then on the text is written by it.
LocalizedText& Localized(Text& text);

} // namespace Platform
