#include "platform/ui/ScrollBar.h"

#include <algorithm>

namespace Platform
{

void ScrollBar::SetAxis(Axis axis)
{
    _axis = axis;
    PlaceHandle();
}

void ScrollBar::SetSize(float size)
{
    _size = std::clamp(size, 0.0F, 1.0F);
    PlaceHandle();
}

void ScrollBar::SetValue(float value)
{
    _value = std::clamp(value, 0.0F, 1.0F);
    PlaceHandle();
}

void ScrollBar::PlaceHandle()
{
    if (!handle)
        return;
    const float from = _value * (1 - _size);
    const float to = from + _size;
    if (_axis == Axis::Horizontal)
        handle->SetAnchors({from, 0}, {to, 1});
    else
        handle->SetAnchors({0, from}, {1, to});
}

} // namespace Platform
