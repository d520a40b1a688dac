#include "services/local/TrainingFunctions.h"

#include "services/local/BackendContent.h"
#include "services/local/Grants.h"
#include "services/local/PlayerRecord.h"
#include "services/local/Texts.h"

namespace ZUB
{

using Json = nlohmann::ordered_json;

namespace
{

// Uses up the requested number of trainers, or all that the player has.
Json UseTrainers(FunctionCall& call, StoredTraining& training)
{
    const std::string& itemId = *call.arguments.trainerItemId;
    const auto owned = call.inventory.Trainers(itemId);
    const auto used = std::clamp(call.arguments.trainerAmount, 0, owned);
    if (used > 0)
    {
        training.trainerId = itemId;
        training.trainers = used;
        call.inventory.SaveTrainers(itemId, owned - used);
    }
    return {{"ItemInstanceId", itemId}, {"RemainingUses", owned - used}};
}

bool NamesTrainer(const FunctionCall& call) { return !call.arguments.trainerItemId.value_or("").empty(); }

Json TrainingData(const StoredTraining& training) { return *ToItem(training).customData; }

} // namespace

Json StartTraining(FunctionCall& call)
{
    auto training = call.inventory.FindTraining(call.arguments.itemInstanceId);
    if (!training)
        Refuse("The player has no such training");
    if (training->completionTime)
        Refuse("The training has been started already");

    Json answer{{"ItemInstanceId", training->id}};
    if (NamesTrainer(call))
        answer["ConsumeItemResult"] = UseTrainers(call, *training);
    training->completionTime = call.now + call.content.trainings.at(training->itemId).seconds;
    call.inventory.Save(*training);
    answer["Data"] = TrainingData(*training);
    return answer;
}

Json AccelerateTraining(FunctionCall& call)
{
    auto training = call.inventory.FindTraining(call.arguments.itemInstanceId);
    PlayerRecord& player = call.player;
    const AdRules& ad = call.content.economy.ad;

    const bool isSameDay = player.lastAd && *player.lastAd / k_secondsPerDay == call.now / k_secondsPerDay;
    const auto watched = isSameDay ? player.adsWatched : 0;
    if (watched < ad.perDay && training && training->completionTime)
    {
        player.adsWatched = watched + 1;
        player.lastAd = call.now;
        *training->completionTime -= ad.secondsSaved;
        call.inventory.Save(*training);
    }
    Json answer{{"AdsWatchedInSamePeriod", player.adsWatched}};
    if (training)
        answer.update({{"ItemInstanceId", training->id}, {"Data", TrainingData(*training)}});
    if (player.lastAd)
        answer["LastWatchedAdTime"] = DateText(*player.lastAd);
    return answer;
}

Json CompleteTraining(FunctionCall& call)
{
    auto found = call.inventory.FindTraining(call.arguments.itemInstanceId);
    if (!found)
        return Json::object(); // a second tap; the first has already completed the training
    StoredTraining& training = *found;
    const TrainingType& type = call.content.trainings.at(training.itemId);
    const auto remaining =
        training.completionTime ? std::max<std::int64_t>(*training.completionTime - call.now, 0) : type.seconds;
    const auto secondsPerDrop = call.content.accelerationSecondsPerDrop;
    const auto price = static_cast<std::int32_t>((remaining + secondsPerDrop - 1) / secondsPerDrop);

    // The client may have computed the price before "StartTraining" set a later end. That isn't the player's fault, so
    // the request isn't refused: the training just goes on.
    if (price > call.arguments.accelerationHC || price > call.player.drops)
        return Json::object();

    auto answer = Json::object();
    if (price > 0)
        answer["AccelerationModifyUserVirtualCurrencyResult"] = CurrencyChange(call.player, "HC", -price);
    if (!training.completionTime && NamesTrainer(call))
        answer["TrainerConsumeItemResult"] = UseTrainers(call, training);

    // n trainers double the cards with a probability of n / (n + 1).
    const bool isDoubled = call.random.Range(0, training.trainers + 1) > 0;
    answer["GrantItemsToUserResult"] = GiveRandomCards(call, type.cards, isDoubled ? 2 : 1);
    call.inventory.RemoveTraining(training.id);
    answer["ConsumeItemResult"] = {{"ItemInstanceId", training.id}, {"RemainingUses", 0}};
    return answer;
}

} // namespace ZUB
