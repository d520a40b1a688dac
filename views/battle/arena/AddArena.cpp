#include "platform/scene/Scenes.h"
#include "platform/stage/Stage.h"
#include "views/battle/arena/Arena.h"
#include "views/battle/arena/BakedLight.h"
#include "views/battle/arena/Forest.h"
#include "views/battle/arena/Ground.h"
#include "views/battle/arena/Hall.h"
#include "views/battle/arena/Lanterns.h"
#include "views/battle/arena/Sun.h"
#include "views/battle/arena/TemplateLightmapData.h"
#include "views/battle/InfiniteArena.h"

namespace ZUB
{

using Platform::MeshRenderer;
using Platform::SceneObject;

namespace
{

void AddForest(PrintedArena& arena, SceneObject& near, SceneObject& far, SceneObject& marks, bool isDetailed)
{
    arena.crowd.Gather(*arena.people, arena.press, false, isDetailed ? 2 : 1);
    PrintHills(far, arena.press);
    if (!isDetailed)
        return;
    PrintLanternsOnPoles(near, arena.press);
    PrintFeast(near, arena.press);
    PrintTrees(far, arena.press);
    PrintStrokes(marks, arena.press);
}

void AddHall(PrintedArena& arena, SceneObject& near, SceneObject& marks, bool isDetailed)
{
    arena.crowd.Gather(*arena.people, arena.press, true, isDetailed ? 2 : 1);
    PrintMats(marks, arena.press);
    PrintWalls(near, arena.press);
    if (!isDetailed)
        return;
    PrintHangingLanterns(near, arena.press);
    PrintEquipment(near, arena.press);
}

// Once all stands.
TemplateLightmapData& AddLight(SceneObject& arena, const SceneObject& near, const SceneObject& marks, bool isHall)
{
    auto& light = arena.Add<TemplateLightmapData>();
    light.lightmaps = {PoolsBelowLanterns(), isHall ? LightOfWindows() : ShadeOfTrees()};
    light.rendererInfo = {{*near.FindBelow<MeshRenderer>(), 0}, {*marks.FindBelow<MeshRenderer>(), 1}};
    return light;
}

} // namespace

PrintedArena& AddArena(Platform::Scene& scene, const ArenaLook& look, InfiniteArenaView& view)
{
    SceneObject& root = scene.AddObject("Printed arena");
    auto& arena = root.Add<PrintedArena>();
    arena.place = look.place;
    arena.sky = root.Add<Platform::Sky>();
    arena.light = root.AddChild("Light").Add<Platform::Light>();

    // In the order of drawing: what is near comes first.
    SceneObject& near = root.AddChild("Near");
    arena.people = root.AddChild("People");
    SceneObject& things = root.AddChild("Things");
    SceneObject& far = root.AddChild("Far");
    arena.ring = root.AddChild("Ring");
    arena.beams = root.AddChild("Beams");
    arena.ground = root.AddChild("Ground");
    SceneObject& marks = arena.ground->AddChild("Marks");
    arena.sun = root.AddChild("Sun");
    arena.around = {near, *arena.people};
    arena.scenery = {near, things, far, marks};

    if (look.place == ArenaLook::Place::Hall)
        AddHall(arena, near, marks, look.isDetailed);
    else
        AddForest(arena, near, far, marks, look.isDetailed);
    PrintRing(*arena.ring, arena.press);
    PrintBeams(*arena.beams, arena.press);
    PrintPlain(*arena.ground, arena.press);
    PrintSun(*arena.sun, arena.press);
    if (look.isDetailed)
    {
        ScatterLeaves(things, arena.press, view.floorSize);
        arena.lightOfFloor = AddLight(root, near, marks, look.place == ArenaLook::Place::Hall);
    }

    view.outputCamera->SetBackground({0, 0, 0, 1}); // or there would be no sky
    view.picture = arena;
    view.sky = arena.sky;
    view.arenaBackgroundRoot = far;
    view.arenaFloorRoot = arena.ground;
    view.arenaFloorObjectsRoot = things;
    view.patternSize = k_groundSize;
    arena.SetMood(look.mood);
    return arena;
}

} // namespace ZUB
