#include "flow/LinkNodes.h"

#include "flow/RunController.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/Screens.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "services/BackendClient.h"
#include "services/GameServices.h"
#include "services/SocialLogin.h"

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::ScopeBuilder;
using Platform::Task;

template <typename TProvider, typename TLink, AuthType TYPE>
Task<NavigationCommand>
LinkNode<TProvider, TLink, TYPE>::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    try
    {
        auto credential = co_await RunController<TProvider>(container, cancellation);
        co_await RunController<TLink>(container, std::move(credential), _forceLink);
        container.Resolve<IAuthConfig>()->SetAuthType(TYPE);
        co_return nextCommandFactory();
    }
    catch (const LinkedAccountAlreadyClaimedException& conflict)
    {
        if (conflictCommandFactory)
            co_return conflictCommandFactory();
        Platform::Log::Error(std::string("The account can't be linked: ") + conflict.what());
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Error(std::string("The account can't be linked: ") + failure.what());
    }
    co_return failCommandFactory();
}

template <typename TProvider, typename TCollect>
Task<NavigationCommand> CollectLinkConflictDataNode<TProvider, TCollect>::Execute(
    NavigationCommand, Scope& container, CancellationToken cancellation)
{
    try
    {
        auto credential = co_await RunController<TProvider>(container, cancellation);
        auto account = co_await RunController<TCollect>(container, std::move(credential));
        container.Resolve<ILinkConflictModel>()->SetConflictAccountData(std::move(account));
    }
    catch (const std::exception&)
    {
        co_return failCommandFactory();
    }
    co_return nextCommandFactory();
}

template class LinkNode<LoginToFacebookController, LinkFacebookToPlayFabController, AuthType::Facebook>;
template class LinkNode<LoginToGooglePlayController, LinkGooglePlayToPlayFabController, AuthType::Platform>;
template class LinkNode<LoginToGameCenterController, LinkGameCenterToPlayFabController, AuthType::Platform>;
template class CollectLinkConflictDataNode<LoginToFacebookController, CollectFacebookLinkedAccountDataController>;
template class CollectLinkConflictDataNode<LoginToGooglePlayController, CollectGooglePlayLinkedAccountDataController>;
template class CollectLinkConflictDataNode<LoginToGameCenterController, CollectGameCenterLinkedAccountDataController>;

void LinkConflictNode::Configure(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<LinkConflictModel>().As<ILinkConflictModel, IObservableLinkConflictModel>();
}

void LinkConflictDialogNode::ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.RegisterInstance(_dialog);
}

void LinkConflictDialogNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<LinkConflictDialogScreen>();
}

Task<NavigationCommand>
LinkConflictDialogNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    const auto bus = container.Resolve<IMessageBusSubscriber>();
    const auto answer = co_await WaitForMessage<OptionMessage, CancelMessage>(*bus, cancellation);
    const auto* option = answer->As<OptionMessage>();
    if (option && option->option == 0)
        co_return forceLinkCommandFactory();
    if (option && option->option == 1)
        co_return loginToOtherAccountCommandFactory();
    co_return cancelCommandFactory();
}

} // namespace ZUB
