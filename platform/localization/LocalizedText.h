#pragma once

#include "platform/localization/BindingVariable.h"
#include "platform/scene/Component.h"

namespace Platform
{

class Text;

// Writes a localised string into its object's Text, and again whenever the string changes. While disabled, it leaves
// the Text alone.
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

// The text's LocalizedText, added if it has none. From then on, it sets the text.
LocalizedText& Localized(Text& text);

} // namespace Platform
