#include "flow/avatar/AvatarEditorNodes.h"

#include "avatars/AvatarAuthentication.h"
#include "avatars/ExtendedAvatarAPIRequests.h"
#include "flow/avatar/AvatarDraft.h"
#include "flow/avatar/FindAvatar.h"
#include "flow/avatar/RetryRequest.h"
#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/BattlerCameraModel.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/Screens.h"
#include "metagame/IZUBApi.h"
#include "platform/base/Log.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"

#include <algorithm>
#include <array>

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::ScopeBuilder;
using Platform::Task;

namespace
{

using Model = IReadyPlayerMeAvatarCreatorModel;

ExtendedAvatarAPIRequests Requests(Scope& container, CancellationToken cancellation)
{
    return ExtendedAvatarAPIRequests(*container.Resolve<AvatarAuthentication>(), std::move(cancellation));
}

// While a Busy exists, the screen shows that changes are ignored.
class Busy
{
public:
    explicit Busy(Scope& container) : _model(container.Resolve<Model>()) { _model->SetIsChanging(true); }
    ~Busy() { _model->SetIsChanging(false); }
    Busy(const Busy&) = delete;
    Busy& operator=(const Busy&) = delete;

private:
    const std::shared_ptr<Model> _model;
};

// Shows the expected avatar until the service returns the real one. BackMessage ends the wait.
Task<NavigationCommand>
Change(Scope& container, AvatarProperties expected, AvatarProperties change, CancellationToken cancellation)
{
    const auto model = container.Resolve<Model>();
    const std::string id = expected.id;
    model->SetAvatarProperties(expected);
    const Busy busy(container);
    const auto back =
        WrapWithMessageCancellation<BackMessage>(*container.Resolve<IMessageBusSubscriber>(), cancellation);
    const ExtendedAvatarAPIRequests requests = Requests(container, back.token);
    try
    {
        AvatarProperties changed = co_await RetryRequest<AvatarProperties>(
            container.Resolve<Platform::FrameLoop>(), back.token, [&] { return requests.UpdateAvatar(id, change); });
        ShowDraft(container, std::move(changed));
        co_return NavigationCommand();
    }
    catch (const Platform::OperationCancelled&)
    {
        if (cancellation.IsCancellationRequested())
            throw;
    }
    expected.isDraft = true;
    model->SetAvatarProperties(std::move(expected));
    co_return NavigationCommand::Back();
}

Task<NavigationCommand>
ChangeAssets(Scope& container, decltype(AvatarProperties::assets) assets, CancellationToken cancellation)
{
    AvatarProperties avatar = container.Resolve<Model>()->GetAvatarProperties();
    for (const auto& [kind, piece] : assets)
        avatar.assets[kind] = piece;
    return Change(container, std::move(avatar), {.assets = std::move(assets)}, std::move(cancellation));
}

// An outfit replaces single clothes, and vice versa.
Task<NavigationCommand>
ChangeAsset(const UpdateAvatarAssetMessage& message, Scope& container, CancellationToken cancellation)
{
    const AssetType type = message.assetType == AssetType::Costume ? AssetType::Outfit : message.assetType;
    constexpr std::array k_clothes{AssetType::Top, AssetType::Bottom, AssetType::Footwear};
    decltype(AvatarProperties::assets) assets;
    if (type == AssetType::Outfit)
        for (const AssetType single : k_clothes)
            assets[single] = "";
    else if (std::ranges::find(k_clothes, type) != k_clothes.end())
        assets[AssetType::Outfit] = "";
    assets[type] = message.id.value_or("");
    return ChangeAssets(container, std::move(assets), std::move(cancellation));
}

Task<NavigationCommand> ChangeGender(Scope& container, CancellationToken cancellation)
{
    const auto model = container.Resolve<Model>();
    AvatarProperties avatar = model->GetAvatarProperties();
    avatar.gender = avatar.gender == OutfitGender::Masculine ? OutfitGender::Feminine : OutfitGender::Masculine;
    const OutfitGender gender = avatar.gender;
    // Switches away from the beard category, which is empty for women.
    const auto category = container.Resolve<IObservableReadyPlayerMeAvatarCreatorModel>()->SelectedCategory();
    if (gender == OutfitGender::Feminine && category->GetSilently() == AssetType::BeardStyle)
        model->SetSelectedCategory(AssetType::FaceShape);
    return Change(container, std::move(avatar), {.gender = gender}, std::move(cancellation));
}

Task<NavigationCommand> ChangeBodyShape(Scope& container, CancellationToken cancellation)
{
    static constexpr std::array<std::string_view, 4> k_shapes{"average", "athletic", "heavyset", "plussize"};
    const auto& assets = container.Resolve<Model>()->GetAvatarProperties().assets;
    const auto worn = assets.find(AssetType::BodyShape);
    const std::string current = worn == assets.end() ? std::string(k_shapes[0]) : worn->second.value_or("");
    const auto found = std::ranges::find(k_shapes, current);
    const auto next = found == k_shapes.end() || found + 1 == k_shapes.end() ? k_shapes.begin() : found + 1;
    return ChangeAssets(container, {{AssetType::BodyShape, std::string(*next)}}, std::move(cancellation));
}

// ---- Saving

// Replaces the player's avatar in the whole game.
Task<> SetPlayerAvatar(Scope& container, std::string avatarId)
{
    return container.Resolve<IZUBGameApi>()->SetBattlerViewData(AvatarModelAddress(avatarId));
}

Task<> SaveDraft(Scope& container, CancellationToken cancellation)
{
    const Busy busy(container);
    const auto model = container.Resolve<Model>();
    const auto cache = container.Resolve<IReadyPlayerMeCache>();
    const std::string id = model->GetAvatarProperties().id;
    cache->Forget(AvatarModelAddress(id));
    const ExtendedAvatarAPIRequests requests = Requests(container, cancellation);
    AvatarProperties saved = co_await RetryRequest<AvatarProperties>(
        container.Resolve<Platform::FrameLoop>(), cancellation, [&] { return requests.SaveAvatar(id); });
    const std::string address = AvatarModelAddress(saved.id);
    model->SetAvatarProperties(std::move(saved));
    cache->ForceUpdate(address);
}

Task<NavigationCommand> SaveAndLeave(Scope& container, CancellationToken cancellation)
{
    const auto model = container.Resolve<Model>();
    if (model->GetAvatarProperties().isDraft)
        co_await SaveDraft(container, std::move(cancellation));
    co_await SetPlayerAvatar(container, model->GetAvatarProperties().id);
    co_return NavigationCommand::Back();
}

} // namespace

