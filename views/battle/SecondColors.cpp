#include "views/battle/SecondColors.h"

#include "platform/stage/Figure.h"
#include "views/entities/BattlerEntityViewElement.h"

#include <algorithm>

namespace ZUB
{

// What isn't worn keeps its colour: the face is still that fighter's.
constexpr std::string_view k_ownColors[] = {"Skin",     "Face", "Hands", "Hair",  "Beard", "Brow",
                                            "EyeWhite", "Iris", "Gum",   "Teeth", "Tongue"};

EntityViewElementBase* BattlerInSecondColors::CreateInstance(const InstanceId<std::string>& instanceId) const
{
    return CreateTypedInstance(instanceId);
}

BattlerEntityViewElement* BattlerInSecondColors::CreateTypedInstance(const InstanceId<std::string>& instanceId) const
{
    BattlerEntityViewElement* battler = _original->CreateTypedInstance(instanceId);
    Platform::Figure& figure = battler->Figure();
    if (!figure.GetModel())
        return battler;
    for (const auto& [name, color, isBright] : figure.GetModel()->materials)
        if (std::ranges::find(k_ownColors, name) == std::end(k_ownColors))
            figure.SetColor(name, {color.b, color.g, color.r, color.a}); // red becomes blue, and gold the sky's
    return battler;
}

} // namespace ZUB
