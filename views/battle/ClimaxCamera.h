#pragma once

#include "platform/cameras/VirtualCamera.h"

namespace ZUB
{

struct Accent;
class RollbackSimulationView;

// Takes over the fight's picture in a super and at the battle's end, whenever no recipe has a camera of its own: as
// near as both bodies allow.
class ClimaxCamera final : public Platform::Component
{
public:
    Platform::Ref<Platform::VirtualCamera> virtualCamera;

    // Once a frame, after the bodies have their poses.
    void Show(const Accent& accent, const RollbackSimulationView& battle) const;
};

// Below an object, with a point of view of its own.
ClimaxCamera& AddClimaxCamera(Platform::SceneObject& parent);

} // namespace ZUB
