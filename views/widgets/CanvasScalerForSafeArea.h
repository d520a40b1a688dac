#pragma once

#include "platform/scene/Component.h"

namespace ZUB
{

// Scales the canvas on the same object so that the whole design fits into the screen's safe area.
class CanvasScalerForSafeArea : public Platform::Component
{
public:
    Platform::Vector2 referenceResolution{1080, 1920};
    float referencePixelsPerUnit = 100;

protected:
    void OnEnable() override { OnUpdate(); }
    void OnDisable() override { Scale(1, 100); }
    void OnUpdate() override;

private:
    void Scale(float scaleFactor, float pixelsPerUnit);
};

} // namespace ZUB
