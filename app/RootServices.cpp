#include "app/RootServices.h"

#include "app/GameContent.h"
#include "app/PreferencesSaver.h"
#include "avatars/AvatarModelCache.h"
#include "avatars/IReadyPlayerMeCache.h"
#include "battle/content/Arenas.h"
#include "battle/content/BattleContent.h"
#include "battle/content/OpponentDataDefinition.h"
#include "framework/messaging/MessageBus.h"
#include "framework/screens/MessageModel.h"
#include "framework/screens/ScreenStackModel.h"
#include "framework/screens/TimeProvider.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "player/settings/AudioConfig.h"
#include "player/settings/BattleHUDConfig.h"
#include "player/settings/LocalizationConfig.h"
#include "player/settings/QualityConfig.h"
#include "propagator/NodeGraph.h"
#include "propagator/NodeGraphUpdater.h"
#include "views/framework/ViewPriorityInterval.h"

namespace ZUB
{
namespace
{

// The reactive graph, the message bus, and the models and battle content that don't depend on the signed-in player.
void RegisterModels(Platform::ScopeBuilder& builder)
{
    builder.RegisterInstance(PriorityBands::scopes);
    builder.Register<Propagator::NodeGraph>();
    builder.Register<MessageBus>().As<IMessageBusPublisher, IMessageBusSubscriber, MessageBus>();
    builder.Register<MessageModel>().As<IMessageModel, IObservableMessageModel>().With(PriorityBands::rootModels);
    builder.Register<TimeProvider>().As<IObservableTimeProvider>().AsEntryPoint().With(PriorityBands::rootModels);
    builder.Register<ScreenStackModel>().As<IScreenStackModel, IObservableScreenStackModel>().With(
        PriorityBands::rootModels);
    builder.Register<AudioConfig>().As<IAudioConfig, IObservableAudioConfig>().With(PriorityBands::rootModels);
    builder.Register<QualityConfig>().As<IQualityConfig, IObservableQualityConfig>().With(PriorityBands::rootModels);
    builder.Register<BattleHUDConfig>().As<IBattleHUDConfig, IObservableBattleHUDConfig>().With(
        PriorityBands::rootModels);
    builder.Register<LocalizationConfig>().As<ILocalizationConfig, IObservableLocalizationConfig>().With(
        PriorityBands::rootModels);

    const auto addContent = [&]<typename T>(T /*kind*/, const char* id) {
        builder.RegisterFactory(
            [id](Platform::Scope&) { return std::make_shared<T>(*LoadBattleContent<T>(*OpenBattleContent(), id)); });
    };
    addContent(OpponentDataDefinition(), "OpponentData");
    addContent(Arenas(), "Arenas");

    // Creates the quality settings at once, so that they apply from the first frame on.
    builder.OnBuilt([](Platform::Scope& scope) { scope.Resolve<IQualityConfig>(); });
}

} // namespace

RootServices::RootServices(
    Platform::FrameLoop& frames, const std::string& playerFolder, std::unique_ptr<Platform::IPreferences> preferences,
    IAvatarService& avatarService, bool isStepped)
    : frames(frames), playerFolder(playerFolder), preferences(std::move(preferences)), localization(*this->preferences),
      avatarClient(avatarService, frames), avatarAuthentication(avatarClient, playerFolder + "/avatar session")
{
    if (isStepped)
        jobs.RunInPlace();
    RegisterContent(assets);
}

void RootServices::Register(Platform::ScopeBuilder& builder)
{
    builder.RegisterInstance(std::ref(frames));
    builder.RegisterInstance(std::ref(jobs));
    builder.RegisterInstance(std::ref(assets));
    builder.RegisterInstance(std::ref(*preferences));
    builder.RegisterInstance(std::ref(localization));
    builder.RegisterInstance(std::ref(network)).As<Platform::INetwork>();
    builder.RegisterInstance(std::ref(avatarClient));
    builder.RegisterInstance(std::ref(avatarAuthentication));
    builder.RegisterInstance(std::ref(avatarRequests));
    builder
        .RegisterFactory([this](Platform::Scope&) {
            return std::make_shared<ReadyPlayerMeCacheWrapper>(
                std::make_shared<AvatarModelCache>(playerFolder + "/avatar models", *preferences));
        })
        .As<IReadyPlayerMeCache, ReadyPlayerMeCacheWrapper>();
    RegisterModels(builder);
    builder.Register<NodeGraphUpdater>().AsEntryPoint();
    builder.Register<PreferencesSaver>().AsEntryPoint();
}

} // namespace ZUB
