#pragma once

#include "platform/pictures/OpenGL.h"
#include "platform/stage/SkinPainter.h"

#include <memory>

namespace Platform
{

class Camera;
class Light;
class MeshRenderer;
class Sky;
class Texture;

// Draws the stage as a camera sees it.
class StagePainter
{
public:
    StagePainter();
    ~StagePainter();
    StagePainter(const StagePainter&) = delete;
    StagePainter& operator=(const StagePainter&) = delete;

    // Into the framebuffer that is bound, which has depth and the given size.
    void Draw(const Camera& camera, int width, int height) const;

private:
    void DrawMesh(const MeshRenderer& mesh, const Light* light) const;
    void DrawSky(const Sky& sky, const Matrix& camera, const std::array<float, 16>& toScreen) const;

    Program _program;
    Program _flat;
    Program _sky;
    GLuint _noVertices = 0;
    SkinPainter _skins;
    std::shared_ptr<const Texture> _white;
};

} // namespace Platform
