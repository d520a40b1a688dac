// The main menu: where its buttons lead, and what the settings and leaderboard screens ask for.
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

struct OpenDiscordMessage { bool isCampaign; }; // false for the plain invitation

} // namespace ZUB
