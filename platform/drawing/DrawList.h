#pragma once

#include "platform/drawing/Clip.h"
#include "platform/drawing/Mesh.h"
#include "platform/scene/VisibleGraphics.h"

#include <memory>
#include <vector>

namespace Platform
{

class Material;
class Texture;

// What the graphics card is told to draw: one mesh for the whole interface, in pixels of the screen, and as few calls
// as its order allows.
class DrawList
{
public:
    static constexpr int k_none = -1;

    struct Call
    {
        std::shared_ptr<const Texture> texture;
        std::shared_ptr<const Material> material; // null for the usual one
        int shapeGroup = k_none;                  // of the shape that cuts it
        bool isMixed = false;                     // something in it has a colour mixed in
        std::size_t firstIndex = 0;
        std::size_t indexCount = 0;
    };

    // The shape of a mask. It is drawn into a layer of a picture as large as the screen, which then says how much of
    // each pixel is let through; a vertex names that layer in the last number of channel 0. Shapes share a layer unless
    // they overlap. One within another is cut by it while it is drawn, so the two are in different pictures.
    struct Shape
    {
        Call call;
        int group = 0; // which picture: 0 or 1
        int layer = 0;
        Rect bounds; // on the screen
    };

    void Build(const VisibleGraphics& graphics, Vector2 screenSize);

    const Mesh& GetMesh() const { return _mesh; }
    const std::vector<Call>& Calls() const { return _calls; }
    // How many of them, at the beginning, lie behind the stage.
    std::size_t CountBehindStage() const { return _countBehindStage; }
    // Nothing of the stage is seen, nor of what is behind it: the interface covers the whole screen.
    bool HidesStage() const { return _hidesStage; }
    const std::vector<Shape>& Shapes() const { return _shapes; } // outer ones first
    int BuiltMeshes() const { return _builtMeshes; }

private:
    using Entry = VisibleGraphics::Entry;

    // What a mask and those around it let through.
    struct Area
    {
        std::vector<HalfPlane> sides;
        int shape = k_none; // into _shapes
        bool isEmpty = false;
        bool isKnown = false;
    };

    std::size_t FirstSeen(const VisibleGraphics& graphics) const;
    const Area& AreaOf(int cut, const VisibleGraphics& graphics);
    bool IsOutside(const Rect& rect, const Matrix& toWorld, const Area& area, float reach);
    const Mesh* MeshOf(const Entry& entry, const Area& area);
    Call Append(const Entry& entry, const Mesh& mesh, const Area& area, float alpha);
    void AddShape(const Entry& entry, const Mesh* mesh, const Area& area, const VisibleGraphics& graphics);
    void AddCall(Call call);

    Mesh _mesh;
    std::vector<Call> _calls;
    std::size_t _countBehindStage = 0;
    bool _hidesStage = false;
    std::vector<Shape> _shapes;
    std::vector<Area> _areas; // one a cut
    Area _screen;
    Vector2 _screenSize;
    std::vector<HalfPlane> _crossed; // the sides that the last rectangle lies across
    int _builtMeshes = 0;
};

} // namespace Platform
