#pragma once

#include "services/AvatarAddresses.h"
#include "views/content/AssetLoaderDatabase.h"

namespace ZUB
{

// A database of avatars' assets. Its keys are the URLs of avatar models, as players' profiles contain them. The files
// are named after the id in the URL, which works as a key, too.
template <typename T>
class AvatarDatabase final : public IAssetLoaderDatabase<T>, public Platform::IDisposable
{
public:
    using Asset = typename IAssetLoaderCreator<T>::Asset;
    using AssetId = typename IAssetLoaderCreator<T>::AssetId;
    using Dependencies = typename AssetLoaderDatabase<T>::Dependencies;

    AvatarDatabase(
        Propagator::NodeGraph& nodeGraph, const AssetLoaderPriorityIntervals& intervals, Platform::Assets& assets)
        : _byId(nodeGraph, intervals, assets)
    {}

    std::shared_ptr<Propagator::IValue<Asset>>
    LoadAsset(Propagator::NodeGroupComposer& composer, const AssetId& address) override
    {
        return _byId.LoadAsset(composer, IdOf(address));
    }
    std::shared_ptr<Propagator::IValue<Platform::AssetLoadStatus>>
    GetLoadingStatus(Propagator::NodeGroupComposer& composer, const AssetId& address) override
    {
        return _byId.GetLoadingStatus(composer, IdOf(address));
    }

    using IAssetLoaderDatabase<T>::RequestAsset;
    Platform::DisposableHandle RequestAsset(AssetId address) override { return _byId.RequestAsset(IdOf(address)); }
    Asset GetAsset(const std::string& address) const override { return _byId.GetAsset(AvatarIdOf(address)); }

    void Dispose() override { _byId.Dispose(); }

private:
    static AssetId IdOf(const AssetId& address) { return Propagator::Convert(address, AvatarIdOf); }

    AssetLoaderDatabase<T> _byId;
};

} // namespace ZUB
