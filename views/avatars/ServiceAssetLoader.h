#pragma once

#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/base/Log.h"
#include "views/content/AssetShelf.h"

#include <functional>

namespace ZUB
{

// Keeps what the avatar service makes for one address. While it is loaded again, the old one stays in use.
template <typename T>
class ServiceAssetLoader final : public Platform::IDisposable
{
public:
    using Asset = std::shared_ptr<const T>;
    using Load = std::function<Platform::Task<Asset>(std::string address, Platform::CancellationToken token)>;

    ServiceAssetLoader(std::string address, LoadedAssets loaded, Load load)
        : _address(std::move(address)), _assets(std::move(loaded)), _load(std::move(load))
    {
        Reload();
    }

    // The old asset may be outdated, and then nobody gets it any more.
    void Reload(bool isOutdated = false)
    {
        if (_isDisposed)
            return;
        _current.Cancel();
        _current = Platform::CancellationSource();
        const LoadedAsset* old = _assets->Find(_address);
        _assets->Set(_address, {old && !isOutdated ? old->asset : nullptr, Platform::AssetLoadStatus::None});
        Run(_load(_address, _current.Token()), _address, _assets, _current.Token()).Forget();
    }

    void Dispose() override
    {
        if (std::exchange(_isDisposed, true))
            return;
        _current.Cancel();
        _assets->Remove(_address);
    }

private:
    static Platform::Task<>
    Run(Platform::Task<Asset> load, std::string address, LoadedAssets assets, Platform::CancellationToken token)
    {
        LoadedAsset loaded{nullptr, Platform::AssetLoadStatus::Failed};
        try
        {
            loaded = {co_await load, Platform::AssetLoadStatus::Succeeded};
        }
        catch (const std::exception& failure)
        {
            if (!token.IsCancellationRequested())
                Platform::Log::Error("Failed to load avatar: " + std::string(failure.what()));
        }
        if (!token.IsCancellationRequested())
            assets->Set(address, loaded);
    }

    std::string _address;
    LoadedAssets _assets;
    Load _load;
    Platform::CancellationSource _current;
    bool _isDisposed = false;
};

} // namespace ZUB
