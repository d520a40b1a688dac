#pragma once

#include "platform/assets/Assets.h"
#include "platform/async/CancellationToken.h"
#include "platform/async/Task.h"
#include "platform/base/Log.h"
#include "platform/frame/FrameLoop.h"
#include "services/AvatarAddresses.h"
#include "views/content/SharedAssetLoader.h"

#include <algorithm>
#include <functional>
#include <numeric>

namespace ZUB
{

// Loads the avatar service's asset for one URL. During a reload, the old asset stays in use. If the service fails or is
// slow, one of the fighters that come with the game is shown instead, and the request is retried with exponential
// back-off.
template <typename T>
class ServiceAssetLoader final : public Platform::IDisposable
{
public:
    using Asset = std::shared_ptr<const T>;
    using Load = std::function<Platform::Task<Asset>(std::string address, Platform::CancellationToken token)>;

    // Services that must outlive the loader.
    struct Surroundings
    {
        Platform::FrameLoop& frames;
        Platform::Assets& assets;
    };

    ServiceAssetLoader(std::string address, LoadedAssets loaded, Load load, const Surroundings& surroundings)
        : _entry{std::move(address), std::move(loaded), surroundings}, _load(std::move(load))
    {
        Reload();
    }

    // `isOutdated`: don't use the old asset during the reload.
    void Reload(bool isOutdated = false)
    {
        if (_isDisposed)
            return;
        _current.Cancel();
        _current = Platform::CancellationSource();
        if (AnyAsset current = _entry.Current())
            _entry.former = std::move(current);
        _entry.Set(isOutdated ? nullptr : _entry.former, Platform::AssetLoadStatus::None);
        Ask(_entry, _load, _current.Token()).Forget();
        FallBackAfterTimeout(_entry, _current.Token()).Forget();
    }

    void Dispose() override
    {
        if (std::exchange(_isDisposed, true))
            return;
        _current.Cancel();
        _entry.loaded->Remove(_entry.address);
    }

private:
    struct Entry
    {
        std::string address;
        LoadedAssets loaded;
        Surroundings surroundings;
        AnyAsset former = nullptr; // fallback: even an outdated asset is better than another fighter

        AnyAsset Current() const
        {
            const LoadedAsset* const entry = loaded->Find(address);
            return entry ? entry->asset : nullptr;
        }
        void Set(AnyAsset asset, Platform::AssetLoadStatus status) const
        {
            loaded->Set(address, {std::move(asset), status});
        }
    };

    static Platform::Task<> Ask(Entry entry, Load load, Platform::CancellationToken token)
    {
        constexpr double k_longestPause = 15; // seconds between two attempts
        for (double pause = 1;; pause = std::min(pause * 2, k_longestPause))
        {
            try
            {
                Asset asset = co_await load(entry.address, token);
                if (!token.IsCancellationRequested())
                    entry.Set(std::move(asset), Platform::AssetLoadStatus::Succeeded);
                co_return;
            }
            catch (const std::exception& failure)
            {
                if (token.IsCancellationRequested())
                    co_return;
                if (pause == 1)
                    Platform::Log::Error("Failed to load avatar: " + std::string(failure.what()));
            }
            co_await UseFallback(entry, token);
            co_await entry.surroundings.frames.DelayRealTime(pause, token);
        }
    }

    static Platform::Task<> FallBackAfterTimeout(Entry entry, Platform::CancellationToken token)
    {
        constexpr double k_timeout = 1; // seconds until the fallback is shown
        co_await entry.surroundings.frames.DelayRealTime(k_timeout, token);
        const LoadedAsset* const current = entry.loaded->Find(entry.address);
        if (current && current->status == Platform::AssetLoadStatus::None)
            co_await UseFallback(entry, token);
    }

    // Shows the former asset or, except for drafts, one of the game's own fighters.
    static Platform::Task<> UseFallback(Entry entry, Platform::CancellationToken token)
    {
        AnyAsset other = entry.former;
        if (!other && entry.address.starts_with(k_avatarModelEndpoint))
        {
            constexpr int k_fighters = 5;
            const int number = std::accumulate(entry.address.begin(), entry.address.end(), 0) % k_fighters;
            other = co_await entry.surroundings.assets.template Get<T>("DefaultAvatar" + std::to_string(number));
        }
        if (token.IsCancellationRequested())
            co_return;
        const LoadedAsset* const current = entry.loaded->Find(entry.address);
        if (current && current->status != Platform::AssetLoadStatus::Succeeded)
            entry.Set(current->asset ? current->asset : other, Platform::AssetLoadStatus::Failed);
    }

    Entry _entry;
    Load _load;
    Platform::CancellationSource _current;
    bool _isDisposed = false;
};

} // namespace ZUB
