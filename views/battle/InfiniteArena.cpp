#include "views/battle/InfiniteArena.h"

#include "platform/cameras/CameraAspect.h"
#include "platform/cameras/CameraImpulses.h"
#include "platform/scene/Screen.h"
#include "views/battle/ArenaPicture.h"
#include "views/entities/BattleCameraSettings.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace ZUB
{

float StepDarkening(float factor, bool isDarkened)
{
    constexpr float k_step = 1.0F / 6;
    const float target = isDarkened ? 1 : 0;
    return std::abs(target - factor) <= k_step ? target : factor + (target > factor ? k_step : -k_step);
}

Platform::Vector3 WrapAround(Platform::Vector3 position, Platform::Vector3 centre, float size)
{
    const auto wrap = [size](float value, float middle) {
        const float way = value - middle + size / 2;
        return middle + std::clamp(way - size * std::floor(way / size), 0.0F, size) - size / 2;
    };
    return {wrap(position.x, centre.x), position.y, wrap(position.z, centre.z)};
}

void InfiniteArenaView::OnCreate()
{
    Platform::CameraImpulses::Current().Clear();
    battleCamera->cameraActivated.Add([output = outputCamera](Platform::VirtualCamera& camera) {
        const auto* settings = camera.Object().Find<BattleCameraSettings>();
        if (output)
            output->SetLayers(settings ? settings->CullingMask() : BattleCameraSettings::basicLayers);
    });
}

void InfiniteArenaView::OnDestroy() { Platform::CameraImpulses::Current().Clear(); }

// Once the whole scene stands.
void InfiniteArenaView::CollectArena()
{
    if (std::exchange(_isCollected, true))
        return;
    if (arenaFloorObjectsRoot)
        for (const auto& child : arenaFloorObjectsRoot->Children())
            _floorObjects.push_back({child->WorldPosition(), *child});
    // Fighters are skins, and stay as bright as they are; so do sparks.
    for (const Platform::MeshRenderer* renderer : Platform::Stage::Current().meshes)
        if (!renderer->IsSeeThrough())
            _arenaMaterials.push_back({const_cast<Platform::MeshRenderer&>(*renderer), renderer->GetColor()});
    if (sky)
    {
        _horizon = sky->Horizon();
        _zenith = sky->Zenith();
        _fogNear = sky->FogNear();
        _fogFar = sky->FogFar();
    }
}

void InfiniteArenaView::UpdateArena(float currentTick, float darkenArenaFactor)
{
    CollectArena();
    battleCamera->Update(currentTick / 60);
    const float fieldOfView = battleCamera->State().fieldOfView;
    const Platform::CameraAspect aspect{.targetFieldOfView = fieldOfView, .widescreenFieldOfView = fieldOfView * 5 / 6};
    outputCamera->SetFieldOfView(aspect.FieldOfView(Platform::CurrentScreen().size));
    Follow(battleCamera->Object().WorldPosition());
    if (picture)
    {
        Accent accent = Accent::Current();
        const int impactTicks = accent.kind == Accent::Kind::KO ? 5 : 3;
        accent.isImpact = accent.kind != Accent::Kind::None && accent.tick < impactTicks;
        picture->Show({currentTick, accent.middle, accent, GetPose(battleCamera->Object())});
    }
    (void)darkenArenaFactor;
}

// The background turns with the fight's usual camera alone, and stands still while another one is seen: a cut is no way
// that a camera goes, and neither is a shake.
void InfiniteArenaView::Turn()
{
    Platform::VirtualCamera* camera = battleCamera->ActiveCamera();
    if (!_usualCamera)
        _usualCamera = camera;
    if (!_usualCamera)
        return;
    const Platform::Pose& pose = _usualCamera->State().pose;
    const float sideways = (pose.Inverse() * std::exchange(_lastPosition, pose.position)).x;
    _currentRotation += sideways * rotationPerStrafe;
    _currentRotation -= 360 * std::floor(_currentRotation / 360);
    if (camera == _usualCamera.Get())
        _shownRotation = _currentRotation;
}

void InfiniteArenaView::Follow(Platform::Vector3 camera)
{
    Turn();
    const Platform::Vector3 place{camera.x, 0, camera.z};
    if (arenaBackgroundRoot)
        SetPose(*arenaBackgroundRoot, {place, Platform::Quaternion::FromDegrees({0, _shownRotation, 0})});

    const auto piece = [this](float value) { return patternSize * std::round(value / patternSize); };
    if (arenaFloorRoot)
        arenaFloorRoot->SetWorldPosition({piece(place.x), 0, piece(place.z)});
    if (_enableFloorObjects)
        for (const FloorObject& object : _floorObjects)
            if (object.instance)
                object.instance->SetWorldPosition(WrapAround(object.position, place, floorSize));
}

void InfiniteArenaView::Recolor(float darkenArenaFactor)
{
    const auto dim = [](const Platform::Color& color, float factor) {
        return Platform::Color{color.r * factor, color.g * factor, color.b * factor, color.a};
    };
    constexpr float k_normal = 1;
    constexpr float k_dark = 0.125F;
    for (const auto& [renderer, color] : _arenaMaterials)
        if (renderer)
            renderer->SetColor(dim(color, k_normal + (k_dark - k_normal) * darkenArenaFactor));
    // The horizon glows, and the mist with it: dark hair would be lost against a black background.
    constexpr float k_darkHorizon = 1.3F;
    constexpr float k_darkZenith = 0.25F;
    if (sky)
        sky->SetColors(
            dim(_horizon, 1 + (k_darkHorizon - 1) * darkenArenaFactor),
            dim(_zenith, 1 + (k_darkZenith - 1) * darkenArenaFactor));
}

void InfiniteArenaView::SetQualityLevel(bool enableFloorObjects, bool enableFog)
{
    CollectArena();
    _enableFloorObjects = enableFloorObjects;
    for (const FloorObject& object : _floorObjects)
        if (object.instance)
            object.instance->SetActive(enableFloorObjects);
    if (sky)
        sky->SetFog(enableFog ? _fogNear : 0, enableFog ? _fogFar : 0);
}

void InfiniteArenaPresenter::Present(Propagator::NodeGroupComposer& composer, const InfiniteArenaInput& input)
{
    composer.FunctionNode(
        [view = view, input, factor = std::make_shared<float>(0.0F)] {
            *factor = StepDarkening(*factor, input.darkenArena->GetSilently());
            if (view)
                view->UpdateArena(input.currentTick->GetSilently(), *factor);
        },
        input.currentTick, input.darkenArena);
    composer.FunctionNode(
        [view = view, input] {
            if (view)
                view->SetQualityLevel(input.enableFloorObjects->GetSilently(), input.enableFog->GetSilently());
        },
        input.enableFloorObjects, input.enableFog);
}

} // namespace ZUB
