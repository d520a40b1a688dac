#include "platform/scene/Screen.h"

#include "platform/scene/Canvas.h"
#include "platform/scene/Scenes.h"

namespace Platform
{
namespace
{

Screen s_screen;

} // namespace

const Screen& CurrentScreen() { return s_screen; }

void SetScreen(const Screen& screen)
{
    if (s_screen == screen)
        return;
    s_screen = screen;
    SceneObject::MarkChanged();
    if (!Scenes::Exist())
        return;
    for (const Scene* scene : {&Scenes::Current().Active(), &Scenes::Current().Surviving()})
        for (const auto& object : scene->Objects())
            if (auto* canvas = static_cast<Canvas*>(object->Find(Role::Canvas)))
                canvas->FollowScreen();
}

} // namespace Platform
