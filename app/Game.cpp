#include "app/Game.h"

#include "app/AppEntryPoint.h"
#include "app/ClosedShop.h"
#include "app/PlayerPreferences.h"
#include "app/RootServices.h"
#include "app/SharedServices.h"
#include "avatars/studio/AvatarStudio.h"
#include "battle/online/GameClient.h"
#include "framework/screens/ScreenStackModel.h"
#include "metagame/AuthenticationWrapper.h"
#include "metagame/IZUBApi.h"
#include "metagame/MatchmakerUtils.h"
#include "metagame/ReplayUploaderService.h"
#include "platform/base/Random.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "services/cameras/LocalCameras.h"
#include "services/Chat.h"
#include "services/local/LocalAds.h"
#include "services/local/LocalAnalytics.h"
#include "services/local/LocalDevice.h"
#include "services/local/LocalLogins.h"
#include "services/local/LocalNotifications.h"
#include "services/Matchmaking.h"
#include "services/shop/LocalShop.h"

namespace ZUB
{

namespace
{

// There is a separate player, with a separate folder, for each server.
std::string PlayerFolder(const std::string& deviceFolder, const std::optional<ServerAddress>& server)
{
    return server ? deviceFolder + "/servers/" + server->host + " " + std::to_string(server->port) : deviceFolder;
}

} // namespace

// The services that outlive the scopes, because the scopes hold references to them.
struct Game::Services
{
    Services(Platform::FrameLoop& frames, const GameSettings& settings)
        : deviceFolder(settings.dataFolder + "/devices/" + settings.device),
          playerFolder(PlayerFolder(deviceFolder, settings.server)),
          shop{
              .ordersPath = deviceFolder + "/orders.json",
              .keyPath = settings.dataFolder + "/shop.key",
              .contentFolder = settings.economyFolder},
          shared(
              settings.server ? ConnectToServer(*settings.server, playerFolder, frames)
                              : OpenSharedServices(settings, shop.keyPath, avatarStudio, frames)),
          root(
              frames, playerFolder, OpenPlayerPreferences(deviceFolder, playerFolder), *shared.avatars,
              settings.isStepped),
          device(deviceFolder), gameServices(settings.dataFolder), socialLogin(settings.dataFolder),
          notifications(frames, *root.preferences, settings.isStepped ? nullptr : ShowOnDesktop),
          backendClient(*shared.backend, frames)
    {
        if (!settings.cameraPicture.empty())
            cameras.SetPicture(settings.cameraPicture);
        if (settings.isStepped || settings.seed)
            Platform::Random::FixSeeds(static_cast<std::uint64_t>(settings.seed.value_or(1)) << 32);
    }

    std::string deviceFolder;
    std::string playerFolder;
    LocalShopSettings shop;
    AvatarStudio avatarStudio;
    SharedServices shared;
    RootServices root;
    LocalCameras cameras{root.jobs};
    LocalDevice device;
    LocalGameServices gameServices;
    LocalSocialLogin socialLogin;
    LocalNotifications notifications;
    LocalPushNotifications pushNotifications;
    LocalAnalytics analytics;
    BackendClient backendClient;
};

Game::Game(Platform::FrameLoop& frames, const GameSettings& settings, const Registrations& registerViews)
    : _services(std::make_unique<Services>(frames, settings))
{
    _root = Platform::Scope::Create("App", [&](Platform::ScopeBuilder& builder) {
        auto& services = *_services;
        services.root.Register(builder);
        builder.RegisterInstance(std::ref(services.device)).As<IDevice>();
        builder.RegisterInstance(std::ref(services.gameServices)).As<IGameServices>();
        builder.RegisterInstance(std::ref(services.socialLogin)).As<ISocialLogin>();
        builder.RegisterInstance(std::ref(services.notifications)).As<INotifications>();
        builder.RegisterInstance(std::ref(services.pushNotifications)).As<IPushNotifications>();
        builder.RegisterInstance(std::ref(services.analytics)).As<Analytics>();
        builder.RegisterInstance(std::ref(services.cameras)).As<ICameras, LocalCameras>();
        builder.RegisterInstance(std::ref(*services.shared.backend)).As<IBackend>();
        builder.RegisterInstance(std::ref(services.backendClient));
        builder.RegisterInstance(std::ref(*services.shared.chat)).As<IChatService>();
        builder.RegisterInstance(std::ref(*services.shared.matchmaking)).As<IMatchmaking>();
        builder.Register<AuthenticationWrapper>();
        builder.Register<MatchmakerUtils>();
        builder.RegisterInstance(std::ref(*services.shared.battlePasses)).As<IBattlePasses>();
        builder.RegisterFactory([&](Platform::Scope&) {
            return std::make_shared<ReplayUploaderService>(
                services.backendClient, *services.root.preferences, services.playerFolder + "/Replay.json");
        });

        // The shop and the ads belong to the root scope, so that paid orders are still granted after a failure has
        // restarted navigation. NoDeviceSheets is a default, which the views replace.
        builder.Register<NoDeviceSheets>().As<IDeviceSheets>();
        if (settings.server)
            builder.Register<ClosedShop>().As<IPurchasing>();
        else
            builder
                .RegisterFactory([&](Platform::Scope& scope) {
                    return std::make_shared<LocalShop>(services.shop, *scope.Resolve<IDeviceSheets>(), frames);
                })
                .As<IPurchasing>();
        builder
            .RegisterFactory(
                [](Platform::Scope& scope) { return std::make_shared<LocalAds>(*scope.Resolve<IDeviceSheets>()); })
            .As<IRewardedAds>();

        registerViews(builder);
        builder
            .RegisterFactory(
                [](Platform::Scope& root) { return std::make_shared<AppEntryPoint>(root, CreateNavigationTree()); })
            .AsEntryPoint();
    });
}

// The top screen's scope has the backend client of the current sign-in.
bool Game::IsSaving() const
{
    const auto screens = _root->Resolve<IObservableScreenStackModel>()->ScreenStack()->GetSilently();
    const auto api = screens->empty() ? nullptr : screens->back()->Container()->TryResolve<IObservableZUBApi>();
    const auto status = api ? api->Status()->GetSilently() : ApiStatus::Idle;
    return status == ApiStatus::Busy || status == ApiStatus::Retrying;
}

Game::~Game()
{
    _root->Close();
    _services->root.preferences->Save();
}

} // namespace ZUB
