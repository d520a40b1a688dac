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

// What the game shows of the player: "coins", "card AxeKick"… Nothing while it still saves, or away from home.
using Facts = std::map<std::string, std::string>;
std::optional<Facts> ShownFacts(const HeldGame& game, const ZUB::BackendContent& content);

// Whether the players in that folder are as the rules allow, and the one who was shown is as they were shown.
void CheckPlayers(
    const std::string& dataFolder, const ZUB::BackendContent& content, const std::optional<Facts>& shown,
    Findings& findings);

// Gives the players all cards, the debug menu, many friends, and the means to try everything, or none.
void MakeRich(const std::string& dataFolder, const ZUB::BackendContent& content, bool hasMoney);
