#include "views/common/SceneCanvas.h"

#include "platform/scene/Canvas.h"
#include "platform/scene/Screen.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;

namespace
{

class FitDesign : public Component
{
protected:
    void OnEnable() override { OnUpdate(); }
    void OnUpdate() override
    {
        const Vector2 size = CurrentScreen().safeArea.Size();
        Object().Find<Canvas>()->SetScaleFactor(std::min(size.x / 1080, size.y / 1920));
    }
};

} // namespace

SceneObject& AddSceneCanvas(Scene& scene, std::string name)
{
    SceneObject& canvas = scene.AddObject(std::move(name));
    canvas.Add<Canvas>().SetFillsScreen(true);
    canvas.Add<FitDesign>();
    return canvas;
}

} // namespace ZUB
