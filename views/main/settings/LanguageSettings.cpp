#include "views/main/settings/LanguageSettings.h"

#include "framework/messaging/MenuMessages.h"
#include "platform/drawing/Image.h"
#include "platform/localization/Localization.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "platform/ui/LinearGroup.h"
#include "platform/ui/ScrollView.h"
#include "platform/ui/SizeFitter.h"
#include "player/settings/LocalizationConfig.h"
#include "views/main/settings/SettingsOverlay.h"
#include "views/widgets/Style.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void LanguageSettingsPresenter::SetSelectedLocale(std::string_view localeCode)
{
    for (const LanguageView& language : languageViews)
        language.selectedRoot->SetActive(language.localeCode == localeCode);
}

void LanguageSettingsPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto localization = screen.Model<IObservableLocalizationConfig>(composer);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto current = GetValue(subscriptions, localization);
        const auto locale = current ? GetValue(subscriptions, current->CurrentLocale()) : nullptr;
        if (view)
            view->SetSelectedLocale(locale ? locale->code : "");
    });
}

LanguageSettingsPresenter& BuildLanguageSettings(SceneObject& root)
{
    constexpr std::size_t k_maxVisible = 5;
    constexpr float k_step = Space::touch + Space::usual;

    auto& view = AddScreen<LanguageSettingsPresenter>(root);
    const auto& locales = *Localization::Current()->Locales();
    const float height = k_step * static_cast<float>(std::min(locales.size(), k_maxVisible));
    Plate& panel = AddSettingsPanel(view, 130 + height, "settings.language");
    SceneObject& list = *AddScrollView(panel, Top(height).Inset(Space::usual, 0).Down(106)).content;
    auto& column = list.Add<VerticalGroup>();
    column.SetPadding({.left = Space::wide, .right = Space::wide});
    column.SetSpacing(Space::usual);
    list.Add<SizeFitter>();
    for (const auto& locale : locales)
    {
        Button& button =
            AddButton(list, Top(Space::touch), Look::quiet, "", Publish<SetLocaleMessage>(view, {locale->code}));
        button.Object().SetName("Language " + locale->code);
        LabelOf(button).SetText(locale->name);
        Image& check = AddPicture(FaceOf(button), At({0, 0.5F}, 84, 84).Right(60), "Check");
        check.SetColor(Palette::pine);
        view.languageViews.push_back({locale->code, check});
    }
    return view;
}

} // namespace ZUB
