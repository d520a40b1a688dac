#pragma once

#include "metagame/ITitleCatalog.h"

#include <list>

namespace ZUB
{

class TitleCatalog final : public ITitleCatalog
{
public:
    const CatalogDictionary<CatalogCard>& Cards() const override { return Current().cards; }
    const CatalogDictionary<CatalogBasicStateSet>& BasicStateSets() const override { return Current().basicStateSets; }
    const CatalogDictionary<CatalogTraining>& Trainings() const override { return Current().trainings; }
    const CatalogDictionary<CatalogTrainer>& Trainers() const override { return Current().trainers; }
    const CatalogDictionary<CatalogBundle>& Bundles() const override { return Current().bundles; }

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

    const Definitions& Current() const { return _loads.back(); }

    // Definitions from earlier loads are kept, because callers may still hold pointers into them. Loads are rare, and
    // definitions small.
    std::list<Definitions> _loads{1};
};

} // namespace ZUB
