#pragma once

#include "platform/async/CompletionSource.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Platform
{

enum class AssetLoadStatus
{
    None = 0, // still loading
    Succeeded = 1,
    Failed = 2
};

namespace Detail
{

using AssetCallback = std::function<void()>;

// The load of an asset, shared by all its requests.
struct AssetLoad
{
    AssetLoadStatus status = AssetLoadStatus::None;
    std::shared_ptr<const void> asset;
    std::string error;
    std::vector<std::weak_ptr<AssetCallback>> waiting;

    void End(std::shared_ptr<const void> loaded, std::string failure);
};

} // namespace Detail

// Waits for an asset to load, then keeps it loaded until the request is destroyed.
template <typename T>
class AssetRequest
{
public:
    AssetRequest() = default; // requests nothing; its status is Failed
    AssetRequest(AssetRequest&&) noexcept = default;
    AssetRequest& operator=(AssetRequest&&) noexcept = default;

    AssetLoadStatus Status() const { return _load ? _load->status : AssetLoadStatus::Failed; }

    // Null until the load has succeeded. Keeps the asset loaded, as a request does.
    std::shared_ptr<const T> Asset() const
    {
        return _load && _load->asset ? std::shared_ptr<const T>(_load, static_cast<const T*>(_load->asset.get()))
                                     : nullptr;
    }

    // An error message that names the id and the file. Empty unless the load has failed.
    std::string Error() const { return _load ? _load->error : std::string(); }

    // Calls the callback once, on the main thread, when the load has succeeded or failed: at once if it already has,
    // and never after this request is destroyed. A second callback replaces the first one.
    void WhenDone(Detail::AssetCallback callback)
    {
        if (Status() != AssetLoadStatus::None)
            return callback();
        _callback = std::make_shared<Detail::AssetCallback>(std::move(callback));
        _load->waiting.push_back(_callback);
    }

    // For coroutines: ends when the load has succeeded or failed. If the request is destroyed first, the wait fails in
    // the next frame.
    Task<> WhenDone()
    {
        CompletionSource<> done;
        auto task = done.GetTask();
        WhenDone([done = std::move(done)] { done.TrySetResult(); });
        return task;
    }

private:
    friend class Assets;
    explicit AssetRequest(std::shared_ptr<Detail::AssetLoad> load) : _load(std::move(load)) {}

    std::shared_ptr<Detail::AssetLoad> _load;
    std::shared_ptr<Detail::AssetCallback> _callback;
};

} // namespace Platform
