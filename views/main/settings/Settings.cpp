#include "views/main/settings/Settings.h"

#include "framework/screens/SettingsModel.h"
#include "metagame/IPlayerData.h"
#include "platform/base/Preferences.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/ui/TextField.h"
#include "player/settings/DemoConnectionSettings.h"
#include "services/PlayerName.h"
#include "views/main/common/FighterAboveList.h"
#include "views/main/common/Portrait.h"
#include "views/main/debug/BuildTexts.h"
#include "views/main/debug/DebugMenu.h"
#include "views/widgets/Area.h"

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

void SettingsPresenter::OnCreate()
{
    _fallbackAvatarTexture = avatarRenderImage->GetSprite();
    for (std::size_t i = 0; i < rows.size(); ++i)
        SlideIn(*rows[i], static_cast<int>(i));
}

void SettingsPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const BuildTexts build =
        BuildTexts::OfThisGame(R"({"buildNumber": 0, "cloudBuildTargetName": "local-build", "scmCommitId": 0})");
    version->SetText("v." + build.version + "\n" + build.build);
    PresentFighterAboveList(composer, screen, Area::settings);
    PresentPlayer(composer, screen);
    PresentDebugMenu(composer, screen);

    const auto auth = screen.Model<IObservableAuthConfig>(composer);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto current = GetValue(subscriptions, auth);
        const AuthType type = current ? GetValue(subscriptions, current->AuthType()) : AuthType::Silent;
        if (!view)
            return;
        for (const IdProvider& provider : view->idProviders)
        {
            provider.loginRoot->SetActive(provider.authType != type);
            provider.loggedInRoot->SetActive(provider.authType == type);
        }
    });
}

void SettingsPresenter::PresentPlayer(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto player = screen.Model<IObservablePlayerData>(composer);
    const auto name = ExtractToValue(
        player, composer, [](const auto& current) { return current ? current->DisplayName() : nullptr; });
    composer.FunctionNode(
        [=, text = playerName] {
            if (!text)
                return;
            const std::string current = name->GetSilently();
            Localized(*text).SetEnabled(current.empty());
            if (!current.empty())
                text->SetText(current);
        },
        name);

    const auto avatar = GetPlayersAvatar(composer, screen);
    PresentPortrait(composer, *screen.scope, avatar, avatarRenderImage, _fallbackAvatarTexture);
}

void SettingsPresenter::PresentDebugMenu(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto preferences = screen.Model<IPreferences>(composer);
    const auto settings = screen.Model<ISettingsModel>(composer);
    const auto connection = screen.Model<DemoConnectionSettings>(composer);
    const auto player = screen.Model<IPlayerData>(composer);
    composer.FunctionNode(
        [=, menu = debugMenu] {
            if (menu && preferences->GetSilently() && settings->GetSilently())
                menu->Initialize(
                    {.preferences = *preferences->GetSilently(),
                     .settingsModel = *settings->GetSilently(),
                     .demoConnection = connection->GetSilently().get(),
                     .playerData = player->GetSilently().get()});
        },
        preferences, settings, connection, player);

    const auto observedPlayer = screen.Model<IObservablePlayerData>(composer);
    const auto observedSettings = screen.Model<IObservableSettingsModel>(composer);
    composer.SmartFunctionNode([=, menu = debugMenu](auto& subscriptions) {
        const auto current = GetValue(subscriptions, observedPlayer);
        const auto shown = GetValue(subscriptions, observedSettings);
        const bool isShown = current && shown && GetValue(subscriptions, current->IsDebug()) &&
                             GetValue(subscriptions, shown->ShowDebugMenu());
        if (menu && isShown)
            menu->ShowDebugMenu();
        else if (menu)
            menu->CloseDebugMenu();
    });
}

void SettingsPresenter::ChangeNameButtonClicked()
{
    Click();
    ChangeNameMessage message{newName->GetText()};
    if (IsPlayerName(message.newName)) // an invalid name stays, so that the player can correct it
        newName->SetText("");
    Publish(std::move(message));
}

} // namespace ZUB
