#pragma once

#include "battle/content/SimulationIds.h"
#include "platform/async/Task.h"

#include <string_view>
#include <vector>

namespace ZUB
{

struct BattleDefinition;

// The content of one battle.
class IAssetsDatabase : public IAssetIdToSimulationIdMapper, public ISimulationIdToAssetIdMapper
{
public:
    // Null for content that the battle doesn't use.
    template <typename T>
    const T* Get(std::string_view assetId) const
    {
        const auto index = GetIndex<T>(assetId);
        return index < 0 ? nullptr : static_cast<const T*>(AssetsOf(Platform::TypeId::Of<T>())[index]);
    }

    // All content of a type. Indices are the simulation ids.
    template <typename T>
    std::vector<const T*> GetAssets() const
    {
        std::vector<const T*> assets;
        for (const auto* content : AssetsOf(Platform::TypeId::Of<T>()))
            assets.push_back(static_cast<const T*>(content));
        return assets;
    }

protected:
    virtual const std::vector<const ContentData*>& AssetsOf(Platform::TypeId type) const = 0;
};

class IAssetsDatabaseLoader : public IAssetsDatabase
{
public:
    // Loads everything that the battle can use. Slots of unknown cards stay empty. If anything else is missing or
    // broken, fails with one line that names the file and the field.
    virtual Platform::Task<> PreloadFromBattleDefinition(const BattleDefinition& battleDefinition) = 0;
};

} // namespace ZUB
