#pragma once

#include "platform/pictures/Sprite.h"
#include "platform/pictures/Texels.h"

#include <memory>
#include <vector>

namespace Platform
{

struct Pixels;

// An image that is ready to become a sprite of the atlas. Making it is nearly all of the work, and any thread may do
// it.
class SpriteDraft
{
public:
    // Throws std::invalid_argument when the image has another size than it says.
    explicit SpriteDraft(const Pixels& pixels, const Edges& border = {}, float pixelsPerUnit = 100);

    // Kept around each image. The innermost pixels repeat its edge, so that a stretched image is whole up to there, and
    // the others are transparent.
    static constexpr int k_margin = 4;

private:
    friend class Atlas;

    Sprite _sprite;              // as far as it is known
    std::vector<Texels> _levels; // each half as large as the one before; none when it has a texture of its own
};

} // namespace Platform
