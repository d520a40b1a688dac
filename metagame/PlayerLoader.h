#pragma once

#include "platform/async/Task.h"

namespace ZUB
{

class BackendClient;
class IPlayerData;
class IPlayerInventory;
class IPlayFabPlayerStore;
class ITitleCatalog;
class ITitleData;

// What is known of the player and of the game.
struct MetagameModels
{
    ITitleData& titleData;
    ITitleCatalog& titleCatalog;
    IPlayerData& playerData;
    IPlayerInventory& playerInventory;
    IPlayFabPlayerStore& playerStore;
};

// Fills the models from the backend, with one request after the other. What was loaded before an error stays.
Platform::Task<> LoadPlayer(MetagameModels models, BackendClient& backend, Platform::CancellationToken token);

} // namespace ZUB
