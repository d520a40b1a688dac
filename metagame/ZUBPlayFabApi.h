#pragma once

#include "metagame/EventBatch.h"
#include "metagame/IZUBApi.h"
#include "metagame/PlayerLoader.h"
#include "metagame/SequentialRequestQueue.h"
#include "platform/container/EntryPoints.h"
#include "propagator/ModelBase.h"

namespace ZUB
{

// Loads and changes the player's data in the backend. Changes go through one queue, and are retried while the backend
// can't be reached. Changes that the rules always allow are optimistic: they update the models at once, and their tasks
// complete at once. All other changes update the models when the backend answers, and their tasks complete then.
//
// A change belongs to the player who made it, even if another player has signed in since. A change that has become
// impossible is dropped without affecting the others, and the player is reloaded. After any other refusal nothing more
// is saved: all later changes fail with the same error, until the app's scope is recreated.
class ZUBPlayFabApi final : public Propagator::ModelBase, public IZUBAppApi, public Platform::IPostLateTickable
{
public:
    using Dependencies = Platform::Inject<
        Propagator::NodeGraph, Propagator::PriorityInterval, ITitleData, ITitleCatalog, IPlayerData, IPlayerInventory,
        IPlayFabPlayerStore, BackendClient, Analytics, Platform::FrameLoop>;
    ZUBPlayFabApi(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, ITitleData& titleData,
        ITitleCatalog& titleCatalog, IPlayerData& playerData, IPlayerInventory& playerInventory,
        IPlayFabPlayerStore& playerStore, BackendClient& backend, Analytics& analytics, Platform::FrameLoop& frames);

    // Cancels running and pending requests.
    void Dispose() override;

    Platform::Task<> GetFullPlayerInfo() override;
    Platform::Task<> WaitUntilSaved(Platform::CancellationToken token) override;
    void ReloadPlayer() override;

    Platform::Task<> ChangeName(std::string newName) override;
    Platform::Task<> SetBattlerViewData(std::optional<std::string> newReadyPlayerMeUrl) override;
    Platform::Task<> SetBasicStateSet(std::string basicStateSet) override;
    Platform::Task<> SetDeck(std::vector<std::string> deckCards) override;
    Platform::Task<BattleFinishedResult>
    BattleFinished(BattleResult::ResultTypes resultType, int opponentTrophies, int dailyTrainingProgress) override;
    Platform::Task<> StepTutorial(int step) override;

    Platform::Task<> PurchaseItem(std::string storeId, std::string itemId, std::string currency, int amount) override;
    Platform::Task<PurchaseItemWithRandomRewardsResult> PurchaseItemWithRandomRewards(std::string itemId) override;
    Platform::Task<ClaimDailyGiftResult> ClaimDailyGift() override;
    Platform::Task<ClaimRewardsResult> ClaimDiscordCampaignRewards() override;
    Platform::Task<int> UpgradeCard(std::string cardItemId, int currentLevel) override;

    Platform::Task<>
    StartTraining(std::string trainingItemInstanceId, std::optional<std::string> trainerItemId, int amount) override;
    Platform::Task<AccelerateTrainingResult> AccelerateTraining(std::string trainingItemInstanceId) override;
    Platform::Task<CompleteTrainingResult> CompleteTraining(
        std::string trainingItemInstanceId, int accelerationHC, std::optional<std::string> trainerItemId,
        int trainerAmount) override;
    Platform::Task<CompleteDailyTrainingResult> CompleteDailyTraining() override;

    Platform::Task<bool> AddFriend(std::string friendId) override;
    Platform::Task<> RemoveFriend(std::string friendId) override;

    using IZUBEventApi::WriteEvent;
    void WriteEvent(const std::string& eventName, const EventData& eventData) override;
    void PostLateTick() override { _events.Send(); }

    const SharedValue<ApiStatus>& Status() const override { return _status.Value(); }
    const SharedValue<DateTime>& StatusChangeTime() const override { return _statusChangeTime.Value(); }
    const SharedValue<std::exception_ptr>& LastError() const override { return _lastError.Value(); }

private:
    void SetStatus(ApiStatus status, std::exception_ptr error = nullptr);
    void OnAttempt(int attempt, const std::string& eventName);

    Platform::Task<> RunReloadPlayer(BackendSession backend, Platform::CancellationToken token);
    Platform::Task<> RetryReloadPlayer(Platform::CancellationToken token);

    // `eventName` is only used for analytics events about retries.
    template <typename T>
    Platform::Task<T>
    Run(std::string eventName, BackendSession backend, Command<T> command, Platform::CancellationToken token);
    template <typename T>
    Command<T> WithRetries(const std::string& eventName, Command<T> command);
    template <typename T>
    Platform::Task<T> EnqueueBlocking(const std::string& eventName, Command<T> command);
    Platform::Task<> EnqueueOptimistic(const std::string& eventName, Command<void> command);
    // Calls one of the backend's functions. `apply` writes the result, if there is one, into the models.
    template <typename Result>
    Platform::Task<Result> EnqueueFunction(
        const std::string& name, const nlohmann::ordered_json& arguments, std::function<void(const Result&)> apply);

    void ApplyBalance(const std::optional<ModifyUserVirtualCurrencyResult>& change);
    void ApplyItems(const std::optional<GrantItemsToUserResult>& granted);
    void ApplyRewards(const ClaimRewardsResult& result);
    Platform::Task<> SetBattlerLoadout(std::optional<std::string> basicStateSet, std::vector<std::string> deckCards);

    MetagameModels _models;
    BackendClient& _backend;
    Platform::FrameLoop& _frames;
    EventBatch _events;
    Platform::CancellationSource _lifetime;
    SequentialRequestQueue _requestQueue;
    bool _isReloading = false;
    int _reloadFailures = 0;
    Field<ApiStatus> _status{*this};
    Field<DateTime> _statusChangeTime{*this, _frames.UtcNow()};
    Field<std::exception_ptr> _lastError{*this};
};

} // namespace ZUB
