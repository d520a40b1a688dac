// Sent by the main menu's buttons, and by the settings and leaderboard screens.
#pragma once

#include <string>

// clang-format off
namespace ZUB
{

struct OpenHomeMessage {};
struct OpenStoreMessage {};
struct OpenLoadoutMessage {};
struct OpenFriendsListMessage {};
struct OpenRankingsMessage {};

struct StartFightMessage {};
struct CompleteDailyTrainingMessage {};
struct OpenAvatarEditorMessage {};
struct OpenSettingsMessage {};

struct OpenAudioSettingsMessage {};
struct OpenVideoSettingsMessage {};
struct OpenAdvancedSettingsMessage {};
struct OpenLanguageSettingsMessage {};
struct RunTestBattleMessage {};
struct RunTutorialBattleMessage {};
struct LinkFacebookMessage {};
struct LinkPlatformMessage {};
struct ChangeNameMessage { std::string newName; };
struct OpenDebugMessage {};
struct SetLocaleMessage { std::string localeCode; };

struct OpenDiscordMessage { bool isCampaign; }; // true to claim the campaign's reward, too

} // namespace ZUB
