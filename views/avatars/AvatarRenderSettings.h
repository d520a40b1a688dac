#pragma once

#include "platform/base/Color.h"

#include <string>
#include <vector>

namespace ZUB
{

// The options with which the avatar service renders a portrait.
struct AvatarRenderSettings
{
    enum class Expression
    {
        None,
        Happy,
        Lol,
        Sad,
        Scared,
        Rage
    };
    enum class RenderPose
    {
        None = -1,
        Relaxed,
        PowerStance,
        Standing,
        ThumbsUp
    };
    enum class RenderCamera
    {
        Portrait,
        FullBody
    };
    struct BlendShape
    {
        std::string name;
        float value = 0;
    };

    Expression expression = Expression::None;
    RenderPose pose = RenderPose::None;
    RenderCamera camera = RenderCamera::Portrait;
    int size = 0; // width and height in pixels; 0 for the default
    Platform::Color background;
    bool isTransparent = false;
    std::vector<BlendShape> blendShapes;

    // The URL's query, such as "expression=happy&camera=portrait…"
    std::string Query(int usualSize) const;
};

// For portraits in the menus, and for those on the battle's loading screen.
extern const AvatarRenderSettings k_avatarRenderSettings;
extern const AvatarRenderSettings k_loadingAvatarRenderSettings;

// Converts a model's URL into the URL of its portrait.
std::string AvatarPortraitAddress(std::string modelAddress, const std::string& query);

} // namespace ZUB
