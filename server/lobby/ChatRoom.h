#pragma once

#include "services/remote/OnlineRecords.h"

#include <deque>
#include <functional>
#include <optional>
#include <set>

namespace ZUB
{

// Presence and private messages. Times are in seconds, on the caller's clock. The caller has to authenticate the
// players.
class ChatRoom
{
public:
    using Listener =
        std::function<void(const std::string& sender, const std::string& receiver, const std::string& text)>;

    // The listener is called for every text that is delivered.
    explicit ChatRoom(Listener listener) : _listener(std::move(listener)) {}

    // Half of the player's queue for unread messages is reserved for `addedFriends`, whom the player has added. The
    // call's own list of friends isn't used for this, because it includes everybody who has added the player.
    void Take(const ChatCall& call, std::set<std::string> addedFriends, double now);

    // The answer to a pending long-polling call, or nothing while there is no news. Ask once a second while the call is
    // pending, because that also keeps the player online. If a newer call has replaced this one, the answer is empty.
    std::optional<ChatNews> News(const ChatCall& call, double now);

private:
    struct Guest
    {
        std::string connection;
        std::int64_t turn = 0;
        int status = 0;
        std::map<std::string, int> friends; // including those who only added this player
        std::set<std::string> addedFriends;
        double seen = 0;
        std::int64_t heard = 0;     // last sequence number received
        std::deque<ChatText> texts; // not yet acknowledged by the client
        std::int64_t lastNumber = 0;
    };

    void Deliver(const std::string& sender, const ChatText& text, double now);
    int StatusFor(const std::string& viewer, const std::string& player, double now) const;

    Listener _listener;
    std::map<std::string, Guest> _guests; // by player
};

} // namespace ZUB
