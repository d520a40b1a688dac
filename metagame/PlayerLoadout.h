#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <vector>

namespace ZUB
{

class IObservableTitleCatalog;
class IObservableTitleData;

constexpr std::size_t k_deckSize = 8;

// What the player takes into a fight.
struct PlayerLoadout
{
    std::optional<std::string> basicStateSet; // the move set's item id
    std::vector<std::string> deck;            // card item ids; "" is an empty slot
};

// Players can't fight with a deck that has an empty slot.
bool HasEmptySlot(const std::vector<std::string>& deck);

// The level at which a card fights. Throws when the card isn't in the catalogue.
int BattleLevel(
    const IObservableTitleData& titleData, const IObservableTitleCatalog& catalog, const std::string& cardItemId,
    int ownedLevel);

} // namespace ZUB
