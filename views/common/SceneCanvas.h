#pragma once

#include "platform/scene/Scenes.h"

#include <string>

namespace ZUB
{

// Adds the canvas for a scene's UI, designed for 1080 x 1920 and scaled to fit any screen.
Platform::SceneObject& AddSceneCanvas(Platform::Scene& scene, std::string name);

} // namespace ZUB
