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

    // Sets a string without variables. An empty entry clears the text.
    void SetReference(std::string table, std::string entry);
    // Null clears the text.
    void SetString(std::shared_ptr<LocalizedString> string);
    const std::shared_ptr<LocalizedString>& GetString() const { return _string; }

    // Sets a variable of the string. Call Refresh once all are set.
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

// The LocalizedText on the text's object, added if it is missing. From then on, the LocalizedText sets the text.
LocalizedText& Localized(Text& text);

} // namespace Platform
