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

} // namespace ZUB
