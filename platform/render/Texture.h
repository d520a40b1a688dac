#pragma once

#include "platform/scene/Geometry.h"

#include <cstdint>
#include <memory>
#include <string>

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
    static std::shared_ptr<Texture> FromPixels(const Pixels& pixels, std::string name = "", Edge edge = Edge::Clamp);

    int Width() const { return _width; }
    int Height() const { return _height; }
    const std::string& Name() const { return _name; }

    // Binds it to the current OpenGL context. Every texture is an array there, so that one shader serves all; only the
    // atlas has more than one layer.
    virtual void Bind(int unit) const = 0;

protected:
    Texture(int width, int height, std::string name) : _width(width), _height(height), _name(std::move(name)) {}

    int _width;
    int _height;

private:
    std::string _name;
};

} // namespace Platform
