#include "tools/hands/SavedPlayers.h"

#include "metagame/IPlayerData.h"
#include "metagame/IPlayerInventory.h"
#include "metagame/IZUBApi.h"
#include "platform/container/Scope.h"
#include "services/local/BackendContent.h"
#include "services/local/Database.h"
#include "services/local/Schema.h"
#include "tools/hands/Findings.h"
#include "tools/hands/HeldGame.h"

#include <nlohmann/json.hpp>

using namespace ZUB;

namespace
{

constexpr std::size_t k_deck = 8;

// Leaves out empty slots at the end, because saved decks don't always contain them.
std::string DeckText(std::vector<std::string> deck)
{
    while (!deck.empty() && deck.back().empty())
        deck.pop_back();
    return nlohmann::json(deck).dump();
}

// A player without a move set gets the default one at the next start.
std::string MoveSetText(const std::string& moveSet) { return moveSet.empty() ? "DefaultSet" : moveSet; }

std::string CardText(std::int64_t level, std::int64_t amount, std::int64_t spent)
{
    return "level " + std::to_string(level) + ", " + std::to_string(amount) + " copies, " + std::to_string(spent) +
           " spent";
}

// Checks one saved player, and reports what breaks the game's rules.
class PlayerCheck
{
public:
    PlayerCheck(Database& database, std::int64_t player, const BackendContent& content, Findings& findings)
        : _database(database), _player(player), _content(content), _findings(findings)
    {}

    Facts Read()
    {
        auto row = _database.Query(
            "SELECT playerId, displayName, coins, drops, xp, trophies, loadoutData FROM players WHERE id = ?", _player);
        row.Next();
        _facts = {{"id", row.Text(0)}, {"name", row.Text(1)}};
        int column = 2;
        for (const char* const name : {"coins", "drops", "xp", "trophies"})
            _facts[name] = std::to_string(row.Number(column++));
        if (const std::int64_t xp = ReadCards(); row.Number(4) < xp)
            Tell("has less XP than the upgrades gave, " + std::to_string(xp));
        if (const auto loadout = row.OptionalText(6))
            ReadLoadout(nlohmann::json::parse(*loadout));
        auto trainings = _database.Query("SELECT slot FROM trainings WHERE player = ?", _player);
        while (trainings.Next())
            if (const auto slot = trainings.Number(0); slot < 0 || slot >= _content.economy.trainingSlots)
                Tell("has a training in slot " + std::to_string(slot));
        return _facts;
    }

private:
    // Checks the player's cards, and returns the XP that their upgrades gave.
    std::int64_t ReadCards()
    {
        std::int64_t xp = 0;
        auto cards = _database.Query("SELECT itemId, level, amount, spent FROM cards WHERE player = ?", _player);
        while (cards.Next())
        {
            const std::string card = cards.Text(0);
            _facts["card " + card] = CardText(cards.Number(1), cards.Number(2), cards.Number(3));
            std::int64_t spent = 0;
            for (int level = 0; level < cards.Number(1); ++level)
                if (const auto* const step = _content.FindLevelStep(card, level))
                {
                    spent += step->copies;
                    xp += step->xp;
                }
                else
                    Tell("has " + card + " at a level that there isn't");
            if (spent != cards.Number(3))
                Tell("has spent other copies of " + card + " than its level took: " + _facts["card " + card]);
        }
        return xp;
    }

    void ReadLoadout(const nlohmann::json& loadout)
    {
        const auto deck = loadout.value("Deck", std::vector<std::string>());
        _facts["deck"] = DeckText(deck);
        const auto moveSet = loadout.value("BasicStateSet", nlohmann::json());
        _facts["move set"] = MoveSetText(moveSet.is_string() ? moveSet.get<std::string>() : "");
        if (deck.size() > k_deck)
            Tell("has too large a deck");
        for (const auto& card : deck)
            if (!card.empty() && !_facts.contains("card " + card))
                Tell("fights with " + card + ", which isn't theirs");
    }

    void Tell(const std::string& text) { _findings.Add("a player " + text); }

    Database& _database;
    const std::int64_t _player;
    const BackendContent& _content;
    Findings& _findings;
    Facts _facts;
};

void Compare(const Facts& saved, const Facts& shown, Findings& findings)
{
    for (const auto& [name, value] : saved)
        if (const auto other = shown.find(name); other == shown.end() || other->second != value)
            findings.Add(
                name + " is saved as " + value + " and shown as " + (other == shown.end() ? "nothing" : other->second));
    for (const auto& [name, value] : shown)
        if (name.starts_with("card ") && !saved.contains(name))
            findings.Add(name + " is shown and not saved");
}

} // namespace

std::optional<Facts> ShownFacts(const HeldGame& game, const BackendContent& content)
{
    const auto data = Find<IPlayerData>(*game.game);
    const auto inventory = Find<IPlayerInventory>(*game.game);
    const auto api = Find<IObservableZUBApi>(*game.game);
    if (!game.Shows("HomeScreen") || !data || !inventory || !api || api->Status()->GetSilently() != ApiStatus::Idle)
        return std::nullopt;
    Facts facts{
        {"id", game.client->PlayerId()},
        {"name", data->GetDisplayName()},
        {"coins", std::to_string(data->GetSoftCurrency())},
        {"drops", std::to_string(data->GetHardCurrency())},
        {"xp", std::to_string(data->GetXP())},
        {"trophies", std::to_string(data->GetTrophies())},
        {"move set", MoveSetText(data->GetBasicStateSet().value_or(""))}};
    if (const auto& deck = data->GetDeck())
        facts["deck"] = DeckText({deck->begin(), deck->end()});
    for (const auto& [rarity, cards] : content.cardsByRarity)
        for (const auto& card : cards)
            if (const auto owned = inventory->GetCardData(card))
                facts["card " + card] = CardText(owned->level, owned->amount, owned->spent);
    return facts;
}

void CheckPlayers(
    const std::string& dataFolder, const BackendContent& content, const std::optional<Facts>& shown, Findings& findings)
{
    Database database(dataFolder + "/players.db", k_backendSchema);
    auto players = database.Query("SELECT id FROM players WHERE playerId NOT LIKE 'rival%'");
    while (players.Next())
    {
        const Facts saved = PlayerCheck(database, players.Number(0), content, findings).Read();
        if (shown && shown->at("id") == saved.at("id"))
            Compare(saved, *shown, findings);
    }
}

void MakeRich(const std::string& dataFolder, const BackendContent& content, bool hasMoney)
{
    Database database(dataFolder + "/players.db", k_backendSchema);
    Transaction transaction(database);
    database.Run(
        "UPDATE players SET coins = ?, drops = ?, trophies = 320, isDebug = 1 WHERE playerId NOT LIKE 'rival%'",
        std::int64_t{hasMoney ? 100'000 : 0}, std::int64_t{hasMoney ? 5'000 : 0});
    for (const auto& [rarity, cards] : content.cardsByRarity)
        for (const auto& card : cards)
            database.Run(
                "INSERT INTO cards (player, itemId, amount) SELECT id, ?, 500 FROM players "
                "WHERE playerId NOT LIKE 'rival%' ON CONFLICT DO UPDATE SET amount = 500",
                card);
    database.Run("INSERT OR IGNORE INTO friends SELECT a.id, b.id FROM players a, players b "
                 "WHERE a.playerId NOT LIKE 'rival%' AND b.playerId LIKE 'rival0%'");
    transaction.Commit();
}
