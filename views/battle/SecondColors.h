#pragma once

#include "views/entities/IElementData.h"

#include <memory>
#include <string>

namespace Platform
{
class Figure;
}

namespace ZUB
{

void WearSecondColors(Platform::Figure& figure);
// The id of a fighter's loading-screen picture with recoloured clothes. Players' own avatars keep their usual picture.
std::string TwinPosterOf(const std::string& address);

// A battler's body in clothes of other colours, so that two who chose the same fighter are told apart.
class BattlerInSecondColors final : public IBattlerViewData
{
public:
    explicit BattlerInSecondColors(std::shared_ptr<const IBattlerViewData> original) : _original(std::move(original)) {}

    const std::string& Id() const override { return _original->Id(); }
    EntityViewElementBase* CreateInstance(const InstanceId<std::string>& instanceId) const override;
    BattlerEntityViewElement* CreateTypedInstance(const InstanceId<std::string>& instanceId) const override;

private:
    const std::shared_ptr<const IBattlerViewData> _original;
};

} // namespace ZUB
