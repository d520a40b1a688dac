// Messages between clients and the server, besides those of the backend and the avatar service.
#pragma once

#include "services/AvatarService.h"

#include <cstddef>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace ZUB
{

// ---- Chat, by long polling. A client sends its state, and the server answers once it has news. A lost answer does no
// harm, because both sides resend what hasn't been acknowledged.

constexpr std::size_t k_longestChatText = 4096; // bytes

struct ChatText
{
    std::int64_t number = 0; // sequence number, from 1 on, in each direction
    std::string player;      // the receiver in a ChatCall, the sender in ChatNews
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
    std::string connection; // a random id; a new one starts a new connection
    std::int64_t turn = 0;  // this call's number; the server ends earlier pending calls
    bool isLeaving = false;
    int status = 0;
    std::map<std::string, int> friends; // the last status that the client received, by player
    std::vector<ChatText> texts;        // not yet acknowledged by the server
    std::int64_t heard = 0;             // last sequence number received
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
    std::map<std::string, int> statuses; // by player, for friends whose status has changed
    std::vector<ChatText> texts;
    std::int64_t heard = 0; // last sequence number received
};
void Fields(auto& json, ChatNews& news)
{
    json("statuses", news.statuses);
    json("texts", news.texts);
    json("heard", news.heard);
}

// ---- Battles

constexpr int k_versionMismatch = 426; // HTTP status: the client's battle content differs from the server's

struct TicketCall
{
    std::vector<std::string> playerIds; // the caller, then the friend to fight with, if any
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
