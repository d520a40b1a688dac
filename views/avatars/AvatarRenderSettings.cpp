#include "views/avatars/AvatarRenderSettings.h"

#include <array>
#include <charconv>

namespace ZUB
{

const AvatarRenderSettings k_avatarRenderSettings{
    .expression = AvatarRenderSettings::Expression::Happy, .background = {1, 0.765F, 0.125F, 1}};
const AvatarRenderSettings k_loadingAvatarRenderSettings{
    .expression = AvatarRenderSettings::Expression::Rage,
    .pose = AvatarRenderSettings::RenderPose::PowerStance,
    .size = 768,
    .isTransparent = true};

std::string AvatarRenderSettings::Query(int usualSize) const
{
    constexpr std::array k_expressions{"", "happy", "lol", "sad", "scared", "rage"};
    constexpr std::array k_poses{"relaxed", "power-stance", "standing", "thumbs-up"};
    std::string query;
    const auto add = [&query](const std::string& key, const std::string& value) {
        query += (query.empty() ? "" : "&") + key + "=" + value;
    };
    if (expression != Expression::None)
        add("expression", k_expressions.at(static_cast<std::size_t>(expression)));
    if (pose != RenderPose::None)
        add("pose", k_poses.at(static_cast<std::size_t>(pose)));
    for (const auto& [name, value] : blendShapes)
    {
        std::array<char, 32> text; // std::to_chars ignores the locale
        const char* end = std::to_chars(text.data(), text.data() + text.size(), value).ptr;
        add("blendShapes%5B" + name + "%5D", std::string(text.data(), static_cast<std::size_t>(end - text.data())));
    }
    add("camera", camera == RenderCamera::Portrait ? "portrait" : "fullbody");
    add("size", std::to_string(size == 0 ? usualSize : size));
    if (!isTransparent)
    {
        const auto byte = [](float part) { return std::to_string(static_cast<int>(part * 255)); };
        add("background", byte(background.r) + "," + byte(background.g) + "," + byte(background.b));
    }
    return query;
}

std::string AvatarPortraitAddress(std::string modelAddress, const std::string& query)
{
    constexpr std::string_view k_model = ".glb";
    for (std::size_t at = 0; (at = modelAddress.find(k_model, at)) != std::string::npos;)
        modelAddress.replace(at, k_model.size(), ".png");
    return modelAddress + "?" + query;
}

} // namespace ZUB
