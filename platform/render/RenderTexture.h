#pragma once

#include "platform/render/Texture.h"

#include <memory>
#include <string>

namespace Platform
{

// A texture that can be drawn into. Starts out transparent.
class RenderTexture final : public Texture
{
public:
    // Needs a renderer.
    static std::shared_ptr<RenderTexture> Make(int width, int height, std::string name = "");
    ~RenderTexture() override;

    void Bind(int unit) const override;

private:
    friend class Renderer;
    RenderTexture(int width, int height, std::string name);

    unsigned _texture = 0;
    unsigned _framebuffer = 0;
};

} // namespace Platform
