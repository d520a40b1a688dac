#include "metagame/ZUBPlayFabApi.h"

#include "metagame/BackendCommands.h"
#include "metagame/Guid.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "metagame/ProgressionData.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "services/PlayerName.h"

#include <nlohmann/json.hpp>

namespace ZUB
{
namespace
{

using Json = nlohmann::ordered_json;
using Platform::CancellationToken;
using Platform::Task;

const char* NameOf(ApiStatus status)
{
    constexpr const char* k_names[] = {"Idle", "Busy", "Retrying", "Error"};
    return k_names[static_cast<int>(status)];
}

const char* NameOf(BattleResult::ResultTypes result)
{
    constexpr const char* k_names[] = {"Victory", "Defeat", "Draw"};
    return k_names[static_cast<int>(result)];
}

Json OrNull(const std::optional<std::string>& text) { return text ? Json(*text) : Json(); }

std::string PictureOf(std::string modelUrl)
{
    constexpr std::string_view k_model = ".glb";
    for (auto at = modelUrl.find(k_model); at != modelUrl.npos; at = modelUrl.find(k_model, at))
        modelUrl.replace(at, k_model.size(), ".png");
    return modelUrl;
}

// The inventory already shows the training as started. This is rolled back when the backend refuses.
Task<> RunStartTraining(
    BackendSession backend, IPlayerInventory& inventory, ExecuteFunctionRequest request,
    std::string trainingItemInstanceId, std::optional<std::string> trainerItemId, int amount, CancellationToken token)
{
    try
    {
        const auto apply = [&](const StartTrainingResult& result) {
            inventory.UpdateTrainingData(result.itemInstanceId, result.data);
            if (result.consumeItemResult && trainerItemId)
                inventory.UpdateTrainerData(*trainerItemId, result.consumeItemResult->remainingUses);
        };
        co_await RunFunction<StartTrainingResult>(backend, std::move(request), apply, token);
    }
    catch (const PlayFabErrorException& error)
    {
        if (!error.IsRetryable() && backend.IsCurrent())
        {
            inventory.UpdateTrainingData(trainingItemInstanceId, std::nullopt, std::nullopt);
            if (trainerItemId)
                inventory.UpdateTrainerData(*trainerItemId, inventory.GetTrainerAmount(*trainerItemId) + amount);
        }
        throw;
    }
}

} // namespace

ZUBPlayFabApi::ZUBPlayFabApi(
    Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, ITitleData& titleData,
    ITitleCatalog& titleCatalog, IPlayerData& playerData, IPlayerInventory& playerInventory,
    IPlayFabPlayerStore& playerStore, BackendClient& backend, Analytics& analytics, Platform::FrameLoop& frames)
    : ModelBase(nodeGraph, priorityInterval),
      _models{titleData, titleCatalog, playerData, playerInventory, playerStore}, _backend(backend), _frames(frames),
      _events(backend, analytics), _requestQueue(_lifetime.Token(), [this](std::exception_ptr failure) {
          if (_status.Get() != ApiStatus::Idle) // stays Idle if only the player was reloaded
              SetStatus(failure ? ApiStatus::Error : ApiStatus::Idle, failure);
      })
{}

void ZUBPlayFabApi::Dispose()
{
    _lifetime.Cancel();
    ModelBase::Dispose();
}

void ZUBPlayFabApi::SetStatus(ApiStatus status, std::exception_ptr error)
{
    Platform::Log::Info(Platform::Format("Setting status to {0}", NameOf(status)));
    _status.Set(status);
    _statusChangeTime.Set(_frames.UtcNow());
    _lastError.Set(std::move(error));
}

void ZUBPlayFabApi::OnAttempt(int attempt, const std::string& eventName)
{
    SetStatus(attempt == 0 ? ApiStatus::Busy : ApiStatus::Retrying);
    if (attempt >= 1 && attempt <= 100 && (attempt < 5 || attempt % 5 == 0))
        WriteEvent("ApiRetry", {{"EventName", eventName}, {"Attempt", attempt}});
}

void ZUBPlayFabApi::WriteEvent(const std::string& eventName, const EventData& eventData)
{
    _events.Write(eventName, eventData);
}

template <typename T>
Task<T> ZUBPlayFabApi::Run(std::string eventName, BackendSession backend, Command<T> command, CancellationToken token)
{
    try
    {
        const auto onAttempt = [this, eventName](int attempt) { OnAttempt(attempt, eventName); };
        co_return co_await ExecuteWithRetries<T>(_frames, command, onAttempt, std::move(token));
    }
    catch (const PlayFabErrorException& error)
    {
        if (!backend.IsCurrent())
            throw ChangeRefused(error.Error());
        if (!error.Error().Is(BackendErrorCode::Refused))
            throw;
        ReloadPlayer(); // another client was faster, so this client's data is stale
        throw ChangeRefused(error.Error());
    }
}

template <typename T>
Command<T> ZUBPlayFabApi::WithRetries(const std::string& eventName, Command<T> command)
{
    return [this, eventName, backend = _backend.Session(), command = std::move(command)](CancellationToken token) {
        return Run<T>(eventName, backend, command, std::move(token));
    };
}

void ZUBPlayFabApi::ReloadPlayer()
{
    if (std::exchange(_isReloading, true))
        return;
    _requestQueue
        .EnqueueOptimistic([this, backend = _backend.Session()](CancellationToken token) {
            return RunReloadPlayer(backend, std::move(token));
        })
        .Forget();
}

// A reload changes nothing on the backend. So the status doesn't show it, and changes can still be saved after it has
// failed.
Task<> ZUBPlayFabApi::RunReloadPlayer(BackendSession backend, CancellationToken token)
{
    _isReloading = false;
    try
    {
        const auto info = co_await RequestPlayer(backend, token);
        if (_requestQueue.HasWaiting())
            ReloadPlayer(); // the models already show pending changes, which the backend doesn't know yet
        else if (info)
            ApplyPlayer(*info, _models);
    }
    catch (const std::exception& error)
    {
        const auto* const refusal = dynamic_cast<const PlayFabErrorException*>(&error);
        if (refusal && refusal->IsRetryable())
            RetryReloadPlayer(std::move(token)).Forget();
        else
            Platform::Log::Warning(std::string("The player isn't reloaded: ") + error.what());
    }
}

// Waits outside the queue, so that the pause delays no changes.
Task<> ZUBPlayFabApi::RetryReloadPlayer(CancellationToken token)
{
    constexpr double k_delay = 5; // seconds
    const int failure = ++_reloadFailures;
    co_await _frames.Delay(k_delay, std::move(token));
    if (failure == _reloadFailures) // otherwise a later failure is being retried
        ReloadPlayer();
}

Task<> ZUBPlayFabApi::WaitUntilSaved(CancellationToken token)
{
    const Platform::CancellationSource wait(_lifetime.Token(), token);
    if (_requestQueue.IsRunning())
        co_await _frames.Until([this] { return !_requestQueue.IsRunning(); }, wait.Token());
}

template <typename T>
Task<T> ZUBPlayFabApi::EnqueueBlocking(const std::string& eventName, Command<T> command)
{
    return _requestQueue.EnqueueBlocking<T>(WithRetries<T>(eventName, std::move(command)));
}

Task<> ZUBPlayFabApi::EnqueueOptimistic(const std::string& eventName, Command<void> command)
{
    return _requestQueue.EnqueueOptimistic(WithRetries<void>(eventName, std::move(command)));
}

template <typename Result>
Task<Result>
ZUBPlayFabApi::EnqueueFunction(const std::string& name, const Json& arguments, std::function<void(const Result&)> apply)
{
    return EnqueueBlocking<Result>(
        name, [backend = _backend.Session(), request = KeyedFunctionRequest(name, arguments), apply = std::move(apply)](
                  CancellationToken token) { return RunFunction<Result>(backend, request, apply, token); });
}

void ZUBPlayFabApi::ApplyBalance(const std::optional<ModifyUserVirtualCurrencyResult>& change)
{
    if (change && change->virtualCurrency == "SC")
        _models.playerData.UpdateSoftCurrency(change->balance);
    else if (change && change->virtualCurrency == "HC")
        _models.playerData.UpdateHardCurrency(change->balance);
}

void ZUBPlayFabApi::ApplyItems(const std::optional<GrantItemsToUserResult>& granted)
{
    if (granted)
        _models.playerInventory.UpdateInventory(granted->itemGrantResults);
}

void ZUBPlayFabApi::ApplyRewards(const ClaimRewardsResult& result)
{
    for (const auto& change : result.modifyUserVirtualCurrencyResults)
        ApplyBalance(change);
    ApplyItems(result.grantItemsToUserResult);
}

Task<> ZUBPlayFabApi::GetFullPlayerInfo() { return LoadPlayer(_models, _backend.Session(), _lifetime.Token()); }

// The profile

Task<> ZUBPlayFabApi::ChangeName(std::string newName)
{
    if (!IsPlayerName(newName))
        return Platform::CompletedTask();
    _models.playerData.LoadDisplayName(newName);
    return EnqueueOptimistic("ChangeName", Send(_backend.Session(), UpdateDisplayNameRequest{std::move(newName)}));
}

Task<> ZUBPlayFabApi::SetBattlerViewData(std::optional<std::string> newReadyPlayerMeUrl)
{
    _models.playerData.LoadBattlerViewData(newReadyPlayerMeUrl);
    const Json viewData{{"ReadyPlayerMeUrl", OrNull(newReadyPlayerMeUrl)}};
    auto saved = EnqueueOptimistic(
        "SetBattlerViewData",
        Send(_backend.Session(), FunctionRequest("SetBattlerViewData", {{"value", viewData.dump()}})));
    if (!saved.IsCompleted() || !newReadyPlayerMeUrl)
        return saved;
    return EnqueueOptimistic(
        "UpdateAvatarUrl", Send(_backend.Session(), UpdateAvatarUrlRequest{PictureOf(*newReadyPlayerMeUrl)}));
}

Task<> ZUBPlayFabApi::SetBasicStateSet(std::string basicStateSet)
{
    return SetBattlerLoadout(std::move(basicStateSet), *_models.playerData.GetDeck());
}

Task<> ZUBPlayFabApi::SetDeck(std::vector<std::string> deckCards)
{
    return SetBattlerLoadout(_models.playerData.GetBasicStateSet(), std::move(deckCards));
}

Task<> ZUBPlayFabApi::SetBattlerLoadout(std::optional<std::string> basicStateSet, std::vector<std::string> deckCards)
{
    if (basicStateSet == _models.playerData.GetBasicStateSet() && deckCards == *_models.playerData.GetDeck())
        return Platform::CompletedTask();
    const Json loadout{{"BasicStateSet", OrNull(basicStateSet)}, {"Deck", deckCards}};
    _models.playerData.LoadBattlerLoadout(std::move(basicStateSet), std::move(deckCards));
    return EnqueueOptimistic(
        "SetBattlerLoadout",
        Send(_backend.Session(), FunctionRequest("SetBattlerLoadoutData", {{"value", loadout.dump()}})));
}

Task<> ZUBPlayFabApi::StepTutorial(int step)
{
    _models.playerData.LoadTutorialComplete(true);
    return EnqueueBlocking<void>(
        "StepTutorial", Send(_backend.Session(), FunctionRequest("StepTutorial0", {{"step", std::to_string(step)}})));
}

Task<BattleFinishedResult>
ZUBPlayFabApi::BattleFinished(BattleResult::ResultTypes resultType, int opponentTrophies, int dailyTrainingProgress)
{
    const Json arguments{
        {"ResultType", NameOf(resultType)},
        {"OpponentTrophies", opponentTrophies},
        {"DailyTrainingProgress", dailyTrainingProgress}};
    return EnqueueFunction<BattleFinishedResult>("BattleFinished", arguments, [this](const auto& result) {
        if (result.modifyUserTrophiesResult)
            _models.playerData.UpdateTrophies(result.modifyUserTrophiesResult->trophies);
        ApplyBalance(result.modifyUserVirtualCurrencyResult);
        ApplyItems(result.grantItemsToUserResult);
        if (const auto& season = result.seasonPerformanceResult)
            _models.playerData.UpdateSeasonPerformance(season->win, season->draw, season->lose);
        _models.playerData.UpdateDailyTrainingProgress(result.dailyTrainingProgress);
    });
}

// The economy

Task<> ZUBPlayFabApi::PurchaseItem(std::string storeId, std::string itemId, std::string currency, int amount)
{
    const PurchaseItemRequest request{std::move(storeId), std::move(itemId), std::move(currency), amount, NewGuid()};
    const auto purchase = EnqueueBlocking<void>("PurchaseItem", Send(_backend.Session(), request));
    const auto balances =
        EnqueueBlocking<void>("LoadVirtualCurrencies", [this, backend = _backend.Session()](CancellationToken token) {
            return RunLoadCurrencies(backend, _models.playerData, token);
        });
    co_await purchase;
    co_await balances;
}

Task<PurchaseItemWithRandomRewardsResult> ZUBPlayFabApi::PurchaseItemWithRandomRewards(std::string itemId)
{
    return EnqueueFunction<PurchaseItemWithRandomRewardsResult>(
        "PurchaseItemWithRandomRewards", {{"ItemId", itemId}}, [this](const auto& result) {
            ApplyRewards(result);
            ApplyBalance(result.priceModifyUserVirtualCurrencyResult);
        });
}

Task<ClaimDailyGiftResult> ZUBPlayFabApi::ClaimDailyGift()
{
    return EnqueueFunction<ClaimDailyGiftResult>("ClaimDailyGift", Json::object(), [this](const auto& result) {
        ApplyRewards(result);
        if (result.lastDailyGiftClaimTime)
            _models.playerData.UpdateLastDailyGiftClaimTime(result.lastDailyGiftClaimTime);
    });
}

Task<ClaimRewardsResult> ZUBPlayFabApi::ClaimDiscordCampaignRewards()
{
    return EnqueueFunction<ClaimRewardsResult>(
        "ClaimDiscordCampaignRewards", Json::object(), [this](const auto& result) {
            ApplyRewards(result);
            // Set at once, not by the next reload, because the backend would refuse a second claim.
            _models.playerData.UpdateDiscordCampaignClaimed(true);
        });
}

Task<int> ZUBPlayFabApi::UpgradeCard(std::string cardItemId, int currentLevel)
{
    const auto* card = _models.titleCatalog.Cards().Find(cardItemId);
    if (!card)
        throw std::logic_error(cardItemId + " not found");
    const auto upgrade = _models.titleData.GetLevelUpRequirement(card->rarity, currentLevel);
    if (!upgrade)
        throw std::logic_error(
            Platform::Format("UpgradeCost for {0} from level {1} not found", cardItemId, currentLevel));

    const Json arguments{
        {"ItemId", cardItemId}, {"CurrentLevel", currentLevel}, {"Amount", upgrade->amount}, {"Cost", upgrade->cost}};
    const auto result =
        co_await EnqueueFunction<UpgradeCardResult>("UpgradeCard", arguments, [this](const auto& upgraded) {
            ApplyBalance(upgraded);
            _models.playerInventory.UpdateCardData(upgraded.itemId, upgraded.data);
            _models.playerData.UpdateXP(upgraded.xp);
        });
    if (result.itemId.empty())
        throw std::runtime_error("The backend didn't say what became of " + cardItemId);
    co_return result.xp - result.xpChange;
}

// Trainings

Task<>
ZUBPlayFabApi::StartTraining(std::string trainingItemInstanceId, std::optional<std::string> trainerItemId, int amount)
{
    auto& inventory = _models.playerInventory;
    const auto training = inventory.GetTrainingData(trainingItemInstanceId);
    if (!training)
        throw std::logic_error(
            "Trying to start training " + trainingItemInstanceId + " but it's not found in the inventory");
    const std::chrono::seconds duration(_models.titleCatalog.Trainings()[training->itemId].durationInSeconds);

    const auto request = KeyedFunctionRequest(
        "StartTraining", {{"ItemInstanceId", trainingItemInstanceId},
                          {"TrainerItemId", OrNull(trainerItemId)},
                          {"TrainerAmount", amount}});
    if (trainerItemId == "")
        trainerItemId.reset();
    if (trainerItemId)
    {
        const int available = inventory.GetTrainerAmount(*trainerItemId);
        if (available < amount)
            throw std::logic_error(
                "Trying to start training with trainer " + *trainerItemId + " but there are not enough available");
        inventory.UpdateTrainerData(*trainerItemId, available - amount);
    }
    inventory.UpdateTrainingData(trainingItemInstanceId, _frames.UtcNow() + duration, trainerItemId);
    return EnqueueOptimistic("StartTraining", [=, this, backend = _backend.Session()](CancellationToken token) {
        return RunStartTraining(
            backend, _models.playerInventory, request, trainingItemInstanceId, trainerItemId, amount, token);
    });
}

Task<AccelerateTrainingResult> ZUBPlayFabApi::AccelerateTraining(std::string trainingItemInstanceId)
{
    return EnqueueFunction<AccelerateTrainingResult>(
        "AccelerateTraining", {{"ItemInstanceId", trainingItemInstanceId}}, [this](const auto& result) {
            _models.playerData.UpdateAdsCooldown(result.lastWatchedAdTime, result.adsWatchedInSamePeriod);
            _models.playerInventory.UpdateTrainingData(result.itemInstanceId, result.data);
        });
}

Task<CompleteTrainingResult> ZUBPlayFabApi::CompleteTraining(
    std::string trainingItemInstanceId, int accelerationHC, std::optional<std::string> trainerItemId, int trainerAmount)
{
    if (trainerItemId == "")
        trainerItemId.reset();
    Json arguments{{"ItemInstanceId", trainingItemInstanceId}};
    if (trainerItemId)
        arguments.update({{"TrainerItemId", *trainerItemId}, {"TrainerAmount", trainerAmount}});
    if (accelerationHC > 0)
        arguments["AccelerationHC"] = accelerationHC;

    return EnqueueFunction<CompleteTrainingResult>(
        "CompleteTraining", arguments, [this, trainerItemId](const auto& result) {
            ApplyRewards(result);
            if (result.consumeItemResult)
                _models.playerInventory.ConsumeTraining(result.consumeItemResult->itemInstanceId);
            if (result.trainerConsumeItemResult && trainerItemId)
                _models.playerInventory.UpdateTrainerData(
                    *trainerItemId, result.trainerConsumeItemResult->remainingUses);
            ApplyBalance(result.accelerationModifyUserVirtualCurrencyResult);
        });
}

Task<CompleteDailyTrainingResult> ZUBPlayFabApi::CompleteDailyTraining()
{
    return EnqueueFunction<CompleteDailyTrainingResult>(
        "CompleteDailyTraining", Json::object(), [this](const auto& result) {
            ApplyRewards(result);
            _models.playerData.UpdateDailyTrainingProgress(
                result.dailyTrainingFullRechargeTime, result.dailyTrainingProgress);
        });
}

// Friends

Task<bool> ZUBPlayFabApi::AddFriend(std::string friendId)
{
    return EnqueueBlocking<bool>("AddFriend", [backend = _backend.Session(), friendId](CancellationToken token) {
        return RunAddFriend(backend, {friendId}, token);
    });
}

Task<> ZUBPlayFabApi::RemoveFriend(std::string friendId)
{
    return EnqueueBlocking<void>("RemoveFriend", [backend = _backend.Session(), friendId](CancellationToken token) {
        return RunRemoveFriend(backend, {friendId}, token);
    });
}

} // namespace ZUB
