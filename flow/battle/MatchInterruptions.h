// How the steps of an online match end before their time.
#pragma once

#include "framework/navigation/NavigationNodeBase.h"
#include "framework/screens/MessageModel.h"

namespace ZUB
{

// Carries out a step that a CancelMessage ends. The player then goes where the factory says.
Platform::Task<NavigationCommand> UnlessPlayerCancels(
    Platform::Scope& container, Platform::CancellationToken cancellation, NavigationCommandFactory cancelCommandFactory,
    std::function<Platform::Task<NavigationCommand>(Platform::CancellationToken)> step);

// The same, and the friend of a friendly match is told, who would wait in vain.
Platform::Task<NavigationCommand> UnlessPlayerCallsOff(
    Platform::Scope& container, Platform::CancellationToken cancellation, NavigationCommandFactory cancelCommandFactory,
    std::function<Platform::Task<NavigationCommand>(Platform::CancellationToken)> step);

// When the game server is lost during the step, the player is told and led back. What the fight comes to without him is
// loaded.
Platform::Task<NavigationCommand> UnlessServerIsLost(
    Platform::Scope& container, Platform::Task<NavigationCommand> step, Messages message = Messages::GameServerLost);

// In a match's scope: where its player goes when the other one hasn't come.
struct NextOpponent
{
    NavigationCommandFactory commandFactory;
};

// The player is led back, too, when the friend of a friendly match calls it off. Against others, it is the step alone.
Platform::Task<NavigationCommand> UnlessFriendCallsOff(
    Platform::Scope& container, Platform::CancellationToken cancellation,
    std::function<Platform::Task<NavigationCommand>(Platform::CancellationToken)> step);
// Both, for what comes before the fight: there, the server ends a match to which the other one hasn't come. Where there
// is a NextOpponent, the player goes on to him at once.
Platform::Task<NavigationCommand> UnlessNobodyComes(
    Platform::Scope& container, Platform::CancellationToken cancellation,
    std::function<Platform::Task<NavigationCommand>(Platform::CancellationToken)> step);

// Shows a toast once the menu is back: it doesn't show what was said before.
void TellInMenu(Platform::Scope& container, Messages message);

} // namespace ZUB
