// What leads to screens that aren't built yet: it says so, and the player stays. Whoever builds one removes its line.
#pragma once

#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/navigation/NavigationTree.h"
#include "framework/screens/MessageModel.h"

namespace ZUB
{

template <PlainMessage... Messages>
void AddMissingFlows(NavigationTree::Builder& builder)
{
    const auto tell = [](const auto&, Platform::Scope& container) {
        container.Resolve<IMessageModel>()->NewMessage(ZUB::Messages::DemoFeatureNotAvailable);
        return NavigationCommand();
    };
    (builder.AddMessageHandler<Messages>(tell), ...);
}

inline void AddMissingFlows(NavigationTree::Builder& builder)
{
    // Avatar
    AddMissingFlows<OpenAvatarEditorMessage, TakePhotoMessage, CreateAvatarFromPNG>(builder);
}

} // namespace ZUB
