#pragma once

#include "platform/pictures/SpriteDraft.h"

#include <memory>
#include <vector>

namespace Platform
{

class AtlasPage;

// Where sprites, glyphs and plain colour lie side by side in one texture, so that a screen full of them is a single
// draw call. There is one for the whole program. For the main thread.
class Atlas
{
public:
    static Atlas& Shared();

    // Stores an image for as long as the sprite's handle is held. A large one, such as a background, has a texture of
    // its own. One with transparent edges stays smooth at any rotation.
    std::shared_ptr<const Sprite> Add(SpriteDraft draft) { return Add(std::move(draft), 0); }
    std::shared_ptr<const Sprite> Add(const Pixels& pixels, const Edges& border = {}, float pixelsPerUnit = 100)
    {
        return Add(SpriteDraft(pixels, border, pixelsPerUnit));
    }
    // For pictures of the game's content, which come and go by the dozen. They keep the first layer free for the
    // interface's letters and icons. What no longer fits goes to smaller textures, which cost more draw calls.
    std::shared_ptr<const Sprite> AddContent(SpriteDraft draft) { return Add(std::move(draft), 1); }

    // A white texel, with which plain colours are drawn.
    const Sprite& White() const { return _white; }

    const std::shared_ptr<const Texture>& GetTexture() const { return _texture; }

private:
    Atlas();
    std::shared_ptr<const Sprite> Add(SpriteDraft draft, int firstLayer);

    std::shared_ptr<AtlasPage> _shared;
    std::shared_ptr<const Texture> _texture;        // the same page
    std::vector<std::weak_ptr<AtlasPage>> _further; // for what no longer fits, each as long as it is used
    std::shared_ptr<const Sprite> _whitePatch;
    Sprite _white; // its centre
};

} // namespace Platform
