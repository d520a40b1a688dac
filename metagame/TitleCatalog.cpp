#include "metagame/TitleCatalog.h"

#include "metagame/BackendJson.h"
#include "metagame/ProgressionData.h"
#include "services/BackendRecords.h"

namespace ZUB
{

// The rarity is written as its name or its number.
void Read(Platform::JsonReader& json, CatalogCard& card)
{
    ReadField(json, "Rarity", card.rarity, [](Platform::JsonReader& value, Rarity& rarity) {
        int number = 0;
        if (!value.IsNumber())
            return value.Value(rarity, k_rarities);
        value.Value(number, Platform::Between{0, static_cast<int>(std::size(k_rarities)) - 1});
        rarity = static_cast<Rarity>(number);
    });
}

void Read(Platform::JsonReader& json, CatalogBasicStateSet& set) { ReadField(json, "Requirements", set.requirements); }

void Read(Platform::JsonReader& json, RandomRange& range)
{
    ReadField(json, "Base", range.base);
    ReadField(json, "Range", range.range);
    ReadField(json, "Divisor", range.divisor);
}

void Read(Platform::JsonReader& json, CatalogTrainingRandomCardData& cards)
{
    ReadField(json, "TableId", cards.tableId);
    ReadField(json, "RandomRange", cards.randomRange);
}

// Ignores a trainer's data, which still has to be an object.
void Read(Platform::JsonReader& json, CatalogTrainer&) { json.IgnoreOtherFields(); }

void Read(Platform::JsonReader& json, CatalogTraining& training)
{
    ReadField(json, "DurationInSeconds", training.durationInSeconds);
    ReadField(json, "Cards", training.cards);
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
        bundle.items.push_back({currency, amount});
    for (const auto& itemId : contents.itemIds)
        bundle.items.push_back({itemId, 1});
    return bundle;
}

} // namespace

int RandomRange::Min() const { return divisor == 0 ? 0 : static_cast<int>(std::int64_t{base} / divisor); }

std::vector<Reward> CatalogTraining::Contents() const
{
    std::vector<Reward> contents;
    int before = 0;
    for (std::size_t i = 0; i < cards.size(); ++i)
    {
        // A table may have several entries, of which only the last one counts.
        if (i + 1 < cards.size() && cards[i + 1].tableId == cards[i].tableId)
            continue;
        const int together = cards[i].randomRange.Min();
        contents.push_back({cards[i].tableId, together - before});
        before = together;
    }
    return contents;
}

void TitleCatalog::LoadCatalog(const std::vector<CatalogItem>& items)
{
    auto& definitions = _loads.emplace_back();
    for (const auto& item : items)
        definitions.Add(item);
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
        training.name = item.displayName;
        trainings.Add(item.itemId, std::move(training));
    }
    else if (item.itemClass == "Trainer")
    {
        auto trainer = ReadCustomData<CatalogTrainer>(item);
        trainer.name = item.displayName;
        trainers.Add(item.itemId, std::move(trainer));
    }

    if (item.bundle && !bundles.Add(item.itemId, MakeBundle(*item.bundle)))
        throw std::runtime_error("The catalogue has two bundles with the id " + item.itemId);
}

} // namespace ZUB
