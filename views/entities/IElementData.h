#pragma once

#include "views/entities/RollbackView.h"

#include <string>

namespace ZUB
{

class BattlerEntityViewElement;
class EntityViewElementBase;

// The data from which an element is created. Its id and a suffix identify the element within its entity.
class IEntityViewElementData
{
public:
    virtual ~IEntityViewElementData() = default;

    virtual const std::string& Id() const = 0;
    // Creates the element as a root object of the scene. Null if that isn't possible.
    virtual EntityViewElementBase* CreateInstance(const InstanceId<std::string>& instanceId) const = 0;
};

inline InstanceId<std::string>
GetElementTag(const IEntityViewElementData& elementData, const std::string& elementSuffix)
{
    return {elementData.Id(), elementSuffix};
}

// A battler's body.
class IBattlerViewData : public virtual IEntityViewElementData
{
public:
    virtual BattlerEntityViewElement* CreateTypedInstance(const InstanceId<std::string>& instanceId) const = 0;
};

// Replaces the element ids "Battler0", the entity's own battler, and "Battler1", its target, by the players' avatars.
class IElementDataOverrides
{
public:
    virtual ~IElementDataOverrides() = default;

    // Returns the override, or `elementData` if there is no override of that type.
    template <typename T>
    const T& GetElementDataOverride(const T& elementData) const
    {
        const auto* found = dynamic_cast<const T*>(FindOverride(elementData.Id()));
        return found ? *found : elementData;
    }

protected:
    // Null if there is no override.
    virtual const IEntityViewElementData* FindOverride(const std::string& id) const = 0;
};

} // namespace ZUB
