#include "app/RootModels.h"

#include "battle/content/Arenas.h"
#include "battle/content/BattleContent.h"
#include "battle/content/OpponentDataDefinition.h"
#include "framework/messaging/MessageBus.h"
#include "framework/screens/MessageModel.h"
#include "framework/screens/ScreenStackModel.h"
#include "framework/screens/TimeProvider.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "player/settings/AudioConfig.h"
#include "player/settings/BattleHUDConfig.h"
#include "player/settings/LocalizationConfig.h"
#include "player/settings/QualityConfig.h"
#include "propagator/NodeGraph.h"
#include "views/framework/ViewPriorityInterval.h"

namespace ZUB
{

void RegisterRootModels(Platform::ScopeBuilder& builder)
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

    // The chosen quality holds from the first frame on, not only once somebody asks for it.
    builder.OnBuilt([](Platform::Scope& scope) { scope.Resolve<IQualityConfig>(); });
}

} // namespace ZUB
