#include "views/content/SharedAssetLoader.h"

#include "platform/assets/Assets.h"
#include "platform/base/Log.h"
#include "propagator/NodeGroupComposer.h"

#include <set>
#include <vector>

namespace ZUB
{

using Propagator::NodeGroupComposer;

namespace
{

// Keeps one asset loaded, and enters the result in `loaded`, even if loading fails.
class ContentAssetLoader final : public Platform::IDisposable
{
public:
    ContentAssetLoader(Platform::Assets& assets, Platform::TypeId type, std::string assetId, LoadedAssets loaded)
        : _assetId(std::move(assetId)), _loaded(std::move(loaded)), _exists(assets.Has(type, _assetId)),
          _request(assets.Load(type, _assetId))
    {
        if (_request.Status() == Platform::AssetLoadStatus::None)
            _loaded->Set(_assetId, {});
        _request.WhenDone([this] { Finish(); });
    }

    void Dispose() override
    {
        if (std::exchange(_isDisposed, true))
            return;
        _request = {};
        _loaded->Remove(_assetId);
    }

private:
    void Finish()
    {
        // A missing file isn't an error, because views can do without the asset.
        if (_exists && _request.Status() == Platform::AssetLoadStatus::Failed)
            Platform::Log::Info("Failed to load asset " + _assetId + ": " + _request.Error());
        _loaded->Set(_assetId, {_request.Asset(), _request.Status()});
    }

    std::string _assetId;
    LoadedAssets _loaded;
    bool _exists;
    bool _isDisposed = false;
    Platform::AssetRequest<void> _request;
};

Platform::SharedList<std::string> WithoutDoubles(const Platform::SharedList<std::string>& requested)
{
    std::vector<std::string> ids;
    std::set<std::string> known{""};
    for (const std::string& id : requested)
        if (known.insert(id).second)
            ids.push_back(id);
    return Platform::MakeSharedList(std::move(ids));
}

} // namespace

MakeAssetLoader LoadFrom(Platform::Assets& assets, Platform::TypeId type)
{
    return [&assets, type](const std::string& id, const LoadedAssets& loaded) {
        return std::make_shared<ContentAssetLoader>(assets, type, id, loaded);
    };
}

SharedAssetLoader::SharedAssetLoader(
    Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, MakeAssetLoader makeLoader)
{
    std::shared_ptr<Platform::ReactiveProperty<Platform::SharedList<std::string>>> ids;
    {
        Propagator::AutoPriorityProvider provider(intervals.priorityInterval);
        NodeGroupComposer composer(nodeGraph, provider, _disposables);
        const auto loaded = composer.ReactiveDictionary<std::string, LoadedAsset>();
        _assets = composer.Convert(loaded);
        ids = composer.ReactiveProperty<Platform::SharedList<std::string>>();
        composer.FactoryNode(
            composer.Parallel().ConvertDelayed(ids),
            [loaded, makeLoader = std::move(makeLoader)](NodeGroupComposer& child, const std::string& id) {
                child.DisposableObjects().Add(makeLoader(id, loaded));
            });
    }
    Propagator::AutoPriorityProvider provider(intervals.multiInputPriorityInterval);
    NodeGroupComposer composer(nodeGraph, provider, _disposables);
    _keysSetter = composer.ReactiveMultiInputValue<std::string>();
    const auto requested = composer.Convert(_keysSetter);
    composer.FunctionNode([=] { ids->SetValue(WithoutDoubles(requested->GetSilently())); }, requested);
}

std::shared_ptr<Propagator::IValue<AnyAsset>>
SharedAssetLoader::LoadAsset(NodeGroupComposer& composer, const AssetId& assetId)
{
    return Follow(composer, assetId, &LoadedAsset::asset);
}

std::shared_ptr<Propagator::IValue<Platform::AssetLoadStatus>>
SharedAssetLoader::GetLoadingStatus(NodeGroupComposer& composer, const AssetId& assetId)
{
    return Follow(composer, assetId, &LoadedAsset::status);
}

Platform::DisposableHandle SharedAssetLoader::RequestAsset(AssetId assetId)
{
    return Propagator::AddInput(_keysSetter, std::move(assetId));
}

AnyAsset SharedAssetLoader::GetAsset(const std::string& assetId) const { return _assets->GetSilently(assetId).asset; }

template <typename Part>
std::shared_ptr<Propagator::IValue<Part>>
SharedAssetLoader::Follow(NodeGroupComposer& composer, const AssetId& assetId, Part LoadedAsset::* part)
{
    Propagator::AddInput(composer, _keysSetter, assetId);
    auto output = composer.ReactiveProperty<Part>();
    composer.SmartFunctionNode([=, assets = _assets](auto& subscriptions) {
        const std::string id = GetValue(subscriptions, assetId);
        output->SetValue(id.empty() ? Part() : GetValue(subscriptions, assets, id).*part);
    });
    return composer.Convert(output);
}

} // namespace ZUB
