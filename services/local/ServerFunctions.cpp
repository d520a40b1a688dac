#include "services/local/ServerFunctions.h"

#include "platform/base/JsonReader.h"
#include "services/BackendError.h"
#include "services/local/BackendContent.h"
#include "services/local/Database.h"
#include "services/local/Grants.h"
#include "services/local/PlayerRecord.h"
#include "services/local/Texts.h"
#include "services/local/TrainingFunctions.h"

namespace ZUB
{

void Read(Platform::JsonReader& json, FunctionArguments& arguments)
{
    json.Field("IdempotencyKey", arguments.idempotencyKey);
    json.Field("value", arguments.value);
    json.Field("step", arguments.step);
    json.Field("ResultType", arguments.resultType);
    json.Field("DailyTrainingProgress", arguments.dailyTrainingProgress);
    json.Field("ItemId", arguments.itemId);
    json.Field("CurrentLevel", arguments.currentLevel);
    json.Field("Amount", arguments.amount);
    json.Field("Cost", arguments.cost);
    json.Field("ItemInstanceId", arguments.itemInstanceId);
    json.Field("TrainerItemId", arguments.trainerItemId);
    json.Field("TrainerAmount", arguments.trainerAmount);
    json.Field("AccelerationHC", arguments.accelerationHC);
    json.IgnoreOtherFields();
}

namespace
{

using Json = nlohmann::ordered_json;

Json BattleFinished(FunctionCall& call)
{
    PlayerRecord& player = call.player;
    const BattleRewards& rewards = call.content.economy.battle;
    const std::string& result = call.arguments.resultType;
    const auto formerTrophies = player.trophies;
    auto answer = Json::object();

    if (result == "Victory")
    {
        // Each pass through the list starts one reward later. Otherwise, players who win more often a day than they
        // have training slots would always miss the same reward.
        const auto next = [wins = static_cast<std::size_t>(player.wins)](const auto& rewardsInTurn) {
            const std::size_t size = rewardsInTurn.size();
            return rewardsInTurn[(wins + wins / size) % size];
        };
        const std::string trainer = next(rewards.winnersTrainers);
        const std::string training = next(rewards.winnersTrainings);
        ++player.wins;
        player.trophies = Add(player.trophies, rewards.trophies);

        auto granted = Json::array({GiveTrainers(call, trainer, 1)});
        std::int32_t coins = rewards.winnersCoins;
        if (const auto slot = call.inventory.FreeTrainingSlot(call.content.economy.trainingSlots))
            granted.push_back(GiveTraining(call, training, *slot));
        else
            coins += rewards.coinsForTraining;
        answer["GrantItemsToUserResult"] = {{"ItemGrantResults", std::move(granted)}};
        answer["ModifyUserVirtualCurrencyResult"] = CurrencyChange(player, "SC", coins);
    }
    else if (result == "Defeat")
    {
        ++player.losses;
        player.trophies = std::max(player.trophies - rewards.trophies, 0);
    }
    else if (result == "Draw")
    {
        ++player.draws;
    }
    else
    {
        Refuse("A battle ends with a victory, a defeat or a draw");
    }

    const auto tokens = std::clamp(call.arguments.dailyTrainingProgress, 0, rewards.mostTokens);
    player.battleTokens = std::min(player.battleTokens + tokens, call.content.economy.battleReward.tokens);
    answer["DailyTrainingProgress"] = player.battleTokens;
    answer["ModifyUserTrophiesResult"] = {
        {"Trophies", player.trophies}, {"TrophiesChange", player.trophies - formerTrophies}};
    answer["SeasonPerformanceResult"] = {{"Win", player.wins}, {"Draw", player.draws}, {"Lose", player.losses}};
    return answer;
}

Json CompleteDailyTraining(FunctionCall& call)
{
    PlayerRecord& player = call.player;
    const BattleTrackRules& track = call.content.economy.battleReward;
    const auto full = player.battleTrackFull.value_or(call.now);
    if (full > call.now + k_secondsPerDay)
        Refuse("The battle reward isn't available yet");
    if (player.battleTokens < track.tokens)
        Refuse("The player has too few battle tokens");

    player.battleTokens = 0;
    player.battleTrackFull = std::max(full, call.now) + k_secondsPerDay;
    return {
        {"ModifyUserVirtualCurrencyResults", GiveCurrencies(call, track.currencies)},
        {"DailyTrainingFullRechargeTime", DateText(*player.battleTrackFull)},
        {"DailyTrainingProgress", player.battleTokens}};
}

Json ClaimDailyGift(FunctionCall& call)
{
    PlayerRecord& player = call.player;
    if (player.lastGift && *player.lastGift / k_secondsPerDay == call.now / k_secondsPerDay)
        Refuse("Today's gift has been claimed already");
    player.lastGift = call.now;
    return {
        {"ModifyUserVirtualCurrencyResults", GiveCurrencies(call, call.content.economy.dailyGift)},
        {"LastDailyGiftClaimTime", DateText(call.now)}};
}

Json ClaimCampaign(FunctionCall& call)
{
    if (call.player.campaignClaimed)
        Refuse("The campaign's reward has been claimed already");
    call.player.campaignClaimed = call.now;
    return {{"ModifyUserVirtualCurrencyResults", GiveCurrencies(call, call.content.economy.campaign)}};
}

Json UpgradeCard(FunctionCall& call)
{
    const FunctionArguments& arguments = call.arguments;
    auto card = call.inventory.FindCard(arguments.itemId);
    if (!card)
        Refuse("The player doesn't own the card");
    const auto* step = call.content.FindLevelStep(card->itemId, card->level);
    if (!step)
        Refuse("The card has the highest level");
    if (arguments.currentLevel != card->level || arguments.amount != step->copies || arguments.cost != step->coins)
        Refuse("The game has another level or price in mind");
    if (card->amount - card->spent < step->copies)
        Refuse("The player has too few copies of the card");

    auto answer = CurrencyChange(call.player, "SC", -step->coins);
    card->spent += step->copies;
    ++card->level;
    call.inventory.Save(*card);
    call.player.xp = Add(call.player.xp, step->xp);

    answer["ItemId"] = card->itemId;
    answer["Data"] = *ToItem(*card).customData;
    answer["XP"] = call.player.xp;
    answer["XPChange"] = step->xp;
    return answer;
}

// The currency and price in the first store that sells the item, because the client doesn't send a price.
std::pair<std::string, std::int32_t> FindPrice(const BackendContent& content, const std::string& itemId)
{
    for (const auto& [id, items] : content.stores)
        for (const auto& item : items)
            if (item.itemId == itemId && !item.prices.empty())
                return {item.prices.begin()->first, static_cast<std::int32_t>(item.prices.begin()->second)};
    Refuse("The item isn't for sale");
}

Json PurchaseItemWithRandomRewards(FunctionCall& call)
{
    const auto pack = call.content.cardPacks.find(call.arguments.itemId);
    if (pack == call.content.cardPacks.end())
        Refuse("The item holds no random rewards");
    const auto [currency, price] = FindPrice(call.content, call.arguments.itemId);
    const auto balance = *call.player.Balance(currency);
    if (balance < price)
        return Json::object(); // not a refusal, because the client can't know how many offers are paid for

    // If the client was killed after paying for an offer, before opening its pack, the next purchase opens both packs.
    const auto packs = currency == "SO" && price > 0 ? balance / price : 1;
    auto payment = CurrencyChange(call.player, currency, -price * packs);
    return {
        {"PriceModifyUserVirtualCurrencyResult", std::move(payment)},
        {"GrantItemsToUserResult", GiveRandomCards(call, pack->second, packs)}};
}

Json SetBattlerViewData(FunctionCall& call)
{
    call.player.viewData = Bounded(call.arguments.value);
    return nullptr;
}

Json SetBattlerLoadoutData(FunctionCall& call)
{
    call.player.loadoutData = Bounded(call.arguments.value);
    return nullptr;
}

Json StepTutorial(FunctionCall& call)
{
    call.player.tutorialStep = Bounded(call.arguments.step);
    return nullptr;
}

struct Function
{
    std::string_view name;
    Json (*run)(FunctionCall&);
    bool isIdempotent = false; // if true, calls need no idempotency key
};

constexpr Function k_functions[] = {
    {"SetBattlerViewData", SetBattlerViewData, true},
    {"SetBattlerLoadoutData", SetBattlerLoadoutData, true},
    {"StepTutorial0", StepTutorial, true},
    {"BattleFinished", BattleFinished},
    {"UpgradeCard", UpgradeCard},
    {"StartTraining", StartTraining},
    {"AccelerateTraining", AccelerateTraining},
    {"CompleteTraining", CompleteTraining},
    {"CompleteDailyTraining", CompleteDailyTraining},
    {"ClaimDailyGift", ClaimDailyGift},
    {"ClaimDiscordCampaignRewards", ClaimCampaign},
    {"PurchaseItemWithRandomRewards", PurchaseItemWithRandomRewards},
};

} // namespace

ServerFunctions::ServerFunctions(const BackendContent& content, Database& database)
    : _content(content), _database(database)
{}

ExecuteFunctionRequest::Answer
ServerFunctions::Call(PlayerRecord& player, const ExecuteFunctionRequest& request, std::int64_t now)
{
    const auto function = std::ranges::find(k_functions, request.functionName, &Function::name);
    if (function == std::end(k_functions))
        throw BackendException({BackendErrorCode::InvalidRequest, "There is no function " + request.functionName});
    constexpr std::size_t k_longestParameter = 100'000; // bytes
    if (request.parameter.size() > k_longestParameter)
        throw BackendException({BackendErrorCode::InvalidRequest, "No function takes so much"});
    const auto arguments = Platform::ReadJson<FunctionArguments>(request.parameter, request.functionName);

    const auto run = [&] {
        FunctionCall call{_content, _random, player, Inventory(_database, player.id), arguments, now};
        return function->run(call).dump();
    };
    if (function->isIdempotent)
    {
        run();
        return {};
    }

    return {Once(player.id, arguments.idempotencyKey, request.functionName, run)};
}

std::string ServerFunctions::Once(
    std::int64_t player, const std::string& key, const std::string& name, const std::function<std::string()>& run)
{
    if (key.empty() || key.size() > 100)
        throw BackendException({BackendErrorCode::InvalidRequest, name + " needs an IdempotencyKey"});
    auto former = _database.Query("SELECT function, answer FROM answers WHERE player = ? AND key = ?", player, key);
    if (former.Next())
    {
        if (former.Text(0) != name)
            throw BackendException({BackendErrorCode::InvalidRequest, "The IdempotencyKey belongs to another request"});
        return former.Text(1);
    }
    auto answer = run();
    _database.Run("INSERT INTO answers (player, key, function, answer) VALUES (?, ?, ?, ?)", player, key, name, answer);
    // Keeps only the latest answers, because retries come within minutes. Each function has its own limit: otherwise,
    // many cheap calls could push out a battle's answer, and a repeated report would count the battle again.
    constexpr std::int64_t k_maxAnswers = 100;
    _database.Run(
        "DELETE FROM answers WHERE player = ?1 AND function = ?2 AND id <= (SELECT id FROM answers "
        "WHERE player = ?1 AND function = ?2 ORDER BY id DESC LIMIT 1 OFFSET ?3)",
        player, name, k_maxAnswers);
    return answer;
}

void ServerFunctions::GiveStartingItems(PlayerRecord& player)
{
    const NewPlayerGifts& gifts = _content.economy.newPlayer;
    const FunctionArguments none;
    FunctionCall call{_content, _random, player, Inventory(_database, player.id), none, 0};

    player.displayName = gifts.name;
    player.loadoutData = Json{{"BasicStateSet", gifts.moveSet}, {"Deck", gifts.cards}}.dump();
    GiveCurrencies(call, gifts.currencies);
    for (const auto& card : gifts.cards)
        GiveCard(call, card, 1);
    for (std::size_t i = 0; i < gifts.trainings.size(); ++i)
        GiveTraining(call, gifts.trainings[i], static_cast<std::int64_t>(i));
    for (const auto& [trainer, amount] : gifts.trainers)
        GiveTrainers(call, trainer, amount);
}

} // namespace ZUB
