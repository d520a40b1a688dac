#include "platform/scene/Scenes.h"
#include "platform/stage/Stage.h"
#include "views/battle/arena/Arena.h"
#include "views/battle/arena/BakedLight.h"
#include "views/battle/arena/Flags.h"
#include "views/battle/arena/Ground.h"
#include "views/battle/arena/Hall.h"
#include "views/battle/arena/Horizon.h"
#include "views/battle/arena/Landmarks.h"
#include "views/battle/arena/Lanterns.h"
#include "views/battle/arena/Sun.h"
#include "views/battle/arena/TemplateLightmapData.h"
#include "views/battle/arena/Trees.h"
#include "views/battle/InfiniteArena.h"

namespace ZUB
{

using Platform::MeshRenderer;
using Platform::SceneObject;

namespace
{

// What all functions below need to add their part of the arena.
struct Site
{
    PrintedArena& arena;
    SceneObject& near;
    SceneObject& far;
    SceneObject& marks;

    // Adds scenery that is only shown in these moods. `print` gets the Press that builds the meshes and, depending on
    // its signature, the Wind or the additional arguments.
    template <typename Print, typename... More>
    void During(std::initializer_list<Mood> moods, SceneObject& parent, Print print, More... more) const
    {
        arena.During(moods, parent, [&arena = arena, print, more...](SceneObject& place) {
            if constexpr (std::invocable<Print, SceneObject&, Press&, Wind&>)
                print(place, arena.press, arena.wind);
            else
                print(place, arena.press, more...);
        });
    }
};

void AddTrees(const Site& site, Ink trunks)
{
    site.During({Mood::Evening, Mood::Morning, Mood::Night}, site.far, PrintFirs, trunks);
    site.During({Mood::Winter}, site.far, PrintSnowyFirs, trunks);
    site.During({Mood::Noon, Mood::Rain}, site.far, PrintBamboo, trunks);
    site.During({Mood::Spring}, site.far, PrintCherries, trunks);
    site.During({Mood::Night}, site.far, PrintStars);
    PrintClouds(site.far.AddChild("Clouds"), site.arena.press);
}

// Two kinds of landmarks alternate around the clearing, a different pair in each mood.
void AddLandmarks(const Site& site)
{
    site.During({Mood::Evening, Mood::Rain}, site.near, PrintGates, 0.0F);
    site.During({Mood::Night, Mood::Spring}, site.near, PrintGates, k_betweenLandmarks);
    site.During({Mood::Winter}, site.near, PrintSnowyGates, 0.0F);
    site.During({Mood::Night, Mood::Noon}, site.near, PrintTowers, 0.0F);
    site.During({Mood::Evening, Mood::Winter}, site.near, PrintTowers, k_betweenLandmarks);
    site.During({Mood::Spring}, site.near, PrintBridges, 0.0F);
    site.During({Mood::Noon, Mood::Rain}, site.near, PrintBridges, k_betweenLandmarks);
    site.During({Mood::Evening, Mood::Night, Mood::Rain}, site.far, PrintPagodas);
    site.During({Mood::Morning, Mood::Spring, Mood::Winter}, site.far, PrintMountains);
}

void AddFeast(const Site& site)
{
    PrintLanternsOnPoles(site.near, site.arena.press, site.arena.wind);
    site.During({Mood::Evening, Mood::Noon, Mood::Rain, Mood::Winter}, site.near, PrintBanners);
    site.During({Mood::Morning}, site.near, PrintCarps);
    site.During({Mood::Noon, Mood::Spring}, site.near, PrintPennants);
    site.During({Mood::Night}, site.near, PrintStringsOfLanterns);
    site.During({Mood::Rain, Mood::Winter}, *site.arena.people, PrintUmbrellas);
}

void AddForest(const Site& site, bool isDetailed)
{
    Press& press = site.arena.press;
    site.arena.crowd.Gather(*site.arena.people, press, false, isDetailed ? 2 : 1);
    PrintHills(site.far, press);
    AddLandmarks(site);
    if (!isDetailed)
        return;
    AddFeast(site);
    AddTrees(site, &Inks::near);
    PrintStrokes(site.marks, press);
    PrintWaves(site.marks, press);
    site.During({Mood::Rain}, site.marks, PrintPuddles);
}

void AddHall(const Site& site, bool isDetailed)
{
    PrintedArena& arena = site.arena;
    arena.crowd.Gather(*arena.people, arena.press, true, isDetailed ? 2 : 1);
    PrintMats(site.marks, arena.press);
    PrintWalls(site.near, arena.press);
    if (!isDetailed)
        return PrintWindows(site.near, arena.press);
    site.During({Mood::Evening, Mood::Morning, Mood::Night, Mood::Rain}, site.near, PrintWindows);
    site.During({Mood::Noon, Mood::Spring, Mood::Winter}, site.near, PrintRailing);
    site.During({Mood::Noon, Mood::Spring, Mood::Winter}, site.far, PrintHills);
    PrintHangingLanterns(site.near, arena.press, arena.wind);
    PrintEquipment(site.near, arena.press, arena.wind);
    AddTrees(site, &Inks::far);
}

void AddWeather(PrintedArena& arena, SceneObject& sky, bool isBehindWindows)
{
    for (const Mood mood : k_moods)
        arena.During({mood}, sky, [&arena, mood, isBehindWindows](SceneObject& place) {
            arena.weather.Print(place, arena.press, mood, isBehindWindows);
        });
}

// Must be called after the floor and the scenery have been printed, because it looks for their renderers.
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

    // In drawing order, front to back.
    SceneObject& near = root.AddChild("Near");
    arena.people = root.AddChild("People");
    SceneObject& things = root.AddChild("Things");
    SceneObject& background = root.AddChild("Background");
    SceneObject& far = background.AddChild("Far");
    arena.ring = root.AddChild("Ring");
    arena.beams = root.AddChild("Beams");
    arena.ground = root.AddChild("Ground");
    SceneObject& marks = arena.ground->AddChild("Marks");
    arena.sun = root.AddChild("Sun");
    arena.voices = AddCrowdVoices(root.AddChild("Voices"), look.place == ArenaLook::Place::Hall);
    arena.panorama = {near, far};
    arena.around = {near, *arena.people};
    arena.scenery = {near, things, far, marks};

    if (look.place == ArenaLook::Place::Hall)
        AddHall({arena, near, far, marks}, look.isDetailed);
    else
        AddForest({arena, near, far, marks}, look.isDetailed);
    PrintRing(*arena.ring, arena.press);
    PrintBeams(*arena.beams, arena.press);
    PrintPlain(*arena.ground, arena.press);
    PrintSun(*arena.sun, arena.press);
    if (look.isDetailed)
    {
        SceneObject& weather = root.AddChild("Weather");
        AddWeather(arena, weather, look.place == ArenaLook::Place::Hall);
        arena.around.emplace_back(weather);
        arena.scenery.emplace_back(weather);
        ScatterLeaves(things, arena.press, view.floorSize);
        arena.lightOfFloor = AddLight(root, near, marks, look.place == ArenaLook::Place::Hall);
    }

    view.outputCamera->SetBackground({0, 0, 0, 1}); // without an opaque background, the sky isn't drawn
    view.picture = arena;
    view.sky = arena.sky;
    view.arenaBackgroundRoot = background;
    view.arenaFloorRoot = arena.ground;
    view.arenaFloorObjectsRoot = things;
    view.patternSize = k_groundSize;
    if (look.mood)
        arena.SetMood(*look.mood);
    arena.Turn(look.turn);
    return arena;
}

} // namespace ZUB
