#pragma once

#include "platform/assets/AssetRequest.h"
#include "platform/base/TypeName.h"
#include "platform/reactive/CompositeDisposable.h"
#include "platform/reactive/ReactiveDictionary.h"
#include "propagator/IValue.h"
#include "propagator/NodeGraph.h"

#include <functional>
#include <memory>
#include <string>

namespace Platform
{
class Assets;
}

namespace Propagator
{
class NodeGroupComposer;
template <typename T>
class ReactiveMultiInputValue;
} // namespace Propagator

namespace ZUB
{

// The priorities of the databases' nodes within a pass of the reactive graph: loaders run before all views, and the
// views' requests are collected after them.
struct AssetLoaderPriorityIntervals
{
    Propagator::PriorityInterval priorityInterval;
    Propagator::PriorityInterval multiInputPriorityInterval;
};

using AnyAsset = std::shared_ptr<const void>;

struct LoadedAsset
{
    AnyAsset asset;
    Platform::AssetLoadStatus status = Platform::AssetLoadStatus::None;

    friend bool operator==(const LoadedAsset&, const LoadedAsset&) = default;
};
using LoadedAssets = std::shared_ptr<Platform::ReactiveDictionary<std::string, LoadedAsset>>;

// Creates a loader for one asset, which keeps the asset's entry in `loaded` up to date until the loader is disposed.
using MakeAssetLoader =
    std::function<std::shared_ptr<Platform::IDisposable>(const std::string& id, const LoadedAssets& loaded)>;
MakeAssetLoader LoadFrom(Platform::Assets& assets, Platform::TypeId type);

// Loads each id once, however many views ask for it. Requests are collected at the end of a pass and served at the
// start of the next one, so that content which one screen releases and another requests in the same pass stays loaded.
class SharedAssetLoader final : public Platform::IDisposable
{
public:
    using AssetId = std::shared_ptr<Propagator::IValue<std::string>>;

    SharedAssetLoader(
        Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, MakeAssetLoader makeLoader);

    std::shared_ptr<Propagator::IValue<AnyAsset>>
    LoadAsset(Propagator::NodeGroupComposer& composer, const AssetId& assetId);
    std::shared_ptr<Propagator::IValue<Platform::AssetLoadStatus>>
    GetLoadingStatus(Propagator::NodeGroupComposer& composer, const AssetId& assetId);
    Platform::DisposableHandle RequestAsset(AssetId assetId);
    AnyAsset GetAsset(const std::string& assetId) const;

    void Dispose() override { _disposables.Dispose(); }

private:
    template <typename Part>
    std::shared_ptr<Propagator::IValue<Part>>
    Follow(Propagator::NodeGroupComposer& composer, const AssetId& assetId, Part LoadedAsset::* part);

    Platform::CompositeDisposable _disposables;
    std::shared_ptr<Propagator::ReactiveMultiInputValue<std::string>> _keysSetter;
    std::shared_ptr<Propagator::IValueMap<std::string, LoadedAsset>> _assets;
};

} // namespace ZUB
