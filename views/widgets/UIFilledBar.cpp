#include "views/widgets/UIFilledBar.h"

#include "platform/drawing/Image.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace ZUB
{

using namespace Platform;

namespace
{

bool AreNear(float a, float b)
{
    const float tolerance = 0.000001F * std::max(std::abs(a), std::abs(b));
    return std::abs(a - b) < std::max(tolerance, 8 * std::numeric_limits<float>::denorm_min());
}

Vector2 Swapped(Vector2 vector) { return {vector.y, vector.x}; }

// Swaps the x and y axes of an object and everything below it. The outermost object keeps its anchors and position.
void SwapAxes(SceneObject& object, bool isOutermost = true)
{
    for (const auto& child : object.Children())
        SwapAxes(*child, false);
    object.SetPivot(Swapped(object.Pivot()));
    object.SetSizeDelta(Swapped(object.SizeDelta()));
    if (isOutermost)
        return;
    object.SetAnchoredPosition(Swapped(object.AnchoredPosition()));
    object.SetAnchors(Swapped(object.AnchorMin()), Swapped(object.AnchorMax()));
}

void Mirror(SceneObject& object, Axis axis, bool isOutermost = true)
{
    for (const auto& child : object.Children())
        Mirror(*child, axis, false);
    const Vector2 along = axis == Axis::Horizontal ? Vector2{1, 0} : Vector2{0, 1};
    const Vector2 sign = Vector2{1, 1} - along * 2; // -1 along the axis
    object.SetPivot(along + object.Pivot() * sign);
    if (isOutermost)
        return;
    object.SetAnchoredPosition(object.AnchoredPosition() * sign);
    const Vector2 across{1 - along.x, 1 - along.y};
    const Vector2 min = object.AnchorMin();
    const Vector2 max = object.AnchorMax();
    object.SetAnchors(min * across + (Vector2{1, 1} - max) * along, max * across + (Vector2{1, 1} - min) * along);
}

} // namespace

void UIFilledBar::SetFillRect(const Ref<SceneObject>& fill)
{
    _fillRect = fill == &Object() ? nullptr : fill;
    UpdateVisuals();
}

void UIFilledBar::SetHandleRect(const Ref<SceneObject>& handle)
{
    _handleRect = handle == &Object() ? nullptr : handle;
    UpdateVisuals();
}

Axis UIFilledBar::GetAxis() const
{
    return _direction == Direction::LeftToRight || _direction == Direction::RightToLeft ? Axis::Horizontal
                                                                                        : Axis::Vertical;
}

void UIFilledBar::SetDirection(Direction direction, bool includeRectLayouts)
{
    const Axis formerAxis = GetAxis();
    const bool wasReversed = ReverseValue();
    _direction = direction;
    if (includeRectLayouts && GetAxis() != formerAxis)
        SwapAxes(Object());
    if (includeRectLayouts && ReverseValue() != wasReversed)
        Mirror(Object(), GetAxis());
    UpdateVisuals();
}

void UIFilledBar::SetMinValue(float value)
{
    _minValue = value;
    SetValue(_value);
}

void UIFilledBar::SetMaxValue(float value)
{
    _maxValue = value;
    SetValue(_value);
}

void UIFilledBar::SetWholeNumbers(bool wholeNumbers)
{
    _wholeNumbers = wholeNumbers;
    SetValue(_value);
}

void UIFilledBar::SetValue(float value)
{
    value = std::max(std::min(value, _maxValue), _minValue);
    _value = _wholeNumbers ? std::nearbyint(value) : value; // rounds half to even
    UpdateVisuals();
}

float UIFilledBar::NormalizedValue() const
{
    return AreNear(_minValue, _maxValue) ? 0 : std::clamp((_value - _minValue) / (_maxValue - _minValue), 0.0F, 1.0F);
}

void UIFilledBar::SetNormalizedValue(float value)
{
    SetValue(_minValue + std::clamp(value, 0.0F, 1.0F) * (_maxValue - _minValue));
}

void UIFilledBar::UpdateVisuals()
{
    const float share = NormalizedValue();
    const Vector2 along = GetAxis() == Axis::Horizontal ? Vector2{1, 0} : Vector2{0, 1};
    const Vector2 across{1 - along.x, 1 - along.y};
    if (_fillRect && _fillRect->Parent())
    {
        auto* const image = _fillRect->Find<Image>();
        const bool isFilled = image && image->GetKind() == Image::Kind::Filled;
        if (isFilled)
            image->SetFillAmount(share);
        const float length = isFilled ? 1 : share;
        if (ReverseValue())
            _fillRect->SetAnchors(along * (1 - length), {1, 1});
        else
            _fillRect->SetAnchors({0, 0}, across + along * length);
    }
    if (_handleRect && _handleRect->Parent())
    {
        const float place = ReverseValue() ? 1 - share : share;
        _handleRect->SetAnchors(along * place, across + along * place);
    }
}

} // namespace ZUB
