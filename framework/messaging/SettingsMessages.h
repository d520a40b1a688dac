// Changes that the settings models pick up for as long as the game runs.
#pragma once

#include "framework/messaging/SettingsTypes.h"

// clang-format off
namespace ZUB
{

struct SetVolumeMessage { ZUB::VolumeType VolumeType; int Volume; };
struct ToggleMuteMessage { ZUB::VolumeType VolumeType; };

struct SetQualityConfigMessage { ZUB::QualityConfigType QualityConfigType; int QualityLevel; };
struct IncreaseQualityConfigMessage { ZUB::QualityConfigType QualityConfigType; };
struct DecreaseQualityConfigMessage { ZUB::QualityConfigType QualityConfigType; };

struct NextLocaleMessage {};
struct PreviousLocaleMessage {};

struct SetBattleHUDConfigMessage { ZUB::BattleHUDConfigType BattleHUDConfigType; int BattleHUDLevel; };
struct IncreaseBattleHUDConfigMessage { ZUB::BattleHUDConfigType BattleHUDConfigType; };
struct DecreaseBattleHUDConfigMessage { ZUB::BattleHUDConfigType BattleHUDConfigType; };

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
