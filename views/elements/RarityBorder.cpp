#include "views/elements/RarityBorder.h"

#include "views/content/CardViewData.h"
#include "views/widgets/Style.h"

namespace ZUB
{

Platform::SceneObject& AddRarityBorder(Platform::SceneObject& parent, const RarityViewData& rarity)
{
    return AddPanel(
        parent, Platform::Fill(),
        {.fill = rarity.backgroundColor,
         .line = Palette::ink,
         .ink = Palette::ink,
         .shadow = {8, -10},
         .shadowColor = Palette::Hex(0x17101F, 0.6F)});
}

} // namespace ZUB
