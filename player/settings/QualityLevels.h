// The levels of the quality settings. They are stored by number.
#pragma once

#include "battle/content/IBattleSimulationModel.h"

namespace ZUB
{

enum class GraphicsQualityLevel
{
    Custom = -1, // the features match none of the presets
    VeryLow,
    Low,
    Medium,
    High,
    VeryHigh,
};

// Frames a second.
enum class FPSTargetQualityLevel
{
    _30,
    _60,
};

enum class AntiAliasingQualityLevel
{
    Disabled,
    Low,
    Medium,
    High,
};

enum class RenderScaleQualityLevel
{
    Low,
    Medium,
    High,
};

enum class ShadowsQualityLevel
{
    Disabled,
    VeryLow,
    Low,
    Medium,
    High,
};

enum class AvatarQualityLevel
{
    VeryLow,
    Low,
    Medium,
    High,
};

// The features that make up the graphics quality. A preset sets them all, and the player may change each.
struct GraphicsQualitySettings
{
    AntiAliasingQualityLevel antiAliasingQualityLevel;
    RenderScaleQualityLevel renderScaleQualityLevel;
    ShadowsQualityLevel shadowsQualityLevel;
    AvatarQualityLevel avatarQualityLevel;
    bool avatarFaceQualityLevel;
    bool environmentQualityLevel;
    bool environmentEffectsQualityLevel;

    bool operator==(const GraphicsQualitySettings&) const = default;

    // The level's preset; Medium's for an unknown level.
    static const GraphicsQualitySettings& FromGraphicsQualityLevel(GraphicsQualityLevel level);
};

// The levels of all quality settings.
struct QualitySettings : GraphicsQualitySettings
{
    FPSTargetQualityLevel fpsTargetQualityLevel = FPSTargetQualityLevel::_60;
    int inputDelayFrames = k_defaultInputDelayFrames;
    GraphicsQualityLevel graphicsQualityLevel = GraphicsQualityLevel::Medium; // the last chosen preset
};

} // namespace ZUB
