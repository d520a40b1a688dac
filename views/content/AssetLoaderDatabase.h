#pragma once

#include "platform/container/Inject.h"
#include "platform/reactive/CompositeDisposable.h"
#include "propagator/ConstantValue.h"
#include "propagator/FactoryNodeFromKeys.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/ValueConverter.h"
#include "views/content/ContentAssetLoader.h"

#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace ZUB
{

// Where the databases' nodes run within a pass: the loaders before all views, the collection of what views ask for
// behind them.
struct AssetLoaderPriorityIntervals
{
    Propagator::PriorityInterval priorityInterval;
    Propagator::PriorityInterval multiInputPriorityInterval;
};

// Authored content for views, by its id:
//
//     auto card = loader.LoadAsset(composer, cardId);
//     composer.SmartFunctionNode([=](auto& subscriptions) { view->Show(OrEmpty(GetValue(subscriptions, card))); });
//
// The asset stays loaded as long as the composer's group. Call it before you make the nodes that read it.
template <typename T>
class IAssetLoaderCreator
{
public:
    using Asset = std::shared_ptr<const T>;
    using AssetId = std::shared_ptr<Propagator::IValue<std::string>>;

    virtual ~IAssetLoaderCreator() = default;

    // Null while there is none. An empty id has none.
    virtual std::shared_ptr<Propagator::IValue<Asset>>
    LoadAsset(Propagator::NodeGroupComposer& composer, const AssetId& assetId) = 0;
    virtual std::shared_ptr<Propagator::IValue<Platform::AssetLoadStatus>>
    GetLoadingStatus(Propagator::NodeGroupComposer& composer, const AssetId& assetId) = 0;
};

// An id that may be missing, as models have it.
inline std::shared_ptr<Propagator::IValue<std::string>>
OrNoId(std::shared_ptr<Propagator::IValue<std::optional<std::string>>> assetId)
{
    return Propagator::Convert(std::move(assetId), [](const auto& id) { return id.value_or(""); });
}

// The same for code that runs at its own pace, such as a battle's views in each tick.
template <typename T>
class IAssetLoaderDatabase : public IAssetLoaderCreator<T>
{
public:
    // Keeps loaded whatever id the value holds, until the handle is disposed.
    virtual Platform::DisposableHandle RequestAsset(std::shared_ptr<Propagator::IValue<std::string>> assetId) = 0;
    Platform::DisposableHandle RequestAsset(std::string assetId)
    {
        return RequestAsset(Propagator::ConstantValue::Create(std::move(assetId)));
    }

    // What is loaded now, or null.
    virtual std::shared_ptr<const T> GetAsset(const std::string& assetId) const = 0;
};

// Loads each id once, however many views ask for it. A view's request is noted at the end of the pass in which it is
// made, and served at the start of the next one: content that one screen gives back and another takes up in the same
// pass just stays.
template <typename T>
class AssetLoaderDatabase : public IAssetLoaderDatabase<T>, public Platform::IDisposable
{
public:
    // Keeps the entry of an id up to date, until it is disposed.
    using MakeLoader = std::function<std::shared_ptr<Platform::IDisposable>(
        const std::string& id, const typename ContentAssetLoader<T>::Assets& loaded)>;

    using Asset = typename IAssetLoaderCreator<T>::Asset;
    using AssetId = typename IAssetLoaderCreator<T>::AssetId;
    using Dependencies = Platform::Inject<Propagator::NodeGraph, AssetLoaderPriorityIntervals, Platform::Assets>;

    // Assets must know how to load a T, and outlive this.
    AssetLoaderDatabase(
        Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, Platform::Assets& assets)
        : AssetLoaderDatabase(nodeGraph, intervals, [&assets](const std::string& id, const auto& loaded) {
              return std::make_shared<ContentAssetLoader<T>>(assets, id, loaded);
          })
    {}
    // For assets that come from elsewhere, too.
    AssetLoaderDatabase(
        Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, MakeLoader makeLoader)
    {
        std::shared_ptr<Platform::ReactiveProperty<Platform::SharedList<std::string>>> ids;
        {
            Propagator::AutoPriorityProvider provider(intervals.priorityInterval);
            Propagator::NodeGroupComposer composer(nodeGraph, provider, _disposables);
            const auto loaded = composer.ReactiveDictionary<std::string, LoadedAsset<T>>();
            _assets = composer.Convert(loaded);
            ids = composer.ReactiveProperty<Platform::SharedList<std::string>>();
            composer.FactoryNode(
                composer.Parallel().ConvertDelayed(ids),
                [loaded,
                 makeLoader = std::move(makeLoader)](Propagator::NodeGroupComposer& child, const std::string& id) {
                    child.DisposableObjects().Add(makeLoader(id, loaded));
                });
        }
        Propagator::AutoPriorityProvider provider(intervals.multiInputPriorityInterval);
        Propagator::NodeGroupComposer composer(nodeGraph, provider, _disposables);
        _keysSetter = composer.ReactiveMultiInputValue<std::string>();
        const auto requested = composer.Convert(_keysSetter);
        composer.FunctionNode([=] { ids->SetValue(WithoutDoubles(requested->GetSilently())); }, requested);
    }

    std::shared_ptr<Propagator::IValue<Asset>>
    LoadAsset(Propagator::NodeGroupComposer& composer, const AssetId& assetId) override
    {
        return Follow(composer, assetId, &LoadedAsset<T>::asset);
    }
    std::shared_ptr<Propagator::IValue<Platform::AssetLoadStatus>>
    GetLoadingStatus(Propagator::NodeGroupComposer& composer, const AssetId& assetId) override
    {
        return Follow(composer, assetId, &LoadedAsset<T>::status);
    }

    using IAssetLoaderDatabase<T>::RequestAsset;
    Platform::DisposableHandle RequestAsset(AssetId assetId) override
    {
        return Propagator::AddInput(_keysSetter, std::move(assetId));
    }
    Asset GetAsset(const std::string& assetId) const override { return _assets->GetSilently(assetId).asset; }

    void Dispose() override { _disposables.Dispose(); }

private:
    static Platform::SharedList<std::string> WithoutDoubles(const Platform::SharedList<std::string>& requested)
    {
        std::vector<std::string> ids;
        std::set<std::string> known{""};
        for (const std::string& id : requested)
            if (known.insert(id).second)
                ids.push_back(id);
        return Platform::MakeSharedList(std::move(ids));
    }

    template <typename Part>
    std::shared_ptr<Propagator::IValue<Part>>
    Follow(Propagator::NodeGroupComposer& composer, const AssetId& assetId, Part LoadedAsset<T>::* part)
    {
        Propagator::AddInput(composer, _keysSetter, assetId);
        auto output = composer.ReactiveProperty<Part>();
        composer.SmartFunctionNode([=, assets = _assets](auto& subscriptions) {
            const std::string id = GetValue(subscriptions, assetId);
            output->SetValue(id.empty() ? Part() : GetValue(subscriptions, assets, id).*part);
        });
        return composer.Convert(output);
    }

    Platform::CompositeDisposable _disposables;
    std::shared_ptr<Propagator::ReactiveMultiInputValue<std::string>> _keysSetter;
    std::shared_ptr<Propagator::IValueMap<std::string, LoadedAsset<T>>> _assets;
};

} // namespace ZUB
