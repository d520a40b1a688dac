#pragma once

#include "views/battle/arena/Crowd.h"
#include "views/battle/arena/CrowdVoices.h"
#include "views/battle/arena/Gathering.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Sun.h"
#include "views/battle/arena/Weather.h"
#include "views/battle/arena/Wind.h"
#include "views/battle/ArenaPicture.h"

#include <functional>

namespace Platform
{
class Light;
class Scene;
class Sky;
} // namespace Platform

namespace ZUB
{

class InfiniteArenaView;
class TemplateLightmapData;

// An arena in a few flat colours, its inks. It reacts to the fight by changing them: during supers and at the battle's
// end, a "poster", a flat background with rays, replaces the scenery.
class PrintedArena final : public ArenaPicture
{
public:
    ArenaLook::Place place = ArenaLook::Place::Forest;
    Press press;
    Crowd crowd;
    Platform::Ref<CrowdVoices> voices;
    Wind wind;
    Weather weather;
    Platform::Ref<Platform::Sky> sky;
    Platform::Ref<Platform::Light> light;
    Platform::Ref<TemplateLightmapData> lightOfFloor; // null in arenas with little detail
    Platform::Ref<Platform::SceneObject> sun;         // always ahead of the camera
    Platform::Ref<Platform::SceneObject> ground;      // the floor and its markings
    Platform::Ref<Platform::SceneObject> ring;        // the brighter circle around the fighters
    Platform::Ref<Platform::SceneObject> beams;       // rays on the floor, shown only in posters
    Platform::Ref<Platform::SceneObject> people;
    std::vector<Platform::Ref<Platform::SceneObject>> scenery; // hidden in posters
    std::vector<Platform::Ref<Platform::SceneObject>> panorama;
    std::vector<Platform::Ref<Platform::SceneObject>> around; // everything that follows the fight, including `people`

    // Adds scenery that is only shown in some moods (ArenaLook.h). `print` builds it when it's first needed.
    using Print = std::function<void(Platform::SceneObject& place)>;
    void During(std::initializer_list<Mood> moods, Platform::SceneObject& parent, Print print);

    void SetMood(Mood mood);
    void Turn(float degrees); // rotates the scenery, so that the background varies from fight to fight
    void Show(const Moment& moment) override;
    void SetEffects(bool areOn) override;

private:
    struct Season
    {
        std::vector<Mood> moods;
        Platform::Ref<Platform::SceneObject> place;
        Print print; // null once it has been called
    };

    void SetInks(const Inks& inks);
    void Follow(const Moment& moment);
    void Shine(const Moment& moment);

    std::vector<Season> _seasons;
    std::optional<Mood> _mood;
    Inks _inks;
    Inks _poster; // the last poster's inks
    SunLook _sunLook;
    bool _areEffectsOn = true;
    Gathering _gathering;
};

// Builds the arena, and tells the view which of its objects follow the camera.
PrintedArena& AddArena(Platform::Scene& scene, const ArenaLook& look, InfiniteArenaView& view);

} // namespace ZUB
