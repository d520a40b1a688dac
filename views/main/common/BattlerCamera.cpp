#include "views/main/common/BattlerCamera.h"

#include "platform/cameras/CameraBrain.h"
#include "platform/cameras/PositionComposer.h"
#include "platform/container/Scope.h"
#include "platform/frame/FrameLoop.h"
#include "platform/scene/Screen.h"
#include "platform/stage/Stage.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/framework/Instances.h"
#include "views/main/common/CameraConfig.h"
#include "views/main/common/FighterGround.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_degrees = 180 / std::numbers::pi_v<float>; // per radian

// The light's direction in degrees: it comes from behind the viewer's left shoulder.
constexpr float k_lightPitch = 42;
constexpr float k_lightYaw = 70;

// Limits the pitch smoothly, so that the camera stays above the floor.
float AboveFloor(float pitch, float targetHeight, float distance)
{
    constexpr float k_lowest = 0.25F;
    const float limit = std::asin(std::clamp((targetHeight - k_lowest) / distance, 0.01F, 1.0F)) * k_degrees;
    return pitch < 0 ? limit * (std::exp(pitch / limit) - 1) : pitch;
}

} // namespace

Vector2 CameraAngles(const CameraConfig& config, Vector2 target, float pitch, float yaw, float aspect)
{
    constexpr float k_halfHeight = 0.57735026F; // half the view frustum's height at distance 1: tan(30°)
    const float wanted = config.baseYaw + yaw - std::atan(target.x * k_halfHeight * aspect) * k_degrees;
    return {
        std::clamp(config.basePitch + pitch - std::atan(target.y * k_halfHeight) * k_degrees, -60.0F, 60.0F),
        std::clamp(wanted - std::floor(wanted / 360) * 360, 0.0F, 360.0F)};
}

void BattlerCameraPresenter::Present(NodeGroupComposer& composer, const BattlerCameraInput& input, Scope& resolver)
{
    constexpr float k_slide = 0.3F; // seconds, as long as a screen's transition
    composer.FunctionNode(
        [area = input.area, ground = ground] {
            if (const Area* const current = area->GetSilently(); current && ground)
                ground->TakeColorsOf(*current, k_slide);
        },
        input.area);
    const auto config =
        resolver.Resolve<IAssetLoaderCreator<CameraConfig>>()->LoadAsset(composer, input.cameraConfigName);
    composer.SingleFactoryNode(
        config, [=, view = Ref(*this)](NodeGroupComposer& child, const std::shared_ptr<const CameraConfig>& current) {
            if (!current || !view)
                return;
            view->target->SetLocalPosition({0, current->height, 0});
            const Template<VirtualCamera> rig("Rig", [&](SceneObject& root) -> VirtualCamera& {
                auto& camera = root.Add<VirtualCamera>();
                camera.fieldOfView = current->fieldOfView;
                camera.follow = camera.lookAt = view->target;
                root.Add<PositionComposer>().cameraDistance = current->distance;
                return camera;
            });
            const Ref camera = Instantiate(child, rig, view->Object());
            child.SmartFunctionNode([=](auto& subscriptions) {
                const Vector2 target = GetValue(subscriptions, input.targetScreenPosition);
                const float pitch = GetValue(subscriptions, input.pitch);
                const float yaw = GetValue(subscriptions, input.yaw);
                if (!camera || !view)
                    return;
                const Vector2 size = CurrentScreen().size;
                Vector2 angles = CameraAngles(*current, target, pitch, yaw, size.x / size.y);
                angles.x = AboveFloor(angles.x, current->height, current->distance);
                camera->Object().Find<PositionComposer>()->targetScreenPosition = target;
                camera->Object().SetLocalRotation(Quaternion::FromDegrees({angles.x, angles.y, 0}));
            });
        });
}

void BattlerCameraPresenter::OnLateUpdate()
{
    brain->Update(static_cast<float>(Frames().GameTime()));
    const bool isWanted = brain->ActiveCamera() != nullptr;
    output->SetEnabled(isWanted);
    _hasCamera |= isWanted;
    ground->Object().SetActive(isWanted || !_hasCamera); // until the first request, show the ground without a fighter
    if (!isWanted)
        return;
    output->SetFieldOfView(brain->State().fieldOfView);
    // The light follows the camera, so that it looks as if the fighter were turning.
    const Vector3 look = brain->State().pose.rotation * Vector3{0, 0, 1};
    const float yaw = std::atan2(look.x, look.z) * k_degrees;
    light->SetLocalRotation(Quaternion::FromDegrees({k_lightPitch, yaw + k_lightYaw, 0}));
    ground->Follow(brain->State());
}

BattlerCameraPresenter& BuildBattlerCamera(SceneObject& root)
{
    auto& presenter = root.Add<BattlerCameraPresenter>();
    presenter.target = root.AddChild("Target");

    SceneObject& output = root.AddChild("Output");
    presenter.output = output.Add<Camera>();
    presenter.brain = output.Add<CameraBrain>();

    auto& light = root.AddChild("Light").Add<Light>();
    light.SetAmbient({0.56F, 0.36F, 0.4F, 1});
    light.SetColor({0.46F, 0.66F, 0.6F, 1});
    presenter.light = light;
    return presenter;
}

} // namespace ZUB
