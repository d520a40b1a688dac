#include "services/local/AvatarCatalogue.h"

#include "services/AvatarAddresses.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace ZUB
{

std::string AvatarCatalogue::IconAddress(const std::string& name)
{
    return std::string(k_avatarApiEndpoint) + "v1/icons/" + name + ".png";
}

AvatarCatalogue::Json AvatarCatalogue::Templates() const
{
    Json templates = Json::array();
    for (std::size_t i = 0; i < _studio.Templates().size(); i++)
    {
        const std::string id = "Template" + std::to_string(i);
        templates.push_back(
            {{"id", id},
             {"imageUrl", IconAddress(id)},
             {"gender", _studio.Templates()[i].isFeminine ? "feminine" : "masculine"},
             {"usageType", "onboarding"}});
    }
    return templates;
}

AvatarCatalogue::Json AvatarCatalogue::Assets(bool isFeminine) const
{
    const std::string gender = isFeminine ? "feminine" : "masculine";
    Json assets = Json::array();
    for (const auto& [type, id] : _studio.Assets(isFeminine))
        assets.push_back(
            {{"id", id},
             {"type", type},
             {"gender", gender},
             {"iconUrl", IconAddress(gender + "/" + type + "/" + id)},
             {"lockedCategories", Json::array()},
             {"locked", false}});
    return assets;
}

AvatarCatalogue::Json AvatarCatalogue::Colors(const std::string& types) const
{
    Json colors = Json::object();
    for (const char* kind : {"skin", "eyebrow", "beard", "hair"})
        colors[kind] = ("," + types + ",").find("," + std::string(kind) + ",") == std::string::npos
                           ? std::vector<std::string>()
                           : _studio.Colors(kind);
    return colors;
}

const AvatarParts* AvatarCatalogue::FindTemplate(std::string_view kind, std::string_view id) const
{
    for (std::size_t i = 0; i < _studio.Templates().size(); i++)
        if (id == std::string(kind) + std::to_string(i))
            return &_studio.Templates()[i];
    return nullptr;
}

std::string AvatarCatalogue::FindTwin(const AvatarParts& parts) const
{
    const auto found = std::ranges::find(_studio.Templates(), parts);
    return found == _studio.Templates().end() ? ""
                                              : "DefaultAvatar" + std::to_string(found - _studio.Templates().begin());
}

bool AvatarCatalogue::Has(const std::string& type, const std::string& id, bool isFeminine) const
{
    return std::ranges::any_of(_studio.Assets(isFeminine), [&](const IAvatarStudio::Asset& asset) {
        return asset.type == type && asset.id == id;
    });
}

bool AvatarCatalogue::MayChoose(const std::string& type, const std::string& id) const
{
    constexpr std::string_view k_color = "Color";
    if (id.empty())
        return true;
    if (!type.ends_with(k_color))
        return Has(type, id, false) || Has(type, id, true);
    const std::size_t count = _studio.Colors(type.substr(0, type.size() - k_color.size())).size();
    for (std::size_t i = 0; i < count; i++)
        if (id == std::to_string(i))
            return true;
    return false;
}

} // namespace ZUB
