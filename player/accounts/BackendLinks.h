// Linking another identity to the account that is signed in.
#pragma once

#include "platform/async/Task.h"
#include "platform/container/Inject.h"
#include "player/accounts/Credentials.h"

#include <chrono>
#include <stdexcept>
#include <string>

namespace Platform
{
class FrameLoop;
}

namespace ZUB
{

class BackendClient;
class IBackend;

// The identity is linked to another account already.
class LinkedAccountAlreadyClaimedException : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

// What the player needs to recognise the other account.
struct ConflictAccountData
{
    std::string username;
    int xp = 0;
    std::chrono::sys_seconds created;
};

// Links an identity to the player's account. `forceLink` takes it away from another account that has it.
template <typename TCredential>
class LinkToPlayFabController
{
public:
    using Dependencies = Platform::Inject<BackendClient>;
    explicit LinkToPlayFabController(BackendClient& backend) : _backend(backend) {}
    Platform::Task<> Run(TCredential credential, bool forceLink);

private:
    BackendClient& _backend;
};

// Loads data of the account that an identity belongs to. The player stays signed in to their own account.
template <typename TCredential>
class CollectLinkedAccountDataController
{
public:
    using Dependencies = Platform::Inject<IBackend, Platform::FrameLoop>;
    CollectLinkedAccountDataController(IBackend& backend, Platform::FrameLoop& frames)
        : _backend(backend), _frames(frames)
    {}
    Platform::Task<ConflictAccountData> Run(TCredential credential);

private:
    IBackend& _backend;
    Platform::FrameLoop& _frames;
};

using LinkFacebookToPlayFabController = LinkToPlayFabController<FacebookLoginResult>;
using LinkGooglePlayToPlayFabController = LinkToPlayFabController<GooglePlayLoginResult>;
using LinkGameCenterToPlayFabController = LinkToPlayFabController<GameCenterLoginResult>;

using CollectFacebookLinkedAccountDataController = CollectLinkedAccountDataController<FacebookLoginResult>;
using CollectGooglePlayLinkedAccountDataController = CollectLinkedAccountDataController<GooglePlayLoginResult>;
using CollectGameCenterLinkedAccountDataController = CollectLinkedAccountDataController<GameCenterLoginResult>;

} // namespace ZUB
