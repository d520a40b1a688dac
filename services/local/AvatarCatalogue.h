#pragma once

#include "services/local/AvatarStudio.h"

#include <nlohmann/json_fwd.hpp>

#include <string>

namespace ZUB
{

// The templates, pieces and colours that the avatar service offers, in its JSON format.
class AvatarCatalogue
{
public:
    using Json = nlohmann::ordered_json;

    explicit AvatarCatalogue(const IAvatarStudio& studio) : _studio(studio) {}

    Json Templates() const;
    Json Assets(bool isFeminine) const;
    Json Colors(const std::string& types) const; // the types are a list such as "skin,hair"

    // Null for an unknown id. Ids consist of the kind and an index: "Template0" or "DefaultAvatar0".
    const AvatarParts* FindTemplate(std::string_view kind, std::string_view id) const;
    // The id of the bundled avatar with the same parts; empty if there is none.
    std::string FindTwin(const AvatarParts& parts) const;
    bool Has(const std::string& type, const std::string& id, bool isFeminine) const;
    // Whether players may choose this piece or colour index. An empty id means no piece.
    bool MayChoose(const std::string& type, const std::string& id) const;

    static std::string IconAddress(const std::string& name);

private:
    const IAvatarStudio& _studio;
};

} // namespace ZUB
