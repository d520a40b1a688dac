#include "platform/drawing/Renderer.h"
#include "platform/pictures/OpenGL.h"
#include "platform/scene/Screen.h"
#include "platform/scene/VisibleGraphics.h"
#include "simulation/BattleModel.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "views/battle/arena/Arena.h"
#include "views/battle/DefaultVirtualCamera.h"
#include "views/battle/InfiniteArena.h"
#include "views/battle/TestBattleView.h"
#include "views/entities/EffectsRenderer.h"
#include "views/entities/WeaponEntityViewElement.h"

using namespace ZUB;

// Two armed fighters of a running battle, without and with their arena.
void Bench::BattleView()
{
    Heading("Battle views");
    TestBattleView shown(0);
    const auto countWeapons = [&] {
        std::size_t count = 0;
        for (const auto& object : shown.scenes.Active().Objects())
            count += object->FindAllBelow<WeaponEntityViewElement>().size();
        return count;
    };
    for (int tick = 0; tick < 20000 && countWeapons() < 2; ++tick)
        shown.Frame();
    Check(countWeapons() >= 2, "two armed fighters");

    const BattleModel& model = *shown.battle.Model().GetBattleModel();
    const PredictedTick tick{model, &shown.database, 1};
    const auto showAgain = [&](int ticks) {
        shown.view.RollbackToSnapshot();
        for (int i = 0; i < ticks; ++i)
            shown.view.TickPredicted(tick);
        shown.view.CompleteFrame(1.0F / 60);
    };
    showAgain(1);
    Row("a tick of two armed fighters", InCopiesOf4kB([&] { shown.view.TickPredicted(tick); }), "copies", 350);
    const auto goBack = [&] {
        shown.view.RollbackToSnapshot();
        shown.view.CreateSnapshot();
    };
    Row("rollback and snapshot of both", InCopiesOf4kB(goBack), "copies", 100);
    Row("a frame that shows 8 ticks again", Time([&] { showAgain(8); }) / 1e6, "ms", 0.25);
    Row("a frame that shows 30 ticks again", Time([&] { showAgain(30); }) / 1e6, "ms", 1);

    const Platform::Vector2 size{720, 1280};
    Platform::SetScreen({.size = size, .safeArea = {{}, size}});
    Platform::Renderer renderer;
    Platform::VisibleGraphics graphics;
    InfiniteArenaView* arena = nullptr;
    {
        const Platform::Building building;
        Platform::Scene& scene = shown.scenes.Active();
        Platform::SceneObject& output = scene.AddObject("Output");
        arena = &scene.AddObject("Arena").Add<InfiniteArenaView>();
        arena->outputCamera = output.Add<Platform::Camera>();
        arena->battleCamera = output.Add<Platform::CameraBrain>();
        AddArena(scene, {}, *arena);
        scene.AddObject("Effects").Add<EffectsRenderer>().camera = arena->outputCamera;
    }
    auto& camera = Platform::Instantiate(k_defaultVirtualCamera);
    const auto& battlers = model.BattleState().coreState.battlers;
    camera.SetSourceAndTarget(
        ToPose(battlers[0].position.value, battlers[0].direction.value),
        ToPose(battlers[1].position.value, battlers[1].direction.value));
    float tickShown = 0;
    const auto draw = [&] {
        arena->UpdateArena(++tickShown, {}, {}, 0);
        renderer.RedrawAll();
        shown.frames.Step(1.0 / 60);
        renderer.Draw(graphics);
        glFinish();
    };
    Row("drawing the fight at 720 x 1280", Time(draw) / 1e6, "ms");
    renderer.SetEdgeSmoothing(true);
    renderer.SetSamples(4);
    Row("with smooth edges", Time(draw) / 1e6, "ms", 14);
    Platform::SetScreen({});
}
