#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// How players exchange decks: as text for people, followed by a line for the game.
namespace ZUB::DeckText
{

std::string Write(const std::vector<std::string>& deck);

// The line for the game; empty when there is none. Chat programs add blanks and carriage returns.
std::string_view FindPayload(std::string_view text);
// nullopt when the payload says that there is no deck. Exceptions never quote the text, because a clipboard may hold
// secrets.
std::optional<std::vector<std::string>> Read(std::string_view payload);

} // namespace ZUB::DeckText
