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

Platform::Task<>
RewardRevealNodeBase::HandleMessage(NodeExecutionEnvironment& environment, Platform::CancellationToken cancellation)
{
    constexpr double k_patience = 0.4;
    const auto handled = FallibleNavigationLeafNodeBase::HandleMessage(environment, cancellation);
    const auto waited = environment.Resolve<Platform::FrameLoop>()->Delay(k_patience, cancellation);
    const auto model = environment.Resolve<IObservableTrainingCompleteModel>();
    const auto isShown = [=] {
        const bool hasRewards =
            model->CurrentState()->GetSilently() != TrainingCompleteModel::State::WaitingForResponse;
        return handled.HasEnded() || waited.HasEnded() || hasRewards;
    };
    try
    {
        if (!isShown())
            co_await environment.Resolve<Platform::FrameLoop>()->Until(isShown, cancellation);
    }
    catch (const Platform::OperationCancelled&)
    {
        // What runs still needs the environment: its end is awaited below.
    }
    if (!handled.HasEnded() && !cancellation.IsCancellationRequested())
        environment.PushScreenAutoRelease<TrainingCompleteScreen>();
    co_await handled;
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
