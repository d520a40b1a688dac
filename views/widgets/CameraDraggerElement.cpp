#include "views/widgets/CameraDraggerElement.h"

#include "platform/scene/Screen.h"

namespace ZUB
{

using namespace Platform;

void CameraDraggerElement::OnPointerUp(const PointerEvent& event)
{
    if (!event.isDragging)
        onClick.Raise();
}

void CameraDraggerElement::OnDrag(const PointerEvent& event)
{
    constexpr float k_acrossTheScreen = 540 * 0.8F;
    const float width = CurrentScreen().size.x;
    if (width > 0)
        onDrag.Raise(event.movement * Vector2{1, -1} * (k_acrossTheScreen / width));
}

} // namespace ZUB
