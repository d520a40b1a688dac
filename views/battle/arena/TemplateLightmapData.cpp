#include "views/battle/arena/TemplateLightmapData.h"

#include "platform/stage/Stage.h"

namespace ZUB
{

void TemplateLightmapData::SetOn(bool isOn)
{
    for (const auto& [renderer, lightmapIndex] : rendererInfo)
        if (renderer)
            renderer->SetLightmap(isOn ? lightmaps.at(lightmapIndex) : nullptr);
}

} // namespace ZUB
