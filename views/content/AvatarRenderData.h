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

// The larger portrait for the screen before a battle: cut out, coming at the viewer and looking to the left.
struct LoadingAvatarRenderData
{
    std::shared_ptr<const Platform::Sprite> texture;
};

} // namespace ZUB
