#include "flow/avatar/PhotoNodes.h"

#include "avatars/ExtendedAvatarAPIRequests.h"
#include "avatars/ReadyPlayerMeSystem.h"
#include "flow/avatar/AvatarDraft.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/NavigationParameters.h"
#include "framework/screens/Screens.h"
#include "platform/base/Base64.h"
#include "platform/base/Log.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/Background.h"
#include "services/Camera.h"

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::Task;

Task<NavigationCommand> RequestCameraPermissionNode::Execute(NavigationCommand, Scope& container, CancellationToken)
{
    const auto cameras = container.Resolve<ICameras>();
    const bool isAllowed = cameras->HasPermission() || co_await cameras->RequestPermission();
    co_return isAllowed ? nextCommandFactory() : failCommandFactory();
}

void CreateAvatarFromPhotoDialogNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<AvatarFromPhotoDialogScreen>();
}

NavigationCommand CreateAvatarFromPhotoNode::CreateCommand(Platform::SharedList<std::byte> photo)
{
    return CreateCommand(CreateAvatarFromPhotoRequestData(std::move(photo)));
}

void CreateAvatarFromPhotoNode::ConfigureLocal(const NavigationCommand&, Scope&, Platform::ScopeBuilder& builder)
{
    builder.RegisterInstance(DialogViewData{.id = "ProcessingPhotoDialog", .allowCancel = false});
}

void CreateAvatarFromPhotoNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<OptionsDialogScreen>();
}

Task<NavigationCommand>
CreateAvatarFromPhotoNode::Execute(NavigationCommand command, Scope& container, CancellationToken cancellation)
{
    const auto* request = command.TryGetParameter<CreateAvatarFromPhotoRequestData>();
    if (!request || !request->textureData || request->textureData->empty())
        co_return failCommandFactory();
    try
    {
        std::string photo = co_await Platform::RunInBackground(
            *container.Resolve<Platform::FrameLoop>(), *container.Resolve<Platform::Jobs>(),
            [bytes = request->textureData] {
                return Platform::EncodeBase64({reinterpret_cast<const char*>(bytes->data()), bytes->size()});
            });
        const auto system = container.Resolve<IReadyPlayerMeSystem>();
        if (!system->IsLoggedIn()) // the session may have ended
            co_await system->LoginAsAnonymous(cancellation);
        co_await system->WaitForUserSession(std::move(cancellation));
        const std::string id = container.Resolve<IReadyPlayerMeAvatarCreatorModel>()->GetAvatarProperties().id;
        // Not cancellable, so that the update always completes.
        ShowDraft(
            container, co_await container.Resolve<ExtendedAvatarAPIRequests>()->UpdateAvatar(
                           id, {.base64Image = std::move(photo)}));
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Info("Failed to update avatar with photo. Error: " + std::string(failure.what()));
        co_return failCommandFactory();
    }
    co_return nextCommandFactory();
}

} // namespace ZUB
