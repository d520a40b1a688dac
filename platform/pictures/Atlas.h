#pragma once

#include "platform/pictures/SpriteDraft.h"

#include <memory>
#include <vector>

namespace Platform
{

class AtlasPage;

// A texture atlas: sprites, glyphs and plain colours share one texture, so that a screen full of them takes a single
// draw call. There is one atlas for the whole program. Only use it on the main thread.
class Atlas
{
public:
    static Atlas& Shared();

    // Stores an image for as long as the sprite's handle is held. A large image, such as a background, gets a texture
    // of its own. An image with transparent edges looks smooth at any rotation.
    std::shared_ptr<const Sprite> Add(SpriteDraft draft) { return Add(std::move(draft), 0); }
    std::shared_ptr<const Sprite> Add(const Pixels& pixels, const Edges& border = {}, float pixelsPerUnit = 100)
    {
        return Add(SpriteDraft(pixels, border, pixelsPerUnit));
    }
    // For pictures of the game's content, which are replaced often. They leave the first layer to the interface's
    // glyphs and icons. When the atlas is full, they go to smaller textures, which cost more draw calls.
    std::shared_ptr<const Sprite> AddContent(SpriteDraft draft) { return Add(std::move(draft), 1); }

    // A white texel, with which plain colours are drawn.
    const Sprite& White() const { return _white; }

    const std::shared_ptr<const Texture>& GetTexture() const { return _texture; }

private:
    Atlas();
    std::shared_ptr<const Sprite> Add(SpriteDraft draft, int firstLayer);

    std::shared_ptr<AtlasPage> _shared;
    std::shared_ptr<const Texture> _texture;        // _shared as a texture
    std::vector<std::weak_ptr<AtlasPage>> _further; // overflow pages, which live as long as their sprites
    std::shared_ptr<const Sprite> _whitePatch;
    Sprite _white; // the centre of _whitePatch
};

} // namespace Platform
