#include "flow/trainings/TrainingNodes.h"

#include "framework/messaging/TrainingMessages.h"
#include "framework/screens/MessageModel.h"
#include "framework/screens/Screens.h"
#include "framework/screens/SelectTrainerModel.h"
#include "framework/screens/TrainingInfoModel.h"
#include "metagame/IAPAndAdsPlayFabAPI.h"
#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/IZUBApi.h"
#include "metagame/PlayFabErrorException.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "player/notifications/LocalNotificationsSystemNodeGroup.h"
#include "player/settings/AudioConfig.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace ZUB
{
namespace
{

using Platform::CancellationToken;
using Platform::Scope;
using Platform::ScopeBuilder;
using Platform::Task;

constexpr int k_maxTrainers = 99;
constexpr int k_fullProgress = 1000;

DateTime Now(Scope& container) { return container.Resolve<Platform::FrameLoop>()->UtcNow(); }

bool IsRunning(const std::optional<OwnedTraining>& training, DateTime now)
{
    return training && training->completionTime && *training->completionTime > now;
}
bool IsFinished(const std::optional<OwnedTraining>& training, DateTime now)
{
    return training && training->completionTime && *training->completionTime <= now;
}

int AdsLeft(const IObservablePlayerData& player, DateTime now)
{
    return RemainingAds(
        player.AdsPerDayLimit()->GetSilently(), player.AdsWatchedInSamePeriod()->GetSilently(),
        player.LastWatchedAdTime()->GetSilently(), now);
}

void ShowToast(Scope& container, Messages message) { container.Resolve<IMessageModel>()->NewMessage(message); }

void ChangeTrainerCount(Scope& container, int change)
{
    const auto trainers = container.Resolve<ISelectTrainerModel>();
    const auto id = trainers->GetSelectedTrainerItemId();
    if (!id || id->empty())
        return;
    const int amount = trainers->GetSelectedTrainerAmount() + change;
    const int owned = container.Resolve<IPlayerInventory>()->GetTrainerAmount(*id);
    if (amount >= 1 && (change < 0 || amount <= std::min(owned, k_maxTrainers)))
        trainers->SetSelectedTrainerAmount(amount);
}

// Corrects the selection, because the selected trainers may have been used up meanwhile.
void CheckTrainers(Scope& container)
{
    const auto trainers = container.Resolve<ISelectTrainerModel>();
    const auto id = trainers->GetSelectedTrainerItemId();
    if (!id || id->empty())
        return;
    const int owned = container.Resolve<IPlayerInventory>()->GetTrainerAmount(*id);
    trainers->SetSelectedTrainerItemId(owned > 0 ? id : std::nullopt, owned);
}

} // namespace

std::string CompleteTrainingParameters::ToJson() const
{
    return nlohmann::ordered_json{
        {"TrainingItemInstanceId", trainingItemInstanceId},
        {"IsInstant", isInstant},
        {"AccelerationHC", accelerationHC}}
        .dump();
}

TrainingInfoNode::TrainingInfoNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<IncreaseTrainerCountMessage>([](const auto&, Scope& container) {
        ChangeTrainerCount(container, 1);
        return NavigationCommand();
    });
    AddMessageHandler<DecreaseTrainerCountMessage>([](const auto&, Scope& container) {
        ChangeTrainerCount(container, -1);
        return NavigationCommand();
    });
    AddMessageHandler<StartSelectedTrainingMessage>([this](const auto&, Scope& container) { return Start(container); });
    AddMessageHandler<CompleteSelectedTrainingMessage>([this](const auto& message, Scope& container) {
        if (container.Resolve<IPlayerData>()->GetHardCurrency() >= message.accelerationHC)
            return completeTrainingMessageFactory(
                container.Resolve<ITrainingInfoModel>()->GetSelectedTrainingItemInstanceId(), message.isInstant,
                message.accelerationHC);
        ShowToast(container, Messages::TrainingAccelerationNotEnoughCurrency);
        return NavigationCommand();
    });
    AddMessageHandler<WatchAdMessage>([this](const auto&, Scope& container) { return WatchAd(container); });
}

void TrainingInfoNode::ConfigureLocal(const NavigationCommand&, Scope&, ScopeBuilder& builder)
{
    builder.Register<TrainingInfoModel>().As<ITrainingInfoModel, IObservableTrainingInfoModel>();
}

void TrainingInfoNode::OnStart(NodeExecutionEnvironment& environment)
{
    const auto* parameters = environment.command.TryGetParameter<TrainingInfoParameters>();
    if (!parameters)
        return;
    const std::string id = parameters->trainingItemInstanceId;
    Scope& container = environment.Container();
    if (IsFinished(container.Resolve<IPlayerInventory>()->GetTrainingData(id), Now(container)))
    {
        environment.command = completeTrainingMessageFactory(id, false, 0);
        return;
    }
    environment.PushScreenAutoRelease<TrainingInfoScreen>();
    container.Resolve<ITrainingInfoModel>()->SetSelectedTrainingItemInstanceId(id);
    CheckTrainers(container);
}

