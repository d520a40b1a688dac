#pragma once

#include "platform/assets/Assets.h"
#include "platform/base/Disposable.h"
#include "platform/base/Log.h"
#include "platform/reactive/ReactiveDictionary.h"

#include <memory>
#include <string>
#include <utility>

namespace ZUB
{

template <typename T>
struct LoadedAsset
{
    std::shared_ptr<const T> asset;
    Platform::AssetLoadStatus status = Platform::AssetLoadStatus::None;

    friend bool operator==(const LoadedAsset&, const LoadedAsset&) = default;
};

// Keeps one asset loaded, and its entry up to date in a dictionary that views read. Whatever comes of the load, the
// entry has a status in the end.
template <typename T>
class ContentAssetLoader final : public Platform::IDisposable
{
public:
    using Assets = std::shared_ptr<Platform::ReactiveDictionary<std::string, LoadedAsset<T>>>;

    ContentAssetLoader(Platform::Assets& assets, std::string assetId, Assets loaded)
        : _assetId(std::move(assetId)), _assets(std::move(loaded)), _exists(assets.Has<T>(_assetId)),
          _request(assets.Load<T>(_assetId))
    {
        if (_request.Status() == Platform::AssetLoadStatus::None)
            _assets->Set(_assetId, {});
        _request.WhenDone([this] { Finish(); });
    }

    void Dispose() override
    {
        if (std::exchange(_isDisposed, true))
            return;
        _request = {};
        _assets->Remove(_assetId);
    }

private:
    void Finish()
    {
        // Content that nobody has made is no failure: views have an empty look for it.
        if (_exists && _request.Status() == Platform::AssetLoadStatus::Failed)
            Platform::Log::Info("Failed to load asset " + _assetId + ": " + _request.Error());
        _assets->Set(_assetId, {_request.Asset(), _request.Status()});
    }

    std::string _assetId;
    Assets _assets;
    bool _exists;
    bool _isDisposed = false;
    Platform::AssetRequest<T> _request;
};

} // namespace ZUB
