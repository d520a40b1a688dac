#include "player/settings/QualityConfig.h"

#include "framework/messaging/IMessageBusSubscriber.h"
#include "framework/messaging/SettingsMessages.h"
#include "platform/base/Preferences.h"
#include "platform/frame/FrameLoop.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <type_traits>

namespace ZUB
{
namespace
{

constexpr const char* k_fpsTargetKey = "FPSTargetQualityLevel";
constexpr const char* k_inputDelayKey = "InputDelayFrames";
constexpr const char* k_graphicsKey = "GraphicsQualityLevel";
constexpr int k_defaultInputDelayFrames = 3;

// The highest level of each setting.
int Highest(QualityConfigType type)
{
    switch (type)
    {
    case QualityConfigType::FPSTargetQuality:
        return 1;
    case QualityConfigType::InputDelayFrames:
        return 6;
    case QualityConfigType::GraphicsQuality:
        return 4;
    case QualityConfigType::AntiAliasingQuality:
        return 3;
    case QualityConfigType::RenderScaleQuality:
        return 2;
    case QualityConfigType::ShadowsQuality:
        return 4;
    case QualityConfigType::AvatarQuality:
        return 3;
    case QualityConfigType::AvatarFaceQuality:
    case QualityConfigType::EnvironmentQuality:
    case QualityConfigType::EnvironmentEffectsQuality:
        return 1;
    }
    throw std::out_of_range("qualityConfigType: " + std::to_string(static_cast<int>(type)));
}

// Calls function(type, preference key, level) for each feature of a preset.
template <typename Settings, typename Function>
void VisitFeatures(Settings& settings, Function function)
{
    using enum QualityConfigType;
    function(AntiAliasingQuality, "AntiAliasingQualityLevel", settings.antiAliasingQualityLevel);
    function(RenderScaleQuality, "RenderScaleQualityLevel", settings.renderScaleQualityLevel);
    function(ShadowsQuality, "ShadowsQualityLevel", settings.shadowsQualityLevel);
    function(AvatarQuality, "AvatarQualityLevel", settings.avatarQualityLevel);
    function(AvatarFaceQuality, "AvatarFaceQualityLevel", settings.avatarFaceQualityLevel);
    function(EnvironmentQuality, "EnvironmentQualityLevel", settings.environmentQualityLevel);
    function(EnvironmentEffectsQuality, "EnvironmentEffectsQualityLevel", settings.environmentEffectsQualityLevel);
}

int FeatureLevel(const GraphicsQualitySettings& settings, QualityConfigType type)
{
    int level = 0;
    VisitFeatures(settings, [&](QualityConfigType feature, auto, auto value) {
        if (feature == type)
            level = static_cast<int>(value);
    });
    return level;
}

GraphicsQualityLevel LevelForMemory(int megabytes)
{
    if (megabytes <= 0)
        return GraphicsQualityLevel::Medium;
    if (megabytes < 1024)
        return GraphicsQualityLevel::VeryLow;
    if (megabytes < 2048)
        return GraphicsQualityLevel::Low;
    return megabytes < 4096 ? GraphicsQualityLevel::Medium : GraphicsQualityLevel::High;
}

} // namespace

const GraphicsQualitySettings& GraphicsQualitySettings::FromGraphicsQualityLevel(GraphicsQualityLevel level)
{
    using AntiAliasing = AntiAliasingQualityLevel;
    using Scale = RenderScaleQualityLevel;
    using Shadows = ShadowsQualityLevel;
    using Avatar = AvatarQualityLevel;
    static constexpr GraphicsQualitySettings k_presets[] = {
        {AntiAliasing::Disabled, Scale::Low, Shadows::Disabled, Avatar::VeryLow, false, false, false},
        {AntiAliasing::Low, Scale::Low, Shadows::VeryLow, Avatar::Low, false, false, false},
        {AntiAliasing::Medium, Scale::Medium, Shadows::Low, Avatar::Medium, true, true, true},
        {AntiAliasing::High, Scale::High, Shadows::Medium, Avatar::High, true, true, true},
        {AntiAliasing::High, Scale::High, Shadows::High, Avatar::High, true, true, true},
    };
    const bool isPreset = level >= GraphicsQualityLevel::VeryLow && level <= GraphicsQualityLevel::VeryHigh;
    return k_presets[static_cast<int>(isPreset ? level : GraphicsQualityLevel::Medium)];
}

QualityConfig::QualityConfig(
    Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, IMessageBusSubscriber& bus,
    Platform::IPreferences& preferences, Platform::FrameLoop& frames, IGraphicsDevice& device)
    : ModelBase(nodeGraph, priorityInterval), _preferences(preferences), _frames(frames), _device(device),
      _defaultLevel(LevelForMemory(device.MemoryMegabytes()))
{
    Load();
    DisposableObjects().Add(bus.Subscribe<DecreaseQualityConfigMessage>(
        [this](const auto& message) { DecreaseQualityConfig(message.qualityConfigType); }));
    DisposableObjects().Add(bus.Subscribe<IncreaseQualityConfigMessage>(
        [this](const auto& message) { IncreaseQualityConfig(message.qualityConfigType); }));
    DisposableObjects().Add(bus.Subscribe<SetQualityConfigMessage>(
        [this](const auto& message) { SetQualityConfig(message.qualityConfigType, message.qualityLevel); }));
    ApplyToDevice();
    Publish();
}

void QualityConfig::DecreaseQualityConfig(QualityConfigType type)
{
    SetLevel(type, std::clamp(Level(type) - 1, 0, Highest(type)));
}

void QualityConfig::IncreaseQualityConfig(QualityConfigType type)
{
    SetLevel(type, std::clamp(Level(type) + 1, 0, Highest(type)));
}

void QualityConfig::SetQualityConfig(QualityConfigType type, int qualityLevel)
{
    const int highest = Highest(type);
    // On/off settings treat any level but 0 as on.
    const bool isSwitch = type >= QualityConfigType::AvatarFaceQuality;
    SetLevel(type, isSwitch && qualityLevel != 0 ? 1 : std::clamp(qualityLevel, 0, highest));
}

int QualityConfig::Level(QualityConfigType type) const
{
    switch (type)
    {
    case QualityConfigType::FPSTargetQuality:
        return static_cast<int>(_fpsTarget.Get());
    case QualityConfigType::InputDelayFrames:
        return _inputDelayFrames.Get();
    case QualityConfigType::GraphicsQuality:
        return static_cast<int>(EffectiveLevel());
    default:
        return FeatureLevel(_features, type);
    }
}

void QualityConfig::SetLevel(QualityConfigType type, int level)
{
    switch (type)
    {
    case QualityConfigType::FPSTargetQuality:
        _fpsTarget.Set(static_cast<ZUB::FPSTargetQualityLevel>(level));
        break;
    case QualityConfigType::InputDelayFrames:
        _inputDelayFrames.Set(level);
        break;
    case QualityConfigType::GraphicsQuality:
        Choose(static_cast<ZUB::GraphicsQualityLevel>(level));
        _features = Preset();
        break;
    default:
        VisitFeatures(_features, [&](QualityConfigType feature, auto, auto& value) {
            if (feature == type)
                value = static_cast<std::remove_reference_t<decltype(value)>>(level);
        });
        ChooseMatchingPreset();
    }
    Save();
    if (type != QualityConfigType::InputDelayFrames && type < QualityConfigType::AvatarQuality)
        ApplyToDevice();
    Publish();
}

void QualityConfig::Choose(ZUB::GraphicsQualityLevel level)
{
    _chosenLevel = level;
    if (level == _defaultLevel)
        _chosenLevel.reset();
}

// Without a match, the former preset stays, because the features are saved as differences from it.
void QualityConfig::ChooseMatchingPreset()
{
    for (int i = 0; i <= Highest(QualityConfigType::GraphicsQuality); i++)
    {
        const auto level = static_cast<ZUB::GraphicsQualityLevel>(i);
        if (GraphicsQualitySettings::FromGraphicsQualityLevel(level) == _features)
            Choose(level);
    }
}

void QualityConfig::Load()
{
    _fpsTarget.Set(static_cast<ZUB::FPSTargetQualityLevel>(
        _preferences.GetInt(k_fpsTargetKey, static_cast<int>(ZUB::FPSTargetQualityLevel::_60))));
    _inputDelayFrames.Set(std::clamp(
        _preferences.GetInt(k_inputDelayKey, k_defaultInputDelayFrames), 0,
        Highest(QualityConfigType::InputDelayFrames)));
    if (_preferences.Has(k_graphicsKey))
        _chosenLevel =
            static_cast<ZUB::GraphicsQualityLevel>(_preferences.GetInt(k_graphicsKey, static_cast<int>(_defaultLevel)));

    _features = Preset();
    VisitFeatures(_features, [this](QualityConfigType type, const char* key, auto& value) {
        using Level = std::remove_reference_t<decltype(value)>;
        int stored = _preferences.GetInt(key, static_cast<int>(value));
        if (type == QualityConfigType::AntiAliasingQuality)
            stored = std::clamp(stored, 0, Highest(type)); // because 2 to this power is the number of samples
        if constexpr (std::is_same_v<Level, bool>)
            value = stored == 1;
        else
            value = static_cast<Level>(stored);
    });
}

void QualityConfig::Save()
{
    const auto store = [this](const char* key, int value, int absent) {
        if (value == absent)
            _preferences.Delete(key);
        else
            _preferences.SetInt(key, value);
    };
    store(k_fpsTargetKey, static_cast<int>(_fpsTarget.Get()), static_cast<int>(ZUB::FPSTargetQualityLevel::_60));
    store(k_inputDelayKey, _inputDelayFrames.Get(), k_defaultInputDelayFrames);
    store(k_graphicsKey, static_cast<int>(EffectiveLevel()), static_cast<int>(_defaultLevel));
    VisitFeatures(_features, [&](QualityConfigType type, const char* key, auto value) {
        store(key, static_cast<int>(value), FeatureLevel(Preset(), type));
    });
    _preferences.Save();
}

void QualityConfig::ApplyToDevice()
{
    if (_fpsTarget.Get() == ZUB::FPSTargetQualityLevel::_30)
        _frames.SetTargetFrameRate(30);
    else if (_fpsTarget.Get() == ZUB::FPSTargetQualityLevel::_60)
        _frames.SetTargetFrameRate(60);

    _device.SetSamples(1 << static_cast<int>(_features.antiAliasingQualityLevel));
    switch (_features.renderScaleQualityLevel)
    {
    case ZUB::RenderScaleQualityLevel::Low:
        _device.SetRenderScale(0.5F);
        break;
    case ZUB::RenderScaleQualityLevel::Medium:
        _device.SetRenderScale(0.75F);
        break;
    case ZUB::RenderScaleQualityLevel::High:
        _device.SetRenderScale(1);
        break;
    }
    const auto shadows = _features.shadowsQualityLevel;
    using Level = ZUB::ShadowsQualityLevel;
    _device.SetShadows({
        .areOn = shadows != Level::Disabled,
        .areSoft = shadows > Level::Low,
        .mapSize = shadows < Level::Low ? 2048 : 4096,
        .cascades = shadows == Level::High ? 4 : 1,
    });
}

void QualityConfig::Publish()
{
    _graphics.Set(_features == Preset() ? EffectiveLevel() : ZUB::GraphicsQualityLevel::Custom);
    _antiAliasing.Set(_features.antiAliasingQualityLevel);
    _renderScale.Set(_features.renderScaleQualityLevel);
    _shadows.Set(_features.shadowsQualityLevel);
    _avatar.Set(_features.avatarQualityLevel);
    _avatarFace.Set(_features.avatarFaceQualityLevel);
    _environment.Set(_features.environmentQualityLevel);
    _environmentEffects.Set(_features.environmentEffectsQualityLevel);
}

} // namespace ZUB
