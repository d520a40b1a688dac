#pragma once

#include "platform/scene/Template.h"

namespace Platform
{
class Graphic;
}

namespace ZUB
{

// Shows where the mouse is pressed, with a ripple for each press: for recordings and demonstrations. Its canvas must
// have scale 1, so that a unit is a pixel.
class MouseCursor : public Platform::Component
{
public:
    Platform::Ref<Platform::SceneObject> cursor;
    Platform::Ref<Platform::SceneObject> touchCircle;
    Platform::Ref<Platform::SceneObject> pressedCircle;
    // The ripple. Each press creates a new one.
    Platform::Template<Platform::Graphic> touchCircleTemplate;

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    bool _wasDown = false;
};

} // namespace ZUB
