#pragma once

#include "avatars/AvatarAuthentication.h"
#include "avatars/ExtendedAvatarAPIRequests.h"
#include "avatars/studio/AvatarStudio.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/Preferences.h"
#include "platform/localization/Localization.h"
#include "propagator/NodeGraph.h"
#include "services/Analytics.h"
#include "services/AvatarServiceClient.h"
#include "services/BackendClient.h"
#include "services/cameras/LocalCameras.h"
#include "services/local/LocalAvatars.h"
#include "services/local/LocalBackend.h"
#include "tools/screens/SamplePeople.h"
#include "views/framework/AppView.h"

#include <memory>
#include <string>
#include <vector>

namespace ZUB
{

// The game without its navigation between screens: a new player of the local backend, the screens' models and the
// views.
class SampleGame
{
public:
    SampleGame(Platform::FrameLoop& frames, ViewSettings settings, const std::string& language);
    ~SampleGame();
    SampleGame(const SampleGame&) = delete;
    SampleGame& operator=(const SampleGame&) = delete;

    // All screens and dialogs that Take accepts. The home screen comes first, because the others open above it.
    static std::vector<std::string> AllScreens();

    // Loads everything synchronously, for screenshots that are taken without waiting.
    void LoadAtOnce() { _jobs.RunInPlace(); }
    // Completes once the player is signed in.
    const Platform::Task<>& SignIn() const { return _signIn; }

    // Opens a screen by its key, or a dialog by its id. "-" closes the top one. Throws a UsageError for other steps.
    void Take(const std::string& step);
    SampleFriends& Friends() { return _friends; }

private:
    // The avatar editor's pages work, but the avatar can't be changed.
    void OpenEditor(Platform::Scope& screen);

    Platform::Jobs _jobs;
    Platform::Assets _assets;
    std::unique_ptr<Platform::IPreferences> _preferences;
    Platform::Localization _localization;
    Propagator::NodeGraph _graph;
    SampleFriends _friends{_graph, PriorityBands::rootModels};
    SampleRanking _ranking{_graph, PriorityBands::rootModels};
    Analytics _analytics;
    LocalBackend _backend;
    BackendClient _client;
    LocalCameras _cameras{_jobs};
    AvatarStudio _avatarStudio;
    LocalAvatars _avatarService;
    AvatarServiceClient _avatarClient;
    AvatarAuthentication _avatarAuthentication;
    ExtendedAvatarAPIRequests _avatarRequests{_avatarAuthentication};
    std::vector<Platform::TypeId> _keys; // the keys of all screens that have a view
    std::shared_ptr<Platform::Scope> _root;
    std::shared_ptr<Platform::Scope> _player;
    Platform::Task<> _signIn;
    std::vector<Platform::DisposableHandle> _pushed;
    Platform::DisposableHandle _messages;
    std::vector<Platform::DisposableHandle> _editor; // subscriptions of the open avatar editor
};

} // namespace ZUB
