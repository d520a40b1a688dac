// The levels of the quality settings. The preferences store their numbers, so don't reorder them.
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

    // The preset for the level; for an unknown level, the preset for Medium.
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
