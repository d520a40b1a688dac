#include "flow/DialogNodes.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/Screens.h"
#include "platform/base/Log.h"
#include "platform/container/ScopeBuilder.h"

namespace ZUB
{

void OptionsDialogNode::ConfigureLocal(const NavigationCommand&, Platform::Scope&, Platform::ScopeBuilder& builder)
{
    builder.RegisterInstance(_dialog);
}

void OptionsDialogNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<OptionsDialogScreen>();
}

Platform::Task<NavigationCommand>
OptionsDialogNode::Execute(NavigationCommand, Platform::Scope& container, Platform::CancellationToken cancellation)
{
    const auto bus = container.Resolve<IMessageBusSubscriber>();
    const auto answer = co_await WaitForMessage<AcceptMessage, RejectMessage, CancelMessage>(*bus, cancellation);
    if (answer->As<AcceptMessage>())
        co_return nextCommandFactory();
    co_return answer->As<RejectMessage>() ? failCommandFactory() : cancelCommandFactory();
}

OptionsDialogNode& AddDialog(NavigationTree::Builder& builder, const char* id)
{
    return builder.Add<OptionsDialogNode>({}, DialogViewData{.id = id});
}

void ExceptionDialogNode::ConfigureLocal(const NavigationCommand&, Platform::Scope&, Platform::ScopeBuilder& builder)
{
    builder.RegisterInstance(_dialog);
}

void ExceptionDialogNode::OnStart(NodeExecutionEnvironment& environment)
{
    if (const auto* failure = environment.command.TryGetParameter<ExceptionWrapper>())
    {
        Platform::Log::Error("Showing unhandled exception dialog:");
        Platform::Log::Error(failure->ToJson());
    }
    environment.PushScreenAutoRelease<OptionsDialogScreen>();
}

Platform::Task<NavigationCommand>
ExceptionDialogNode::Execute(NavigationCommand, Platform::Scope& container, Platform::CancellationToken cancellation)
{
    const auto bus = container.Resolve<IMessageBusSubscriber>();
    co_await WaitForSimpleMessage<AcceptMessage>(*bus, cancellation);
    co_return nextCommandFactory();
}

} // namespace ZUB
