#pragma once

#include <memory>

namespace Platform
{
struct Sprite;
}

namespace ZUB
{

// An avatar's portrait, as menus show it.
struct AvatarRenderData
{
    std::shared_ptr<const Platform::Sprite> texture;
};

// The larger portrait for a battle's loading screen: cut out, with the fighter coming at the viewer and looking to the
// left.
struct LoadingAvatarRenderData
{
    std::shared_ptr<const Platform::Sprite> texture;
};

} // namespace ZUB
