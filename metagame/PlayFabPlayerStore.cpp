#include "metagame/PlayFabPlayerStore.h"

#include "framework/screens/ProductDefinition.h"
#include "metagame/BackendJson.h"
#include "metagame/ITitleCatalog.h"
#include "platform/base/Log.h"

namespace ZUB
{

struct PlayFabStoreItemCustomData
{
    int bonusPercent = 0;
    bool isBestValue = false;
};

void Read(Platform::JsonReader& json, PlayFabStoreItemCustomData& data)
{
    ReadField(json, "BonusPercent", data.bonusPercent);
    ReadField(json, "IsBestValue", data.isBestValue);
}

void Read(Platform::JsonReader& json, PlayFabStoreItemProviderDefinition& provider)
{
    ReadField(json, "Type", provider.type);
    ReadField(json, "StoreId", provider.storeId);
}

void Read(Platform::JsonReader& json, PlayFabStoreSectionDefinition& section)
{
    ReadField(json, "StoreSectionId", section.storeSectionId);
    ReadField(json, "Style", section.style);
    std::vector<std::optional<PlayFabStoreItemProviderDefinition>> providers;
    ReadField(json, "ItemProviders", providers);
    for (auto& provider : providers)
        if (provider)
            section.itemProviders.push_back(std::move(*provider));
}

void Read(Platform::JsonReader& json, PlayFabStoreDefinition& definition)
{
    ReadField(json, "Sections", definition.sections);
}

namespace
{

class PlayFabStoreProductDefinition final : public IStoreProductDefinition
{
public:
    explicit PlayFabStoreProductDefinition(
        std::shared_ptr<const IProductDefinition> product, PlayFabStoreItemCustomData data = {})
        : _product(std::move(product)), _data(data)
    {}

    const IProductDefinition& ProductDefinition() const override { return *_product; }
    int BonusPercent() const override { return _data.bonusPercent; }
    bool IsBestValue() const override { return _data.isBestValue; }

private:
    std::shared_ptr<const IProductDefinition> _product;
    PlayFabStoreItemCustomData _data;
};

template <typename Product>
std::shared_ptr<const IStoreProductDefinition> MakeTile()
{
    return std::make_shared<PlayFabStoreProductDefinition>(std::make_shared<Product>());
}

std::shared_ptr<const IStoreSectionDefinition>
MakeSection(const PlayFabStoreSectionDefinition& section, StoreProducts products)
{
    if (section.style == "Simple")
        return std::make_shared<SimpleStoreSectionDefinition>(section.storeSectionId, std::move(products));
    if (section.style == "Featured")
        return std::make_shared<FeaturedStoreSectionDefinition>(section.storeSectionId, std::move(products));
    Platform::Log::Error("Unknown store section style " + section.style + ". Skipping.");
    return nullptr;
}

// The bundle, bought with real money, that grants the special offer's currency.
const std::string* FindSpecialOffer(const ITitleCatalog& catalog)
{
    for (const auto& [itemId, bundle] : catalog.Bundles())
        if (std::ranges::find(bundle.items, "SO", &Reward::rewardItemId) != bundle.items.end())
            return &itemId;
    return nullptr;
}

} // namespace

void PlayFabPlayerStore::CreateStoreDefinition()
{
    if (!_raw)
        throw std::runtime_error("There is no store definition");

    StoreSections sections;
    for (const auto& section : _raw->sections)
    {
        StoreProducts products;
        for (const auto& provider : section.itemProviders)
            std::ranges::move(ProductsOf(provider), std::back_inserter(products));
        if (auto definition = MakeSection(section, std::move(products)))
            sections.push_back(std::move(definition));
    }
    _storeDefinition.Set(std::make_shared<ZUB::StoreDefinition>(std::move(sections)));
}

StoreProducts PlayFabPlayerStore::ProductsOf(const PlayFabStoreItemProviderDefinition& provider) const
{
    if (provider.type == "DailyGift")
        return {
            MakeTile<DailyGiftProductDefinition>(), MakeTile<ComingSoonProductDefinition>(),
            MakeTile<ComingSoonProductDefinition>()};
    if (provider.type != "PlayFab")
        return {};

    const auto store = _stores.find(provider.storeId);
    if (store == _stores.end())
    {
        Platform::Log::Error("Could not find store section definition for " + provider.storeId + ". Skipping.");
        return {};
    }
    StoreProducts products;
    for (const auto& item : store->second)
        if (auto product = ProductOf(item, provider.storeId))
            products.push_back(std::make_shared<PlayFabStoreProductDefinition>(
                std::move(product), Platform::ReadJson<PlayFabStoreItemCustomData>(
                                        item.customData.value_or("{}"), "the store's " + item.itemId)));
    return products;
}

// Null if the item can't be sold.
std::shared_ptr<const IProductDefinition>
PlayFabPlayerStore::ProductOf(const StoreItem& item, const std::string& storeId) const
{
    for (const char* currency : {"HC", "SC"})
        if (const auto price = item.prices.find(currency); price != item.prices.end())
            return std::make_shared<StoreItemProductDefinition>(storeId, item.itemId, currency, price->second);

    const auto price = item.prices.find("SO");
    if (price == item.prices.end())
        return std::make_shared<IAPProductDefinition>(item.itemId);
    if (const auto* offer = FindSpecialOffer(_titleCatalog))
        return std::make_shared<DynamicIAPProductDefinition>(storeId, item.itemId, "SO", price->second, *offer);
    Platform::Log::Error("Could not find bundle for store item " + item.itemId + ". Skipping.");
    return nullptr;
}

} // namespace ZUB