NavigationCommand TrainingInfoNode::Start(Scope& container) const
{
    const auto inventory = container.Resolve<IPlayerInventory>();
    const auto isRunning = [&, now = Now(container)](const std::string& id) {
        return IsRunning(inventory->GetTrainingData(id), now);
    };
    if (std::ranges::any_of(inventory->GetTrainings(), isRunning))
    {
        ShowToast(container, Messages::TrainingAlreadyRunning);
        return {};
    }
    const auto trainers = container.Resolve<ISelectTrainerModel>();
    container.Resolve<IZUBAppApi>()
        ->StartTraining(
            container.Resolve<ITrainingInfoModel>()->GetSelectedTrainingItemInstanceId(),
            trainers->GetSelectedTrainerItemId(), trainers->GetSelectedTrainerAmount())
        .Forget();
    return container.Resolve<ILocalNotificationsSystemNodeGroup>()->CanRequestPermission()
               ? requestPermissionMessageFactory()
               : NavigationCommand::Back();
}

Task<NavigationCommand> TrainingInfoNode::WatchAd(Scope& container) const
{
    const auto ads = container.Resolve<IAdsAPI>();
    const bool isAvailable =
        ads->HasRewardedAd() && AdsLeft(*container.Resolve<IObservablePlayerData>(), Now(container)) > 0;
    const auto fail = [&](Messages message) {
        ShowToast(container, message);
        WriteEvent(container, "player_ad_failed", {{"Reason", "NotAvailableOrFailed"}});
        return NavigationCommand();
    };
    if (!isAvailable)
        co_return fail(Messages::AdsNotAvailableOrFailed);
    auto mute = container.Resolve<IAudioConfig>()->RequestTemporaryMute();
    const bool hasWatched = co_await ads->ShowRewardedAd();
    mute.Dispose();
    if (!hasWatched)
        co_return fail(Messages::AdClosed);
    const std::string id = container.Resolve<ITrainingInfoModel>()->GetSelectedTrainingItemInstanceId();
    co_await container.Resolve<IZUBAppApi>()->AccelerateTraining(id);
    const auto training = container.Resolve<IPlayerInventory>()->GetTrainingData(id);
    co_return IsFinished(training, Now(container)) ? completeTrainingMessageFactory(id, false, 0) : NavigationCommand();
}

SelectTrainerNode::SelectTrainerNode(const NodePlace& place) : NavigationNode(place)
{
    AddMessageHandler<ChangeTrainerMessage>([](const auto& message, Scope& container) {
        container.Resolve<ISelectTrainerModel>()->SetSelectedTrainerItemId(
            message.trainerItemId, container.Resolve<IPlayerInventory>()->GetTrainerAmount(message.trainerItemId));
        return NavigationCommand::Back();
    });
}

void SelectTrainerNode::OnStart(NodeExecutionEnvironment& environment)
{
    environment.PushScreenAutoRelease<SelectTrainerScreen>();
}

Task<NavigationCommand>
TrainingCompleteNode::Execute(NavigationCommand command, Scope& container, CancellationToken cancellation)
{
    const auto* parameters = command.TryGetParameter<CompleteTrainingParameters>();
    if (!parameters)
        co_return nextCommandFactory();
    const std::string& id = parameters->trainingItemInstanceId;
    const auto training = container.Resolve<IPlayerInventory>()->GetTrainingData(id);
    AwaitRewards(container, training ? training->itemId : "");

    const auto trainers = container.Resolve<ISelectTrainerModel>();
    const auto trainer = parameters->isInstant ? trainers->GetSelectedTrainerItemId() : std::nullopt;
    const int amount = parameters->isInstant ? trainers->GetSelectedTrainerAmount() : 0;
    const auto result =
        co_await container.Resolve<IZUBAppApi>()->CompleteTraining(id, parameters->accelerationHC, trainer, amount);
    auto rewards = result.ToRewards();
    // There are no rewards yet if the device's clock is ahead of the backend's. If the training is gone, its rewards
    // were collected before.
    if (rewards.empty() && training)
        ShowToast(container, Messages::TrainingNotReady);
    co_await Reveal(container, std::move(rewards), std::move(cancellation));
    co_return nextCommandFactory();
}

Task<NavigationCommand>
DailyTrainingCompleteNode::Execute(NavigationCommand, Scope& container, CancellationToken cancellation)
{
    const auto player = container.Resolve<IPlayerData>();
    const auto refuse = [&](bool isEarly) {
        ShowToast(container, isEarly ? Messages::BattleRewardNotAvailable : Messages::BattleRewardInsufficientTokens);
        WriteEvent(
            container, "player_battle_reward_claimed_failed", {{"Reason", isEarly ? "TooEarly" : "NotEnoughProgress"}});
    };
    const bool isEarly = player->GetDailyTrainingFullRechargeTime() > Now(container) + std::chrono::days(1);
    if (isEarly || player->GetDailyTrainingProgress() < k_fullProgress)
    {
        refuse(isEarly);
        co_return NavigationCommand();
    }
    AwaitRewards(container);
    std::vector<Reward> rewards;
    try
    {
        const auto result = co_await container.Resolve<IZUBAppApi>()->CompleteDailyTraining();
        rewards = result.ToRewards();
    }
    catch (const ChangeRefused&)
    {
        refuse(true); // the reward isn't due by the backend's clock, or was claimed on another device
    }
    co_await Reveal(container, std::move(rewards), std::move(cancellation));
    co_return NavigationCommand();
}

} // namespace ZUB
