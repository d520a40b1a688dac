#pragma once

#include "framework/screens/Reward.h"
#include "metagame/CatalogDictionary.h"

namespace ZUB
{

enum class Rarity;
struct CatalogItem;

struct CatalogCard
{
    ZUB::Rarity rarity{};
};

struct CatalogBasicStateSet
{
    std::vector<std::string> requirements; // cards that the player must own to use the move set
};

// A random amount: (base + a random number in [0, range)) / divisor.
struct RandomRange
{
    int base = 0;
    int range = 0;
    int divisor = 0;

    int Min() const;
};

struct CatalogTrainingRandomCardData
{
    std::string tableId;
    ZUB::RandomRange randomRange; // cumulative: includes the tables before this one
};

struct CatalogTraining
{
    std::string name;
    int durationInSeconds = 0;
    std::vector<CatalogTrainingRandomCardData> cards;

    // The guaranteed number of cards from each table.
    std::vector<Reward> Contents() const;
};

struct CatalogTrainer
{
    std::string name;
};

struct CatalogBundle
{
    std::vector<Reward> items; // currencies, identified by their codes, and then items
};

// Everything that players can own. The catalogue only changes when a player's data is loaded, so its getters return
// plain references instead of a SharedValue.
class IObservableTitleCatalog
{
public:
    virtual ~IObservableTitleCatalog() = default;
    virtual const CatalogDictionary<CatalogCard>& Cards() const = 0;
    virtual const CatalogDictionary<CatalogBasicStateSet>& BasicStateSets() const = 0;
    virtual const CatalogDictionary<CatalogTraining>& Trainings() const = 0;
    virtual const CatalogDictionary<CatalogTrainer>& Trainers() const = 0;
};

// Extends the catalogue with what only navigation nodes and the store need.
class ITitleCatalog : public IObservableTitleCatalog
{
public:
    virtual const CatalogDictionary<CatalogBundle>& Bundles() const = 0;
    virtual void LoadCatalog(const std::vector<CatalogItem>& items) = 0;
};

} // namespace ZUB
