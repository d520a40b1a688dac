#include "app/demo/DemoLifetimeScope.h"

#include "app/RootServices.h"
#include "avatars/studio/AvatarStudio.h"
#include "battle/online/GameClient.h"
#include "platform/container/ScopeBuilder.h"
#include "player/settings/DemoConnectionSettings.h"
#include "services/local/LocalAvatars.h"

namespace ZUB
{
namespace
{

// Returns the server's address without asking for a pass, because the demo's server lets everybody in.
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
        : avatars({.folder = folder + "/avatars", .hasThread = !isStepped}, avatarStudio),
          root(frames, folder, Platform::OpenPreferences(folder + "/preferences.json"), avatars, isStepped)
    {}

    AvatarStudio avatarStudio;
    LocalAvatars avatars;
    RootServices root;
};

DemoLifetimeScope::DemoLifetimeScope(
    Platform::FrameLoop& frames, const std::string& folder, bool isStepped, const Game::Registrations& registerViews)
    : _services(std::make_unique<Services>(frames, folder, isStepped))
{
    _root = Platform::Scope::Create("Demo", [&](Platform::ScopeBuilder& builder) {
        _services->root.Register(builder);
        builder.RegisterFactory([&preferences = *_services->root.preferences](Platform::Scope&) {
            return DemoConnectionSettings::FromPreferences(preferences);
        });
        builder.Register<DemoBattlePasses>().As<IBattlePasses>();
        registerViews(builder);
    });
}

DemoLifetimeScope::~DemoLifetimeScope()
{
    _root->Close();
    _services->root.preferences->Save();
}

} // namespace ZUB
