#include "services/local/Grants.h"

#include "services/BackendError.h"
#include "services/local/BackendContent.h"
#include "services/local/PlayerRecord.h"
#include "services/local/Texts.h"

namespace ZUB
{

using Json = nlohmann::ordered_json;

namespace
{

Json Granted(const ItemInstance& item, std::int32_t amount)
{
    return {
        {"ItemId", item.itemId},       {"ItemInstanceId", item.itemInstanceId},
        {"ItemClass", item.itemClass}, {"RemainingUses", item.remainingUses.value_or(1)},
        {"UsesIncrementedBy", amount}, {"CustomData", item.customData.value_or(std::map<std::string, std::string>())}};
}

} // namespace

void Refuse(const std::string& reason) { throw BackendException({BackendErrorCode::Refused, reason}); }

std::int32_t Add(std::int32_t amount, std::int64_t more)
{
    return static_cast<std::int32_t>(std::min<std::int64_t>(amount + more, std::numeric_limits<std::int32_t>::max()));
}

std::int32_t ChangeBalance(PlayerRecord& player, const std::string& currency, std::int64_t change)
{
    auto* balance = player.Balance(currency);
    if (!balance)
        throw BackendException({BackendErrorCode::InvalidRequest, "There is no currency " + currency});
    if (*balance + change < 0)
        Refuse("The player has too little " + currency);
    return *balance = Add(*balance, change);
}

Json CurrencyChange(PlayerRecord& player, const std::string& currency, std::int32_t change)
{
    const auto balance = ChangeBalance(player, currency, change);
    return {{"VirtualCurrency", currency}, {"Balance", balance}, {"BalanceChange", change}};
}

Json GiveCurrencies(FunctionCall& call, const CurrencyBalances& currencies)
{
    auto changes = Json::array();
    for (const auto& [currency, amount] : currencies)
        changes.push_back(CurrencyChange(call.player, currency, amount));
    return changes;
}

Json GiveCard(FunctionCall& call, const std::string& cardId, std::int32_t amount)
{
    auto card = call.inventory.FindCard(cardId).value_or(StoredCard{cardId});
    card.amount = Add(card.amount, amount);
    call.inventory.Save(card);
    return Granted(ToItem(card), amount);
}

Json GiveTraining(FunctionCall& call, const std::string& itemId, std::int64_t slot)
{
    const StoredTraining training{RandomId(), itemId, slot};
    call.inventory.Save(training);
    return Granted(ToItem(training), 1);
}

Json GiveTrainers(FunctionCall& call, const std::string& itemId, std::int32_t amount)
{
    const auto total = Add(call.inventory.Trainers(itemId), amount);
    call.inventory.SaveTrainers(itemId, total);
    return Granted(ToTrainerItem(itemId, total), amount);
}

Json GiveRandomCards(FunctionCall& call, const std::vector<RandomCards>& kinds, std::int32_t factor)
{
    std::map<std::string, std::int32_t> amounts;
    for (const auto& [rarity, amount] : kinds)
    {
        const auto& cards = call.content.cardsByRarity.at(rarity);
        const auto count = static_cast<int>(cards.size());
        for (std::int32_t i = 0; i < amount * factor; ++i)
            ++amounts[cards[static_cast<std::size_t>(call.random.Range(0, count))]];
    }
    auto granted = Json::array();
    for (const auto& [cardId, amount] : amounts)
        granted.push_back(GiveCard(call, cardId, amount));
    return {{"ItemGrantResults", std::move(granted)}};
}

} // namespace ZUB
