#include "views/battle/SecondColors.h"

#include "platform/stage/Figure.h"
#include "services/AvatarAddresses.h"
#include "views/entities/BattlerEntityViewElement.h"

#include <algorithm>

namespace ZUB
{

// Materials that aren't clothes keep their colours, so that the fighter's face looks the same.
constexpr std::string_view k_ownColors[] = {"Skin",     "Face", "Hands", "Hair",  "Beard", "Brow",
                                            "EyeWhite", "Iris", "Gum",   "Teeth", "Tongue"};

void WearSecondColors(Platform::Figure& figure)
{
    if (!figure.GetModel())
        return;
    for (const auto& [name, color, isBright] : figure.GetModel()->materials)
        if (std::ranges::find(k_ownColors, name) == std::end(k_ownColors))
            figure.SetColor(name, {color.b, color.g, color.r, color.a}); // red becomes blue, and gold becomes sky blue
}

std::string TwinPosterOf(const std::string& address)
{
    const std::string id = AvatarIdOf(address);
    return id.starts_with("DefaultAvatar") ? id + "Twin" : address;
}

EntityViewElementBase* BattlerInSecondColors::CreateInstance(const InstanceId<std::string>& instanceId) const
{
    return CreateTypedInstance(instanceId);
}

BattlerEntityViewElement* BattlerInSecondColors::CreateTypedInstance(const InstanceId<std::string>& instanceId) const
{
    BattlerEntityViewElement* battler = _original->CreateTypedInstance(instanceId);
    WearSecondColors(battler->Figure());
    return battler;
}

} // namespace ZUB
