// The keys of the screens that navigation nodes open. Only their types are used.
#pragma once

// clang-format off
namespace ZUB
{

struct AcceptChallengeAndWaitMatchmakingResultScreen {};
struct AddBasicStateSetToStyleScreen {};
struct AddCardToDeckScreen {};
struct AdvancedSettingsScreen {};
struct AudioSettingsScreen {};
struct AvatarFromPhotoDialogScreen {};
struct BasicStateSetMenuScreen {};
struct BattleResultScreen {};
struct BattleScreen {};
struct BattleTutorialCompleteScreen {};
struct CardInfoScreen {};
struct CardUpgradeScreen {};
struct ChallengeAndWaitForAcceptScreen {};
struct ChallengeMatchmakerScreen {};
struct DeckInventoryScreen {};
struct DeckMenuScreen {};
struct FallbackMatchScreen {};
struct FriendsListScreen {};
struct GameServerConnectionScreen {};
struct HomeScreen {};
struct InitializeAppScreen {};
struct LanguageSettingsScreen {};
struct LeaderboardScreen {};
struct LinkConflictDialogScreen {};
struct LoadPlayerDataScreen {};
struct LoginScreen {};
struct MatchmakerScreen {};
struct OptionsDialogScreen {};
struct PlayAcceptedChallengeMatchScreen {};
struct PlayChallengeMatchScreen {};
struct PlayRandomMatchScreen {};
struct RandomMatchmakerScreen {};
struct ReadyPlayerMeAvatarCreatorScreen {};
struct SelectTrainerScreen {};
struct SettingsScreen {};
struct StoreScreen {};
struct StyleInventoryScreen {};
struct TrainingCompleteScreen {};
struct TrainingInfoScreen {};
struct VideoSettingsScreen {};

} // namespace ZUB
