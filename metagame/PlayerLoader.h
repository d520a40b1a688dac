#pragma once

#include "platform/async/Task.h"

namespace ZUB
{

class BackendSession;
class IPlayerData;
class IPlayerInventory;
class IPlayFabPlayerStore;
class ITitleCatalog;
class ITitleData;
struct PlayerInfo;

// The models of the player and of the title.
struct MetagameModels
{
    ITitleData& titleData;
    ITitleCatalog& titleCatalog;
    IPlayerData& playerData;
    IPlayerInventory& playerInventory;
    IPlayFabPlayerStore& playerStore;
};

// Fills the models from the backend, with one request after the other. What was loaded before an error stays.
Platform::Task<> LoadPlayer(MetagameModels models, BackendSession backend, Platform::CancellationToken token);

// The first step of LoadPlayer, split into request and update. It reloads all data that changes during play.
Platform::Task<PlayerInfo> RequestPlayer(BackendSession backend, Platform::CancellationToken token);
void ApplyPlayer(const PlayerInfo& info, const MetagameModels& models);

} // namespace ZUB
