// What games and their server tell each other beside what the backend and the avatar service do.
#pragma once

#include "services/AvatarService.h"

#include <cstddef>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace ZUB
{

// ---- Chat. A game tells where it stands and waits: the server answers once it has news. An answer that got lost does
// no harm, as either side repeats what the other hasn't confirmed.

constexpr std::size_t k_longestChatText = 4096; // bytes

struct ChatText
{
    std::int64_t number = 0; // from 1 on, in each direction
    std::string player;      // who it is for, or from
    std::string text;
};
void Fields(auto& json, ChatText& text)
{
    json("number", text.number);
    json("player", text.player);
    json("text", text.text);
}

struct ChatCall
{
    std::string playerId;
    std::string token;
    std::string connection; // the game's choice: another one begins anew
    std::int64_t turn = 0;  // grows; a later call ends the wait of those before
    bool isLeaving = false;
    int status = 0;
    std::map<std::string, int> friends; // with the status that the game knows of
    std::vector<ChatText> texts;        // that the server hasn't confirmed
    std::int64_t heard = 0;             // the last text's number
};
void Fields(auto& json, ChatCall& call)
{
    json("playerId", call.playerId);
    json.Secret("token", call.token);
    json("connection", call.connection);
    json("turn", call.turn);
    json("isLeaving", call.isLeaving);
    json("status", call.status);
    json("friends", call.friends);
    json("texts", call.texts);
    json("heard", call.heard);
}

struct ChatNews
{
    std::map<std::string, int> statuses; // of friends, where the game knows another one
    std::vector<ChatText> texts;
    std::int64_t heard = 0; // the last text's number
};
void Fields(auto& json, ChatNews& news)
{
    json("statuses", news.statuses);
    json("texts", news.texts);
    json("heard", news.heard);
}

// ---- Battles

struct TicketCall
{
    std::vector<std::string> playerIds; // first who asks, then the friend to fight with, if there is one
};
void Fields(auto& json, TicketCall& call) { json("playerIds", call.playerIds); }

struct TicketNews
{
    std::string id;
    int status = 0; // an AssignmentStatus
};
void Fields(auto& json, TicketNews& news)
{
    json("id", news.id);
    json("status", news.status);
}

struct PassNews
{
    std::uint32_t pass = 0;
};
void Fields(auto& json, PassNews& news) { json("pass", news.pass); }

// ---- Avatars

void Fields(auto& json, WebRequest& request)
{
    json("method", request.method);
    json("address", request.address);
    json("headers", request.headers);
    json("body", request.body);
}

} // namespace ZUB
