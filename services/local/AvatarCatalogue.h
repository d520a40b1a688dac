#pragma once

#include "services/local/AvatarStudio.h"

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace ZUB
{

// What the avatar service offers, in its words.
class AvatarCatalogue
{
public:
    using Json = nlohmann::ordered_json;

    explicit AvatarCatalogue(const IAvatarStudio& studio) : _studio(studio) {}

    Json Templates() const;
    Json Assets(bool isFeminine) const;
    Json Colors(const std::string& types) const; // "skin,hair"

    // Null for one that doesn't exist. Its id is "Template" and its number, or "DefaultAvatar" and its number.
    const AvatarParts* FindTemplate(std::string_view kind, std::string_view id) const;
    // The id of the avatar that comes with the game and looks like this; empty for none.
    std::string FindTwin(const AvatarParts& parts) const;
    bool Has(const std::string& type, const std::string& id, bool isFeminine) const;
    // A piece or the number of a colour that somebody may choose, or an empty id for none.
    bool MayChoose(const std::string& type, const std::string& id) const;

    static std::string IconAddress(const std::string& name);

private:
    const IAvatarStudio& _studio;
};

} // namespace ZUB
