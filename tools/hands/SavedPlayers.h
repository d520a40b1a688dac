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

// What the game shows of the player: "coins", "card AxeKick"… Nothing while the game is still saving, or when it isn't
// on the home screen.
using Facts = std::map<std::string, std::string>;
std::optional<Facts> ShownFacts(const HeldGame& game, const ZUB::BackendContent& content);

// Checks that the players saved in the folder obey the game's rules, and that the current player was saved as the game
// showed them.
void CheckPlayers(
    const std::string& dataFolder, const ZUB::BackendContent& content, const std::optional<Facts>& shown,
    Findings& findings);

// Gives the players all cards, the debug menu, many friends, and a lot of money or none.
void MakeRich(const std::string& dataFolder, const ZUB::BackendContent& content, bool hasMoney);
