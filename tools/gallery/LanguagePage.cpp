#include "platform/localization/Localization.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/ui/LinearGroup.h"
#include "tools/gallery/Pages.h"
#include "views/widgets/Style.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

// Lets the user change the language, until the page is closed.
class Languages : public Component
{
protected:
    void OnStart() override
    {
        auto& buttons = AddRow(*this, Top(Space::touch).Inset(Space::wide, 0), Space::usual);
        for (const auto& locale : *_localization->Locales())
        {
            Button& button = AddButton(buttons, Look::quiet, "", Call<&Languages::Select>(*this, locale));
            LabelOf(button).SetText(locale->name);
            _buttons[locale] = button;
        }

        SceneObject& panel = AddPanel(*this, Top(820).Inset(Space::wide, 0).Down(220));
        float top = 40;
        for (const char* entry :
             {"pre-battle-description.looking-for-opponent", "messages.not-enough-stamina", "messages.deck-imported",
              "messages.training-already-running"})
        {
            AddText(panel, Top(110).Inset(40, 0).Down(top), Type::strong, entry);
            top += 110;
        }
        Text& duration = AddText(panel, Top(150).Inset(40, 0).Down(top), Type::title, "duration");
        LocalizedText& parts = Localized(duration);
        parts.Set("d", 1);
        parts.Set("h", 0);
        parts.Set("m", 30);
        parts.Set("s", 5);
        parts.Refresh();
        _date = AddText(panel, Top(120).Inset(40, 0).Down(top + 150), Type::heading);
        Select(_localization->Selected());
    }
    void OnDestroy() override { _localization->Select(_before); }

private:
    void Select(std::shared_ptr<const Locale> locale)
    {
        _localization->Select(locale);
        for (const auto& [offered, button] : _buttons)
            SetLook(*button, offered == locale ? Look::reward : Look::quiet);
        _date->SetText(FormatDate(std::chrono::December / 24 / 2026, locale->shortDatePattern));
    }

    Localization* const _localization = Localization::Current();
    const std::shared_ptr<const Locale> _before = _localization->Selected();
    std::map<std::shared_ptr<const Locale>, Ref<Button>> _buttons;
    Ref<Text> _date;
};

} // namespace

void BuildLanguages(SceneObject& page) { page.Add<Languages>(); }

} // namespace Gallery
