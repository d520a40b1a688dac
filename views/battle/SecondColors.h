#pragma once

#include "views/content/AssetLoaderDatabase.h"
#include "views/entities/IElementData.h"

#include <memory>
#include <string>

namespace ZUB
{

// A battler's body in clothes of other colours, so that two who chose the same fighter are told apart. It is there
// while its original is.
class BattlerInSecondColors final : public IBattlerViewData
{
public:
    BattlerInSecondColors(std::shared_ptr<IAssetLoaderDatabase<IBattlerViewData>> battlers, std::string avatar)
        : _battlers(std::move(battlers)), _avatar(std::move(avatar))
    {}

    const std::string& Id() const override { return _battlers->GetAsset(_avatar)->Id(); }
    EntityViewElementBase* CreateInstance(const InstanceId<std::string>& instanceId) const override;
    BattlerEntityViewElement* CreateTypedInstance(const InstanceId<std::string>& instanceId) const override;

private:
    std::shared_ptr<IAssetLoaderDatabase<IBattlerViewData>> _battlers;
    std::string _avatar;
};

} // namespace ZUB
