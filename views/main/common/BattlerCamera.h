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
    SharedValue<Platform::Vector2> targetScreenPosition; // from the middle: 1 is the right and the lower edge
    SharedValue<float> yaw;                              // in degrees, beyond the configuration's, as the next one
    SharedValue<float> pitch;
    SharedValue<const Area*> area; // whose colours the ground has; null keeps them
};

// Looks at the menu's fighter, from where the screens wish. Without a wish there is no picture of him.
class BattlerCameraPresenter : public Platform::Component
{
public:
    Platform::Ref<Platform::SceneObject> target; // what the camera follows
    Platform::Ref<Platform::CameraBrain> brain;
    Platform::Ref<Platform::Camera> output;
    Platform::Ref<Platform::SceneObject> light;
    Platform::Ref<FighterGround> ground; // what he stands on, behind the stage

    void Present(Propagator::NodeGroupComposer& composer, const BattlerCameraInput& input, Platform::Scope& resolver);

protected:
    void OnLateUpdate() override;

private:
    bool _hasCamera = false; // by now
};

// In degrees: x downwards, from -60 to 60, and y around the fighter, from 0 to 360. Whatever place of the screen he
// stands at, he is seen from the same side.
Platform::Vector2
CameraAngles(const CameraConfig& config, Platform::Vector2 targetScreenPosition, float pitch, float yaw, float aspect);

BattlerCameraPresenter& BuildBattlerCamera(Platform::SceneObject& root);
inline constexpr Platform::Template<BattlerCameraPresenter> k_battlerCamera{"Battler camera", BuildBattlerCamera};

} // namespace ZUB
