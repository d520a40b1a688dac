#pragma once

#include "services/local/AvatarStudio.h"

namespace ZUB
{

// Makes avatars from the fighters' wardrobe.
class AvatarStudio final : public IAvatarStudio
{
public:
    const std::vector<Asset>& Assets() const override;
    const std::vector<AvatarParts>& Templates() const override;
    const std::vector<std::string>& Colors(const std::string& kind) const override;

    std::string MakeModel(const AvatarParts& parts, const Query& query) const override;
    std::string TakePortrait(const std::string& model, const Query& query) const override;
    std::map<std::string, std::string> ColorsOf(std::string_view photo) const override;
};

} // namespace ZUB
