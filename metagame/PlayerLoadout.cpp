#include "metagame/PlayerLoadout.h"

#include "metagame/ITitleCatalog.h"
#include "metagame/ITitleData.h"
#include "metagame/ProgressionData.h"

#include <algorithm>

namespace ZUB
{

bool HasEmptySlot(const std::vector<std::string>& deck)
{
    return deck.size() < k_deckSize || std::ranges::find(deck, "") != deck.end();
}

int BattleLevel(
    const IObservableTitleData& titleData, const IObservableTitleCatalog& catalog, const std::string& cardItemId,
    int ownedLevel)
{
    const auto& progression = titleData.ProgressionData();
    const int offset =
        progression ? progression->cardProgression.at(catalog.Cards()[cardItemId].rarity).levelOffset : 1;
    return ownedLevel + offset - 1;
}

} // namespace ZUB