void AvatarEditorHubNode::Configure(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<ReadyPlayerMeAvatarCreatorModel>().As<Model, IObservableReadyPlayerMeAvatarCreatorModel>();
}

void AvatarEditorHubNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.Resolve<IBattlerCameraModel>()->ResetCamera();
    environment.PushScreenAutoRelease<ReadyPlayerMeAvatarCreatorScreen>();
}

Task<NavigationCommand>
LoadAvatarCreatorNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    const Busy busy(container);
    const auto back =
        WrapWithMessageCancellation<BackMessage>(*container.Resolve<IMessageBusSubscriber>(), cancellation);
    try
    {
        AvatarProperties avatar = co_await RetryRequest<AvatarProperties>(
            container.Resolve<Platform::FrameLoop>(), back.token, [&] { return FindAvatar(container, back.token); });
        container.Resolve<Model>()->SetAvatarProperties(std::move(avatar));
    }
    catch (const Platform::OperationCancelled&)
    {
        if (cancellation.IsCancellationRequested())
            throw;
        co_return NavigationCommand::Back();
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Warning("The avatar editor has nothing to edit: " + std::string(failure.what()));
        co_return failCommandFactory();
    }
    co_return nextCommandFactory();
}

AvatarEditorNode::AvatarEditorNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<ReadyPlayerMeAvatarCreatedMessage>(
        [](const auto&, Scope& container, CancellationToken cancellation) {
            return SaveAndLeave(container, std::move(cancellation));
        });
    AddMessageHandler<SetAvatarCreatorCategoryMessage>([](const auto& message, Scope& container) {
        container.Resolve<Model>()->SetSelectedCategory(message.category);
        return NavigationCommand();
    });
    AddMessageHandler<ToggleOptionsExpandedMessage>([](const auto&, Scope& container) {
        const auto model = container.Resolve<Model>();
        model->SetIsOptionsExpanded(!model->GetIsOptionsExpanded());
        return NavigationCommand();
    });
    AddMessageHandler<ChangeGenderMessage>([](const auto&, Scope& container, CancellationToken cancellation) {
        return ChangeGender(container, std::move(cancellation));
    });
    AddMessageHandler<ChangeBodyShapeMessage>([](const auto&, Scope& container, CancellationToken cancellation) {
        return ChangeBodyShape(container, std::move(cancellation));
    });
    AddMessageHandler<UpdateAvatarAssetMessage>(ChangeAsset);
}

void AvatarEditorNode::ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.RegisterInstance(DialogViewData{.id = "AvatarEditorExitDialog", .allowCancel = true});
}

Task<bool> AvatarEditorNode::OnWillExit(NodeExecutionEnvironment& environment, CancellationToken cancellation)
{
    Scope& container = environment.Container();
    const auto model = container.Resolve<Model>();
    if (cancellation.IsCancellationRequested() || !model->GetAvatarProperties().isDraft)
        co_return false;
    auto dialog = environment.PushScreen<OptionsDialogScreen>();
    const auto answer = co_await WaitForMessage<AcceptMessage, RejectMessage, CancelMessage>(
        *container.Resolve<IMessageBusSubscriber>(), cancellation);
    dialog.Dispose(); // now, because its buttons would do nothing while the avatar is being saved
    if (answer->As<CancelMessage>())
    {
        environment.command = NavigationCommand();
        co_return true;
    }
    if (answer->As<AcceptMessage>())
    {
        co_await SaveDraft(container, cancellation);
        co_await SetPlayerAvatar(container, model->GetAvatarProperties().id);
    }
    co_return false;
}

} // namespace ZUB
