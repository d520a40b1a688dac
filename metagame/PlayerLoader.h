#pragma once

#include "platform/async/Task.h"

#include <optional>

namespace ZUB
{

class BackendSession;
class IPlayerData;
class IPlayerInventory;
class IPlayFabPlayerStore;
class ITitleCatalog;
class ITitleData;
struct PlayerInfo;

// The models that are filled with data from the backend.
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

// LoadPlayer's first step, for reloading what changes during play: RequestPlayer asks the backend, ApplyPlayer updates
// the models.
Platform::Task<std::optional<PlayerInfo>> RequestPlayer(BackendSession backend, Platform::CancellationToken token);
void ApplyPlayer(const PlayerInfo& info, const MetagameModels& models);

} // namespace ZUB
