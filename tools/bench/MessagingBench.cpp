#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBus.h"
#include "platform/base/Text.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

void Bench::Messaging()
{
    Heading("Publishing a message, in virtual calls");
    struct Case
    {
        int handlers;
        double limit;
    };
    for (const auto& [handlers, limit] : {Case{1, 3}, Case{10, 12}, Case{100, 120}})
    {
        ZUB::MessageBus bus;
        ZUB::IMessageBusPublisher& publisher = bus;
        long count = 0;
        std::vector<Platform::DisposableHandle> subscriptions;
        for (int i = 0; i < handlers; ++i)
            subscriptions.push_back(bus.Subscribe<ZUB::BackMessage>([&count](const ZUB::BackMessage&) { ++count; }));

        publisher.Publish(ZUB::BackMessage());
        Check(count == handlers, "every handler hears a message once");
        const double calls = InVirtualCalls([&] { publisher.Publish(ZUB::BackMessage()); });
        Row(Platform::Format("to {0} handlers", handlers), calls, "calls", limit);
    }
}
