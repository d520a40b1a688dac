#pragma once

#include "platform/scene/Geometry.h"

#include <cstdint>
#include <memory>

namespace Platform
{

struct Pixels;

// An image that can be drawn. It can be created without a display and on any thread, because its pixels are uploaded
// when it is first drawn. Everything else is for the main thread.
class Texture
{
public:
    virtual ~Texture() = default;
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    // The wrap mode: what is drawn beyond the edges.
    enum class Edge
    {
        Clamp,
        Repeat
    };
    static std::shared_ptr<Texture> FromPixels(const Pixels& pixels, Edge edge = Edge::Clamp);
    // For a video frame, which is only seen for a moment. Has no mipmaps: it is created faster, but looks coarse where
    // it is drawn much smaller.
    static std::shared_ptr<Texture> FromFrame(const Pixels& pixels);

    int Width() const { return _width; }
    int Height() const { return _height; }

    // Changes whenever the pixels do.
    std::uint32_t Revision() const { return _revision; }

    // Binds the texture to a unit. Every texture is an array texture, so that one shader serves all; only the atlas has
    // more than one layer.
    virtual void Bind(int unit) const = 0;
    // Uploads the pixels now, instead of when the texture is first drawn. Does nothing without a display.
    void Prepare() const;

protected:
    Texture(int width, int height) : _width(width), _height(height) {}
    void ChangePixels() { ++_revision; }

private:
    int _width;
    int _height;
    std::uint32_t _revision = 0;
};

} // namespace Platform
