#pragma once

#include "platform/pictures/OpenGL.h"
#include "platform/stage/SkinPainter.h"
#include "platform/stage/SkyPainter.h"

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

    // Warms up the shaders, once, before the first frame. The bound framebuffer must have a depth buffer.
    void Prepare() const;
    // Sets the camera and the picture's size for the other functions, until the next call.
    void Look(const Camera& camera, int width, int height);
    const std::vector<PicturePart>& Parts() const { return _parts; }
    Vector2 Size() const { return _size; }
    // The part of the picture that the stage covers.
    Rect Covered() const;
    // Draws into the bound framebuffer, which must have a depth buffer and the size that was passed to Look.
    void Draw() const;

private:
    bool FillsPicture() const;
    void DrawMesh(const MeshRenderer& mesh, const Light* light) const;
    void DrawLightmaps() const;
    // The hash of everything that affects the whole picture.
    std::uint64_t HashOfStage(const Sky* sky, const Light* light);

    Program _program;
    Program _flat;
    SkyPainter _sky;
    SkinPainter _skins;
    std::shared_ptr<const Texture> _white;

    const Camera* _camera = nullptr;
    Vector2 _size;
    Matrix _place; // the camera's transform
    std::array<float, 16> _toScreen{};
    std::vector<PicturePart> _parts;
    // Keeps objects alive whose addresses are in the parts' hashes. Otherwise, a new object at the same address would
    // look unchanged.
    std::vector<std::shared_ptr<const void>> _seen;
};

} // namespace Platform
