#pragma once

#include "platform/pictures/Sprite.h"

#include <memory>

namespace Platform
{

struct Pixels;

// One texture of many layers for sprites, glyphs and plain colour, so that a screen full of them is a single draw call.
// There is one for the whole program. For the main thread.
class Atlas
{
public:
    static Atlas& Shared();

    // Stores a copy for as long as the sprite's handle is held. A large image, such as a background, gets a texture of
    // its own. Of the k_margin pixels around it, the innermost repeat its edge, so that a stretched image is whole up
    // to there, and the others are transparent. An image whose own edge is transparent is smooth however it is turned.
    std::shared_ptr<const Sprite> Add(const Pixels& pixels, const Edges& border = {}, float pixelsPerUnit = 100);
    static constexpr int k_margin = 4;

    // A white spot: what a plain colour is drawn with.
    const Sprite& White() const { return _white; }

    const std::shared_ptr<const Texture>& GetTexture() const { return _texture; }

private:
    class Layers;
    Atlas();

    std::shared_ptr<Layers> _layers;
    std::shared_ptr<const Texture> _texture; // the same
    std::shared_ptr<const Sprite> _whitePatch;
    Sprite _white; // its centre
};

} // namespace Platform
