#pragma once

#include "platform/scene/Template.h"
#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"

#include <string>

namespace Platform
{
class Camera;
class CameraBrain;
class Scope;
} // namespace Platform

namespace ZUB
{

struct Area;
struct CameraConfig;
class FighterGround;

struct BattlerCameraInput
{
    SharedValue<std::string> cameraConfigName;
    SharedValue<Platform::Vector2> targetScreenPosition; // from the centre; 1 is the right or lower edge
    SharedValue<float> yaw;                              // degrees, added to the yaw of the CameraConfig
    SharedValue<float> pitch;                            // degrees, added to the pitch of the CameraConfig
    SharedValue<const Area*> area;                       // colours of the ground; null keeps the current ones
};

// The camera that films the menu's fighter, from the angle that the current screen requests. Without a request, the
// fighter isn't drawn.
class BattlerCameraPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::SceneObject> target; // what the camera follows
    Platform::Ref<Platform::CameraBrain> brain;
    Platform::Ref<Platform::Camera> output;
    Platform::Ref<Platform::SceneObject> light;
    Platform::Ref<FighterGround> ground; // the fighter's background

    void Present(Propagator::NodeGroupComposer& composer, const BattlerCameraInput& input, Platform::Scope& resolver);

protected:
    void OnLateUpdate() override;

private:
    bool _hasCamera = false; // true after the first request
};

// The camera's angles in degrees: x is the downward pitch, from -60 to 60, and y the yaw around the fighter, from 0 to
// 360. They are corrected for his position, so that he is seen from the same side wherever he is on the screen.
Platform::Vector2
CameraAngles(const CameraConfig& config, Platform::Vector2 targetScreenPosition, float pitch, float yaw, float aspect);

BattlerCameraPresenter& BuildBattlerCamera(Platform::SceneObject& root);
inline constexpr Platform::Template<BattlerCameraPresenter> k_battlerCamera{"Battler camera", BuildBattlerCamera};

} // namespace ZUB
