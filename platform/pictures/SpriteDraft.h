#pragma once

#include "platform/pictures/Sprite.h"
#include "platform/pictures/Texels.h"

#include <memory>
#include <vector>

namespace Platform
{

struct Pixels;

// An image that is ready to become a sprite of the atlas. Creating it is most of the work, and any thread may do that.
class SpriteDraft
{
public:
    // Throws std::invalid_argument when the number of bytes doesn't match the image's size.
    explicit SpriteDraft(const Pixels& pixels, const Edges& border = {}, float pixelsPerUnit = 100);

    // Pixels of padding around each image. The innermost ones repeat its edge, so that filtering doesn't fade the edge
    // of a stretched image; the others are transparent.
    static constexpr int k_margin = 4;

private:
    friend class Atlas;

    Sprite _sprite;              // without its place in the atlas
    std::vector<Texels> _levels; // mip levels; none when the sprite has a texture of its own
};

} // namespace Platform
