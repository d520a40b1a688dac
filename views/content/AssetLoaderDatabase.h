#pragma once

#include "platform/assets/Assets.h"
#include "platform/container/Inject.h"
#include "propagator/ConstantValue.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/ValueConverter.h"
#include "views/content/SharedAssetLoader.h"

#include <memory>
#include <optional>
#include <string>
#include <utility>

namespace ZUB
{

// Loads authored content for views, by its id:
//
//     auto card = loader.LoadAsset(composer, cardId);
//     composer.SmartFunctionNode([=](auto& subscriptions) { view->Show(OrEmpty(GetValue(subscriptions, card))); });
//
// The asset stays loaded until the composer's node group is disposed. Call LoadAsset before you create the nodes that
// read the asset.
template <typename T>
class IAssetLoaderCreator
{
public:
    using Asset = std::shared_ptr<const T>;
    using AssetId = std::shared_ptr<Propagator::IValue<std::string>>;

    virtual ~IAssetLoaderCreator() = default;

    // The value is null while the asset isn't loaded, and if it doesn't exist. An empty id has no asset.
    virtual std::shared_ptr<Propagator::IValue<Asset>>
    LoadAsset(Propagator::NodeGroupComposer& composer, const AssetId& assetId) = 0;
    virtual std::shared_ptr<Propagator::IValue<Platform::AssetLoadStatus>>
    GetLoadingStatus(Propagator::NodeGroupComposer& composer, const AssetId& assetId) = 0;
};

// Converts an optional id into a string, which is empty if there is no id.
inline std::shared_ptr<Propagator::IValue<std::string>>
OrNoId(std::shared_ptr<Propagator::IValue<std::optional<std::string>>> assetId)
{
    return Propagator::Convert(std::move(assetId), [](const auto& id) { return id.value_or(""); });
}

// A loader that also serves code outside the reactive graph, such as a battle's views, which run every tick.
template <typename T>
class IAssetLoaderDatabase : public IAssetLoaderCreator<T>
{
public:
    // Loads the asset whose id is the current value of `assetId`, and keeps it until the handle is disposed.
    virtual Platform::DisposableHandle RequestAsset(std::shared_ptr<Propagator::IValue<std::string>> assetId) = 0;
    Platform::DisposableHandle RequestAsset(std::string assetId)
    {
        return RequestAsset(Propagator::ConstantValue::Create(std::move(assetId)));
    }

    // The asset if it is loaded, otherwise null.
    virtual std::shared_ptr<const T> GetAsset(const std::string& assetId) const = 0;
};

// A typed SharedAssetLoader.
template <typename T>
class AssetLoaderDatabase : public IAssetLoaderDatabase<T>, public Platform::IDisposable
{
public:
    using Asset = typename IAssetLoaderCreator<T>::Asset;
    using AssetId = typename IAssetLoaderCreator<T>::AssetId;
    using Dependencies = Platform::Inject<Propagator::NodeGraph, AssetLoaderPriorityIntervals, Platform::Assets>;

    // `assets` needs a registered loader for T, and must outlive the database.
    AssetLoaderDatabase(
        Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, Platform::Assets& assets)
        : AssetLoaderDatabase(nodeGraph, intervals, LoadFrom(assets, Platform::TypeId::Of<T>()))
    {}
    // For assets that other loaders provide: `makeLoader` creates these loaders, which must store objects of type const
    // T.
    AssetLoaderDatabase(
        Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, MakeAssetLoader makeLoader)
        : _loader(nodeGraph, intervals, std::move(makeLoader))
    {}

    std::shared_ptr<Propagator::IValue<Asset>>
    LoadAsset(Propagator::NodeGroupComposer& composer, const AssetId& assetId) override
    {
        return Propagator::Convert(_loader.LoadAsset(composer, assetId), Typed);
    }
    std::shared_ptr<Propagator::IValue<Platform::AssetLoadStatus>>
    GetLoadingStatus(Propagator::NodeGroupComposer& composer, const AssetId& assetId) override
    {
        return _loader.GetLoadingStatus(composer, assetId);
    }

    using IAssetLoaderDatabase<T>::RequestAsset;
    Platform::DisposableHandle RequestAsset(AssetId assetId) override
    {
        return _loader.RequestAsset(std::move(assetId));
    }
    Asset GetAsset(const std::string& assetId) const override { return Typed(_loader.GetAsset(assetId)); }

    void Dispose() override { _loader.Dispose(); }

private:
    static Asset Typed(const AnyAsset& asset) { return std::static_pointer_cast<const T>(asset); }

    SharedAssetLoader _loader;
};

} // namespace ZUB
