#pragma once

#include "platform/pictures/Texture.h"

#include <memory>

namespace Platform
{

// Distances from the edges of a sprite, in its pixels.
struct Edges
{
    float left = 0;
    float bottom = 0;
    float right = 0;
    float top = 0;

    friend bool operator==(const Edges&, const Edges&) = default;
};

// A part of a texture that is drawn as an image of its own.
struct Sprite
{
    std::shared_ptr<const Texture> texture;
    Rect rect;       // where it is stored in the texture, in pixels from the lower left corner
    float layer = 0; // layer of the texture
    Vector2 size;    // in pixels, with the transparent margins that were trimmed before it was stored
    Edges padding;   // the trimmed margins
    Edges border;    // what a nine-slice image doesn't stretch
    float pixelsPerUnit = 100;

    // The rect in texture coordinates.
    Rect UV() const
    {
        const Vector2 whole{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
        return {{rect.min.x / whole.x, rect.min.y / whole.y}, {rect.max.x / whole.x, rect.max.y / whole.y}};
    }
};

} // namespace Platform
