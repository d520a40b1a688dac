// The settings that the messages in SettingsMessages.h can change.
#pragma once

namespace ZUB
{

enum class VolumeType
{
    Music,
    Effects,
};

enum class QualityConfigType
{
    FPSTargetQuality,
    InputDelayFrames,
    GraphicsQuality,
    AntiAliasingQuality,
    RenderScaleQuality,
    ShadowsQuality,
    AvatarQuality,
    AvatarFaceQuality,
    EnvironmentQuality,
    EnvironmentEffectsQuality,
};

enum class BattleHUDConfigType
{
    GuardButtonEnabled,
};

} // namespace ZUB
