#include "framework/messaging/MessageBus.h"
#include "framework/navigation/ControllerExecutionEnvironment.h"
#include "framework/navigation/MessageHandlerControllers.h"
#include "framework/screens/ScreenStackModel.h"
#include "propagator/NodeGraph.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::ScopeBuilder;
using Platform::Task;

TEST(ControllersTest, AConfirmationEndsWithTheFirstAnswer)
{
    MessageBus bus;
    ConfirmationDialogController controller(bus);
    const auto accepted = controller.Run({});
    bus.Publish(AcceptMessage());
    bus.Publish(CancelMessage());
    EXPECT_TRUE(accepted.Result());

    const auto rejected = controller.Run({});
    bus.Publish(CancelMessage());
    EXPECT_FALSE(rejected.Result()) << "also when that is the default value";
    EXPECT_EQ(bus.SubscriberCount(), 0);
}

TEST(ControllersTest, AControllerWaitsForAnAnswerThatMeansSomething)
{
    class Choice final : public MessageHandlerControllerBase<int, CancelMessage, OptionMessage>
    {
    public:
        using MessageHandlerControllerBase::MessageHandlerControllerBase;

    protected:
        Task<int> OnHandleMessage(CancelMessage, CancellationToken) override { return Task<int>::FromResult(-1); }
        Task<int> OnHandleMessage(OptionMessage message, CancellationToken) override { co_return message.option; }
    };
    MessageBus bus;
    Choice controller(bus);
    const auto choice = controller.Run({});
    bus.Publish(OptionMessage{0});
    EXPECT_FALSE(choice.HasEnded());
    bus.Publish(OptionMessage{2});
    EXPECT_EQ(choice.Result(), 2);
}

TEST(ControllersTest, OnlyAConfirmedActionRuns)
{
    for (const bool isConfirmed : {true, false})
    {
        bool hasRun = false;
        ConfirmationControllerVoid controller(
            [&](auto) { return Task<bool>::FromResult(isConfirmed); },
            [&](auto) {
                hasRun = true;
                return Task<>();
            });
        const auto run = controller.Run({});
        EXPECT_EQ(run.IsCancelled(), !isConfirmed);
        EXPECT_EQ(hasRun, isConfirmed);
    }
}

TEST(ControllersTest, AControllerHasAScopeAndAScreenOfItsOwn)
{
    MessageBus bus;
    Propagator::NodeGraph graph;
    ScreenStackModel stack(graph, {0, 1000});
    const auto screens = [&] { return stack.ScreenStack()->GetSilently(); };
    const auto root = Scope::Create("Root", [&](ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(bus)).As<IMessageBusSubscriber>();
        builder.RegisterInstance(std::ref(stack)).As<IScreenStackModel>();
    });
    {
        const auto environment =
            ConfigureScopedWithScreen<ConfirmationDialogController>(*root)
                .WithInjectedInstallation([](ScopeBuilder& builder) { builder.RegisterInstance(1); })
                .WithInjectedInstallation([](ScopeBuilder& builder) { builder.RegisterInstance(2); })
                .CreateControllerExecutionEnvironment();
        const auto run = environment.Controller().Run({});
        bus.Publish(AcceptMessage());
        EXPECT_TRUE(run.IsCompleted());

        ASSERT_EQ(screens()->size(), 1);
        EXPECT_EQ(screens()->at(0)->ControllerType(), Platform::TypeId::Of<ConfirmationDialogController>());
        EXPECT_EQ(*screens()->at(0)->Container()->Resolve<int>(), 2);
        EXPECT_EQ(Scope::OpenCount(), 2);
    }
    EXPECT_TRUE(screens()->empty());
    EXPECT_EQ(Scope::OpenCount(), 1);
}

} // namespace
} // namespace ZUB
