#pragma once

#include "platform/scene/Layout.h"
#include "platform/scene/SceneObject.h"

#include <cstdint>

namespace Platform
{

enum class Axis : std::uint8_t
{
    Horizontal,
    Vertical
};

inline float Along(Axis axis, Vector2 vector) { return axis == Axis::Horizontal ? vector.x : vector.y; }

// A component that gives its object's children their sizes and places, or its own object a size. The layout pass calls
// it when the object's size or something below the object has changed. All widths are arranged before all heights, from
// the root down, because the height of a text depends on its width.
class ILayoutController
{
public:
    virtual ~ILayoutController() = default;

    virtual void ArrangeWidths() = 0;
    virtual void ArrangeHeights() = 0;
};

// The combined size requests of an object's components along an axis. Cached until something changes.
ILayoutElement::Sizes AskedSizes(SceneObject& object, Axis axis);

// For setters of values that affect the layout: requests a new layout if the value changes.
template <typename T>
void ChangeLayout(SceneObject& object, T& value, const T& wanted)
{
    if (value == wanted)
        return;
    value = wanted;
    object.MarkLayoutChanged();
}

// Arranges whatever has changed since the last time. Done once a frame, before drawing.
void ArrangeLayouts();

// Arranges an object and all below it at once, for callers that need its size now.
void RebuildLayout(SceneObject& object);

} // namespace Platform
