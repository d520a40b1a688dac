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

// The background of the menu's fighter: a wall with slowly turning rays, a floor, and a spotlight on him. It is a flat
// picture behind the 3D stage, but follows the camera as if it were part of the stage.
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
