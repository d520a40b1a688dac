#pragma once

#include "framework/screens/StoreDefinition.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"
#include "services/BackendRecords.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Platform
{
class JsonReader;
}

namespace ZUB
{

class ITitleCatalog;

// Where a section's products come from.
struct PlayFabStoreItemProviderDefinition
{
    std::string type;    // "PlayFab" or "DailyGift"; other types are ignored
    std::string storeId; // for "PlayFab": id of the backend's store
};

struct PlayFabStoreSectionDefinition
{
    std::string storeSectionId;
    std::string style; // "Simple" or "Featured"
    std::vector<PlayFabStoreItemProviderDefinition> itemProviders;
};

// The store as the backend describes it.
struct PlayFabStoreDefinition
{
    std::vector<PlayFabStoreSectionDefinition> sections;
};

void Read(Platform::JsonReader& json, PlayFabStoreDefinition& definition);

// To load the store, set its definition, then the items of each backend store that it names. Then create the definition
// that screens see.
class IPlayFabPlayerStore
{
public:
    virtual ~IPlayFabPlayerStore() = default;
    virtual const std::optional<ZUB::PlayFabStoreDefinition>& PlayFabStoreDefinition() const = 0;
    virtual void SetPlayFabStoreDefinition(std::optional<ZUB::PlayFabStoreDefinition> definition) = 0;
    virtual void SetPlayFabStore(const std::string& storeId, std::vector<StoreItem> items) = 0;
    virtual void CreateStoreDefinition() = 0;
};

class IObservablePlayerStore
{
public:
    virtual ~IObservablePlayerStore() = default;
    // Null until the store is loaded.
    virtual const SharedValue<std::shared_ptr<const IStoreDefinition>>& StoreDefinition() const = 0;
};

class PlayFabPlayerStore final : public Propagator::ModelBase, public IPlayFabPlayerStore, public IObservablePlayerStore
{
public:
    using Dependencies = Platform::Inject<Propagator::NodeGraph, ITitleCatalog, Propagator::PriorityInterval>;
    PlayFabPlayerStore(
        Propagator::NodeGraph& nodeGraph, const ITitleCatalog& titleCatalog,
        Propagator::PriorityInterval priorityInterval)
        : ModelBase(nodeGraph, priorityInterval), _titleCatalog(titleCatalog)
    {}

    const std::optional<ZUB::PlayFabStoreDefinition>& PlayFabStoreDefinition() const override { return _raw; }
    void SetPlayFabStoreDefinition(std::optional<ZUB::PlayFabStoreDefinition> definition) override
    {
        _raw = std::move(definition);
    }
    void SetPlayFabStore(const std::string& storeId, std::vector<StoreItem> items) override
    {
        _stores[storeId] = std::move(items);
    }
    void CreateStoreDefinition() override;

    const SharedValue<std::shared_ptr<const IStoreDefinition>>& StoreDefinition() const override
    {
        return _storeDefinition.Value();
    }

private:
    StoreProducts ProductsOf(const PlayFabStoreItemProviderDefinition& provider) const;
    std::shared_ptr<const IProductDefinition> ProductOf(const StoreItem& item, const std::string& storeId) const;

    const ITitleCatalog& _titleCatalog;
    std::optional<ZUB::PlayFabStoreDefinition> _raw;
    std::map<std::string, std::vector<StoreItem>> _stores;
    Field<std::shared_ptr<const IStoreDefinition>> _storeDefinition{*this};
};

} // namespace ZUB
