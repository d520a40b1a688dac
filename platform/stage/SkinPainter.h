#pragma once

#include "platform/pictures/OpenGL.h"
#include "platform/scene/Geometry.h"

#include <array>

namespace Platform
{

class SkinRenderer;

// What all that is drawn for one camera shares.
struct StageView
{
    Matrix toCamera;
    std::array<float, 16> toScreen{};
    Vector3 towardsLight;
    Vector3 light;
    Vector3 ambient;
    float pixel = 0; // the size of one, at a distance of 1
    Vector3 fogColor;
    Vector2 fog; // where it begins, and its share a unit
};

// Draws skins in three passes, each with a shader of its own: shadows, surfaces, ink.
class SkinPainter
{
public:
    SkinPainter();
    ~SkinPainter();
    SkinPainter(const SkinPainter&) = delete;
    SkinPainter& operator=(const SkinPainter&) = delete;

    void Begin(const StageView& view) const;
    void DrawShadow(const SkinRenderer& skin) const;
    void Draw(const SkinRenderer& skin) const; // with its ink

private:
    void Load(const SkinRenderer& skin) const;
    float FogAt(const SkinRenderer& skin) const;

    Program _shadow;
    Program _surface;
    Program _ink;
    GLuint _buffer = 0;
    mutable StageView _view;
};

} // namespace Platform
