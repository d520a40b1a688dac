#pragma once

#include "platform/assets/Assets.h"
#include "platform/async/When.h"

#include <memory>
#include <stdexcept>
#include <string>

namespace ZUB
{

// For flows, which can't go on without the asset: fails when there is none. A cancelled token lets go of the load.
template <typename T>
Platform::Task<std::shared_ptr<const T>>
LoadRequiredAsset(Platform::Assets& assets, std::string assetId, Platform::CancellationToken token = {})
{
    if (!assets.Has<T>(assetId))
        throw std::runtime_error("Failed to find asset " + assetId);
    auto request = assets.Load<T>(assetId);
    co_await Platform::Cancellable(request.WhenDone(), std::move(token));
    if (auto asset = request.Asset())
        co_return asset;
    throw std::runtime_error("Failed to load asset " + assetId + ": " + request.Error());
}

} // namespace ZUB
