#include "views/entities/ElementTemplates.h"

#include "platform/audio/AudioSource.h"
#include "platform/base/JsonReader.h"
#include "platform/cameras/TwoTargetsComposer.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Template.h"
#include "platform/stage/Figure.h"
#include "platform/stage/SkinRenderer.h"
#include "views/entities/BattlerEntityViewElement.h"
#include "views/entities/FadeOutRenderer.h"
#include "views/entities/ImpulseEntityViewElement.h"
#include "views/entities/ParticleSystemEntityViewElement.h"
#include "views/entities/SoundEntityViewElement.h"
#include "views/entities/StageAssets.h"
#include "views/entities/TrailEntityViewElement.h"
#include "views/entities/VirtualCameraEntityViewElement.h"
#include "views/entities/WeaponEntityViewElement.h"

namespace ZUB
{

using Platform::Between;
using Platform::JsonReader;
using Platform::SceneObject;

constexpr Between k_seconds{0.0F, 10.0F};

EntityViewElementBase& Instantiate(const ElementTemplate& source, const std::string& name)
{
    SceneObject& root = Platform::Scenes::Current().Active().AddObject(name);
    const Platform::Building building(root);
    return source.Build(root);
}

static void Read(JsonReader& json, FadeTimes& fade)
{
    json.Field("in", fade.in, k_seconds);
    json.Field("out", fade.out, k_seconds);
    json.Field("grows", fade.grows);
}

void Read(JsonReader& json, FigureTemplate& figure)
{
    json.Required("model", figure.model, ReadModel);
    json.Field("transformTags", figure.transformTags);
    json.Field("fade", figure.fade);
}

EntityViewElementBase& FigureTemplate::Build(SceneObject& root) const
{
    auto& figure = root.Add<Platform::Figure>();
    figure.SetModel(model);
    auto& element = root.Add<AttachmentPointProviderEntityViewElement>();
    element.taggedTransforms = transformTags;
    if (fade)
    {
        auto& component = root.Add<FadeOutRendererEntityViewComponent>();
        component.fade.opaqueRenderer = figure.Renderer();
        component.fade.fadeInDuration = fade->in;
        component.fade.fadeOutDuration = fade->out;
        component.fade.grows = fade->grows;
        element.components.push_back(&component);
    }
    return element;
}

void Read(JsonReader& json, BattlerTemplate& battler) { json.Required("model", battler.model, ReadModel); }

EntityViewElementBase& BattlerTemplate::Build(SceneObject& root) const
{
    root.Add<Platform::Figure>().SetModel(model);
    return root.Add<BattlerEntityViewElement>();
}

std::span<const std::string> BattlerTemplate::TransformTags() const { return BattlerElementTags::all; }

void Read(JsonReader& json, ParticleSystemTemplate& particles)
{
    std::vector<Platform::ParticleRecipe> systems;
    json.Required("systems", systems);
    for (Platform::ParticleRecipe& system : systems)
        particles.systems.push_back(std::make_shared<const Platform::ParticleRecipe>(std::move(system)));
}

EntityViewElementBase& ParticleSystemTemplate::Build(SceneObject& root) const
{
    auto& element = root.Add<ParticleSystemEntityViewElement>();
    element.SetParticleSystems(systems);
    return element;
}

void Read(JsonReader& json, TrailTemplate& trail)
{
    json.Field("trail", trail.trail);
    json.Field("fadeOutTime", trail.fadeOutTime, k_seconds);
}

EntityViewElementBase& TrailTemplate::Build(SceneObject& root) const
{
    auto& element = root.Add<TrailEntityViewElement>();
    element.trail = Platform::Trail(trail);
    element.fadeOutTime = fadeOutTime;
    return element;
}

void Read(JsonReader& json, SoundTemplate& sound)
{
    json.Required("clips", sound.clips, ReadSound);
    json.Field("volume", sound.volume, Between{0.0F, 1.0F});
    json.Field("fadeOutTime", sound.fadeOutTime, k_seconds);
}

EntityViewElementBase& SoundTemplate::Build(SceneObject& root) const
{
    auto& element = root.Add<SoundEntityViewElement>();
    element.audioSource = root.Add<Platform::AudioSource>();
    element.clips = clips;
    element.volume = volume;
    element.fadeOutTime = fadeOutTime;
    return element;
}

void Read(JsonReader& json, ImpulseTemplate& impulse) { json.Field("impulse", impulse.impulse); }

EntityViewElementBase& ImpulseTemplate::Build(SceneObject& root) const
{
    auto& element = root.Add<ImpulseEntityViewElement>();
    element.impulseDefinition = impulse;
    return element;
}

static void Read(JsonReader& json, VirtualCameraTemplate::SideView& view)
{
    json.Field("targetAngle", view.targetAngle, Between{0.1F, 80.0F});
    json.Field("turn", view.turn, Between{-80.0F, 80.0F});
    json.Field("distance", view.distance, Between{0.1F, 100.0F});
    json.Field("height", view.height);
    json.Field("pitch", view.pitch, Between{-80.0F, 80.0F});
}

void Read(JsonReader& json, VirtualCameraTemplate& camera)
{
    json.Field("priority", camera.priority);
    json.Field("fieldOfView", camera.fieldOfView, Between{1.0F, 170.0F});
    json.Field("blendTime", camera.blendTime, k_seconds);
    json.Field("hideOwner", camera.hideOwner);
    json.Field("hideTarget", camera.hideTarget);
    json.Field("sideView", camera.sideView);
}

EntityViewElementBase& VirtualCameraTemplate::Build(SceneObject& root) const
{
    auto& element = root.Add<VirtualCameraEntityViewElement>();
    auto& settings = root.Add<BattleCameraSettings>();
    settings.hideOwner = hideOwner;
    settings.hideTarget = hideTarget;
    element.battleCameraSettings = settings;
    auto& camera = root.Add<Platform::VirtualCamera>();
    camera.priority = priority;
    camera.fieldOfView = fieldOfView;
    camera.blendTime = blendTime;
    element.virtualCamera = camera;
    if (sideView.targetAngle > 0)
    {
        const auto addReference = [&](const char* name) -> SceneObject& {
            SceneObject& reference = root.AddChild(name);
            reference.AddChild("Aim").SetLocalPosition({0, 1, 0});
            return reference;
        };
        element.ownerReference = addReference("Owner");
        element.targetReference = addReference("Target");
        camera.follow = *element.ownerReference->Children().front();
        camera.lookAt = *element.targetReference->Children().front();
        auto& composer = root.Add<Platform::TwoTargetsSideViewComposer>();
        composer.targetAngle = sideView.targetAngle;
        composer.turn = sideView.turn;
        composer.minDistanceTargetsLine = sideView.distance;
        composer.cameraHeightOffset = sideView.height;
        composer.cameraXAngle = sideView.pitch;
    }
    return element;
}

void Read(JsonReader&, WeaponTemplate&) {}

EntityViewElementBase& WeaponTemplate::Build(SceneObject& root) const { return root.Add<WeaponEntityViewElement>(); }

} // namespace ZUB
