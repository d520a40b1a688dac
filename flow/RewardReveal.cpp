#include "flow/RewardReveal.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/Screens.h"
#include "framework/screens/TrainingCompleteModel.h"
#include "platform/container/ScopeBuilder.h"

namespace ZUB
{

void RewardRevealNodeBase::ConfigureLocal(const NavigationCommand&, Platform::Scope&, Platform::ScopeBuilder& builder)
{
    builder.Register<TrainingCompleteModel>().As<ITrainingCompleteModel, IObservableTrainingCompleteModel>();
}

void RewardRevealNodeBase::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<TrainingCompleteScreen>();
}

void RewardRevealNodeBase::AwaitRewards(Platform::Scope& container, std::string trainingId)
{
    container.Resolve<ITrainingCompleteModel>()->StartWaitingForResponse(std::move(trainingId));
}

Platform::Task<> RewardRevealNodeBase::Reveal(
    Platform::Scope& container, std::vector<Reward> rewards, Platform::CancellationToken cancellation)
{
    if (rewards.empty())
        co_return; // refused: nothing to open
    cancellation.ThrowIfCancellationRequested();
    const auto model = container.Resolve<ITrainingCompleteModel>();
    const auto bus = container.Resolve<IMessageBusSubscriber>();
    model->StartAnimation(Platform::MakeSharedList(std::move(rewards)));
    co_await WaitForSimpleMessage<BackgroundClickedMessage>(*bus, cancellation);
    model->FastForwardUpgradeCardAnimation();
    co_await WaitForSimpleMessage<BackgroundClickedMessage>(*bus, std::move(cancellation));
}

} // namespace ZUB
