#include "metagame/ReadOnlyData.h"

namespace ZUB
{

struct StoredViewData
{
    std::optional<std::string> readyPlayerMeUrl;
};

void Read(Platform::JsonReader& json, StoredViewData& data)
{
    ReadField(json, "ReadyPlayerMeUrl", data.readyPlayerMeUrl);
}

struct StoredLoadout
{
    std::string basicStateSet;
    std::vector<std::string> deck;
};

void Read(Platform::JsonReader& json, StoredLoadout& loadout)
{
    ReadField(json, "BasicStateSet", loadout.basicStateSet);
    ReadField(json, "Deck", loadout.deck);
}

std::optional<std::string> ReadOnlyData::ReadyPlayerMeUrl() const
{
    return Json<StoredViewData>("BattlerViewData").value_or(StoredViewData()).readyPlayerMeUrl;
}

PlayerLoadout ReadOnlyData::Loadout(const std::function<bool(const std::string&)>& hasCard) const
{
    auto stored = Json<StoredLoadout>("BattlerLoadoutData");
    if (!stored)
        return {};
    stored->deck.resize(k_deckSize);
    for (auto& card : stored->deck)
        if (!hasCard(card))
            card.clear();
    return {stored->basicStateSet.empty() ? "DefaultSet" : stored->basicStateSet, std::move(stored->deck)};
}

} // namespace ZUB
