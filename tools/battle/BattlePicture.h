#pragma once

#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "platform/reactive/DisposableHandle.h"
#include "platform/scene/Geometry.h"
#include "views/battle/arena/ArenaLook.h"

#include <memory>
#include <string>
#include <vector>

namespace ZUB
{
class BattlerEntityViewElement;
}

namespace Platform
{
class Assets;
class FrameLoop;
class Scene;
struct Pixels;
} // namespace Platform

// Shows the fighters of a running battle in an arena: in a window, or in pictures.
class BattlePicture
{
public:
    // `model` must outlive this object. Returns once all of the battle's assets are loaded. Without an arena, there is
    // neither ground nor light.
    BattlePicture(
        Platform::FrameLoop& frames, Platform::Assets& assets, ZUB::IObservableBattleSimulationModel& model,
        const std::vector<std::string>& fighters, const ZUB::ArenaLook* arena);
    ~BattlePicture();

    // Call it once a frame, after the simulation.
    void Show(float seconds, bool isDrawn = true);
    void Save(const std::string& path) const;
    // Whether the last frame showed a super or the battle's end.
    bool IsClimax() const;

    // Takes a picture from another camera position.
    Platform::Pixels Shoot(Platform::Vector3 from, Platform::Vector3 at, float fieldOfView);
    Platform::Scene& GetScene();
    // Only valid once the battle has begun.
    ZUB::BattlerEntityViewElement& BodyOf(int battler);

private:
    struct State;
    std::unique_ptr<State> _state;
};
