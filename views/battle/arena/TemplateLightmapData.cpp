#include "views/battle/arena/TemplateLightmapData.h"

#include "platform/stage/Stage.h"

namespace ZUB
{

void TemplateLightmapData::Init()
{
    for (const auto& [renderer, lightmapIndex] : rendererInfo)
        if (renderer)
            renderer->SetLightmap(lightmaps.at(lightmapIndex));
}

} // namespace ZUB
