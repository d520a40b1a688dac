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

// Called on first use, when the whole scene has been built.
void InfiniteArenaView::CollectArena()
{
    if (std::exchange(_isCollected, true))
        return;
    if (arenaFloorObjectsRoot)
        for (const auto& child : arenaFloorObjectsRoot->Children())
            _floorObjects.push_back({child->WorldPosition(), *child});
    if (sky)
    {
        _fogNear = sky->FogNear();
        _fogFar = sky->FogFar();
    }
}

void InfiniteArenaView::UpdateArena(
    float currentTick, Platform::Vector3 middle, const Accent& accent, float darkenArenaFactor)
{
    CollectArena();
    battleCamera->Update(currentTick / 60);
    const float fieldOfView = battleCamera->State().fieldOfView;
    const Platform::CameraAspect aspect{.targetFieldOfView = fieldOfView, .widescreenFieldOfView = fieldOfView * 5 / 6};
    outputCamera->SetFieldOfView(aspect.FieldOfView(Platform::CurrentScreen().size));
    Follow(battleCamera->Object().WorldPosition());
    if (!picture)
        return;
    Accent shown = accent;
    shown.isImpact = accent.isImpact && (_enableEffects || accent.kind == Accent::Kind::KO);
    picture->Show({currentTick, middle, shown, darkenArenaFactor, GetPose(battleCamera->Object())});
}

// The background only turns while the fight's default camera is live, and only as that camera moves sideways. So
// neither cuts nor shakes turn it.
void InfiniteArenaView::Turn()
{
    Platform::VirtualCamera* camera = battleCamera->ActiveCamera();
    if (!_defaultCamera)
        _defaultCamera = camera;
    if (!_defaultCamera)
        return;
    const Platform::Pose& pose = _defaultCamera->State().pose;
    const float sideways = (pose.Inverse() * std::exchange(_lastPosition, pose.position)).x;
    _currentRotation += sideways * rotationPerStrafe;
    _currentRotation -= 360 * std::floor(_currentRotation / 360);
    if (camera == _defaultCamera.Get())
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

void InfiniteArenaView::SetQualityLevel(bool enableFloorObjects, bool enableEffects)
{
    CollectArena();
    _enableFloorObjects = enableFloorObjects;
    _enableEffects = enableEffects;
    for (const FloorObject& object : _floorObjects)
        if (object.instance)
            object.instance->SetActive(enableFloorObjects);
    if (picture)
        picture->SetEffects(enableEffects);
    if (sky)
        sky->SetFog(enableEffects ? _fogNear : 0, enableEffects ? _fogFar : 0);
}

float NextDarkenArenaFactor(float factor, bool darkenArena)
{
    constexpr float k_step = 1.0F / 6;
    const float target = darkenArena ? 1 : 0;
    return std::abs(target - factor) <= k_step * 1.01F ? target : factor + (darkenArena ? k_step : -k_step);
}

void InfiniteArenaPresenter::Present(Propagator::NodeGroupComposer& composer, const InfiniteArenaInput& input)
{
    composer.FunctionNode(
        [view = view, input, factor = 0.0F]() mutable {
            factor = NextDarkenArenaFactor(factor, input.darkenArena->GetSilently());
            if (view)
                view->UpdateArena(
                    input.currentTick->GetSilently(), input.middle->GetSilently(), input.accent->GetSilently(), factor);
        },
        input.currentTick, input.middle, input.accent, input.darkenArena);
    composer.FunctionNode(
        [view = view, input] {
            if (view)
                view->SetQualityLevel(input.enableFloorObjects->GetSilently(), input.enableEffects->GetSilently());
        },
        input.enableFloorObjects, input.enableEffects);
}

} // namespace ZUB
