#include "platform/base/File.h"
#include "platform/drawing/Renderer.h"
#include "platform/figure/BodySolver.h"
#include "platform/frame/FrameLoop.h"
#include "platform/pictures/OpenGL.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Screen.h"
#include "platform/scene/VisibleGraphics.h"
#include "platform/stage/Figure.h"
#include "platform/stage/Stage.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"

#include <array>

using namespace Platform;

// Two fighters, as a battle shows them.
void Bench::Figures()
{
    Heading("Figures");
    FrameLoop frames;
    Scenes scenes(frames);
    Renderer renderer;
    VisibleGraphics graphics;
    const Vector2 size{720, 1280};
    SetScreen({.size = size, .safeArea = {{}, size}});
    auto& camera = scenes.Active().AddObject("Camera").Add<Camera>();
    camera.SetBackground({0.5F, 0.2F, 0.4F, 1});
    camera.SetFieldOfView(50);
    camera.Object().SetLocalPosition({0.35F, 1, -4}); // shows both fighters from head to foot

    const auto draw = [&] {
        renderer.RedrawAll();
        frames.Step(1.0 / 60);
        renderer.Draw(graphics);
        glFinish();
    };
    const double empty = Time(draw);

    std::array<Figure*, 2> figures{};
    std::size_t triangles = 0;
    for (const std::size_t i : {0U, 1U})
    {
        const std::string path = i == 0 ? "content/figures/Ember.glb" : "content/figures/Anvil.glb";
        figures[i] = &scenes.Active().AddObject("Figure").Add<Figure>();
        figures[i]->SetModel(FigureModel::FromGlb(ReadFile(path), path));
        figures[i]->Object().SetLocalPosition({0, 0, i == 0 ? -0.55F : 0.55F});
        triangles += figures[i]->GetModel()->mesh->Triangles();
    }
    const auto clip = LoadClip("content/clips/DefaultJab.glb");
    Check(triangles > 10000, "two fighters of some 8,000 triangles");

    int tick = 0;
    BodySolver solver;
    Posture before;
    const auto pose = [&] {
        for (Figure* figure : figures)
        {
            const Skeleton& skeleton = figure->GetModel()->skeleton;
            clip->Sample(skeleton, static_cast<float>(++tick % 30) / 60, figure->posture);
            solver.Reset();
            solver.effectors[BodySolver::LeftHand] = {.position = {0, 1.4F, 0.8F}, .positionWeight = 1};
            for (const auto part : {BodySolver::LeftFoot, BodySolver::RightFoot})
                solver.effectors[part] = {
                    .position = {part == BodySolver::LeftFoot ? -0.15F : 0.15F, 0.09F, 0.1F},
                    .positionWeight = 1,
                    .rotationWeight = 1};
            solver.Solve(skeleton, figure->posture);
            before = figure->posture;
            Blend(before, figure->posture, 0.5F, figure->posture);
            figure->Show();
        }
    };
    Row("posing two fighters, with solvers", InCopiesOf4kB(pose), "copies", 350);
    Row("drawing them at 720 x 1280", (Time(draw) - empty) / 1e6, "ms", 8);
    Row("an empty stage", empty / 1e6, "ms");
    SetScreen({});
}
