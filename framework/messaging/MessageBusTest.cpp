#include "framework/messaging/MessageBus.h"

#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/LoadoutMessages.h"
#include "framework/messaging/MessageBusUtils.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

using Platform::CancellationSource;
using Platform::DisposableHandle;
using Platform::TypeId;

class MessageBusTest : public testing::Test
{
protected:
    auto Note(std::string text)
    {
        return [this, text = std::move(text)](const auto&) { heard += text; };
    }

    MessageBus bus;
    std::string heard;
};

TEST_F(MessageBusTest, RoutesAreServedInTheirOrderAndSubscribersInTheirs)
{
    const auto untyped = bus.Subscribe(TypeId::Of<BackMessage>(), Note("u"));
    const auto first = bus.Subscribe<BackMessage>(Note("1"));
    const auto second = bus.Subscribe<BackMessage>(Note("2"));
    const auto other = bus.Subscribe<QuitMessage>(Note("x"));
    const auto generic = bus.SubscribeGeneric(Note("g"));

    bus.Publish(BackMessage());
    EXPECT_EQ(heard, "g12u");
}

TEST_F(MessageBusTest, AMessageOfUnknownTypeReachesThoseOfItsOwnType)
{
    std::string card;
    const auto subscription = bus.Subscribe<UseCardMessage>([&](const auto& message) { card = message.cardItemId; });

    const std::shared_ptr<const IMessage> message = std::make_shared<Message<UseCardMessage>>(UseCardMessage{"Fist"});
    bus.Publish(*message);
    EXPECT_EQ(card, "Fist");
}

TEST_F(MessageBusTest, ListsChangeWhileTheyAreWalked)
{
    std::vector<DisposableHandle> handles(4);
    handles[0] = bus.Subscribe<BackMessage>([&](const auto&) {
        heard += "0";
        handles[0].Dispose();
        handles[2].Dispose();
        handles[3] = bus.Subscribe<BackMessage>(Note("3"));
    });
    handles[1] = bus.Subscribe<BackMessage>(Note("1"));
    handles[2] = bus.Subscribe<BackMessage>(Note("2"));

    bus.Publish(BackMessage());
    EXPECT_EQ(heard, "012") << "who was there at the start hears the message, and nobody else";

    heard.clear();
    bus.Publish(BackMessage());
    EXPECT_EQ(heard, "13");
}

TEST_F(MessageBusTest, AnInnerMessageIsDeliveredBeforeTheOuterGoesOn)
{
    const auto first = bus.Subscribe<AcceptMessage>([&](const auto&) {
        heard += "a";
        bus.Publish(BackMessage());
    });
    const auto inner = bus.Subscribe<BackMessage>(Note("b"));
    const auto last = bus.Subscribe<AcceptMessage>(Note("c"));

    bus.Publish(AcceptMessage());
    EXPECT_EQ(heard, "abc");
}

TEST_F(MessageBusTest, AFailureEndsTheDeliveryAndReachesThePublisher)
{
    const auto failing = bus.Subscribe<BackMessage>([](const auto&) { throw std::runtime_error("No"); });
    const auto later = bus.Subscribe<BackMessage>(Note("x"));
    const auto untyped = bus.Subscribe(TypeId::Of<BackMessage>(), Note("u"));

    EXPECT_THROW(bus.Publish(BackMessage()), std::runtime_error);
    EXPECT_EQ(heard, "");
    EXPECT_EQ(bus.SubscriberCount(), 3);
}

TEST_F(MessageBusTest, AWaitEndsWithTheFirstOfItsMessages)
{
    bus.Publish(RejectMessage()); // not received, because nobody waits for it yet
    const auto wait = WaitForMessage<UseCardMessage, RejectMessage>(bus, {});
    bus.Publish(BackMessage());
    EXPECT_FALSE(wait.HasEnded());

    bus.Publish(UseCardMessage{"Fist"});
    ASSERT_TRUE(wait.IsCompleted());
    EXPECT_EQ(bus.SubscriberCount(), 0);

    bus.Publish(RejectMessage());
    EXPECT_EQ(wait.Result()->As<RejectMessage>(), nullptr);
    ASSERT_TRUE(wait.Result()->As<UseCardMessage>());
    EXPECT_EQ(wait.Result()->As<UseCardMessage>()->cardItemId, "Fist");
}

TEST_F(MessageBusTest, WaitsEndWithTheirToken)
{
    const CancellationSource source;
    const std::vector<Platform::AnyTask> waits{
        WaitForMessage<UseCardMessage, RejectMessage>(bus, source.Token()), WaitForMessage(bus, {}, source.Token()),
        WaitForSimpleMessage<BackMessage>(bus, source.Token())};

    source.Cancel();
    for (const auto& wait : waits)
        EXPECT_EQ(wait.Status(), Platform::TaskStatus::Cancelled);
    EXPECT_EQ(bus.SubscriberCount(), 0);

    EXPECT_TRUE(WaitForSimpleMessage<BackMessage>(bus, source.Token()).IsCancelled());
    EXPECT_TRUE(WaitForMessage<BackMessage>(bus, source.Token()).IsCancelled());
    EXPECT_THROW(
        static_cast<void>(WrapWithMessageCancellation<BackMessage>(bus, source.Token())), Platform::OperationCancelled);
    EXPECT_EQ(bus.SubscriberCount(), 0);
}

TEST_F(MessageBusTest, AMessageCancelsOnlyTheLinkedToken)
{
    const CancellationSource source;
    {
        const auto cancellation = WrapWithMessageCancellation<CancelMessage>(bus, source.Token());
        EXPECT_FALSE(cancellation.token.IsCancellationRequested());
        bus.Publish(CancelMessage());
        EXPECT_TRUE(cancellation.token.IsCancellationRequested());
        EXPECT_FALSE(source.IsCancellationRequested());
    }
    EXPECT_EQ(bus.SubscriberCount(), 0);

    const auto cancellation = WrapWithMessageCancellation<CancelMessage>(bus, source.Token());
    source.Cancel();
    EXPECT_TRUE(cancellation.token.IsCancellationRequested());
}

Platform::Task<> WaitTwice(IMessageBusSubscriber& bus, std::shared_ptr<int> resource)
{
    co_await WaitForSimpleMessage<BackMessage>(bus, {});
    ++*resource;
    co_await WaitForMessage<BackMessage, QuitMessage>(bus, {});
    ++*resource;
}

TEST_F(MessageBusTest, AWaitGoesOnInsideThePublishAndMissesTheMessageThatWokeIt)
{
    const auto steps = std::make_shared<int>(0);
    const auto waiting = WaitTwice(bus, steps);
    bus.Publish(BackMessage());
    EXPECT_EQ(*steps, 1);
    bus.Publish(BackMessage());
    EXPECT_EQ(*steps, 2);
    EXPECT_TRUE(waiting.IsCompleted());
}

TEST_F(MessageBusTest, WhoWaitsOnABusThatEndsIsFreed)
{
    const auto resource = std::make_shared<int>(0);
    {
        MessageBus other;
        WaitTwice(other, resource).Forget();
        other.Publish(BackMessage());
        EXPECT_EQ(resource.use_count(), 2);
    }
    EXPECT_EQ(resource.use_count(), 1);
    EXPECT_EQ(*resource, 1);
}

} // namespace
} // namespace ZUB
