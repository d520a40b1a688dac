#pragma once

#include "platform/ui/LayoutPass.h"

namespace ZUB
{

// Scales its object's children, which are designed at a fixed size, to fit the object's current size.
class ScaleToFit : public Platform::Component, public Platform::ILayoutController
{
public:
    explicit ScaleToFit(Platform::Vector2 drawnFor) : _drawnFor(drawnFor) {}

    void ArrangeWidths() override {}
    void ArrangeHeights() override;

private:
    Platform::Vector2 _drawnFor;
};

// Adds a centred child of the size `drawnFor`, which is scaled to fit the object.
Platform::SceneObject& AddScaled(Platform::SceneObject& object, Platform::Vector2 drawnFor);

} // namespace ZUB
