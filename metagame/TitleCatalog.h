#pragma once

#include "metagame/ITitleCatalog.h"

namespace ZUB
{

class TitleCatalog final : public ITitleCatalog
{
public:
    const CatalogDictionary<CatalogCard>& Cards() const override { return _definitions.cards; }
    const CatalogDictionary<CatalogBasicStateSet>& BasicStateSets() const override
    {
        return _definitions.basicStateSets;
    }
    const CatalogDictionary<CatalogTraining>& Trainings() const override { return _definitions.trainings; }
    const CatalogDictionary<CatalogTrainer>& Trainers() const override { return _definitions.trainers; }
    const CatalogDictionary<CatalogBundle>& Bundles() const override { return _definitions.bundles; }

    void LoadCatalog(const std::vector<CatalogItem>& items) override;

private:
    struct Definitions
    {
        void Add(const CatalogItem& item);

        CatalogDictionary<CatalogCard> cards;
        CatalogDictionary<CatalogBasicStateSet> basicStateSets;
        CatalogDictionary<CatalogTraining> trainings;
        CatalogDictionary<CatalogTrainer> trainers;
        CatalogDictionary<CatalogBundle> bundles;
    };

    Definitions _definitions;
};

} // namespace ZUB
