#pragma once

#include "platform/scene/Place.h"
#include "platform/ui/LayoutGroup.h"

#include <cstdint>

namespace Platform
{

// How a group sizes its children along an axis.
enum class ChildSize : std::uint8_t
{
    Keep,  // children keep their size
    Fit,   // children get the size they request, if any; flexible children share the remaining space
    Share, // children get equal sizes and together fill the group
};

// A row or a column. Requests the size that its children need.
class LinearGroup : public LayoutGroup
{
public:
    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { ChangeLayout(Object(), _spacing, spacing); }
    void SetChildSizes(ChildSize width, ChildSize height);

    Sizes LayoutWidth() const override { return Ask(Axis::Horizontal); }
    Sizes LayoutHeight() const override { return Ask(Axis::Vertical); }
    void ArrangeWidths() override { Arrange(Axis::Horizontal); }
    void ArrangeHeights() override { Arrange(Axis::Vertical); }

protected:
    LinearGroup(Axis direction, ChildSize width, ChildSize height)
        : _direction(direction), _childWidth(width), _childHeight(height)
    {}

private:
    ChildSize ChildSizeAlong(Axis axis) const { return axis == Axis::Horizontal ? _childWidth : _childHeight; }
    Sizes SizesOf(SceneObject& child, Axis axis) const;
    Sizes Ask(Axis axis) const;
    void Arrange(Axis axis);
    void ArrangeInLine(Axis axis);
    std::vector<float> Distribute(const std::vector<SceneObject*>& children, Axis axis, float room) const;
    void ArrangeAcross(Axis axis);

    const Axis _direction;
    ChildSize _childWidth;
    ChildSize _childHeight;
    float _spacing = 0;
};

// Arranges its children from left to right. By default, they share the group's width and are as high as the group.
class HorizontalGroup : public LinearGroup
{
public:
    HorizontalGroup() : LinearGroup(Axis::Horizontal, ChildSize::Share, ChildSize::Share) {}
};

// Arranges its children from top to bottom. By default, they are as wide as the group and as high as they request.
class VerticalGroup : public LinearGroup
{
public:
    VerticalGroup() : LinearGroup(Axis::Vertical, ChildSize::Share, ChildSize::Fit) {}
};

HorizontalGroup& AddRow(SceneObject& parent, const Place& place, float spacing = 0);
VerticalGroup& AddColumn(SceneObject& parent, const Place& place, float spacing = 0);

} // namespace Platform
