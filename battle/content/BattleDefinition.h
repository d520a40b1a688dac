#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace ZUB
{

// The data of a battle that its simulation needs. Entries 0 and 1 of every list are battlers 0 and 1.

struct BattlerCard
{
    std::string cardId; // empty for an empty slot
    int level = 0;
};

struct BattlerDefinition
{
    std::uint32_t randomSeed = 0; // shuffles the cards; 0 leaves them in deck order
    int level = 0;                // scales the health, and the damage of the move set's hits
    int trophies = 0;
    std::string basicStateSet; // the move set's content id
    std::vector<BattlerCard> deck;
};

struct BattleDefinition
{
    std::vector<BattlerDefinition> battlers;
};

// The data of a battler that only the views need.

struct BattlerViewDefinition
{
    std::string name;
    std::string readyPlayerMeUrl; // the URL of the avatar's model, or the key of a built-in avatar
};

struct BattleViewDefinition
{
    std::vector<BattlerViewDefinition> battlerViews;
    std::string battleArena; // the scene's name
};

// Multi-line texts for logs.
std::string ToText(const BattlerDefinition& battler);
std::string ToText(const BattleDefinition& definition);
std::string ToText(const BattlerViewDefinition& battler);
std::string ToText(const BattleViewDefinition& definition);

} // namespace ZUB
