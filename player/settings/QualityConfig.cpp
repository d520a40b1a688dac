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

using enum QualityConfigType;
using Levels = QualitySettings;

struct Setting
{
    QualityConfigType type;
    const char* key; // the preference's key
    int highest;     // the lowest level is 0
    bool isApplied;  // ApplyToDevice passes the setting to the graphics device or the frame loop
    bool isSwitch;
    int (*get)(const Levels&);
    void (*set)(Levels&, int level);
};

template <auto Level>
constexpr Setting Row(QualityConfigType type, const char* key, int highest, bool isApplied)
{
    using T = std::remove_cvref_t<decltype(std::declval<Levels>().*Level)>;
    return {
        .type = type,
        .key = key,
        .highest = highest,
        .isApplied = isApplied,
        .isSwitch = std::is_same_v<T, bool>,
        .get = [](const Levels& settings) { return static_cast<int>(settings.*Level); },
        .set = [](Levels& settings, int level) { settings.*Level = static_cast<T>(level); }};
}

// GraphicsQuality, the preset, is loaded before the features below it, because it determines their defaults.
constexpr Setting k_settings[] = {
    Row<&Levels::fpsTargetQualityLevel>(FPSTargetQuality, "FPSTargetQualityLevel", 1, true),
    Row<&Levels::inputDelayFrames>(InputDelayFrames, "InputDelayFrames", 6, false),
    Row<&Levels::graphicsQualityLevel>(GraphicsQuality, "GraphicsQualityLevel", 4, true),
    Row<&Levels::antiAliasingQualityLevel>(AntiAliasingQuality, "AntiAliasingQualityLevel", 3, true),
    Row<&Levels::renderScaleQualityLevel>(RenderScaleQuality, "RenderScaleQualityLevel", 2, true),
    Row<&Levels::shadowsQualityLevel>(ShadowsQuality, "ShadowsQualityLevel", 4, true),
    Row<&Levels::avatarQualityLevel>(AvatarQuality, "AvatarQualityLevel", 3, false),
    Row<&Levels::avatarFaceQualityLevel>(AvatarFaceQuality, "AvatarFaceQualityLevel", 1, false),
    Row<&Levels::environmentQualityLevel>(EnvironmentQuality, "EnvironmentQualityLevel", 1, false),
    Row<&Levels::environmentEffectsQualityLevel>(EnvironmentEffectsQuality, "EnvironmentEffectsQualityLevel", 1, false),
};

const Setting& Find(QualityConfigType type)
{
    const auto found = std::ranges::find(k_settings, type, &Setting::type);
    if (found == std::end(k_settings))
        throw std::out_of_range("qualityConfigType: " + std::to_string(static_cast<int>(type)));
    return *found;
}

// Whether the setting is the preset, or one of the levels that the preset determines.
bool IsGraphics(QualityConfigType type) { return type != FPSTargetQuality && type != InputDelayFrames; }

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
      _defaultPreset(LevelForMemory(device.MemoryMegabytes()))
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

void QualityConfig::DecreaseQualityConfig(QualityConfigType type) { SetLevel(type, Find(type).get(_levels) - 1); }

void QualityConfig::IncreaseQualityConfig(QualityConfigType type) { SetLevel(type, Find(type).get(_levels) + 1); }

void QualityConfig::SetQualityConfig(QualityConfigType type, int qualityLevel)
{
    // Switches treat any level but 0 as on, even a negative one.
    SetLevel(type, Find(type).isSwitch ? qualityLevel != 0 : qualityLevel);
}

void QualityConfig::SetLevel(QualityConfigType type, int level)
{
    const Setting& setting = Find(type);
    setting.set(_levels, std::clamp(level, 0, setting.highest));
    if (type == GraphicsQuality)
        static_cast<GraphicsQualitySettings&>(_levels) = Preset();
    else if (IsGraphics(type))
        ChooseMatchingPreset();
    Save(type);
    if (setting.isApplied)
        ApplyToDevice();
    Publish();
}

// Selects the preset that matches the current levels. If none does, the former preset stays, because the levels are
// saved as differences from it.
void QualityConfig::ChooseMatchingPreset()
{
    for (int i = 0; i <= Find(GraphicsQuality).highest; i++)
    {
        const auto level = static_cast<ZUB::GraphicsQualityLevel>(i);
        if (GraphicsQualitySettings::FromGraphicsQualityLevel(level) == _levels)
            _levels.graphicsQualityLevel = level;
    }
}

QualitySettings QualityConfig::Defaults() const
{
    Levels defaults{Preset()};
    defaults.graphicsQualityLevel = _defaultPreset;
    return defaults;
}

void QualityConfig::Load()
{
    _levels.graphicsQualityLevel = _defaultPreset;
    for (const Setting& setting : k_settings)
    {
        int level = _preferences.GetInt(setting.key, setting.get(Defaults()));
        if (setting.isSwitch)
            level = level == 1;
        // Clamps the levels that are used as numbers. An unknown level of another setting has no effect.
        if (setting.type == QualityConfigType::InputDelayFrames || setting.type == AntiAliasingQuality)
            level = std::clamp(level, 0, setting.highest);
        setting.set(_levels, level);
    }
}

// Saves only what the player has changed, because another copy of the game may have changed the rest. The graphics
// settings are saved together, because their levels are stored as differences from the preset.
void QualityConfig::Save(QualityConfigType changed)
{
    const Levels defaults = Defaults();
    for (const Setting& setting : k_settings)
    {
        if (setting.type != changed && !(IsGraphics(setting.type) && IsGraphics(changed)))
            continue;
        if (const int level = setting.get(_levels); level == setting.get(defaults))
            _preferences.Delete(setting.key);
        else
            _preferences.SetInt(setting.key, level);
    }
    _preferences.Save();
}

void QualityConfig::ApplyToDevice()
{
    if (_levels.fpsTargetQualityLevel == ZUB::FPSTargetQualityLevel::_30)
        _frames.SetTargetFrameRate(30);
    else if (_levels.fpsTargetQualityLevel == ZUB::FPSTargetQualityLevel::_60)
        _frames.SetTargetFrameRate(60);

    _device.SetSamples(1 << static_cast<int>(_levels.antiAliasingQualityLevel));
    switch (_levels.renderScaleQualityLevel)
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
    const auto shadows = _levels.shadowsQualityLevel;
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
    _fpsTarget.Set(_levels.fpsTargetQualityLevel);
    _inputDelayFrames.Set(_levels.inputDelayFrames);
    _graphics.Set(_levels == Preset() ? _levels.graphicsQualityLevel : ZUB::GraphicsQualityLevel::Custom);
    _antiAliasing.Set(_levels.antiAliasingQualityLevel);
    _renderScale.Set(_levels.renderScaleQualityLevel);
    _shadows.Set(_levels.shadowsQualityLevel);
    _avatar.Set(_levels.avatarQualityLevel);
    _avatarFace.Set(_levels.avatarFaceQualityLevel);
    _environment.Set(_levels.environmentQualityLevel);
    _environmentEffects.Set(_levels.environmentEffectsQualityLevel);
}

} // namespace ZUB
