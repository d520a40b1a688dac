#include "flow/avatar/AvatarEditorNodes.h"

#include "avatars/AvatarAuthentication.h"
#include "avatars/ExtendedAvatarAPIRequests.h"
#include "avatars/ReadyPlayerMeSystem.h"
#include "flow/avatar/AvatarDraft.h"
#include "flow/avatar/Insist.h"
#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/DialogMessages.h"
#include "framework/messaging/MessageBusUtils.h"
#include "framework/screens/BattlerCameraModel.h"
#include "framework/screens/DialogViewData.h"
#include "framework/screens/Screens.h"
#include "metagame/IPlayerData.h"
#include "metagame/ITitleData.h"
#include "metagame/IZUBApi.h"
#include "platform/base/Log.h"
#include "platform/base/Random.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"

#include <algorithm>
#include <array>
#include <optional>

namespace ZUB
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::ScopeBuilder;
using Platform::Task;

namespace
{

using Model = IReadyPlayerMeAvatarCreatorModel;

constexpr const char* k_partner = "zub"; // the game's name with the avatar service

ExtendedAvatarAPIRequests Requests(Scope& container, CancellationToken cancellation)
{
    return ExtendedAvatarAPIRequests(*container.Resolve<AvatarAuthentication>(), std::move(cancellation));
}

// As long as it lives, the screen shows that no wish is heard.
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

// ---- Loading

std::string CurrentAvatarId(Scope& container)
{
    const auto address = container.Resolve<IPlayerData>()->GetReadyPlayerMeUrl().value_or("");
    return address.starts_with("https://")
               ? AvatarIdIn(address)
               : container.Resolve<ITitleData>()->GetRandomReadyPlayerMeAvatarId().value_or("");
}

// An older draft is of no interest any more; there may be none.
Task<AvatarProperties> OpenAvatar(ExtendedAvatarAPIRequests requests, std::string avatarId)
{
    try
    {
        co_await requests.DeleteAvatar(avatarId, true);
    }
    catch (const std::exception& failure)
    {
        Platform::Log::Info("The old draft can't be deleted: " + std::string(failure.what()));
    }
    co_return co_await requests.GetAvatarMetadata(avatarId, false);
}

using OwnedAvatars = std::vector<UserAvatarResponse>;

// Whoever has as many avatars as the service allows changes the oldest one, which keeps its look until it is saved.
Task<AvatarProperties> BeginAvatar(ExtendedAvatarAPIRequests requests, OwnedAvatars owned, std::string templateId)
{
    constexpr int k_forbidden = 403;
    try
    {
        co_return co_await requests.CreateFromTemplateAvatar(templateId, k_partner);
    }
    catch (const AvatarServiceError& refusal)
    {
        if (refusal.Status() != k_forbidden || owned.empty())
            throw;
    }
    Platform::Log::Info("There is no room for another avatar: the oldest one is changed");
    co_return co_await OpenAvatar(requests, owned.front().id);
}

Task<std::vector<AvatarTemplateData>> Templates(ExtendedAvatarAPIRequests requests)
{
    auto templates = co_await requests.GetAvatarTemplates();
    if (templates.empty())
        throw std::runtime_error("The avatar service has no templates");
    co_return templates;
}

Task<AvatarProperties> MakeAvatar(ExtendedAvatarAPIRequests requests, OwnedAvatars owned)
{
    const auto templates = co_await Templates(requests);
    const int index = Platform::Random().Range(0, static_cast<int>(templates.size()));
    co_return co_await BeginAvatar(requests, std::move(owned), templates[static_cast<std::size_t>(index)].id);
}

// Nothing for one that the service doesn't have any more.
Task<std::optional<AvatarProperties>> FindLook(ExtendedAvatarAPIRequests requests, std::string avatarId)
{
    constexpr int k_notFound = 404;
    try
    {
        co_return co_await requests.GetAvatarMetadata(avatarId, false);
    }
    catch (const AvatarServiceError& refusal)
    {
        if (refusal.Status() != k_notFound)
            throw;
    }
    co_return std::nullopt;
}

Task<AvatarProperties> CopyAvatar(ExtendedAvatarAPIRequests requests, OwnedAvatars owned, std::string avatarId)
{
    auto look = co_await FindLook(requests, avatarId);
    if (!look)
    {
        Platform::Log::Warning("The avatar is lost, we should create a new avatar");
        co_return co_await MakeAvatar(requests, std::move(owned));
    }
    const auto templates = co_await Templates(requests);
    const AvatarProperties copy = co_await BeginAvatar(requests, std::move(owned), templates.front().id);
    // What only the template wears comes off.
    for (const auto& [kind, piece] : copy.assets)
        look->assets.try_emplace(kind, "");
    look->id.clear();
    co_return co_await requests.UpdateAvatar(copy.id, std::move(*look));
}

Task<AvatarProperties> FindAvatar(Scope& container, CancellationToken cancellation)
{
    const auto system = container.Resolve<IReadyPlayerMeSystem>();
    if (!system->IsLoggedIn())
        co_await system->LoginAsAnonymous(cancellation);
    const ExtendedAvatarAPIRequests requests = Requests(container, cancellation);
    auto owned = co_await requests.GetUserAvatars(system->UserSession().id);

    const std::string id = CurrentAvatarId(container);
    AvatarProperties avatar;
    if (id.empty())
    {
        Platform::Log::Warning("AvatarId is null or empty, we should create a new avatar");
        avatar = co_await MakeAvatar(requests, std::move(owned));
    }
    else if (std::ranges::find(owned, id, &UserAvatarResponse::id) != owned.end())
    {
        Platform::Log::Info("Avatar is owned by user");
        avatar = co_await OpenAvatar(requests, id);
        avatar.isDraft = false;
        co_return avatar;
    }
    else
    {
        Platform::Log::Warning("Avatar is not owned by user, we should create a copy");
        avatar = co_await CopyAvatar(requests, std::move(owned), id);
    }
    avatar.isDraft = true;
    co_return avatar;
}

// Whom the service has forgotten is signed in anew.
Task<AvatarProperties> FindAvatarAsAnybody(Scope& container, CancellationToken cancellation)
{
    try
    {
        co_return co_await FindAvatar(container, cancellation);
    }
    catch (const AvatarServiceError&)
    {
        if (container.Resolve<IReadyPlayerMeSystem>()->IsLoggedIn())
            throw;
    }
    co_return co_await FindAvatar(container, cancellation);
}

// ---- Editing

// Shown at once; the service's answer then counts. Whoever goes back meanwhile isn't kept waiting.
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
        AvatarProperties changed = co_await Insist<AvatarProperties>(
            container.Resolve<Platform::FrameLoop>(), back.token, [&] { return requests.UpdateAvatar(id, change); });
        TakeDraft(container, std::move(changed));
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

// An outfit is worn instead of single clothes, and they instead of it.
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
    // Only men have beards: whoever looked at them would wait for pieces that never come.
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

// The avatar is the player's, everywhere.
Task<> Wear(Scope& container, std::string avatarId)
{
    return container.Resolve<IZUBGameApi>()->SetBattlerViewData(AvatarModelAddress(avatarId));
}

Task<> SaveDraft(Scope& container, CancellationToken cancellation)
{
    const auto model = container.Resolve<Model>();
    const auto cache = container.Resolve<IReadyPlayerMeCache>();
    const std::string id = model->GetAvatarProperties().id;
    cache->Forget(AvatarModelAddress(id));
    const ExtendedAvatarAPIRequests requests = Requests(container, cancellation);
    AvatarProperties saved = co_await Insist<AvatarProperties>(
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
    co_await Wear(container, model->GetAvatarProperties().id);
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
        AvatarProperties avatar =
            co_await Insist<AvatarProperties>(container.Resolve<Platform::FrameLoop>(), back.token, [&] {
                return FindAvatarAsAnybody(container, back.token);
            });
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
    if (cancellation.IsCancellationRequested() || !container.Resolve<Model>()->GetAvatarProperties().isDraft)
        co_return false;
    const auto dialog = environment.PushScreen<OptionsDialogScreen>();
    const auto answer = co_await WaitForMessage<AcceptMessage, RejectMessage, CancelMessage>(
        *container.Resolve<IMessageBusSubscriber>(), cancellation);
    if (answer->As<CancelMessage>())
    {
        environment.command = NavigationCommand();
        co_return true;
    }
    if (answer->As<AcceptMessage>())
    {
        co_await SaveDraft(container, cancellation);
        co_await Wear(container, container.Resolve<Model>()->GetAvatarProperties().id);
    }
    co_return false;
}

} // namespace ZUB
