// What the store offers: sections of tiles, and in each tile a product (ProductDefinition.h).
#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace ZUB
{

class IProductDefinition;

// One tile of the store.
class IStoreProductDefinition
{
public:
    virtual ~IStoreProductDefinition() = default;
    virtual const IProductDefinition& ProductDefinition() const = 0;
    virtual int BonusPercent() const = 0; // 0 shows no badge
    virtual bool IsBestValue() const = 0;
};

using StoreProducts = std::vector<std::shared_ptr<const IStoreProductDefinition>>;

class IStoreSectionDefinition
{
public:
    virtual ~IStoreSectionDefinition() = default;
    virtual const std::string& Title() const = 0; // the section's id
    virtual const StoreProducts& Contents() const = 0;
};

class ISimpleStoreSectionDefinition : public IStoreSectionDefinition
{};

class IFeaturedStoreSectionDefinition : public IStoreSectionDefinition
{};

template <typename TSection>
class StoreSectionDefinition final : public TSection
{
public:
    StoreSectionDefinition(std::string title, StoreProducts contents)
        : _title(std::move(title)), _contents(std::move(contents))
    {}

    const std::string& Title() const override { return _title; }
    const StoreProducts& Contents() const override { return _contents; }

private:
    std::string _title;
    StoreProducts _contents;
};
using SimpleStoreSectionDefinition = StoreSectionDefinition<ISimpleStoreSectionDefinition>;
using FeaturedStoreSectionDefinition = StoreSectionDefinition<IFeaturedStoreSectionDefinition>;

using StoreSections = std::vector<std::shared_ptr<const IStoreSectionDefinition>>;

class IStoreDefinition
{
public:
    virtual ~IStoreDefinition() = default;
    virtual const StoreSections& Sections() const = 0;

    // A placeholder until the store is loaded.
    static const std::shared_ptr<const IStoreDefinition>& Empty();
};

class StoreDefinition final : public IStoreDefinition
{
public:
    explicit StoreDefinition(StoreSections sections) : _sections(std::move(sections)) {}

    const StoreSections& Sections() const override { return _sections; }

private:
    StoreSections _sections;
};

} // namespace ZUB
