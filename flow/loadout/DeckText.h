#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The text form in which players exchange decks: lines for people, followed by a line that the client parses.
namespace ZUB::DeckText
{

std::string Write(const std::vector<std::string>& deck);

// The line that the client parses; empty when there is none. Ignores blanks and carriage returns, which chat programs
// add.
std::string_view FindPayload(std::string_view text);
// nullopt when the payload is a JSON null. Exceptions never quote the text, because a clipboard may hold secrets.
std::optional<std::vector<std::string>> Read(std::string_view payload);

} // namespace ZUB::DeckText
