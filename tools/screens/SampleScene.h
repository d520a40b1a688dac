#pragma once

#include "platform/scene/Scenes.h"
#include "views/framework/PresenterExtension.h"

namespace ZUB
{

// Stands in for the menus: five tabs side by side, an overlay, and a badge that all tabs share.
void BuildSample(Platform::Scene& scene);
inline constexpr Platform::SceneTemplate k_sampleScene{"Sample", BuildSample};

PresenterExtension SampleExtension();

} // namespace ZUB
