#include "views/common/SceneCanvas.h"

#include "platform/scene/Canvas.h"
#include "views/widgets/CanvasScalerForSafeArea.h"

namespace ZUB
{

using namespace Platform;

SceneObject& AddSceneCanvas(Scene& scene, std::string name)
{
    SceneObject& canvas = scene.AddObject(std::move(name));
    canvas.Add<Canvas>().SetFillsScreen(true);
    canvas.Add<CanvasScalerForSafeArea>();
    return canvas;
}

} // namespace ZUB
