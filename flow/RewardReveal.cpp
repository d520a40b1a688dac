#include "flow/RewardReveal.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/Screens.h"
#include "framework/screens/TrainingCompleteModel.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"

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
    cancellation.ThrowIfCancellationRequested();
    if (rewards.empty())
    {
        constexpr double k_closedTime = 0.7; // seconds for which the reward is shown unopened
        co_return co_await container.Resolve<Platform::FrameLoop>()->Delay(k_closedTime, std::move(cancellation));
    }
    const auto model = container.Resolve<ITrainingCompleteModel>();
    const auto bus = container.Resolve<IMessageBusSubscriber>();
    model->StartAnimation(Platform::MakeSharedList(std::move(rewards)));
    co_await WaitForSimpleMessage<BackgroundClickedMessage>(*bus, cancellation);
    model->FastForwardUpgradeCardAnimation();
    co_await WaitForSimpleMessage<BackgroundClickedMessage>(*bus, std::move(cancellation));
}

} // namespace ZUB
