#include "flow/settings/SettingsNodes.h"

#include "framework/messaging/MenuMessages.h"
#include "framework/screens/MessageModel.h"
#include "framework/screens/SettingsModel.h"
#include "metagame/IPlayerData.h"
#include "metagame/IZUBApi.h"
#include "platform/container/ScopeBuilder.h"
#include "player/settings/LocalizationConfig.h"
#include "services/PlayerName.h"

namespace ZUB
{

using Platform::Scope;
using Platform::ScopeBuilder;

SettingsNode::SettingsNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<OpenDebugMessage>([](const auto&, Scope& container) {
        if (container.Resolve<IPlayerData>()->GetIsDebug())
            container.Resolve<ISettingsModel>()->ToggleDebugMenu();
        return NavigationCommand();
    });
    AddMessageHandler<ChangeNameMessage>([](const auto& message, Scope& container) {
        if (IsPlayerName(message.newName))
            container.Resolve<IZUBGameApi>()->ChangeName(message.newName).Forget();
        else if (!message.newName.empty())
            container.Resolve<IMessageModel>()->NewMessage(Messages::NameNotAllowed);
        return NavigationCommand();
    });
}

void SettingsNode::ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<SettingsModel>().As<ISettingsModel, IObservableSettingsModel>();
}

void SettingsNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<SettingsScreen>();
}

LanguageSettingsNode::LanguageSettingsNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<SetLocaleMessage>([](const auto& message, Scope& container) {
        container.Resolve<ILocalizationConfig>()->SetLocale(message.localeCode);
        return NavigationCommand::Back();
    });
}

void LanguageSettingsNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<LanguageSettingsScreen>();
}

} // namespace ZUB
