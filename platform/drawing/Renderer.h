#pragma once

#include "platform/pictures/RenderTexture.h"

#include <memory>

namespace Platform
{

class Material;
class VisibleGraphics;
struct Pixels;

// Draws the interface, with the stage behind it or between its background and the rest, into a picture of its own,
// which then goes to the window if there is one. So a window and a program without a display give the same pixels.
// There is one at a time.
class Renderer
{
public:
    Renderer();
    ~Renderer();
    Renderer(const Renderer&) = delete;
    Renderer& operator=(const Renderer&) = delete;
    static Renderer& Current() { return *s_current; }

    // A frame. Only what has changed since the last one is drawn, and nothing is built if that is nothing.
    void Draw(VisibleGraphics& graphics);
    void DrawAnew(); // the next one, all of it

    // Of the graphics card; 0 where the driver doesn't tell.
    int MemoryMegabytes() const;

    // Else the processor draws.
    bool HasGraphicsCard() const;

    // Of the stage. The interface is sharp, and smooth where it leans, without them.
    void SetSamples(int samples); // anti-aliasing: 1, 2, 4 or 8
    void SaveSamples(bool saves); // takes one, and smooths edges afterwards if more are wanted
    void SetRenderScale(float scale);

    // The finished frame.
    Pixels Capture() const;
    void CaptureInto(RenderTexture& target) const;

    // From a pool, to which it returns when it is let go of. Holds whatever it was last used for.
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
