#include "platform/cameras/CameraBrain.h"

#include "platform/cameras/CameraImpulses.h"
#include "platform/cameras/CameraRig.h"
#include "platform/scene/Screen.h"
#include "platform/scene/Turning.h"

#include <algorithm>

namespace Platform
{
namespace
{

// The camera with the highest priority; among equals, the last one activated.
VirtualCamera* MostImportant()
{
    VirtualCamera* best = nullptr;
    const auto rank = [](const VirtualCamera& camera) { return std::pair(camera.isPriorityEnabled, camera.priority); };
    for (VirtualCamera* camera : CameraRig::Current().cameras)
        if (!best || rank(*camera) >= rank(*best))
            best = camera;
    return best;
}

CameraState Blend(const CameraState& from, const CameraState& to, float share)
{
    return {
        {Mix(from.pose.position, to.pose.position, share), Slerp(from.pose.rotation, to.pose.rotation, share)},
        from.fieldOfView + (to.fieldOfView - from.fieldOfView) * share,
        to.aspect};
}

} // namespace

void CameraBrain::OnEnable() { CameraRig::Current().brains.push_back(this); }
void CameraBrain::OnDisable()
{
    std::erase(CameraRig::Current().brains, this);
    _layers.clear();
}

VirtualCamera* CameraBrain::ActiveCamera() const { return _layers.empty() ? nullptr : _layers.back().camera.Get(); }

bool CameraBrain::IsLive(const VirtualCamera& camera) const
{
    return std::ranges::any_of(_layers, [&](const Layer& layer) { return layer.camera.Get() == &camera; });
}

void CameraBrain::ChooseCamera(float time)
{
    VirtualCamera* camera = MostImportant();
    if (!camera || camera == ActiveCamera())
        return;
    const bool wasLive = IsLive(*camera);
    _layers.push_back({camera, {}, time, _layers.empty() ? 0 : camera->blendTime});
    if (!wasLive)
        camera->Step(-1, 1); // a negative time skips the damping
    cameraActivated.Raise(*camera);
}

void CameraBrain::Update(float time)
{
    CameraImpulses& impulses = CameraImpulses::Current();
    impulses.SetCurrentTime(time);
    const float deltaTime = time - std::exchange(_time, time);
    const Vector2 size = CurrentScreen().size;
    const float aspect = size.y > 0 ? size.x / size.y : 1;

    ChooseCamera(time);
    if (_layers.empty())
        return;

    std::size_t covering = 0;
    for (std::size_t i = 0; i < _layers.size(); ++i)
    {
        Layer& layer = _layers[i];
        const auto sameCamera = [&](const Layer& other) { return other.camera == layer.camera; };
        if (VirtualCamera* camera = layer.camera.Get())
        {
            // A camera that is in several layers is stepped only once.
            if (std::none_of(_layers.begin(), _layers.begin() + static_cast<std::ptrdiff_t>(i), sameCamera))
                camera->Step(deltaTime, aspect);
            layer.state = camera->State();
        }
        const float share =
            layer.blendTime > 0 ? std::clamp((time - layer.startTime) / layer.blendTime, 0.0F, 1.0F) : 1;
        if (share >= 1)
            covering = i;
        _state = i == 0 ? layer.state : Blend(_state, layer.state, share * share * (3 - 2 * share));
    }
    // Cameras that aren't live follow their targets, too, so that a mispredicted cut leaves no trace after the
    // rollback.
    for (VirtualCamera* camera : CameraRig::Current().cameras)
        if (!IsLive(*camera))
            camera->Step(deltaTime, aspect);
    _layers.erase(_layers.begin(), _layers.begin() + static_cast<std::ptrdiff_t>(covering));

    _state.pose.position = _state.pose.position + impulses.Offset();
    SetPose(Object(), _state.pose);
}

} // namespace Platform
