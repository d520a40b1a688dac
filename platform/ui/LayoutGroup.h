#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/LayoutPass.h"

#include <vector>

namespace Platform
{

// The space between a group's edges and its children.
struct Padding
{
    float left = 0;
    float right = 0;
    float top = 0;
    float bottom = 0;

    float Along(Axis axis) const { return axis == Axis::Horizontal ? left + right : top + bottom; }
    float Before(Axis axis) const { return axis == Axis::Horizontal ? left : top; }
    friend bool operator==(const Padding&, const Padding&) = default;
};

// Base class of components that arrange their object's children. Subclasses override ArrangeWidths and ArrangeHeights,
// and also LayoutWidth and LayoutHeight if the group itself requests a size.
class LayoutGroup : public Component, public ILayoutController, public ILayoutElement
{
public:
    const Padding& GetPadding() const { return _padding; }
    void SetPadding(const Padding& padding) { ChangeLayout(Object(), _padding, padding); }
    // How the children are aligned if they don't fill the group: (0, 0) is the lower left corner, (0.5, 1) the middle
    // of the upper edge.
    void SetAlignment(Vector2 point) { ChangeLayout(Object(), _alignment, point); }

    Sizes LayoutWidth() const override { return {}; }
    Sizes LayoutHeight() const override { return {}; }

protected:
    // The active children, without those that a LayoutElement excludes.
    std::vector<SceneObject*> LayoutChildren() const;
    // The object's size without the padding.
    float InnerSize(Axis axis) const;
    // Where the first child begins, given the size of all children together.
    float StartFor(Axis axis, float size) const;
    // The distance is from the group's left or upper edge to the child's.
    static void PlaceChild(SceneObject& child, Axis axis, float distance, float size);

private:
    Padding _padding;
    Vector2 _alignment = {0, 1};
};

} // namespace Platform
