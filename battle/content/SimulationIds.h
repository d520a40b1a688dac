#pragma once

#include "battle/content/ContentData.h"
#include "platform/base/TypeName.h"

#include <string>
#include <string_view>
#include <vector>

namespace ZUB
{

// The simulation refers to content by small numbers. Each type has its own numbers, in the order in which a battle
// registers content. Types are State, ProjectileState, HitReactionSet, HitSimulationData, StanceSimulationData,
// CardSimulationData and BasicStateSetSimulationData.
class IAssetIdToSimulationIdMapper
{
public:
    virtual ~IAssetIdToSimulationIdMapper() = default;

    // -1 for an empty id, and for content that the battle doesn't use.
    template <typename T>
    int GetIndex(std::string_view assetId) const
    {
        return IndexOf(Platform::TypeId::Of<T>(), assetId);
    }
    // -1 for an empty field.
    template <typename T>
    int GetIndexOf(const T* content) const
    {
        return content ? GetIndex<T>(content->Id()) : -1;
    }

protected:
    virtual int IndexOf(Platform::TypeId type, std::string_view assetId) const = 0;
};

// Maps simulation ids back to content ids, for the views. Null for an unknown simulation id.
class ISimulationIdToAssetIdMapper
{
public:
    virtual ~ISimulationIdToAssetIdMapper() = default;

    virtual const std::string* GetCardId(int index) const = 0;
    virtual const std::string* GetStateId(int index) const = 0;
    virtual const std::string* GetProjectileStateId(int index) const = 0;
    virtual const std::string* GetHitId(int index) const = 0;

    virtual const std::vector<std::string>& GetCardIds() const = 0;
    virtual const std::vector<std::string>& GetStateIds() const = 0;
    virtual const std::vector<std::string>& GetProjectileStateIds() const = 0;
    virtual const std::vector<std::string>& GetHitIds() const = 0;
};

} // namespace ZUB
