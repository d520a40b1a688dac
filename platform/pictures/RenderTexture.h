#pragma once

#include "platform/pictures/Texture.h"

#include <memory>

namespace Platform
{

// A texture that can be drawn into. Starts out transparent.
class RenderTexture final : public Texture
{
public:
    // Only works while there is a Renderer, whose OpenGL context it uses.
    static std::shared_ptr<RenderTexture> Make(int width, int height);
    ~RenderTexture() override;

    void Bind(int unit) const override;

private:
    friend class Renderer;
    RenderTexture(int width, int height);

    unsigned _texture = 0;
    unsigned _framebuffer = 0;
    std::uint64_t _look = 0; // hash of the drawn scene; an unchanged scene isn't redrawn
};

} // namespace Platform
