#pragma once

#include <map>
#include <optional>
#include <string>

class Findings;
class HeldGame;
namespace ZUB
{
struct BackendContent;
}

// A player's data as text, by names such as "coins" or "card AxeKick".
using Facts = std::map<std::string, std::string>;
// The player's data as the client shows it; std::nullopt while the client is saving, or not on the home screen.
std::optional<Facts> ShownFacts(const HeldGame& game, const ZUB::BackendContent& content);

// Checks that the players saved in the folder obey the game's rules, and that the current player was saved as the game
// showed them.
void CheckPlayers(
    const std::string& dataFolder, const ZUB::BackendContent& content, const std::optional<Facts>& shown,
    Findings& findings);

// Gives the players all cards, the debug menu, many friends, and a lot of money or none.
void MakeRich(const std::string& dataFolder, const ZUB::BackendContent& content, bool hasMoney);
