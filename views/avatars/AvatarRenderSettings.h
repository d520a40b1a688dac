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
    int size = 0; // pixels on either side; 0 for the usual
    Platform::Color background;
    bool isTransparent = false;
    std::vector<BlendShape> blendShapes;

    // "expression=happy&camera=portrait…"
    std::string Query(int usualSize) const;
};

// Of the menus, and of the battle's loading screen.
extern const AvatarRenderSettings k_avatarRenderSettings;
extern const AvatarRenderSettings k_loadingAvatarRenderSettings;

// The URL of the portrait that belongs to a model's URL.
std::string AvatarPortraitAddress(std::string modelAddress, const std::string& query);

} // namespace ZUB
