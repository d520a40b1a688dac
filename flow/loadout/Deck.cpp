#include "flow/loadout/Deck.h"

#include "metagame/IPlayerData.h"
#include "metagame/IZUBApi.h"
#include "platform/container/Scope.h"

#include <algorithm>

namespace ZUB
{

std::vector<std::string> FullDeck(const Platform::SharedList<std::string>& cards)
{
    std::vector<std::string> deck = cards ? *cards : std::vector<std::string>();
    deck.resize(std::max(deck.size(), k_deckSize));
    return deck;
}

std::vector<std::string> DeckOf(Platform::Scope& container)
{
    return FullDeck(container.Resolve<IPlayerData>()->GetDeck());
}

void SetDeck(Platform::Scope& container, std::vector<std::string> deck)
{
    container.Resolve<IZUBGameApi>()->SetDeck(std::move(deck)).Forget();
}

bool Replace(Platform::Scope& container, const std::string& card, const std::string& by)
{
    auto deck = DeckOf(container);
    const auto slot = std::ranges::find(deck, card);
    if (slot == deck.end())
        return false;
    *slot = by;
    SetDeck(container, std::move(deck));
    return true;
}

} // namespace ZUB
