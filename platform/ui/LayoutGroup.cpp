#include "platform/ui/LayoutGroup.h"

namespace Platform
{

std::vector<SceneObject*> LayoutGroup::LayoutChildren() const
{
    std::vector<SceneObject*> children;
    children.reserve(Object().Children().size());
    for (const auto& child : Object().Children())
        if (child->IsSwitchedOn() && !child->Layout().isIgnored)
            children.push_back(child.get());
    return children;
}

float LayoutGroup::InnerSize(Axis axis) const { return Along(axis, Object().Size()) - _padding.Along(axis); }

float LayoutGroup::StartFor(Axis axis, float size) const
{
    const float before = axis == Axis::Horizontal ? _alignment.x : 1 - _alignment.y;
    return _padding.Before(axis) + (InnerSize(axis) - size) * before;
}

void LayoutGroup::PlaceChild(SceneObject& child, Axis axis, float distance, float size)
{
    Vector2 min = child.AnchorMin();
    Vector2 max = child.AnchorMax();
    Vector2 sizeDelta = child.SizeDelta();
    Vector2 position = child.AnchoredPosition();
    if (axis == Axis::Horizontal)
    {
        min.x = max.x = 0;
        sizeDelta.x = size;
        position.x = distance + size * child.Pivot().x;
    }
    else
    {
        min.y = max.y = 1;
        sizeDelta.y = size;
        position.y = -distance - size * (1 - child.Pivot().y);
    }
    child.SetAnchors(min, max);
    child.SetSizeDelta(sizeDelta);
    child.SetAnchoredPosition(position);
}

} // namespace Platform
