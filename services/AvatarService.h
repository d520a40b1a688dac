#pragma once

#include <functional>
#include <map>
#include <string>

namespace ZUB
{

// HTTP requests and responses.
struct WebRequest
{
    std::string method = "GET";
    std::string address;
    std::map<std::string, std::string> headers = {};
    std::string body = {};
};
struct WebReply
{
    int status = 0; // HTTP status; 0 if no response came
    std::string body;

    bool IsGood() const { return status >= 200 && status < 300; }
};

// Stores the avatars that players create, and renders their models and portraits.
class IAvatarService
{
public:
    using Reply = std::function<void(WebReply)>;

    virtual ~IAvatarService() = default;

    // Calls `reply` at most once, at any time and on any thread.
    virtual void Handle(WebRequest request, Reply reply) = 0;
};

} // namespace ZUB
