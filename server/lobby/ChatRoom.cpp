#include "server/lobby/ChatRoom.h"

#include <algorithm>

namespace ZUB
{
namespace
{

constexpr int k_offline = 0;
constexpr double k_longestSilence = 3; // seconds without a call until a player counts as offline
constexpr double k_forgotten = 60;
constexpr std::size_t k_maxWaiting = 100;
constexpr std::size_t k_maxFromStrangers = k_maxWaiting / 2; // the rest of the queue is reserved for friends
constexpr std::int64_t k_maxHeard = std::int64_t{1} << 53;   // keeps sequence numbers from overflowing

} // namespace

void ChatRoom::Take(const ChatCall& call, std::set<std::string> addedFriends, double now)
{
    std::erase_if(_guests, [now](const auto& entry) { return now - entry.second.seen > k_forgotten; });
    Guest& guest = _guests[call.playerId];
    if (guest.connection != call.connection)
    {
        if (call.isLeaving)
            return; // ignored, because a newer connection has replaced this one
        guest = {.connection = call.connection, .lastNumber = std::clamp(call.heard, std::int64_t{0}, k_maxHeard)};
    }
    guest.seen = now;
    guest.addedFriends = std::move(addedFriends);
    if (call.turn > guest.turn)
    {
        guest.turn = call.turn;
        guest.status = call.status;
        guest.friends = call.friends;
    }
    while (!guest.texts.empty() && guest.texts.front().number <= call.heard)
        guest.texts.pop_front();
    for (const ChatText& text : call.texts)
        if (text.number > guest.heard)
        {
            guest.heard = text.number;
            Deliver(call.playerId, text, now);
        }
    if (call.isLeaving)
        _guests.erase(call.playerId);
}

void ChatRoom::Deliver(const std::string& sender, const ChatText& text, double now)
{
    const auto found = _guests.find(text.player);
    if (found == _guests.end() || now - found->second.seen > k_longestSilence || text.text.size() > k_longestChatText)
        return;
    Guest& receiver = found->second;
    if (receiver.texts.size() >= (receiver.addedFriends.contains(sender) ? k_maxWaiting : k_maxFromStrangers))
        return;
    receiver.texts.push_back({++receiver.lastNumber, sender, text.text});
    _listener(sender, text.player, text.text);
}

std::optional<ChatNews> ChatRoom::News(const ChatCall& call, double now)
{
    const auto found = _guests.find(call.playerId);
    if (found == _guests.end() || found->second.connection != call.connection || found->second.turn > call.turn)
        return ChatNews();
    Guest& guest = found->second;
    guest.seen = now;

    ChatNews news{.heard = guest.heard};
    for (const auto& [player, known] : call.friends)
        if (const int status = StatusFor(call.playerId, player, now); status != known)
            news.statuses[player] = status;
    std::ranges::copy_if(
        guest.texts, std::back_inserter(news.texts), [&](const ChatText& text) { return text.number > call.heard; });
    const bool mustConfirm = !call.texts.empty() || call.turn == 1; // the client waits for an acknowledgement
    const bool isEmpty = news.statuses.empty() && news.texts.empty();
    return isEmpty && !mustConfirm ? std::nullopt : std::optional(std::move(news));
}

// Only mutual friends see each other's status.
int ChatRoom::StatusFor(const std::string& viewer, const std::string& player, double now) const
{
    const auto found = _guests.find(player);
    const bool isVisible = found != _guests.end() && now - found->second.seen <= k_longestSilence &&
                           found->second.friends.contains(viewer);
    return isVisible ? found->second.status : k_offline;
}

} // namespace ZUB
