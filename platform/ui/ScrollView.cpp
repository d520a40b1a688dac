#include "platform/ui/ScrollView.h"

#include "platform/drawing/Graphic.h"
#include "platform/frame/FrameLoop.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Template.h"
#include "platform/tween/Tween.h"
#include "platform/ui/ScreenPoint.h"
#include "platform/ui/ScrollBar.h"
#include "platform/ui/ScrollMotion.h"

#include <algorithm>
#include <cmath>

namespace Platform
{
namespace
{

constexpr Axis k_axes[] = {Axis::Horizontal, Axis::Vertical};
constexpr float k_catchSpeed = 100;   // units per second; a slower list looks still, so touches press what is on it
constexpr float k_wheelStep = 120;    // units per notch
constexpr float k_minHandle = 0.05F;  // shortest scroll bar handle, as a fraction of the bar
constexpr float k_unseen = 0.01F;     // units; ignores smaller movements, so that rounding errors cause no redraws
constexpr double k_recent = 0.1;      // seconds of the finger's movement that count for the momentum
constexpr double k_stillAfter = 0.05; // seconds after which a finger that hasn't moved is resting

float& At(Axis axis, Vector2& vector) { return axis == Axis::Horizontal ? vector.x : vector.y; }

// Invisible: takes touches in the gaps between the content's objects.
struct TouchArea : Graphic
{
    void BuildMesh(Mesh& /*mesh*/, const MeshSpace& /*space*/) override {}
};

} // namespace

Vector2 ScrollView::NormalizedPosition() const
{
    const auto [x, y] = Measure();
    return {x.end > 0 ? x.position / x.end : 0, y.end > 0 ? 1 - y.position / y.end : 1};
}

void ScrollView::SetNormalizedPosition(Axis axis, float position)
{
    if (!viewport || !content)
        return;
    RebuildLayout(*viewport);
    At(axis, _velocity) = 0;
    const float end = Measure()[axis].end;
    ScrollTo(axis, end * std::clamp(axis == Axis::Horizontal ? position : 1 - position, 0.0F, 1.0F));
}

Vector2 ScrollView::Velocity() const { return {-_velocity.x, _velocity.y}; }

void ScrollView::SetVelocity(Vector2 velocity) { _velocity = {-velocity.x, velocity.y}; }

bool ScrollView::CatchPress(const PointerEvent& /*event*/)
{
    const bool isMoving = Length(_velocity) > k_catchSpeed || IsTweening(content);
    _velocity = {};
    StopTweens(content);
    return isMoving;
}

std::optional<Vector2> ScrollView::Pull(const PointerEvent& event) const
{
    if (!viewport || !content)
        return std::nullopt;
    const std::optional<Vector2> point = PointOn(viewport->ToWorld(), event.position);
    return point ? std::optional(Vector2{-point->x, point->y} + _grip) : std::nullopt;
}

void ScrollView::OnBeginDrag(const PointerEvent& event)
{
    _grip = {};
    const std::optional<Vector2> pull = Pull(event);
    if (!pull)
        return;
    // The newest finger controls the list.
    _pointer = event.pointer;
    _velocity = {};
    StopTweens(content);
    const auto [x, y] = Measure();
    _grip = Vector2{WithoutResistance(x.position, x.end, x.size), WithoutResistance(y.position, y.end, y.size)} - *pull;
    _samples.clear();
    // Dated to the end of the last frame, because a whole drag within one frame would otherwise have no speed.
    AddSample(Frames().RealTime() - Frames().UnscaledFrameDuration());
}

void ScrollView::OnDrag(const PointerEvent& event)
{
    if (!_pointer)
        OnBeginDrag(event); // the finger that dragged has let go, so this one takes over
    if (_pointer != event.pointer)
        return;
    const std::optional<Vector2> pull = Pull(event);
    if (!pull)
        return;
    const Extents extents = Measure();
    for (const Axis axis : k_axes)
        if (const Extent& extent = extents[axis]; Moves(axis) && extent.end > 0)
            ScrollTo(axis, WithResistance(Along(axis, *pull), extent.end, extent.size));
    AddSample(Frames().RealTime());
}

void ScrollView::OnEndDrag(const PointerEvent& event)
{
    if (_pointer != event.pointer)
        return;
    _pointer.reset();
    _velocity = SampledVelocity();
    _revision = 0;
}

void ScrollView::OnScroll(const PointerEvent& /*event*/, Vector2 notches)
{
    if (!viewport || !content)
        return;
    if (!Moves(Axis::Vertical)) // most mice have only a vertical wheel
        notches.x -= notches.y;
    _velocity = {};
    StopTweens(content);
    const Extents extents = Measure();
    for (const Axis axis : k_axes)
        if (const Extent& extent = extents[axis]; Moves(axis))
        {
            const float step = k_wheelStep * (axis == Axis::Horizontal ? notches.x : -notches.y);
            ScrollTo(axis, std::clamp(extent.position + step, 0.0F, extent.end));
        }
}

void ScrollView::AddSample(double time)
{
    std::erase_if(
        _samples, [time](const Sample& sample) { return sample.time < time - k_recent || sample.time == time; });
    const auto [x, y] = Measure();
    _samples.push_back({time, {x.position, y.position}});
}

Vector2 ScrollView::SampledVelocity() const
{
    if (_samples.size() < 2 || Frames().RealTime() - _samples.back().time > k_stillAfter)
        return {};
    const Sample& first = _samples.front();
    const Sample& last = _samples.back();
    return (last.position - first.position) / static_cast<float>(last.time - first.time);
}

void ScrollView::ArrangeHeights()
{
    _isLaidOut = true;
    _revision = 0;
}

void ScrollView::OnUpdate()
{
    const bool isResting = _velocity == Vector2() && _revision == SceneObject::Revision();
    if (!viewport || !content || isResting)
        return;
    _revision = SceneObject::Revision();
    if (IsTweening(content))
        _velocity = {}; // other code moves the content
    else if (!_pointer)
        for (const Axis axis : k_axes)
            if (Moves(axis))
                Advance(axis);
    Tell();
}

void ScrollView::OnDisable()
{
    _pointer.reset();
    _velocity = {};
}

void ScrollView::Advance(Axis axis)
{
    const Extent extent = Measure()[axis];
    ScrollMotion motion{extent.position, Along(axis, _velocity)};
    if (_told)
        motion.Advance(static_cast<float>(Frames().UnscaledFrameDuration()), extent.end);
    else
        motion.position = std::clamp(motion.position, 0.0F, extent.end); // not shown yet, so it needn't glide there
    At(axis, _velocity) = motion.velocity;
    ScrollTo(axis, motion.position);
}

void ScrollView::Tell()
{
    const Extents extents = Measure();
    if (!_isLaidOut || _told == extents)
        return;
    _told = extents;
    const Vector2 position = NormalizedPosition();
    if (horizontalBar)
        Show(*horizontalBar, extents.horizontal, position.x);
    if (verticalBar)
        Show(*verticalBar, extents.vertical, position.y);
    onValueChanged.Raise(position);
}

void ScrollView::Show(ScrollBar& bar, const Extent& extent, float position)
{
    const float beyond = std::abs(extent.position - std::clamp(extent.position, 0.0F, extent.end));
    const float share = (extent.size - beyond) / std::max(extent.size + extent.end, 1.0F);
    bar.SetSize(std::max(share, k_minHandle));
    bar.SetValue(position);
}

ScrollView::Extents ScrollView::Measure() const
{
    if (!viewport || !content)
        return {};
    const Rect seen = viewport->LocalRect();
    const RectTransform::Placement placement = content->PlacementIn({seen.Size(), viewport->Pivot(), {}});
    const Vector2 scale{placement.toWorld.x.x, placement.toWorld.y.y};
    const Vector2 size = placement.size * scale;
    const Vector2 min = placement.toWorld.origin.XY() - size * placement.pivot;
    return {
        Extent{seen.min.x - min.x, std::max(size.x - seen.Width(), 0.0F), seen.Width()},
        Extent{min.y + size.y - seen.max.y, std::max(size.y - seen.Height(), 0.0F), seen.Height()}};
}

void ScrollView::ScrollTo(Axis axis, float position)
{
    const float distance = position - Measure()[axis].position;
    if (std::abs(distance) < k_unseen)
        return;
    Vector2 moved = content->AnchoredPosition();
    At(axis, moved) += axis == Axis::Horizontal ? -distance : distance;
    content->SetAnchoredPosition(moved);
}

ScrollView& AddScrollView(SceneObject& parent, const Place& place, Axis direction)
{
    const Building building;
    SceneObject& object = parent.AddChild("Scroll View", place);
    object.Add<TouchArea>();
    object.Add<Mask>();
    auto& view = object.Add<ScrollView>();
    view.isVertical = direction == Axis::Vertical;
    view.isHorizontal = !view.isVertical;
    view.viewport = object;
    view.content = object.AddChild("Content", view.isVertical ? Top(0) : Left(0));
    return view;
}

} // namespace Platform
