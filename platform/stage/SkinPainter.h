#pragma once

#include "platform/pictures/OpenGL.h"
#include "platform/pictures/PictureParts.h"
#include "platform/scene/Geometry.h"
#include "platform/stage/CpuSkinning.h"
#include "platform/stage/Stage.h"

#include <array>
#include <functional>
#include <span>
#include <vector>

namespace Platform
{

class SkinRenderer;

// The settings that everything drawn for one camera shares.
struct StageView
{
    Matrix camera;
    std::array<float, 16> toScreen{}; // projection matrix, from the camera's space to clip space
    Vector3 towardsLight;
    Vector3 light;
    Vector3 ambient;
    float pixel = 0; // size of a screen pixel at distance 1
    Vector3 fogColor;
    Vector2 fog; // x: distance at which the fog begins; y: increase per unit
    Shadows shadows = Shadows::Long;
};

// Draws skins: surfaces, outlines and shadows, each with a shader of its own.
class SkinPainter
{
public:
    SkinPainter();
    ~SkinPainter();
    SkinPainter(const SkinPainter&) = delete;
    SkinPainter& operator=(const SkinPainter&) = delete;

    // Sets the skins that the other functions draw, until the next call.
    void Begin(const StageView& view, std::span<const SkinRenderer* const> skins) const;
    // Adds the screen area of each skin and its shadow, for finding what has to be redrawn. `size` is the picture's.
    void AddParts(Vector2 size, std::vector<PicturePart>& parts) const;
    void DrawSolid() const;
    void DrawShadows() const;
    void DrawSeeThrough() const; // the farthest first
    // For compiling the shaders early: calls `draw` with each program, in each OpenGL state in which it is used.
    void Prepare(const std::function<void(const Program& program)>& draw) const;

private:
    struct Shown
    {
        const SkinRenderer* skin;
        CpuSkinning::Skin parts;
        float distance;
        float fog;    // 0 to 1, for the whole skin
        float margin; // pixels that the aura adds around the skin
    };
    // A render pass that draws all shadows. Soft shadows take several, in different directions and colours.
    struct ShadowPass
    {
        Vector3 towardsLight;
        Vector3 color;
        float strength; // alpha of the shadows, where the picture is still transparent
    };
    static std::vector<ShadowPass> ShadowPassesOf(const StageView& view);
    Shown Bend(const SkinRenderer& skin, const StageView& view) const;
    void Draw(const Shown& shown) const;
    void DrawSurface(const Shown& shown) const;
    void DrawInk(const Shown& shown) const;
    void DrawAura(const Shown& shown) const;

    Program _shadow;
    Program _even;
    Program _edge;
    Program _ink;
    Program _aura;
    GLuint _surfaces = 0; // vertex arrays
    GLuint _lines = 0;
    StreamBuffer _vertices{GL_ARRAY_BUFFER};
    StreamBuffer _indices{GL_ELEMENT_ARRAY_BUFFER};
    mutable CpuSkinning _bent;
    mutable std::vector<Shown> _shown;
    mutable Vector3 _fogColor;
    mutable std::vector<ShadowPass> _falls;
    mutable std::array<float, 16> _toScreen{}; // from world space to clip space
};

} // namespace Platform
