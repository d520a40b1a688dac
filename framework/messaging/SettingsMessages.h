// Changes to the settings. The settings models handle them, whichever screen is open.
#pragma once

#include "framework/messaging/SettingsTypes.h"

// clang-format off
namespace ZUB
{

struct SetVolumeMessage { ZUB::VolumeType volumeType; int volume; };
struct ToggleMuteMessage { ZUB::VolumeType volumeType; };

struct SetQualityConfigMessage { ZUB::QualityConfigType qualityConfigType; int qualityLevel; };
struct IncreaseQualityConfigMessage { ZUB::QualityConfigType qualityConfigType; };
struct DecreaseQualityConfigMessage { ZUB::QualityConfigType qualityConfigType; };

struct NextLocaleMessage {};
struct PreviousLocaleMessage {};

struct SetBattleHUDConfigMessage { ZUB::BattleHUDConfigType battleHUDConfigType; int battleHUDLevel; };
struct IncreaseBattleHUDConfigMessage { ZUB::BattleHUDConfigType battleHUDConfigType; };
struct DecreaseBattleHUDConfigMessage { ZUB::BattleHUDConfigType battleHUDConfigType; };

// Nothing publishes these yet.
struct IncreaseQualityLevelMessage {};
struct DecreaseQualityLevelMessage {};
struct IncreaseFPSTargetQualityMessage {};
struct DecreaseFPSTargetQualityMessage {};
struct IncreaseAntiAliasingQualityMessage {};
struct DecreaseAntiAliasingQualityMessage {};
struct IncreaseRenderScaleQualityMessage {};
struct DecreaseRenderScaleQualityMessage {};
struct IncreaseShadowsQualityMessage {};
struct DecreaseShadowsQualityMessage {};
struct IncreaseAvatarQualityMessage {};
struct DecreaseAvatarQualityMessage {};
struct IncreaseInputDelayFramesMessage {};
struct DecreaseInputDelayFramesMessage {};
struct ToggleHDRQualityMessage {};
struct ToggleAvatarFaceQualityMessage {};
struct ToggleEnvironmentQualityMessage {};
struct ToggleEnvironmentEffectsQualityMessage {};

} // namespace ZUB
