#include "metagame/TitleCatalog.h"

#include "metagame/ProgressionData.h"
#include "platform/base/JsonReader.h"
#include "services/BackendRecords.h"

namespace ZUB
{

void Read(Platform::JsonReader& json, CatalogCard& card)
{
    json.Field("Rarity", card.Rarity, k_rarities);
    json.IgnoreOtherFields();
}

void Read(Platform::JsonReader& json, CatalogBasicStateSet& set)
{
    json.Field("Requirements", set.Requirements);
    json.IgnoreOtherFields();
}

void Read(Platform::JsonReader& json, RandomRange& range)
{
    json.Field("Base", range.Base);
    json.Field("Range", range.Range);
    json.Field("Divisor", range.Divisor);
    json.IgnoreOtherFields();
}

void Read(Platform::JsonReader& json, CatalogTrainingRandomCardData& cards)
{
    json.Field("TableId", cards.TableId);
    json.Field("RandomRange", cards.RandomRange);
    json.IgnoreOtherFields();
}

void Read(Platform::JsonReader& json, CatalogTraining& training)
{
    json.Field("DurationInSeconds", training.DurationInSeconds);
    json.Field("Cards", training.Cards);
    json.IgnoreOtherFields();
}

namespace
{

template <typename T>
T ReadCustomData(const CatalogItem& item)
{
    return Platform::ReadJson<T>(item.customData.value_or(""), "the catalogue's " + item.itemId);
}

CatalogBundle MakeBundle(const BundleContents& contents)
{
    CatalogBundle bundle;
    for (const auto& [currency, amount] : contents.virtualCurrencies)
        bundle.Items.push_back({currency, amount});
    for (const auto& itemId : contents.itemIds)
        bundle.Items.push_back({itemId, 1});
    return bundle;
}

} // namespace

int RandomRange::Min() const { return Divisor == 0 ? 0 : static_cast<int>(std::int64_t{Base} / Divisor); }

std::vector<Reward> CatalogTraining::Contents() const
{
    std::vector<Reward> contents;
    int before = 0;
    for (std::size_t i = 0; i < Cards.size(); ++i)
    {
        // A table may have several entries: its last one counts.
        if (i + 1 < Cards.size() && Cards[i + 1].TableId == Cards[i].TableId)
            continue;
        const int together = Cards[i].RandomRange.Min();
        contents.push_back({Cards[i].TableId, together - before});
        before = together;
    }
    return contents;
}

void TitleCatalog::LoadCatalog(const std::vector<CatalogItem>& items)
{
    _definitions = {};
    for (const auto& item : items)
        _definitions.Add(item);
}

void TitleCatalog::Definitions::Add(const CatalogItem& item)
{
    if (item.itemClass == "BasicStateSet")
    {
        const bool hasData = !item.customData.value_or("").empty();
        basicStateSets.Add(item.itemId, hasData ? ReadCustomData<CatalogBasicStateSet>(item) : CatalogBasicStateSet());
    }
    else if (item.itemClass == "Card")
    {
        cards.Add(item.itemId, ReadCustomData<CatalogCard>(item));
    }
    else if (item.itemClass == "Training")
    {
        auto training = ReadCustomData<CatalogTraining>(item);
        training.Name = item.displayName;
        trainings.Add(item.itemId, std::move(training));
    }
    else if (item.itemClass == "Trainer")
    {
        trainers.Add(item.itemId, {item.displayName});
    }

    if (item.bundle && !bundles.Add(item.itemId, MakeBundle(*item.bundle)))
        throw std::runtime_error("The catalogue has two bundles with the id " + item.itemId);
}

} // namespace ZUB
