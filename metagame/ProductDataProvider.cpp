#include "metagame/ProductDataProvider.h"

#include "framework/screens/ProductDefinition.h"
#include "framework/screens/TimeProvider.h"
#include "metagame/IAPAndAdsPlayFabAPI.h"
#include "metagame/IPlayerData.h"
#include "metagame/ITitleCatalog.h"
#include "propagator/ConstantValue.h"
#include "propagator/NodeGroupComposer.h"

namespace ZUB
{
namespace
{

// Rewards and icons use these names for the currencies.
std::string NameOfCurrency(const std::string& id)
{
    if (id == "SC")
        return "Coins";
    if (id == "HC")
        return "Drops";
    return id;
}

template <typename T>
bool Is(const IProductDefinition& product)
{
    return dynamic_cast<const T*>(&product) != nullptr;
}

} // namespace

ProductReward ProductDataProvider::GetProductReward(const IProductDefinition& product) const
{
    const auto& itemId = product.ItemId();
    const auto* bundle = _catalog.Bundles().Find(itemId);
    if (!bundle || bundle->items.empty())
        return {{itemId, 1}, itemId};
    const auto& first = bundle->items.front();
    return {{NameOfCurrency(first.rewardItemId), first.amount}, itemId};
}

ProductPrice ProductDataProvider::GetPrice(const IProductDefinition& product) const
{
    if (const auto* bought = dynamic_cast<const IIAPProductDefinition*>(&product))
        return {{"", 1}, _purchases.GetLocalizedPrice(bought->ProductId())};
    if (const auto* item = dynamic_cast<const IStoreItemProductDefinition*>(&product))
    {
        const auto& currency = item->Currency();
        const bool isKnown = currency == "HC" || currency == "SC";
        return {{isKnown ? NameOfCurrency(currency) : "", static_cast<int>(item->Price())}, ""};
    }
    if (Is<IComingSoonProductDefinition>(product))
        return {{"ComingSoon", 1}, ""};
    if (Is<IDailyGiftProductDefinition>(product))
        return {{"DailyGiftCooldown", 1}, ""};
    return {{"", 1}, ""};
}

SharedValue<bool> ProductDataProvider::GetIsProductAvailable(
    Propagator::NodeGroupComposer& composer, const IProductDefinition& product) const
{
    if (Is<IComingSoonProductDefinition>(product))
        return Propagator::ConstantValue::False();
    if (!Is<IDailyGiftProductDefinition>(product))
        return Propagator::ConstantValue::True();

    // One gift per UTC day.
    auto isAvailable = composer.ReactiveProperty(false);
    composer.SmartFunctionNode([isAvailable, lastClaim = _player.LastDailyGiftClaimTime(),
                                now = _time.CurrentDateTime()](auto& subscriptions) {
        const auto dayOf = [&](const auto& time) {
            return std::chrono::floor<std::chrono::days>(GetValue(subscriptions, time));
        };
        isAvailable->SetValue(dayOf(lastClaim) != dayOf(now));
    });
    return composer.Convert(isAvailable);
}

} // namespace ZUB
