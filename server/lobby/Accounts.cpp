#include "server/lobby/Accounts.h"

#include "metagame/ReadOnlyData.h"
#include "metagame/TitleCatalog.h"
#include "metagame/TitleData.h"
#include "platform/base/Random.h"

#include <algorithm>

namespace ZUB
{
namespace
{

[[noreturn]] void Refuse(BackendErrorCode code, const std::string& text) { throw BackendException({code, text}); }

std::map<std::string, int> CardLevels(const std::vector<ItemInstance>& items)
{
    std::map<std::string, int> levels;
    for (const auto& item : items)
        if (item.itemClass == "Card")
        {
            const auto data = item.customData.value_or(std::map<std::string, std::string>());
            const auto level = data.find("Level");
            levels[item.itemId] = level == data.end() ? 0 : ReadNumber(level->second);
        }
    return levels;
}

// The player's loadout and level for a battle, computed as on the client.
PlayerProperties ReadProperties(const PlayerInfo& info, const std::vector<CatalogItem>& items)
{
    TitleData titleData;
    titleData.LoadTitleData(info.titleData.value());
    TitleCatalog catalog;
    catalog.LoadCatalog(items);
    const ReadOnlyData data(info.readOnlyData.value());
    const auto levels = CardLevels(info.inventory.value());
    const auto hasCard = [&](const std::string& card) { return levels.contains(card); };
    const auto loadout = data.Loadout(hasCard);

    const std::string moveSetId = loadout.basicStateSet.value_or("");
    const auto* const moveSet = catalog.BasicStateSets().Find(moveSetId);
    if (!moveSet || !std::ranges::all_of(moveSet->requirements, hasCard) || HasEmptySlot(loadout.deck))
        Refuse(BackendErrorCode::Refused, "The player has no complete loadout");

    Platform::Random random;
    PlayerProperties player{
        .name = info.playerProfile.value().displayName.value_or(""),
        .seed = random.Range(1, std::numeric_limits<int>::max()),
        .level = titleData.CalculateLevel(static_cast<float>(data.Number("XP"))),
        .trophies = data.Number("Trophies"),
        .basicStateSet = moveSetId,
        .readyPlayerMeUrl = data.ReadyPlayerMeUrl().value_or("")};
    for (const auto& card : loadout.deck)
        player.deck.push_back({card, BattleLevel(titleData, catalog, card, levels.at(card))});
    return player;
}

} // namespace

BackendReply Accounts::Answer(const std::string& ticket, const BackendRequest& request)
{
    const std::scoped_lock lock(_mutex);
    return _backend.Answer(ticket, request, std::chrono::floor<std::chrono::seconds>(std::chrono::system_clock::now()));
}

std::string Accounts::PlayerOf(const std::string& ticket) const
{
    auto player = _tokens->PlayerOf(ticket);
    if (!player)
        Refuse(BackendErrorCode::NotSignedIn, "Nobody is signed in");
    return *std::move(player);
}

template <typename Request>
typename Request::Answer Accounts::Ask(const std::string& playerId, const Request& request)
{
    auto reply = Answer(_tokens->TicketOf(playerId), request);
    if (const auto* error = std::get_if<BackendError>(&reply))
        throw BackendException(*error);
    return std::get<typename Request::Answer>(std::move(reply));
}

PlayerProperties Accounts::PropertiesOf(const std::string& playerId)
{
    constexpr PlayerInfoParts k_parts{
        .titleData = true, .playerProfile = true, .inventory = true, .readOnlyData = true};
    const auto info = Ask(playerId, GetPlayerInfoRequest{k_parts});
    return ReadProperties(info.value(), Ask(playerId, GetCatalogItemsRequest()));
}

std::set<std::string> Accounts::AddedFriends(const std::string& playerId)
{
    const std::scoped_lock lock(_mutex);
    return _backend.AddedFriends(playerId);
}

void Accounts::Befriend(const std::string& playerId, const std::string& otherId)
{
    // Errors are ignored: they mean that the player has added the other before, or has no room for more friends.
    Answer(_tokens->TicketOf(playerId), AddFriendRequest{otherId});
    Answer(_tokens->TicketOf(otherId), AddFriendRequest{playerId});
}

} // namespace ZUB
