#include "views/widgets/CanvasScalerForSafeArea.h"

#include "platform/scene/Canvas.h"
#include "platform/scene/Screen.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;

void CanvasScalerForSafeArea::OnUpdate()
{
    const Vector2 room = CurrentScreen().safeArea.Size();
    if (room.x > 0 && room.y > 0) // the size is 0 while the window is minimised
        Scale(std::min(room.x / referenceResolution.x, room.y / referenceResolution.y), referencePixelsPerUnit);
}

void CanvasScalerForSafeArea::Scale(float scaleFactor, float pixelsPerUnit)
{
    auto* const canvas = Object().Find<Canvas>();
    if (!canvas || !canvas->IsRoot())
        return;
    canvas->SetScaleFactor(scaleFactor);
    canvas->SetReferencePixelsPerUnit(pixelsPerUnit);
}

} // namespace ZUB
