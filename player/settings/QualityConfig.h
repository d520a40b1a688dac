#pragma once

#include "framework/messaging/SettingsTypes.h"
#include "player/settings/QualityLevels.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace Platform
{
class FrameLoop;
class IPreferences;
} // namespace Platform

namespace ZUB
{

class IMessageBusSubscriber;

class IQualityConfig
{
public:
    virtual ~IQualityConfig() = default;
    // How many frames pass between an input and its effect in a battle.
    virtual int GetInputDelayFrames() const = 0;
};

class IObservableQualityConfig
{
public:
    virtual ~IObservableQualityConfig() = default;
    virtual const SharedValue<ZUB::FPSTargetQualityLevel>& FPSTargetQualityLevel() const = 0;
    virtual const SharedValue<int>& InputDelayFrames() const = 0;
    virtual const SharedValue<ZUB::GraphicsQualityLevel>& GraphicsQualityLevel() const = 0;
    virtual const SharedValue<ZUB::AntiAliasingQualityLevel>& AntiAliasingQualityLevel() const = 0;
    virtual const SharedValue<ZUB::RenderScaleQualityLevel>& RenderScaleQualityLevel() const = 0;
    virtual const SharedValue<ZUB::ShadowsQualityLevel>& ShadowsQualityLevel() const = 0;
    virtual const SharedValue<ZUB::AvatarQualityLevel>& AvatarQualityLevel() const = 0;
    virtual const SharedValue<bool>& AvatarFaceQualityLevel() const = 0;
    virtual const SharedValue<bool>& EnvironmentQualityLevel() const = 0;
    virtual const SharedValue<bool>& EnvironmentEffectsQualityLevel() const = 0;
};

// The renderer's options that the quality settings control.
class IGraphicsDevice
{
public:
    struct Shadows
    {
        bool areOn;
        bool areSoft;
        int mapSize; // in pixels
        int cascades;

        bool operator==(const Shadows&) const = default;
    };

    virtual ~IGraphicsDevice() = default;
    virtual int MemoryMegabytes() const = 0; // 0 when it isn't known
    virtual void SetSamples(int samples) = 0;
    virtual bool HasRenderScale() const { return true; } // false if a lower resolution isn't faster
    virtual void SetRenderScale(float scale) = 0;
    virtual void SetShadows(const Shadows& shadows) = 0;
};

// The player's settings for performance and graphics. Follows the messages about QualityConfigType, stores what differs
// from the defaults in the preferences, and applies changes to the graphics device at once.
class QualityConfig final : public Propagator::ModelBase, public IQualityConfig, public IObservableQualityConfig
{
public:
    using Dependencies = Platform::Inject<
        Propagator::NodeGraph, Propagator::PriorityInterval, IMessageBusSubscriber, Platform::IPreferences,
        Platform::FrameLoop, IGraphicsDevice>;
    QualityConfig(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, IMessageBusSubscriber& bus,
        Platform::IPreferences& preferences, Platform::FrameLoop& frames, IGraphicsDevice& device);

    int GetInputDelayFrames() const override { return _inputDelayFrames.Get(); }

    const SharedValue<ZUB::FPSTargetQualityLevel>& FPSTargetQualityLevel() const override { return _fpsTarget.Value(); }
    const SharedValue<int>& InputDelayFrames() const override { return _inputDelayFrames.Value(); }
    const SharedValue<ZUB::GraphicsQualityLevel>& GraphicsQualityLevel() const override { return _graphics.Value(); }
    const SharedValue<ZUB::AntiAliasingQualityLevel>& AntiAliasingQualityLevel() const override
    {
        return _antiAliasing.Value();
    }
    const SharedValue<ZUB::RenderScaleQualityLevel>& RenderScaleQualityLevel() const override
    {
        return _renderScale.Value();
    }
    const SharedValue<ZUB::ShadowsQualityLevel>& ShadowsQualityLevel() const override { return _shadows.Value(); }
    const SharedValue<ZUB::AvatarQualityLevel>& AvatarQualityLevel() const override { return _avatar.Value(); }
    const SharedValue<bool>& AvatarFaceQualityLevel() const override { return _avatarFace.Value(); }
    const SharedValue<bool>& EnvironmentQualityLevel() const override { return _environment.Value(); }
    const SharedValue<bool>& EnvironmentEffectsQualityLevel() const override { return _environmentEffects.Value(); }

    // The message handlers. Levels are clamped to the setting's range; an unknown type throws std::out_of_range.
    void DecreaseQualityConfig(QualityConfigType type);
    void IncreaseQualityConfig(QualityConfigType type);
    void SetQualityConfig(QualityConfigType type, int qualityLevel);

private:
    const GraphicsQualitySettings& Preset() const
    {
        return GraphicsQualitySettings::FromGraphicsQualityLevel(_levels.graphicsQualityLevel);
    }
    // The levels of settings for which no preference is stored.
    QualitySettings Defaults() const;
    void SetLevel(QualityConfigType type, int level);
    void ChooseMatchingPreset();

    void Load();
    void Save(QualityConfigType changed);
    void ApplyToDevice();
    void Publish();

    Platform::IPreferences& _preferences;
    Platform::FrameLoop& _frames;
    IGraphicsDevice& _device;
    ZUB::GraphicsQualityLevel _defaultPreset; // depends on the device's memory
    QualitySettings _levels;

    Field<ZUB::FPSTargetQualityLevel> _fpsTarget{*this};
    Field<int> _inputDelayFrames{*this};
    Field<ZUB::GraphicsQualityLevel> _graphics{*this};
    Field<ZUB::AntiAliasingQualityLevel> _antiAliasing{*this};
    Field<ZUB::RenderScaleQualityLevel> _renderScale{*this};
    Field<ZUB::ShadowsQualityLevel> _shadows{*this};
    Field<ZUB::AvatarQualityLevel> _avatar{*this};
    Field<bool> _avatarFace{*this};
    Field<bool> _environment{*this};
    Field<bool> _environmentEffects{*this};
};

} // namespace ZUB
