#pragma once

#include "framework/navigation/NavigationTree.h"
#include "framework/screens/MessageModel.h"

namespace ZUB
{

// Messages that lead to screens which this game doesn't have: it says so, and the player stays.
template <PlainMessage... Messages>
void AddMissingFlows(NavigationTree::Builder& builder)
{
    const auto tell = [](const auto&, Platform::Scope& container) {
        container.Resolve<IMessageModel>()->NewMessage(ZUB::Messages::DemoFeatureNotAvailable);
        return NavigationCommand();
    };
    (builder.AddMessageHandler<Messages>(tell), ...);
}

} // namespace ZUB
