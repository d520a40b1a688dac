// The client's requests to its backend. Each call can be awaited; ZUBPlayFabApi says when it completes.
#pragma once

#include "battle/content/BattleSettings.h"
#include "metagame/BackendResults.h"
#include "metagame/BackendTexts.h"
#include "platform/async/Task.h"
#include "propagator/SharedValue.h"

#include <nlohmann/json_fwd.hpp>

#include <exception>
#include <optional>
#include <string>
#include <vector>

namespace Platform
{
class Scope;
}

namespace ZUB
{

class IZUBGameApi
{
public:
    virtual ~IZUBGameApi() = default;

    // Fills the models of the player, the title, the catalogue and the store. Fails with the first error.
    virtual Platform::Task<> GetFullPlayerInfo() = 0;

    // Names of fewer than 3 or more than 25 characters are ignored.
    virtual Platform::Task<> ChangeName(std::string newName) = 0;
    virtual Platform::Task<> SetBattlerViewData(std::optional<std::string> newReadyPlayerMeUrl) = 0;
    virtual Platform::Task<> SetBasicStateSet(std::string basicStateSet) = 0;
    virtual Platform::Task<> SetDeck(std::vector<std::string> deckCards) = 0;
    virtual Platform::Task<BattleFinishedResult>
    BattleFinished(BattleResult::ResultTypes resultType, int opponentTrophies, int dailyTrainingProgress) = 0;
};

class IZUBMetagameApi
{
public:
    virtual ~IZUBMetagameApi() = default;

    virtual Platform::Task<> StepTutorial(int step) = 0;

    virtual Platform::Task<>
    PurchaseItem(std::string storeId, std::string itemId, std::string currency, int amount) = 0;
    virtual Platform::Task<PurchaseItemWithRandomRewardsResult> PurchaseItemWithRandomRewards(std::string itemId) = 0;
    virtual Platform::Task<ClaimDailyGiftResult> ClaimDailyGift() = 0;
    virtual Platform::Task<ClaimRewardsResult> ClaimDiscordCampaignRewards() = 0;
    // Returns the player's XP before the upgrade.
    virtual Platform::Task<int> UpgradeCard(std::string cardItemId, int currentLevel) = 0;

    // Throws if the player lacks the training or the trainers. `trainerItemId` is absent or empty if no trainer is
    // used.
    virtual Platform::Task<>
    StartTraining(std::string trainingItemInstanceId, std::optional<std::string> trainerItemId, int amount) = 0;
    virtual Platform::Task<AccelerateTrainingResult> AccelerateTraining(std::string trainingItemInstanceId) = 0;
    // Trainers are only needed for a training that hasn't been started yet.
    virtual Platform::Task<CompleteTrainingResult> CompleteTraining(
        std::string trainingItemInstanceId, int accelerationHC, std::optional<std::string> trainerItemId,
        int trainerAmount) = 0;
    virtual Platform::Task<CompleteDailyTrainingResult> CompleteDailyTraining() = 0;

    // False when there is no such player.
    virtual Platform::Task<bool> AddFriend(std::string friendId) = 0;
    virtual Platform::Task<> RemoveFriend(std::string friendId) = 0;
};

// An event's fields, as a JSON object.
using EventData = nlohmann::ordered_json;

class IZUBEventApi
{
public:
    virtual ~IZUBEventApi() = default;
    virtual void WriteEvent(const std::string& eventName, const EventData& eventData) = 0;
    void WriteEvent(const std::string& eventName);
};

// Writes the event if the scope has an IZUBEventApi.
void WriteEvent(Platform::Scope& scope, const std::string& eventName, const EventData& eventData);
void WriteEvent(Platform::Scope& scope, const std::string& eventName);

enum class ApiStatus
{
    Idle,
    Busy,
    Retrying,
    Error, // nothing can be saved any more
};

class IObservableZUBApi
{
public:
    virtual ~IObservableZUBApi() = default;
    virtual const SharedValue<ApiStatus>& Status() const = 0;
    virtual const SharedValue<DateTime>& StatusChangeTime() const = 0; // also changes when the same status is set again
    virtual const SharedValue<std::exception_ptr>& LastError() const = 0;
};

// The subset of the API that a demo without a metagame needs.
class IZUBBasicApi : public IZUBGameApi, public IZUBEventApi, public IObservableZUBApi
{};

class IZUBAppApi : public IZUBBasicApi, public IZUBMetagameApi
{
public:
    // Waits until the request queue is empty: all changes are saved, or have failed. Without a connection, only the
    // token ends the wait. Await this before the app closes, and before another player signs in.
    virtual Platform::Task<> WaitUntilSaved(Platform::CancellationToken token) = 0;
    // Reloads the player's data, which may be stale. Pending changes are saved first.
    virtual void ReloadPlayer() = 0;
};

} // namespace ZUB
