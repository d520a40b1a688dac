#pragma once

#include "platform/pictures/OpenGL.h"
#include "platform/stage/SkinPainter.h"

#include <memory>

namespace Platform
{

class Camera;
class Light;
class MeshRenderer;
class Texture;

// Draws the stage as a camera sees it.
class StagePainter
{
public:
    StagePainter();

    // Into the framebuffer that is bound, which has depth and the given size.
    void Draw(const Camera& camera, int width, int height) const;

private:
    void DrawMesh(const MeshRenderer& mesh, const Light* light) const;
    void DrawSkins(const Camera& camera, const StageView& view) const;

    Program _program;
    SkinPainter _skins;
    std::shared_ptr<const Texture> _white;
};

} // namespace Platform
