#include "metagame/PlayFabPlayerStore.h"

#include "framework/navigation/ProductDefinition.h"
#include "metagame/BackendJson.h"
#include "metagame/ITitleCatalog.h"
#include "platform/base/Log.h"

namespace ZUB
{

struct PlayFabStoreItemCustomData
{
    int BonusPercent = 0;
    bool IsBestValue = false;
};

void Read(Platform::JsonReader& json, PlayFabStoreItemCustomData& data)
{
    ReadField(json, "BonusPercent", data.BonusPercent);
    ReadField(json, "IsBestValue", data.IsBestValue);
}

void Read(Platform::JsonReader& json, PlayFabStoreItemProviderDefinition& provider)
{
    ReadField(json, "Type", provider.Type);
    ReadField(json, "StoreId", provider.StoreId);
}

void Read(Platform::JsonReader& json, PlayFabStoreSectionDefinition& section)
{
    ReadField(json, "StoreSectionId", section.StoreSectionId);
    ReadField(json, "Style", section.Style);
    std::vector<std::optional<PlayFabStoreItemProviderDefinition>> providers;
    ReadField(json, "ItemProviders", providers);
    for (auto& provider : providers)
        if (provider)
            section.ItemProviders.push_back(std::move(*provider));
}

void Read(Platform::JsonReader& json, PlayFabStoreDefinition& definition)
{
    ReadField(json, "Sections", definition.Sections);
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
    int BonusPercent() const override { return _data.BonusPercent; }
    bool IsBestValue() const override { return _data.IsBestValue; }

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
    if (section.Style == "Simple")
        return std::make_shared<SimpleStoreSectionDefinition>(section.StoreSectionId, std::move(products));
    if (section.Style == "Featured")
        return std::make_shared<FeaturedStoreSectionDefinition>(section.StoreSectionId, std::move(products));
    Platform::Log::Error("Unknown store section style " + section.Style + ". Skipping.");
    return nullptr;
}

// What gives the special offer's currency, once real money has paid for it.
const std::string* FindSpecialOffer(const ITitleCatalog& catalog)
{
    for (const auto& [itemId, bundle] : catalog.Bundles())
        if (std::ranges::find(bundle.Items, "SO", &Reward::RewardItemId) != bundle.Items.end())
            return &itemId;
    return nullptr;
}

} // namespace

void PlayFabPlayerStore::CreateStoreDefinition()
{
    if (!_raw)
        throw std::runtime_error("There is no store definition");

    StoreSections sections;
    for (const auto& section : _raw->Sections)
    {
        StoreProducts products;
        for (const auto& provider : section.ItemProviders)
            std::ranges::move(ProductsOf(provider), std::back_inserter(products));
        if (auto definition = MakeSection(section, std::move(products)))
            sections.push_back(std::move(definition));
    }
    _storeDefinition.Set(std::make_shared<ZUB::StoreDefinition>(std::move(sections)));
}

StoreProducts PlayFabPlayerStore::ProductsOf(const PlayFabStoreItemProviderDefinition& provider) const
{
    if (provider.Type == "DailyGift")
        return {
            MakeTile<DailyGiftProductDefinition>(), MakeTile<ComingSoonProductDefinition>(),
            MakeTile<ComingSoonProductDefinition>()};
    if (provider.Type != "PlayFab")
        return {};

    const auto store = _stores.find(provider.StoreId);
    if (store == _stores.end())
    {
        Platform::Log::Error("Could not find store section definition for " + provider.StoreId + ". Skipping.");
        return {};
    }
    StoreProducts products;
    for (const auto& item : store->second)
        if (auto product = ProductOf(item, provider.StoreId))
            products.push_back(std::make_shared<PlayFabStoreProductDefinition>(
                std::move(product), Platform::ReadJson<PlayFabStoreItemCustomData>(
                                        item.customData.value_or("{}"), "the store's " + item.itemId)));
    return products;
}

// Null for what can't be sold.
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
