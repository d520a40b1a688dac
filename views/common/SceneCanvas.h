#pragma once

#include "platform/scene/Scenes.h"

#include <string>

namespace ZUB
{

// Where a scene's interface is drawn: a design of 1080 x 1920 that stays on the screen, whatever the screen's shape.
Platform::SceneObject& AddSceneCanvas(Platform::Scene& scene, std::string name);

} // namespace ZUB
