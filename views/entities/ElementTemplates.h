#pragma once

#include "platform/cameras/CameraImpulses.h"
#include "platform/effects/ParticleRecipe.h"
#include "platform/effects/Trail.h"
#include "platform/scene/SceneObject.h"

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace Platform
{
struct AudioClip;
struct FigureModel;
} // namespace Platform

namespace ZUB
{

class EntityViewElementBase;

// The authored data of an element, such as a model, a sound or a camera. Each subclass stands for one kind.
class ElementTemplate
{
public:
    virtual ~ElementTemplate() = default;

    // Adds the element's components and children to an empty object.
    virtual EntityViewElementBase& Build(Platform::SceneObject& root) const = 0;
    // The element's attachment points.
    virtual std::span<const std::string> TransformTags() const { return {}; }
};

struct FadeTimes
{
    float in = 0.2F; // seconds
    float out = 0.2F;
    bool grows = false; // scales up instead of fading in
};

// A model such as a blade, an arrow or a shield, with or without bones.
struct FigureTemplate : ElementTemplate
{
    std::shared_ptr<const Platform::FigureModel> model;
    std::vector<std::string> transformTags; // bones that other elements can be attached to
    std::optional<FadeTimes> fade;

    EntityViewElementBase& Build(Platform::SceneObject& root) const override;
    std::span<const std::string> TransformTags() const override { return transformTags; }
};

struct BattlerTemplate : ElementTemplate
{
    std::shared_ptr<const Platform::FigureModel> model;

    EntityViewElementBase& Build(Platform::SceneObject& root) const override;
    std::span<const std::string> TransformTags() const override;
};

struct ParticleSystemTemplate : ElementTemplate
{
    std::vector<std::shared_ptr<const Platform::ParticleRecipe>> systems;

    EntityViewElementBase& Build(Platform::SceneObject& root) const override;
};

struct TrailTemplate : ElementTemplate
{
    Platform::TrailRecipe trail;
    float fadeOutTime = 0.1F; // seconds

    EntityViewElementBase& Build(Platform::SceneObject& root) const override;
};

struct SoundTemplate : ElementTemplate
{
    std::vector<std::shared_ptr<const Platform::AudioClip>> clips; // one of them is played, chosen at random
    float volume = 1;
    float fadeOutTime = 0.1F; // seconds; only mispredicted sounds fade out

    EntityViewElementBase& Build(Platform::SceneObject& root) const override;
};

struct ImpulseTemplate : ElementTemplate
{
    Platform::ImpulseDefinition impulse;

    EntityViewElementBase& Build(Platform::SceneObject& root) const override;
};

struct VirtualCameraTemplate : ElementTemplate
{
    int priority = 10; // the fight's default camera has 0
    float fieldOfView = 60;
    float blendTime = 0.25F; // seconds for the transition from the previous camera
    bool hideOwner = false;
    bool hideTarget = false;
    // Shows both battlers from the side, instead of using the element's own pose.
    struct SideView
    {
        float targetAngle = 0; // degrees between each battler and the picture's centre; 0 disables the side view
        float turn = 0;        // degrees that the camera is turned towards the owner's front
        float distance = 5.6F; // minimum distance to the point between the battlers, in metres
        float height = 0.4F;   // metres above the battlers' chests
        float pitch = 4;       // degrees downwards
    };
    SideView sideView;

    EntityViewElementBase& Build(Platform::SceneObject& root) const override;
};

struct WeaponTemplate : ElementTemplate
{
    EntityViewElementBase& Build(Platform::SceneObject& root) const override;
};

void Read(Platform::JsonReader& json, FigureTemplate& figure);
void Read(Platform::JsonReader& json, BattlerTemplate& battler);
void Read(Platform::JsonReader& json, ParticleSystemTemplate& particles);
void Read(Platform::JsonReader& json, TrailTemplate& trail);
void Read(Platform::JsonReader& json, SoundTemplate& sound);
void Read(Platform::JsonReader& json, ImpulseTemplate& impulse);
void Read(Platform::JsonReader& json, VirtualCameraTemplate& camera);
void Read(Platform::JsonReader& json, WeaponTemplate& weapon);

// Builds the element as a root object of the scene.
EntityViewElementBase& Instantiate(const ElementTemplate& source, const std::string& name);

} // namespace ZUB
