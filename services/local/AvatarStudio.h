#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace ZUB
{

// An avatar's pieces and colours, by type: {"hairStyle", "Buns"} is a piece, {"hairColor", "2"} a colour's index.
struct AvatarParts
{
    bool isFeminine = false;
    std::map<std::string, std::string> assets;

    friend bool operator==(const AvatarParts&, const AvatarParts&) = default;
};

// Renders models and pictures for the local avatar service. Thread-safe. Failures throw a std::exception.
class IAvatarStudio
{
public:
    using Query = std::map<std::string, std::string>; // URL parameters, such as lod=1

    struct Asset
    {
        std::string type;
        std::string id;
    };

    virtual ~IAvatarStudio() = default;

    virtual const std::vector<Asset>& Assets(bool isFeminine) const = 0;
    // The parts of the bundled avatars, in order: DefaultAvatar0, DefaultAvatar1…
    virtual const std::vector<AvatarParts>& Templates() const = 0;
    // Colours such as "#8d5524". The kinds are "skin", "hair", "eyebrow" and "beard".
    virtual const std::vector<std::string>& Colors(const std::string& kind) const = 0;

    virtual std::string MakeModel(const AvatarParts& parts, const Query& query) const = 0;    // a .glb file
    virtual std::string TakePortrait(const std::string& model, const Query& query) const = 0; // a PNG file
    // A PNG file of somebody who wears the asset.
    virtual std::string PaintIcon(const Asset& asset, bool isFeminine) const = 0;
    // The indices of the colours nearest to those of the person in the photo.
    virtual std::map<std::string, std::string> ColorsOf(std::string_view photo) const = 0;
};

inline std::string ValueOf(const IAvatarStudio::Query& query, const char* name)
{
    const auto found = query.find(name);
    return found == query.end() ? std::string() : found->second;
}

} // namespace ZUB
