#include "views/battle/arena/Arena.h"

#include "framework/look/Palette.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Turning.h"
#include "platform/stage/Stage.h"
#include "views/battle/arena/TemplateLightmapData.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace ZUB
{

using Platform::Color;
using Platform::Quaternion;
using Platform::SceneObject;
using Platform::Vector3;

namespace
{

void SetActive(const Platform::Ref<SceneObject>& object, bool isActive)
{
    if (object)
        object->SetActive(isActive);
}

// The crowd's excitement, from 0 to 1: it falls after each cry, but lasts at the battle's end.
float Excitement(const ArenaPicture::Moment& moment)
{
    constexpr float k_calm = 100; // ticks until the crowd has calmed down after a cry
    if (moment.accent.kind == Accent::Kind::KO)
        return 1;
    const float since =
        moment.tick - static_cast<float>(moment.accent.crowdExcitement.cryTick) - CrowdExcitement::k_reactionTicks;
    return since < 0 ? 0 : std::max(1 - since / k_calm, 0.0F);
}

constexpr float k_dark = 0.5F;

bool IsPoster(const ArenaPicture::Moment& moment) { return !moment.accent.isImpact && moment.darkness >= k_dark; }

// How far the rays of the poster, the flat background, have opened, from 0 to 1.
float Opening(const ArenaPicture::Moment& moment) { return (moment.darkness - k_dark) / (1 - k_dark); }

} // namespace

void PrintedArena::During(std::initializer_list<Mood> moods, SceneObject& parent, Print print)
{
    _seasons.push_back({moods, parent.AddChild("Season"), std::move(print)});
}

void PrintedArena::SetMood(Mood mood)
{
    if (std::exchange(_mood, mood) == mood)
        return;
    for (auto& [moods, place, print] : _seasons)
    {
        const bool isNow = std::ranges::find(moods, mood) != moods.end();
        SetActive(place, isNow);
        if (isNow && place && print)
            std::exchange(print, nullptr)(*place);
    }
    _inks = this->place == ArenaLook::Place::Hall ? Inks::OfHall(mood) : Inks::OfForest(mood);
    SetInks(_inks);
    _sunLook = SunOf(mood);
}

void PrintedArena::Turn(float degrees)
{
    for (const auto& object : panorama)
        if (object)
            object->SetLocalRotation(Quaternion::FromDegrees({0, degrees, 0}));
}

void PrintedArena::Show(const Moment& moment)
{
    if (!_mood)
        SetMood(Mood::Evening);
    const Accent& accent = moment.accent;
    const bool isKO = accent.kind == Accent::Kind::KO;
    if (accent.DarkensArena())
        _poster = isKO ? Inks::OfPoster(Palette::chili, Palette::gold) : Inks::OfPoster(accent.color, Palette::bone);
    // The arena fades to dark first, then the poster's rays open. A poster disappears in the reverse order.
    const bool isPoster = IsPoster(moment);
    Inks inks = isPoster ? _poster : _inks.Towards(_poster.floor, moment.darkness / k_dark);
    if (isPoster)
        inks.sky = _poster.Towards(_poster.floor, 1 - Opening(moment)).sky;
    SetInks(accent.isImpact ? Inks::OfImpact() : inks);
    const bool isBare = accent.isImpact || isPoster;
    for (const auto& object : scenery)
        SetActive(object, !isBare);
    SetActive(people, !isBare || (isKO && !accent.isImpact));
    SetActive(ground, !accent.isImpact);
    SetActive(ring, !isBare);
    SetActive(beams, isPoster);
    Follow(moment);
    Shine(moment);
    crowd.Show(moment.tick, Excitement(moment));
    if (voices)
        voices->Follow(moment.tick, accent);
    wind.Show(moment.tick);
    weather.Show(moment.tick, _areEffectsOn);
}

void PrintedArena::SetEffects(bool areOn)
{
    _areEffectsOn = areOn;
    if (lightOfFloor)
        lightOfFloor->SetOn(areOn);
}

void PrintedArena::SetInks(const Inks& inks)
{
    press.SetInks(inks);
    if (sky)
        sky->SetColors(inks.sky, inks.sky);
}

void PrintedArena::Follow(const Moment& moment)
{
    const Vector3 middle = _gathering.Follow({moment.middle.x, 0, moment.middle.z}, moment.tick);
    for (const auto& object : around)
        if (object)
            object->SetWorldPosition(middle);
    if (ring)
        ring->SetWorldPosition({moment.middle.x, 0, moment.middle.z});
}

// The sun stands behind the fighters, wherever the camera looks, and behind the victim during an impact.
void PrintedArena::Shine(const Moment& moment)
{
    const bool isImpact = moment.accent.isImpact;
    const Vector3 ahead = moment.camera.rotation * Vector3{0, 0, 1};
    const float yaw = std::atan2(ahead.x, ahead.z) * 180 / std::numbers::pi_v<float>;
    if (light)
    {
        light->SetAmbient(isImpact ? Color{0, 0, 0} : Palette::Hex(0x8F5C66));
        light->SetColor(isImpact ? Color{0.01F, 0.006F, 0.015F} : Palette::Hex(0x75A899));
        light->Object().SetLocalRotation(Quaternion::FromDegrees({46, yaw + 45, 0})); // light from the left
    }
    if (!sun)
        return;
    const Vector3 eye = moment.camera.position;
    const bool isPoster = IsPoster(moment);
    const float opening = isPoster ? Opening(moment) : 1;
    if (beams)
    {
        SetPose(*beams, {{eye.x, 0, eye.z}, Quaternion::FromDegrees({0, yaw, 0})});
        beams->SetLocalScale({opening, 1, 1});
    }
    constexpr float k_turning = 0.1F; // degrees a tick, so that the background never stands still
    const SunLook look = isImpact ? SunLook() : isPoster ? SunLook{.size = opening, .height = 6} : _sunLook;
    ScaleSun(*sun, look.size, opening * opening * opening);
    if (isImpact)
        SetPose(*sun, {eye, Platform::LookRotation(moment.accent.place - eye)});
    else
        SetPose(
            *sun, {{eye.x, look.height, eye.z},
                   Quaternion::FromDegrees({0, yaw + look.aside, isPoster ? moment.tick * k_turning : 0})});
}

} // namespace ZUB
