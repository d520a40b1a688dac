#pragma once

#include "metagame/IProductDataProvider.h"
#include "platform/container/Inject.h"

namespace ZUB
{

class IAPAndAdsPlayFabAPI;
class IObservablePlayerData;
class IObservableTimeProvider;
class ITitleCatalog;

class ProductDataProvider final : public IProductDataProvider
{
public:
    using Dependencies =
        Platform::Inject<IObservableTimeProvider, ITitleCatalog, IObservablePlayerData, IAPAndAdsPlayFabAPI>;
    ProductDataProvider(
        const IObservableTimeProvider& time, const ITitleCatalog& catalog, const IObservablePlayerData& player,
        const IAPAndAdsPlayFabAPI& purchases)
        : _time(time), _catalog(catalog), _player(player), _purchases(purchases)
    {}

    ProductReward GetProductReward(const IProductDefinition& product) const override;
    ProductPrice GetPrice(const IProductDefinition& product) const override;
    SharedValue<bool>
    GetIsProductAvailable(Propagator::NodeGroupComposer& composer, const IProductDefinition& product) const override;

private:
    const IObservableTimeProvider& _time;
    const ITitleCatalog& _catalog;
    const IObservablePlayerData& _player;
    const IAPAndAdsPlayFabAPI& _purchases;
};

} // namespace ZUB
