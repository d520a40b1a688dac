#pragma once

#include "platform/render/Texture.h"

#include <memory>
#include <string>

namespace Platform
{

class Material;
class VisibleGraphics;
struct Pixels;

// A texture that can be drawn into.
class RenderTexture : public Texture
{
public:
    static std::shared_ptr<RenderTexture> Make(int width, int height, std::string name = "");

protected:
    using Texture::Texture;
};

// Draws the interface and the stage behind it into a picture of its own, which then goes to the window if there is one.
// So a window and a program without a display give the same pixels. Needs an OpenGL context; there is one at a time.
class Renderer
{
public:
    Renderer();
    ~Renderer();
    static Renderer& Current();

    // A frame. When nothing has changed since the last one, that one stands and nothing is built.
    void Draw(VisibleGraphics& graphics);

    void SetSamples(int samples);     // anti-aliasing: 1, 2, 4 or 8
    void SetRenderScale(float scale); // of the stage; the interface stays sharp

    // The finished frame.
    Pixels Capture() const;
    void CaptureInto(RenderTexture& target) const;

    // From a pool, to which it returns when it is let go of.
    std::shared_ptr<RenderTexture> Temporary(int width, int height);
    // Draws the source over the whole target, with one of the material's passes or, without a material, as it is.
    void Blit(const Texture& source, RenderTexture& target, const Material* material = nullptr, int pass = 0);

    struct Statistics
    {
        int drawCalls = 0;
        int builtMeshes = 0;
        int vertices = 0;
    };
    const Statistics& LastFrame() const;

private:
    struct State;
    std::unique_ptr<State> _state;
};

} // namespace Platform
