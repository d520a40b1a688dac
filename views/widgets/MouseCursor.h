#pragma once

#include "platform/scene/Template.h"

namespace Platform
{
class Graphic;
}

namespace ZUB
{

// Shows where the mouse presses, and a ripple from there: for recordings and demonstrations. Its canvas is scaled by 1,
// so that a unit is a pixel.
class MouseCursor : public Platform::Component
{
public:
    Platform::Ref<Platform::SceneObject> cursor;
    Platform::Ref<Platform::SceneObject> touchCircle;
    Platform::Ref<Platform::SceneObject> pressedCircle;
    // One more of these spreads from every press.
    Platform::Template<Platform::Graphic> touchCircleTemplate;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    bool _wasDown = false;
};

} // namespace ZUB
