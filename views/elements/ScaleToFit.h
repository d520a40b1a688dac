#pragma once

#include "platform/ui/LayoutPass.h"

namespace ZUB
{

// Scales its object's children, which are drawn for one size, so that they fit into whatever size the object has.
class ScaleToFit : public Platform::Component, public Platform::ILayoutController
{
public:
    explicit ScaleToFit(Platform::Vector2 drawnFor) : _drawnFor(drawnFor) {}

    void ArrangeWidths() override {}
    void ArrangeHeights() override;

private:
    Platform::Vector2 _drawnFor;
};

// A child of that size in the middle of the object, scaled to fit.
Platform::SceneObject& AddScaled(Platform::SceneObject& object, Platform::Vector2 drawnFor);

} // namespace ZUB
