#pragma once

#include "platform/scene/Geometry.h"

#include <cstdint>
#include <memory>

namespace Platform
{

struct Pixels;

// An image that can be drawn. Can be made without a display and on any thread: its pixels go to the graphics card when
// it is first drawn. That and all else is for the main thread.
class Texture
{
public:
    virtual ~Texture() = default;
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    // What lies beyond the edges.
    enum class Edge
    {
        Clamp,
        Repeat
    };
    static std::shared_ptr<Texture> FromPixels(const Pixels& pixels, Edge edge = Edge::Clamp);
    // For a film's picture, which is only seen for a moment: made sooner, and coarse where it is drawn much smaller.
    static std::shared_ptr<Texture> FromFrame(const Pixels& pixels);

    int Width() const { return _width; }
    int Height() const { return _height; }

    // Another number whenever other pixels can be seen.
    std::uint32_t Revision() const { return _revision; }

    // Binds it to the current OpenGL context. Every texture is an array there, so that one shader serves all; only the
    // atlas has more than one layer.
    virtual void Bind(int unit) const = 0;
    // Sends the pixels to the graphics card now, so that the first drawing needn't. Without a display, that stays to be
    // done.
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
