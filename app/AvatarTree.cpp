#include "app/AvatarTree.h"

#include "flow/avatar/AvatarEditorNodes.h"
#include "flow/avatar/PhotoNodes.h"
#include "flow/DialogNodes.h"
#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/MenuMessages.h"
#include "framework/screens/ReadyPlayerMeAvatarCreatorModel.h"
#include "platform/container/Scope.h"

// Child nodes are created before their parents, so read each function from its end.
namespace ZUB
{
namespace
{

using Builder = NavigationTree::Builder;

NavigationHubNode& AddPhoto(Builder& builder)
{
    auto& camera = builder.Add<CreateAvatarFromPhotoDialogNode>();
    auto& noPermission = AddDialog(builder, "FailedToGetCameraPermissionDialog");
    auto& askPermission = builder.Add<RequestCameraPermissionNode>();
    askPermission.nextCommandFactory = CommandTo{camera};
    askPermission.failCommandFactory = CommandTo{noPermission};
    auto& failure = AddDialog(builder, "FailedToCreateAvatarFromPhotoDialog");
    failure.nextCommandFactory = CommandTo{camera};
    auto& develop = builder.Add<CreateAvatarFromPhotoNode>();
    develop.failCommandFactory = CommandTo{failure};
    builder.AddMessageHandler<CreateAvatarFromPNG>(
        [&](const auto& message) { return develop.CreateCommand(message.textureData); });

    auto& photo = builder.Add<NavigationHubNode>({askPermission, camera, develop, noPermission, failure});
    // After a quick second tap, the editor may already be closed. Without this check, a new editor would open without
    // an avatar.
    builder.AddMessageHandler<TakePhotoMessage>([&](const auto&, Platform::Scope& container) {
        return container.TryResolve<IReadyPlayerMeAvatarCreatorModel>() ? photo.CreateCommand() : NavigationCommand();
    });
    return photo;
}

} // namespace

NavigationNodeBase& AddAvatarEditor(Builder& builder)
{
    auto& load = builder.Add<LoadAvatarCreatorNode>();
    auto& editor = builder.Add<AvatarEditorNode>({load, AddPhoto(builder)});
    auto& failure = AddDialog(builder, "FailedToLoadAvatarCreatorDialog");
    load.nextCommandFactory = CommandTo{editor};
    load.failCommandFactory = CommandTo{failure};
    builder.AddMessageHandler<OpenAvatarEditorMessage>(CommandTo{load});
    return builder.Add<AvatarEditorHubNode>({load, failure, editor});
}

} // namespace ZUB
