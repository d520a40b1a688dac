#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Event.h"
#include "platform/scene/Place.h"
#include "platform/ui/LayoutPass.h"
#include "platform/ui/PointerEvent.h"

#include <optional>
#include <vector>

namespace Platform
{

class ScrollBar;

// Scrolls content that is larger than its viewport: with the finger, then by inertia, with elastic ends. Other code may
// move the content, too.
class ScrollView : public Component, public IDragHandler, public IScrollHandler, public ILayoutController
{
public:
    Ref<SceneObject> viewport;
    Ref<SceneObject> content;     // a child of the viewport, neither turned nor mirrored
    Ref<ScrollBar> horizontalBar; // both bars may be null
    Ref<ScrollBar> verticalBar;
    bool isHorizontal = false; // whether the player can scroll horizontally
    bool isVertical = true;

    // From 0 at the left and lower ends to 1. Content that fits into the viewport is at its upper left.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Axis axis, float position);
    // Raised once a frame while the content moves, and once after the first layout.
    Event<Vector2 /*normalizedPosition*/> onValueChanged;

    // The velocity of the content, in units per second.
    Vector2 Velocity() const;
    void SetVelocity(Vector2 velocity);

    // Draggable objects within the content may forward their pointer events to these functions.
    bool CatchPress(const PointerEvent& event) override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event, Vector2 notches) override;

    void ArrangeWidths() override {}
    void ArrangeHeights() override;

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    // The state along an axis: how far the content is scrolled from its left or upper end, how far it can be scrolled,
    // and how much of it is visible.
    struct Extent
    {
        float position = 0;
        float end = 0;
        float size = 0;

        friend bool operator==(const Extent&, const Extent&) = default;
    };
    struct Extents
    {
        Extent horizontal;
        Extent vertical;

        const Extent& operator[](Axis axis) const { return axis == Axis::Horizontal ? horizontal : vertical; }
        friend bool operator==(const Extents&, const Extents&) = default;
    };

    struct Sample
    {
        double time;
        Vector2 position;
    };

    bool Moves(Axis axis) const { return axis == Axis::Horizontal ? isHorizontal : isVertical; }
    Extents Measure() const;
    void ScrollTo(Axis axis, float position);
    // The scroll position that the pointer asks for, without any resistance.
    std::optional<Vector2> Pull(const PointerEvent& event) const;
    void AddSample(double time);
    Vector2 SampledVelocity() const;
    void Advance(Axis axis);
    void Tell();
    static void Show(ScrollBar& bar, const Extent& extent, float position);

    Vector2 _velocity;           // velocity of the scroll position, in units per second
    std::optional<int> _pointer; // the pointer that drags the content
    Vector2 _grip;
    std::vector<Sample> _samples; // recent positions of the content, the newest last
    std::optional<Extents> _told;
    std::uint64_t _revision = 0; // the scene's revision at the last update
    bool _isLaidOut = false;
};

// Adds a scroll view with a mask. Its content has no length yet: vertical content begins at the top and is as wide as
// the view, horizontal content begins at the left and is as high as the view.
ScrollView& AddScrollView(SceneObject& parent, const Place& place, Axis direction = Axis::Vertical);

} // namespace Platform
