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

// Where the databases' nodes run within a pass: the loaders before all views, the collection of what views ask for
// behind them.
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

// Keeps the entry of an id up to date, until it is disposed.
using MakeAssetLoader =
    std::function<std::shared_ptr<Platform::IDisposable>(const std::string& id, const LoadedAssets& loaded)>;
MakeAssetLoader LoadFrom(Platform::Assets& assets, Platform::TypeId type);

// Loads each id once, however many views ask for it. A view's request is noted at the end of the pass in which it is
// made, and served at the start of the next one: content that one screen gives back and another takes up in the same
// pass just stays.
class AssetShelf final : public Platform::IDisposable
{
public:
    using AssetId = std::shared_ptr<Propagator::IValue<std::string>>;

    AssetShelf(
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
