#pragma once

#include "platform/scene/Component.h"

namespace ZUB
{

// Turns an arrow towards its target, and stretches the arrow's trail up to there.
class ArrowController : public Platform::Component
{
public:
    Platform::Ref<Platform::SceneObject> target;
    Platform::Ref<Platform::SceneObject> arrow;
    Platform::Ref<Platform::SceneObject> trail;

protected:
    void OnLateUpdate() override;
};

} // namespace ZUB
