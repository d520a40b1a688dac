#include "platform/cameras/VirtualCamera.h"

#include "platform/cameras/CameraBrain.h"
#include "platform/cameras/CameraRig.h"

#include <algorithm>
#include <cmath>

namespace Platform
{

float DampedShare(float damping, float deltaTime)
{
    constexpr float k_hundredfold = 4.60517F; // ln 100, so that 1 % of the distance is left after the damping time
    return damping > 0 ? 1 - std::exp(-k_hundredfold * deltaTime / damping) : 1;
}

Vector3 Damp(Vector3 way, float damping, float deltaTime) { return way * DampedShare(damping, deltaTime); }

void VirtualCamera::OnEnable() { CameraRig::Current().cameras.push_back(this); }
void VirtualCamera::OnDisable() { std::erase(CameraRig::Current().cameras, this); }

bool VirtualCamera::IsLive() const
{
    return std::ranges::any_of(
        CameraRig::Current().brains, [this](const CameraBrain* brain) { return brain->IsLive(*this); });
}

void VirtualCamera::Step(float deltaTime, float aspect)
{
    _state = {GetPose(Object()), fieldOfView, aspect};
    for (const auto& component : Object().Components())
        if (auto* body = dynamic_cast<CameraBody*>(component.get()); body && body->IsActive())
            body->MutateCameraState(_state, *this, deltaTime);
}

} // namespace Platform
