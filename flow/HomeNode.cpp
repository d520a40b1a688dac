#include "flow/HomeNode.h"

#include "flow/StartUpNodes.h"
#include "framework/screens/BattlerCameraModel.h"
#include "framework/screens/Screens.h"
#include "metagame/IPlayerData.h"
#include "metagame/ITitleData.h"
#include "metagame/IZUBApi.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"

namespace ZUB
{
namespace
{

// Returns whether to offer the tutorial now, and stores that it was offered. New players get one offer at once, and a
// second one when they have won some trophies.
bool TakeTutorialOffer(Platform::Scope& container)
{
    const auto preferences = container.Resolve<Platform::IPreferences>();
    switch (static_cast<PendingTutorial>(preferences->GetInt(k_pendingTutorialKey)))
    {
    case PendingTutorial::Offer:
        preferences->SetInt(k_pendingTutorialKey, static_cast<int>(PendingTutorial::OfferedOnce));
        return true;
    case PendingTutorial::OfferedOnce:
        if (container.Resolve<IPlayerData>()->GetTrophies() < container.Resolve<ITitleData>()->RemindTutorialTrophies())
            return false;
        preferences->Delete(k_pendingTutorialKey);
        return true;
    default:
        return false;
    }
}

} // namespace

void HomeNode::Configure(const NavigationCommand&, Platform::Scope&, Platform::ScopeBuilder& builder)
{
    builder.Register<BattlerCameraModel>().As<IBattlerCameraModel, IObservableBattlerCameraModel>();
}

void HomeNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.Resolve<IBattlerCameraModel>()->ResetCamera();
    environment.PushScreenAutoRelease<HomeScreen>();
    WriteEvent(environment.Container(), "open_home_screen");
    WriteEvent(environment.Container(), "navigate_to_home_screen");
}

void HomeNode::OnWillReturnFromChild(NodeExecutionEnvironment& environment)
{
    environment.Resolve<IBattlerCameraModel>()->ResetCamera();
    WriteEvent(environment.Container(), "navigate_to_home_screen");
}

Platform::Task<>
HomeNode::HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation)
{
    if (TakeTutorialOffer(environment.Container()))
    {
        environment.command = runPendingTutorialCommandFactory();
        return {};
    }
    return NavigationNode::HandleMessage(environment, std::move(cancellation));
}

} // namespace ZUB
