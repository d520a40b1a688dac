#include "app/demo/DemoLifetimeScope.h"

#include "app/GameContent.h"
#include "app/PreferencesSaver.h"
#include "app/RootModels.h"
#include "avatars/AvatarAuthentication.h"
#include "avatars/AvatarModelCache.h"
#include "avatars/ExtendedAvatarAPIRequests.h"
#include "avatars/IReadyPlayerMeCache.h"
#include "avatars/studio/AvatarStudio.h"
#include "battle/online/GameClient.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "platform/localization/Localization.h"
#include "platform/net/ENetNetwork.h"
#include "player/settings/DemoConnectionSettings.h"
#include "propagator/NodeGraphUpdater.h"
#include "services/AvatarServiceClient.h"
#include "services/local/LocalAvatars.h"

namespace ZUB
{
namespace
{

// There is nobody to ask for a pass: the server lets everybody in.
class DemoBattlePasses final : public IBattlePasses
{
public:
    using Dependencies = Platform::Inject<DemoConnectionSettings>;
    explicit DemoBattlePasses(const DemoConnectionSettings& settings) : _settings(settings) {}

    Platform::Task<BattlePass> GetPass(Platform::CancellationToken) override
    {
        return Platform::Task<BattlePass>::FromResult({.address = _settings.serverIP});
    }

private:
    const DemoConnectionSettings& _settings;
};

} // namespace

struct DemoLifetimeScope::Services
{
    Services(Platform::FrameLoop& frames, const std::string& folder, bool isStepped)
        : assets(frames, jobs), preferences(Platform::OpenPreferences(folder + "/preferences.json")),
          localization(*preferences), avatars({.folder = folder + "/avatars", .hasThread = !isStepped}, avatarStudio),
          avatarClient(avatars, frames), avatarAuthentication(avatarClient, folder + "/avatar session")
    {
        if (isStepped)
            jobs.RunInPlace();
        RegisterContent(assets);
    }

    Platform::Jobs jobs;
    Platform::Assets assets;
    std::unique_ptr<Platform::IPreferences> preferences;
    Platform::Localization localization;
    Platform::ENetNetwork network;
    AvatarStudio avatarStudio;
    LocalAvatars avatars;
    AvatarServiceClient avatarClient;
    AvatarAuthentication avatarAuthentication;
    ExtendedAvatarAPIRequests avatarRequests{avatarAuthentication};
};

DemoLifetimeScope::DemoLifetimeScope(
    Platform::FrameLoop& frames, const std::string& folder, bool isStepped, const Game::Registrations& registerViews)
    : _services(std::make_unique<Services>(frames, folder, isStepped))
{
    _root = Platform::Scope::Create("Demo", [&](Platform::ScopeBuilder& builder) {
        auto& services = *_services;
        builder.RegisterInstance(std::ref(frames));
        builder.RegisterInstance(std::ref(services.jobs));
        builder.RegisterInstance(std::ref(services.assets));
        builder.RegisterInstance(std::ref(*services.preferences));
        builder.RegisterInstance(std::ref(services.localization));
        builder.RegisterInstance(std::ref(services.network)).As<Platform::INetwork>();
        builder.RegisterInstance(std::ref(services.avatarClient));
        builder.RegisterInstance(std::ref(services.avatarAuthentication));
        builder.RegisterInstance(std::ref(services.avatarRequests));

        RegisterRootModels(builder);
        builder.RegisterFactory(
            [&](Platform::Scope&) { return DemoConnectionSettings::FromPreferences(*services.preferences); });
        builder.Register<DemoBattlePasses>().As<IBattlePasses>();
        builder
            .RegisterFactory([&, folder](Platform::Scope&) {
                return std::make_shared<ReadyPlayerMeCacheWrapper>(
                    std::make_shared<AvatarModelCache>(folder + "/avatar models", *services.preferences));
            })
            .As<IReadyPlayerMeCache, ReadyPlayerMeCacheWrapper>();

        registerViews(builder);
        builder.Register<NodeGraphUpdater>().AsEntryPoint();
        builder.Register<PreferencesSaver>().AsEntryPoint();
    });
}

DemoLifetimeScope::~DemoLifetimeScope()
{
    _root->Close();
    _services->preferences->Save();
}

} // namespace ZUB
