#include "platform/ui/Slider.h"

#include "platform/ui/ScreenPoint.h"

#include <algorithm>
#include <cmath>

namespace Platform
{

void Slider::SetRange(float minimum, float maximum)
{
    _minimum = minimum;
    _maximum = std::max(minimum, maximum);
    SetValue(_value);
}

void Slider::SetWholeNumbers(bool isWholeNumbers)
{
    _isWholeNumbers = isWholeNumbers;
    SetValue(_value);
}

void Slider::SetValue(float value)
{
    const float former = _value;
    SetValueWithoutNotify(value);
    if (_value != former)
        onValueChanged.Raise(_value);
}

void Slider::SetValueWithoutNotify(float value)
{
    _value = std::clamp(_isWholeNumbers ? std::round(value) : value, _minimum, _maximum);
    ShowValue();
}

bool Slider::CatchPress(const PointerEvent& /*event*/) { return IsInteractive(); }

void Slider::OnBeginDrag(const PointerEvent& event)
{
    const std::optional<float> share = ShareAt(event);
    if (!share || !IsInteractive())
        return;
    _pointer = event.pointer;
    // If the finger touches the handle itself, the value doesn't jump.
    const std::optional<Vector2> grip = handle ? PointOn(handle->ToWorld(), event.position) : std::nullopt;
    _grip = grip && handle->LocalRect().Contains(*grip) ? Share() - *share : 0;
    OnPointerDown(event);
    OnDrag(event);
}

void Slider::OnDrag(const PointerEvent& event)
{
    const std::optional<float> share = ShareAt(event);
    if (share && _pointer == event.pointer && IsInteractive())
        SetValue(_minimum + (_maximum - _minimum) * (*share + _grip));
}

void Slider::OnEndDrag(const PointerEvent& event)
{
    if (_pointer == event.pointer)
        _pointer.reset();
    OnPointerUp(event);
}

void Slider::OnDisable()
{
    _pointer.reset();
    Selectable::OnDisable();
}

float Slider::Share() const { return _maximum > _minimum ? (_value - _minimum) / (_maximum - _minimum) : 0; }

std::optional<float> Slider::ShareAt(const PointerEvent& event) const
{
    const SceneObject& track = handle && handle->Parent() ? *handle->Parent() : Object();
    const std::optional<Vector2> point = PointOn(track.ToWorld(), event.position);
    const Rect rect = track.LocalRect();
    if (!point || rect.Width() <= 0)
        return std::nullopt;
    return (point->x - rect.min.x) / rect.Width();
}

void Slider::ShowValue()
{
    const float share = Share();
    if (handle)
        handle->SetAnchors({share, handle->AnchorMin().y}, {share, handle->AnchorMax().y});
    if (fill)
        fill->SetAnchors({0, fill->AnchorMin().y}, {share, fill->AnchorMax().y});
}

} // namespace Platform
