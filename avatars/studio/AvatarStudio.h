#pragma once

#include "services/local/AvatarStudio.h"

#include <memory>

namespace Art
{
class Tailor;
}

namespace ZUB
{

// Generates avatar models from ready-made clothes, hairstyles, faces and builds.
class AvatarStudio final : public IAvatarStudio
{
public:
    AvatarStudio();
    ~AvatarStudio() override;

    const std::vector<Asset>& Assets(bool isFeminine) const override;
    const std::vector<AvatarParts>& Templates() const override;
    const std::vector<std::string>& Colors(const std::string& kind) const override;

    std::string MakeModel(const AvatarParts& parts, const Query& query) const override;
    std::string TakePortrait(const std::string& model, const Query& query) const override;
    std::string PaintIcon(const Asset& asset, bool isFeminine) const override;
    std::map<std::string, std::string> ColorsOf(std::string_view photo) const override;

private:
    std::unique_ptr<Art::Tailor> _tailor; // caches what it has made
};

} // namespace ZUB
