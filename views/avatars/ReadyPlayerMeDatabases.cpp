#include "views/avatars/ReadyPlayerMeDatabases.h"

#include "avatars/ExtendedAvatarAPIRequests.h"
#include "platform/base/Jobs.h"
#include "platform/base/Log.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/Background.h"
#include "player/settings/QualityConfig.h"
#include "services/AvatarServiceClient.h"
#include "views/avatars/AvatarAssetRequests.h"
#include "views/avatars/AvatarPicture.h"
#include "views/avatars/AvatarRenderSettings.h"
#include "views/entities/ElementDataAssets.h"

namespace ZUB
{

using namespace Platform;

namespace
{

bool IsDraft(const std::string& address) { return address.starts_with(k_avatarApiEndpoint); }

using Battler = std::shared_ptr<const IBattlerViewData>;

// Drafts aren't cached: only their owner sees them, and each change makes a new one.
Task<std::string> LoadDraft(AvatarLoading loading, std::string address)
{
    return loading.requests.GetAvatar(
        AvatarIdIn(address), address.find("preview=true") != std::string::npos, AvatarConfig::OfDraft().Query());
}

// Reads a model from the cache. Null if it is missing or damaged; the caller then downloads and stores it again.
std::shared_ptr<const FigureModel>
ReadCached(const AvatarModelCache& kept, const std::string& address, const std::string& query)
{
    try
    {
        const auto file = kept.Find(address, query);
        return file ? FigureModel::FromGlb(*file, address) : nullptr;
    }
    catch (const std::exception& damage)
    {
        Log::Warning("An avatar's model was kept, and is damaged: " + std::string(damage.what()));
        return nullptr;
    }
}

Task<Battler> LoadBattler(
    AvatarLoading loading, std::shared_ptr<AvatarModelCache> kept, std::string address, std::string query,
    CancellationToken token)
{
    using Model = std::shared_ptr<const FigureModel>;
    if (IsDraft(address))
        kept = nullptr;
    const std::uint64_t requestGeneration = kept ? kept->Generation() : 0;
    Model model;
    if (kept)
        model =
            co_await RunInBackground(loading.frames, loading.jobs, [=] { return ReadCached(*kept, address, query); });
    token.ThrowIfCancellationRequested();
    if (!model)
    {
        std::string file;
        if (IsDraft(address))
            file = co_await LoadDraft(loading, address);
        else
            file = co_await loading.service.Send({.address = address + "?" + query}, token);
        token.ThrowIfCancellationRequested();
        model = co_await RunInBackground(loading.frames, loading.jobs, [=, file = std::move(file)] {
            const Model sound = FigureModel::FromGlb(file, address);
            if (kept)
                kept->Keep(address, query, file, requestGeneration);
            return sound;
        });
    }
    co_return std::make_shared<BattlerViewData>(address, model);
}

template <typename T>
Task<std::shared_ptr<const T>>
LoadPortrait(AvatarLoading loading, std::string address, std::string query, CancellationToken token)
{
    if (IsDraft(address))
        co_return nullptr;
    const std::string portrait = AvatarPortraitAddress(address, query);
    co_return std::make_shared<T>(
        co_await LoadAvatarPicture(loading.service, loading.frames, loading.jobs, portrait, std::move(token)));
}

template <typename T>
auto PortraitLoad(const AvatarLoading& loading, std::string query)
{
    return [loading, query = std::move(query)](std::string address, CancellationToken token) {
        return LoadPortrait<T>(loading, std::move(address), query, std::move(token));
    };
}

AvatarLoading LoadingFrom(Scope& scope)
{
    return {
        *scope.Resolve<AvatarServiceClient>(), *scope.Resolve<ExtendedAvatarAPIRequests>(), *scope.Resolve<FrameLoop>(),
        *scope.Resolve<Jobs>(), *scope.Resolve<Assets>()};
}

} // namespace

ReadyPlayerMeAvatarDatabase::ReadyPlayerMeAvatarDatabase(
    Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, const AvatarLoading& loading,
    ReadyPlayerMeCacheWrapper& cache, const IObservableQualityConfig* quality)
    : ReadyPlayerMeAvatarDatabase(
          nodeGraph, intervals, loading, cache, quality,
          std::make_shared<AvatarConfig>(AvatarConfig::Of(
              quality ? quality->AvatarQualityLevel()->GetSilently() : AvatarQualityLevel::High,
              quality && quality->AvatarFaceQualityLevel()->GetSilently())))
{}

ReadyPlayerMeAvatarDatabase::ReadyPlayerMeAvatarDatabase(
    Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, const AvatarLoading& loading,
    ReadyPlayerMeCacheWrapper& cache, const IObservableQualityConfig* quality,
    const std::shared_ptr<AvatarConfig>& config)
    : AvatarAssetDatabase(
          nodeGraph, intervals, loading, cache,
          [loading, config, kept = cache.Models()](std::string address, CancellationToken token) {
              return LoadBattler(loading, kept, std::move(address), config->Query(), std::move(token));
          },
          // `givesOutdated` is false, because after saving, the editor's fighter is shown until the new model is
          // loaded.
          false)
{
    if (!quality)
        return;
    Propagator::AutoPriorityProvider provider(intervals.priorityInterval);
    Propagator::NodeGroupComposer composer(nodeGraph, provider, _qualityNodes);
    const auto& level = quality->AvatarQualityLevel();
    const auto& hasFaces = quality->AvatarFaceQualityLevel();
    composer.FunctionNode(
        [=, this] {
            const AvatarConfig wanted = AvatarConfig::Of(level->GetSilently(), hasFaces->GetSilently());
            if (wanted.Query() == config->Query())
                return;
            *config = wanted;
            LoadAllAgain();
        },
        level, hasFaces);
}

void ReadyPlayerMeAvatarDatabase::Dispose()
{
    _qualityNodes.Dispose();
    AvatarAssetDatabase::Dispose();
}

ReadyPlayerMeRenderDatabase::ReadyPlayerMeRenderDatabase(
    Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, const AvatarLoading& loading,
    ReadyPlayerMeCacheWrapper& cache)
    : AvatarAssetDatabase(
          nodeGraph, intervals, loading, cache,
          PortraitLoad<AvatarRenderData>(
              loading, k_avatarRenderSettings.Query(256) + "&scene=fullbody-portrait-closeupfront"),
          true)
{}

ReadyPlayerMeLoadingRenderDatabase::ReadyPlayerMeLoadingRenderDatabase(
    Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, const AvatarLoading& loading,
    ReadyPlayerMeCacheWrapper& cache)
    : AvatarAssetDatabase(
          nodeGraph, intervals, loading, cache,
          PortraitLoad<LoadingAvatarRenderData>(loading, k_loadingAvatarRenderSettings.Query(512)), true)
{}

void RegisterAvatarLoaders(ScopeBuilder& builder)
{
    builder.RegisterFactory([](Scope& scope) {
        return std::make_shared<AvatarAssetRequests>(
            *scope.Resolve<AvatarServiceClient>(), *scope.Resolve<FrameLoop>(), *scope.Resolve<Jobs>());
    });
    builder
        .RegisterFactory([](Scope& scope) {
            return std::make_shared<ReadyPlayerMeAvatarDatabase>(
                *scope.Resolve<Propagator::NodeGraph>(), *scope.Resolve<AssetLoaderPriorityIntervals>(),
                LoadingFrom(scope), *scope.Resolve<ReadyPlayerMeCacheWrapper>(),
                scope.TryResolve<IObservableQualityConfig>().get());
        })
        .As<IAssetLoaderCreator<IBattlerViewData>, IAssetLoaderDatabase<IBattlerViewData>>();
    const auto addPortraits = [&]<typename Database, typename T>() {
        builder
            .RegisterFactory([](Scope& scope) {
                return std::make_shared<Database>(
                    *scope.Resolve<Propagator::NodeGraph>(), *scope.Resolve<AssetLoaderPriorityIntervals>(),
                    LoadingFrom(scope), *scope.Resolve<ReadyPlayerMeCacheWrapper>());
            })
            .template As<IAssetLoaderCreator<T>, IAssetLoaderDatabase<T>>();
    };
    addPortraits.operator()<ReadyPlayerMeRenderDatabase, AvatarRenderData>();
    addPortraits.operator()<ReadyPlayerMeLoadingRenderDatabase, LoadingAvatarRenderData>();
}

} // namespace ZUB
