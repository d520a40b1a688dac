#pragma once

#include "avatars/IReadyPlayerMeCache.h"
#include "services/AvatarAddresses.h"
#include "views/avatars/AvatarConfig.h"
#include "views/avatars/ServiceAssetLoader.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/AvatarRenderData.h"
#include "views/entities/IElementData.h"

#include <map>
#include <memory>
#include <string>

namespace Platform
{
class FrameLoop;
class Jobs;
class ScopeBuilder;
} // namespace Platform

namespace ZUB
{

class AvatarServiceClient;
class ExtendedAvatarAPIRequests;
class IObservableQualityConfig;

// The services with which the databases load avatars.
struct AvatarLoading
{
    AvatarServiceClient& service;
    const ExtendedAvatarAPIRequests& requests; // for drafts, the avatars that are being edited
    Platform::FrameLoop& frames;
    Platform::Jobs& jobs;
    Platform::Assets& assets; // for the avatars that come with the game
};

// An avatar's assets, by the URL of its model or by the name of an avatar that comes with the game.
template <typename T>
class AvatarAssetDatabase : public AssetLoaderDatabase<T>
{
public:
    using Load = typename ServiceAssetLoader<T>::Load;

    // `givesOutdated`: when an avatar has changed, keep using the old asset until the new one is loaded.
    AvatarAssetDatabase(
        Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, const AvatarLoading& loading,
        ReadyPlayerMeCacheWrapper& cache, Load load, bool givesOutdated)
        : AvatarAssetDatabase(
              nodeGraph, intervals, loading, cache, std::move(load), givesOutdated, std::make_shared<Loaders>())
    {}

    // Reloads all assets that are in use.
    void LoadAllAgain()
    {
        for (const auto& [address, loader] : Loaders(*_loaders))
            Reload(*_loaders, address, false);
    }

private:
    using Loader = ServiceAssetLoader<T>;
    using Loaders = std::map<std::string, std::weak_ptr<Loader>>;

    AvatarAssetDatabase(
        Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, const AvatarLoading& loading,
        ReadyPlayerMeCacheWrapper& cache, Load load, bool givesOutdated, const std::shared_ptr<Loaders>& loaders)
        : AssetLoaderDatabase<T>(
              nodeGraph, intervals,
              [loadOwn = LoadFrom(loading.assets, Platform::TypeId::Of<T>()), load = std::move(load), loaders,
               surroundings = typename Loader::Surroundings{loading.frames, loading.assets}](
                  const std::string& id, const auto& loaded) -> std::shared_ptr<Platform::IDisposable> {
                  if (!IsAvatarAddress(id))
                      return loadOwn(id, loaded);
                  std::erase_if(*loaders, [](const auto& entry) { return entry.second.expired(); });
                  auto loader = std::make_shared<Loader>(id, loaded, load, surroundings);
                  (*loaders)[id] = loader;
                  return loader;
              }),
          _loaders(loaders), _updates(cache.Updates().Subscribe(
                                 [=](const std::string& address) { Reload(*loaders, address, !givesOutdated); }))
    {}

    static void Reload(const Loaders& loaders, const std::string& address, bool isOutdated)
    {
        const auto found = loaders.find(address);
        if (const auto loader = found == loaders.end() ? nullptr : found->second.lock())
            loader->Reload(isOutdated);
    }

    std::shared_ptr<Loaders> _loaders;
    Platform::DisposableHandle _updates;
};

// Fighter models, at the level of detail in the player's quality settings.
class ReadyPlayerMeAvatarDatabase final : public AvatarAssetDatabase<IBattlerViewData>
{
public:
    // Without quality settings, models have the highest level of detail, but no facial animation.
    ReadyPlayerMeAvatarDatabase(
        Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, const AvatarLoading& loading,
        ReadyPlayerMeCacheWrapper& cache, const IObservableQualityConfig* quality);

    void Dispose() override;

private:
    ReadyPlayerMeAvatarDatabase(
        Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, const AvatarLoading& loading,
        ReadyPlayerMeCacheWrapper& cache, const IObservableQualityConfig* quality,
        const std::shared_ptr<AvatarConfig>& config);

    Platform::CompositeDisposable _qualityNodes;
};

// Portraits of the avatars, for the menus and for the battle's loading screen. Drafts have none.
class ReadyPlayerMeRenderDatabase final : public AvatarAssetDatabase<AvatarRenderData>
{
public:
    ReadyPlayerMeRenderDatabase(
        Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, const AvatarLoading& loading,
        ReadyPlayerMeCacheWrapper& cache);
};
class ReadyPlayerMeLoadingRenderDatabase final : public AvatarAssetDatabase<LoadingAvatarRenderData>
{
public:
    ReadyPlayerMeLoadingRenderDatabase(
        Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, const AvatarLoading& loading,
        ReadyPlayerMeCacheWrapper& cache);
};

// Registers the databases and AvatarAssetRequests. For the scope of all views, whose parents must provide
// AvatarServiceClient, ReadyPlayerMeCacheWrapper and the other services in AvatarLoading. IObservableQualityConfig is
// optional.
void RegisterAvatarLoaders(Platform::ScopeBuilder& builder);

} // namespace ZUB
