#pragma once

#include "framework/navigation/NavigationNodeBase.h"
#include "metagame/PlayerLoadout.h"
#include "platform/reactive/SharedList.h"

#include <string>
#include <vector>

namespace ZUB
{

// The player's deck with all its slots. "" is an empty slot.
std::vector<std::string> FullDeck(const Platform::SharedList<std::string>& cards);
std::vector<std::string> DeckOf(Platform::Scope& container);
void SetDeck(Platform::Scope& container, std::vector<std::string> deck);

// Replaces the first occurrence of the card in the deck. Returns false if the deck doesn't contain it.
bool Replace(Platform::Scope& container, const std::string& card, const std::string& by);

} // namespace ZUB
