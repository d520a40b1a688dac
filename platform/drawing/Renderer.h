#pragma once

#include "platform/pictures/RenderTexture.h"

#include <memory>

namespace Platform
{

class Material;
class VisibleGraphics;
struct Pixels;

// Draws the interface's background, the 3D stage and the rest of the interface into an off-screen framebuffer, and
// copies that to the window if there is one. So the pixels are the same with and without a display. There is one
// renderer at a time.
class Renderer
{
public:
    Renderer();
    ~Renderer();
    Renderer(const Renderer&) = delete;
    Renderer& operator=(const Renderer&) = delete;
    static Renderer& Current() { return *s_current; }

    // Draws a frame: only the areas that have changed since the last one, and nothing if there are none.
    void Draw(VisibleGraphics& graphics);
    void RedrawAll(); // redraws the whole next frame

    // The graphics card's memory; 0 if the driver doesn't report it.
    int MemoryMegabytes() const;

    // False with software rendering.
    bool HasGraphicsCard() const;

    // These settings only affect the stage. The interface always has full resolution, and anti-aliases its slanted
    // edges itself.
    void SetSamples(int samples);     // anti-aliasing: 1, 2, 4 or 8
    void SetEdgeSmoothing(bool isOn); // post-processing instead of multisampling, if samples > 1
    void SetRenderScale(float scale);

    // The finished frame.
    Pixels Capture() const;
    void CaptureInto(RenderTexture& target) const;

    // A texture from a pool, to which it returns when the last reference is dropped. Its initial content is undefined.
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

    static inline Renderer* s_current = nullptr;
    std::unique_ptr<State> _state;
};

} // namespace Platform
