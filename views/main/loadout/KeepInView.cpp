#include "views/main/loadout/KeepInView.h"

#include "platform/ui/ScrollView.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;

void KeepChildInScrollViewPort(ScrollView& scrollView, SceneObject& child, float above, float below)
{
    SceneObject& viewport = *scrollView.viewport;
    SceneObject& content = *scrollView.content;
    RebuildLayout(viewport);
    const Rect area = viewport.LocalRect();
    const Rect rectangle = child.LocalRect();
    const float bottom = viewport.ToLocal(child.ToWorld(Vector3{rectangle.min.x, rectangle.min.y, 0})).y - below;
    const float top = viewport.ToLocal(child.ToWorld(Vector3{rectangle.max.x, rectangle.max.y, 0})).y + above;

    float upwards = 0;
    if (bottom < area.min.y)
        upwards = area.min.y - bottom;
    else if (top > area.max.y)
        upwards = area.max.y - top;
    const float end = std::max(0.0F, content.Size().y - viewport.Size().y);
    const Vector2 position = content.AnchoredPosition();
    content.SetAnchoredPosition({position.x, std::clamp(position.y + upwards, 0.0F, end)});
}

} // namespace ZUB
