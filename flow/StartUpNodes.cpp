#include "flow/StartUpNodes.h"

#include "framework/screens/Screens.h"
#include "metagame/IAPAndAdsPlayFabAPI.h"
#include "metagame/IPlayerData.h"
#include "metagame/ITitleData.h"
#include "metagame/IZUBApi.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "player/notifications/LocalNotificationsSystemNodeGroup.h"
#include "services/Analytics.h"
#include "services/AvatarAddresses.h"
#include "services/BackendError.h"

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::Task;

void AppInitializationNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<InitializeAppScreen>();
}

void LoadPlayerDataNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<LoadPlayerDataScreen>();
}

Task<NavigationCommand> LoadPlayerDataNode::Execute(NavigationCommand, Scope& container, CancellationToken)
{
    try
    {
        const auto api = container.Resolve<IZUBGameApi>();
        co_await api->GetFullPlayerInfo();
        const auto& avatar = container.Resolve<IPlayerData>()->GetReadyPlayerMeUrl();
        if (!avatar || !avatar->starts_with("https://"))
        {
            const auto id = container.Resolve<ITitleData>()->GetRandomReadyPlayerMeAvatarId();
            co_await api->SetBattlerViewData(
                id && !id->empty() ? std::optional(AvatarModelAddress(*id)) : std::nullopt);
        }
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Warning("The player can't be loaded: " + std::string(failure.what()));
        co_return IsStorageFailure(failure) ? storageFailedCommandFactory() : failCommandFactory();
    }
    co_return nextCommandFactory();
}

void InitializeCloudServicesNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<InitializeAppScreen>();
}

Task<NavigationCommand>
InitializeCloudServicesNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    const auto analytics = container.Resolve<Analytics>()->CheckDependencies();
    if (analytics.problem.empty())
        Platform::Log::Info("Analytics are ready: " + analytics.appName + ", project " + analytics.projectId);
    else
        Platform::Log::Error("Analytics can't run: " + analytics.problem);
    co_await container.Resolve<IAPAndAdsPlayFabAPI>()->Initialize();
    co_await container.Resolve<ILocalNotificationsSystemNodeGroup>()->RegisterPushNotificationsAsync(cancellation);
    co_return nextCommandFactory();
}

Task<NavigationCommand> CheckFirstTimeTutorialNode::Execute(NavigationCommand, Scope& container, CancellationToken)
{
    const bool isComplete = container.Resolve<IPlayerData>()->GetTutorialComplete();
    return Task<NavigationCommand>::FromResult(isComplete ? nextCommandFactory() : tutorialCommandFactory());
}

Task<NavigationCommand> SetTutorialCompleteNode::Execute(NavigationCommand, Scope& container, CancellationToken)
{
    co_await container.Resolve<IZUBAppApi>()->StepTutorial(1);
    container.Resolve<Platform::IPreferences>()->SetInt(k_pendingTutorialKey, static_cast<int>(PendingTutorial::Offer));
    co_return nextCommandFactory();
}

} // namespace ZUB
