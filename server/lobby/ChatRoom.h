#pragma once

#include "services/remote/OnlineRecords.h"

#include <deque>
#include <functional>
#include <optional>

namespace ZUB
{

// Who is there, and what they tell each other. Times are in seconds, on the caller's clock. Who calls has been checked.
class ChatRoom
{
public:
    using Listener =
        std::function<void(const std::string& sender, const std::string& receiver, const std::string& text)>;

    // The listener hears every text that finds its receiver.
    explicit ChatRoom(Listener listener) : _listener(std::move(listener)) {}

    void Take(const ChatCall& call, double now);

    // The answer to the call, or nothing as long as there is no news: ask once a second, as it also says that the game
    // is still there. The answer is empty when the game has gone on to another call.
    std::optional<ChatNews> News(const ChatCall& call, double now);

private:
    struct Guest
    {
        std::string connection;
        std::int64_t turn = 0;
        int status = 0;
        std::map<std::string, int> friends;
        double seen = 0;
        std::int64_t heard = 0;     // the last text's number
        std::deque<ChatText> texts; // that the game hasn't confirmed
        std::int64_t lastNumber = 0;
    };

    void Deliver(const std::string& sender, const ChatText& text, double now);
    int StatusFor(const std::string& viewer, const std::string& player, double now) const;

    Listener _listener;
    std::map<std::string, Guest> _guests; // by player
};

} // namespace ZUB
