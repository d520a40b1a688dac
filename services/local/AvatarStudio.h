#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace ZUB
{

// What a player chose for an avatar: {"hairStyle", "Buns"}, and colours by their number: {"hairColor", "2"}.
struct AvatarParts
{
    bool isFeminine = false;
    std::map<std::string, std::string> assets;

    friend bool operator==(const AvatarParts&, const AvatarParts&) = default;
};

// Where the avatar service on this machine has models and pictures made. May be called on any thread. What can't be
// made throws a std::exception that says why.
class IAvatarStudio
{
public:
    using Query = std::map<std::string, std::string>; // "lod": "1"

    struct Asset
    {
        std::string type;
        std::string id;
    };

    virtual ~IAvatarStudio() = default;

    // For either gender.
    virtual const std::vector<Asset>& Assets(bool isFeminine) const = 0;
    // The looks of DefaultAvatar0 and the others that come with the game, in their order.
    virtual const std::vector<AvatarParts>& Templates() const = 0;
    // "#8d5524", for "skin", "hair", "eyebrow" and "beard".
    virtual const std::vector<std::string>& Colors(const std::string& kind) const = 0;

    virtual std::string MakeModel(const AvatarParts& parts, const Query& query) const = 0;    // a .glb file
    virtual std::string TakePortrait(const std::string& model, const Query& query) const = 0; // a PNG file
    // The same, of what somebody looks like who wears it.
    virtual std::string PaintIcon(const Asset& asset, bool isFeminine) const = 0;
    // The numbers of the colours that are nearest to whoever is on the photo.
    virtual std::map<std::string, std::string> ColorsOf(std::string_view photo) const = 0;
};

inline std::string ValueOf(const IAvatarStudio::Query& query, const char* name)
{
    const auto found = query.find(name);
    return found == query.end() ? std::string() : found->second;
}

} // namespace ZUB
