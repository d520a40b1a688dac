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

// An arena that is printed in few flat inks, like a poster. It answers to the fight with other inks.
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
    Platform::Ref<TemplateLightmapData> lightOfFloor; // a plain arena has none
    Platform::Ref<Platform::SceneObject> sun;         // always ahead of the camera
    Platform::Ref<Platform::SceneObject> ground;      // with all that lies on it
    Platform::Ref<Platform::SceneObject> ring;        // around the fighters
    Platform::Ref<Platform::SceneObject> beams;       // on the floor of posters alone
    Platform::Ref<Platform::SceneObject> people;
    std::vector<Platform::Ref<Platform::SceneObject>> scenery; // no poster shows it
    std::vector<Platform::Ref<Platform::SceneObject>> panorama;
    std::vector<Platform::Ref<Platform::SceneObject>> around; // comes along with the fight, as people do

    // What stands there in some moods only, and is printed when it is needed.
    using Print = std::function<void(Platform::SceneObject& place)>;
    void During(std::initializer_list<Mood> moods, Platform::SceneObject& parent, Print print);

    void SetMood(Mood mood);
    void Turn(float degrees); // so that other things stand behind the fighters first
    void Show(const Moment& moment) override;
    void SetEffects(bool areOn) override;

private:
    struct Season
    {
        std::vector<Mood> moods;
        Platform::Ref<Platform::SceneObject> place;
        Print print; // null once it has
    };

    void SetInks(const Inks& inks);
    void Follow(const Moment& moment);
    void Shine(const Moment& moment);

    std::vector<Season> _seasons;
    std::optional<Mood> _mood;
    Inks _inks;
    Inks _poster; // the last one
    SunLook _sunLook;
    bool _areEffectsOn = true;
    Gathering _gathering;
};

// Tells the view what comes along with its camera.
PrintedArena& AddArena(Platform::Scene& scene, const ArenaLook& look, InfiniteArenaView& view);

} // namespace ZUB
