#include "views/main/settings/LinkConflictDialog.h"

#include "framework/messaging/DialogMessages.h"
#include "metagame/IPlayerData.h"
#include "metagame/ITitleData.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/ui/Button.h"
#include "player/accounts/LinkConflictModel.h"
#include "player/settings/LocalizationConfig.h"
#include "views/common/Halftone.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

#include <chrono>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void LinkConflictDialogPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto viewData = screen.Model<LinkConflictDialogViewData>(composer);
    const auto player = screen.Model<IObservablePlayerData>(composer);
    const auto title = screen.Model<IObservableTitleData>(composer);
    const auto conflict = screen.Model<IObservableLinkConflictModel>(composer);
    const auto localization = screen.Model<IObservableLocalizationConfig>(composer);

    composer.FunctionNode(
        [=, text = message] {
            const auto current = viewData->GetSilently();
            if (!text || !current)
                return;
            Localized(*text).Set("id-provider", current->platform);
            Localized(*text).Refresh();
        },
        viewData);
    composer.SmartFunctionNode([=, text = firstOptionText](auto& subscriptions) {
        const auto current = GetValue(subscriptions, player);
        const auto levels = GetValue(subscriptions, title);
        if (!text || !current)
            return;
        Localized(*text).Set("name", GetValue(subscriptions, current->DisplayName()));
        if (levels)
            Localized(*text).Set(
                "level", levels->CalculateDisplayLevelAndXP(GetValue(subscriptions, current->XP())).first);
        Localized(*text).Refresh();
    });
    composer.SmartFunctionNode([=, text = secondOptionText](auto& subscriptions) {
        const auto model = GetValue(subscriptions, conflict);
        const auto account = model ? GetValue(subscriptions, model->ConflictAccountData()) : nullptr;
        const auto levels = GetValue(subscriptions, title);
        const auto languages = GetValue(subscriptions, localization);
        const auto locale = languages ? GetValue(subscriptions, languages->CurrentLocale()) : nullptr;
        if (!text || !account)
            return;
        Localized(*text).Set("name", account->username);
        if (locale)
            Localized(*text).Set(
                "created",
                FormatDate(std::chrono::floor<std::chrono::days>(account->created), locale->shortDatePattern));
        if (levels)
            Localized(*text).Set("level", levels->CalculateDisplayLevelAndXP(account->xp).first);
        Localized(*text).Refresh();
    });
}

LinkConflictDialogPresenter& BuildLinkConflictDialog(SceneObject& root)
{
    auto& dialog = AddScreen<LinkConflictDialogPresenter>(root);
    root.Add<Halftone>().SetColor(Palette::night);
    SceneObject& content = root.AddChild("Content", Centre(940, 860));
    dialog.content = content;
    Plate& panel = AddPanel(content, Fill());
    dialog.message = AddText(panel, Top(230).Inset(70, 0).Down(90), {Type::Face::Body, 48}, "link-conflict.message");

    Plate& banner = AddPanel(content, At({0, 1}, 780, 136).Left(26).Up(62), Surface::chili);
    Text& title = AddText(banner, Fill().Inset(40, 0), Type::heading, "link-conflict.title");
    title.SetWraps(false);
    title.SetSmallestSize(Type::strong.size);

    const auto addOption = [&](float up, int option, const char* name, const char* entry) -> Text& {
        Button& button = AddButton(
            panel, Bottom(220).Inset(60, 0).Up(up), Look::quiet, entry, Publish<OptionMessage>(dialog, {option}));
        button.Object().SetName(name);
        Text& text = LabelOf(button);
        text.SetFont(FontOf(Type::Face::Strong));
        text.SetFontSize(42);
        text.SetSmallestSize(Type::small.size * 42 / 52); // the name, written in size 52, keeps at least Type::small
        return text;
    };
    dialog.firstOptionText = addOption(292, 0, "FirstOption", "link-conflict.stay");
    dialog.secondOptionText = addOption(48, 1, "SecondOption", "link-conflict.switch");
    Button& cancel =
        AddButton(content, At({1, 1}, 130, 120).Up(54).Right(20), Look::quiet, "", Publish<CancelMessage>(dialog));
    cancel.Object().AddChild("Reach", Centre(Space::touch, Space::touch)).Add<Touchable>();
    LabelOf(cancel).SetText("X");
    return dialog;
}

} // namespace ZUB
