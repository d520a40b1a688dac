#pragma once

#include "platform/scene/Template.h"

namespace Platform
{
struct CameraState;
class Image;
}

namespace ZUB
{

struct Area;

// Where the menu's fighter stands: a wall whose rays turn slowly, a floor, and one light on him. It lies flat behind
// the stage, and moves as if it were there.
class FighterGround : public Platform::Component
{
public:
    Platform::Ref<Platform::Image> wall;
    Platform::Ref<Platform::SceneObject> halo; // the light on the wall
    Platform::Ref<Platform::SceneObject> rays;
    Platform::Ref<Platform::SceneObject> floor;
    Platform::Ref<Platform::SceneObject> pool; // the light on the floor

    void Follow(const Platform::CameraState& camera);
    void TakeColorsOf(const Area& area, float seconds);
};

Platform::Template<FighterGround> FighterGroundIn(const Area& area);

} // namespace ZUB
