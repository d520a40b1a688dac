#include "services/local/PlayerRecord.h"

#include "services/local/Database.h"

namespace ZUB
{

std::int32_t* PlayerRecord::Balance(std::string_view currency)
{
    if (currency == "SC")
        return &coins;
    if (currency == "HC")
        return &drops;
    if (currency == "SO")
        return &offers;
    return nullptr;
}

PlayerRecord CreatePlayer(Database& database, std::string playerId, std::int64_t now)
{
    PlayerRecord player;
    auto rows = database.Query(
        "INSERT INTO players (playerId, created, displayName) VALUES (?, ?, '') RETURNING id", playerId, now);
    rows.Next();
    player.id = rows.Number(0);
    player.playerId = std::move(playerId);
    player.created = now;
    return player;
}

std::optional<std::int64_t> FindByPlayerId(Database& database, const std::string& playerId)
{
    auto rows = database.Query("SELECT id FROM players WHERE playerId = ?", playerId);
    return rows.Next() ? std::optional(rows.Number(0)) : std::nullopt;
}

PlayerRecord LoadPlayer(Database& database, std::int64_t id)
{
    auto rows = database.Query(
        "SELECT playerId, created, isDebug, displayName, avatarUrl, coins, drops, offers, xp, trophies, wins, draws, "
        "losses, battleTokens, battleTrackFull, lastGift, lastAd, adsWatched, campaignClaimed, tutorialStep, viewData, "
        "loadoutData, chatToken FROM players WHERE id = ?",
        id);
    if (!rows.Next())
        throw DatabaseError("there is no such player", DatabaseFault::Permanent);

    int column = 0;
    const auto number = [&] { return static_cast<std::int32_t>(rows.Number(column++)); };
    const auto time = [&] { return rows.OptionalNumber(column++); };
    const auto text = [&] { return rows.OptionalText(column++); };

    PlayerRecord player;
    player.id = id;
    player.playerId = rows.Text(column++);
    player.created = rows.Number(column++);
    player.isDebug = number() != 0;
    player.displayName = rows.Text(column++);
    player.avatarUrl = text();
    player.coins = number();
    player.drops = number();
    player.offers = number();
    player.xp = number();
    player.trophies = number();
    player.wins = number();
    player.draws = number();
    player.losses = number();
    player.battleTokens = number();
    player.battleTrackFull = time();
    player.lastGift = time();
    player.lastAd = time();
    player.adsWatched = number();
    player.campaignClaimed = time();
    player.tutorialStep = text();
    player.viewData = text();
    player.loadoutData = text();
    player.chatToken = rows.Number(column++);
    return player;
}

void SavePlayer(Database& database, const PlayerRecord& player)
{
    database.Run(
        "UPDATE players SET displayName = ?, avatarUrl = ?, coins = ?, drops = ?, offers = ?, xp = ?, trophies = ?, "
        "wins = ?, draws = ?, losses = ?, battleTokens = ?, battleTrackFull = ?, lastGift = ?, lastAd = ?, "
        "adsWatched = ?, campaignClaimed = ?, tutorialStep = ?, viewData = ?, loadoutData = ?, chatToken = ? "
        "WHERE id = ?",
        player.displayName, player.avatarUrl, player.coins, player.drops, player.offers, player.xp, player.trophies,
        player.wins, player.draws, player.losses, player.battleTokens, player.battleTrackFull, player.lastGift,
        player.lastAd, player.adsWatched, player.campaignClaimed, player.tutorialStep, player.viewData,
        player.loadoutData, player.chatToken, player.id);
}

} // namespace ZUB
