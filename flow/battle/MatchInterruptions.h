// Wrappers that can end the steps of an online match early.
#pragma once

#include "framework/navigation/NavigationNodeBase.h"
#include "framework/screens/MessageModel.h"

namespace ZUB
{

// Runs the step. A CancelMessage cancels it, and then leads to cancelCommandFactory.
Platform::Task<NavigationCommand> UnlessPlayerCancels(
    Platform::Scope& container, Platform::CancellationToken cancellation, NavigationCommandFactory cancelCommandFactory,
    std::function<Platform::Task<NavigationCommand>(Platform::CancellationToken)> step);

// Like UnlessPlayerCancels, but in a friendly match also tells the friend, who would otherwise keep waiting.
Platform::Task<NavigationCommand> UnlessPlayerCallsOff(
    Platform::Scope& container, Platform::CancellationToken cancellation, NavigationCommandFactory cancelCommandFactory,
    std::function<Platform::Task<NavigationCommand>(Platform::CancellationToken)> step);

// When the game server is lost during the step, shows the message and goes back. Also reloads the player's data,
// because the server records the fight's result without this client.
Platform::Task<NavigationCommand> UnlessServerIsLost(
    Platform::Scope& container, Platform::Task<NavigationCommand> step, Messages message = Messages::GameServerLost);

// Registered in a match's scope: where the player goes when the opponent doesn't show up.
struct NextOpponent
{
    NavigationCommandFactory commandFactory;
};

// Goes back when the friend in a friendly match cancels it. In other matches, this only runs the step.
Platform::Task<NavigationCommand> UnlessFriendCallsOff(
    Platform::Scope& container, Platform::CancellationToken cancellation,
    std::function<Platform::Task<NavigationCommand>(Platform::CancellationToken)> step);
// For the steps before the fight. If the opponent doesn't show up, the server ends the match, and this returns the
// NextOpponent's command. Without a NextOpponent, it combines UnlessFriendCallsOff and UnlessServerIsLost.
Platform::Task<NavigationCommand> UnlessOpponentIsMissing(
    Platform::Scope& container, Platform::CancellationToken cancellation,
    std::function<Platform::Task<NavigationCommand>(Platform::CancellationToken)> step);

// Shows a toast once the menu is back, because the menu ignores earlier ones.
void ShowToastInMenu(Platform::Scope& container, Messages message);

} // namespace ZUB
