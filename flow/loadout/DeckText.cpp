#include "flow/loadout/DeckText.h"

#include "platform/base/Base64.h"
#include "platform/base/Trimmed.h"

#include <nlohmann/json.hpp>

#include <stdexcept>

namespace ZUB::DeckText
{

std::string Write(const std::vector<std::string>& deck)
{
    std::string text;
    for (const std::string& card : deck)
        text += "# " + card + "\n";
    text += "# This is your deck list. To import it, copy the text below and paste it in the game.\n";
    return text + Platform::EncodeBase64(nlohmann::json{{"Deck", deck}}.dump());
}

std::string_view FindPayload(std::string_view text)
{
    while (!text.empty())
    {
        const std::size_t end = text.find('\n');
        const std::string_view line = Platform::Trimmed(text.substr(0, end));
        text = end == std::string_view::npos ? std::string_view() : text.substr(end + 1);
        if (!line.empty() && line.front() != '#')
            return line;
    }
    return {};
}

std::optional<std::vector<std::string>> Read(std::string_view payload)
{
    const auto bytes = Platform::DecodeBase64(payload);
    if (!bytes)
        throw std::invalid_argument("It isn't Base64.");
    const auto json = nlohmann::json::parse(*bytes, nullptr, false);
    if (json.is_null())
        return {};
    if (!json.is_object() || !json.contains("Deck") || !json["Deck"].is_array())
        throw std::invalid_argument("It holds no deck.");
    std::vector<std::string> deck;
    for (const auto& card : json["Deck"])
    {
        if (!card.is_string())
            throw std::invalid_argument("One of its cards has no id.");
        deck.push_back(card);
    }
    return deck;
}

} // namespace ZUB::DeckText
