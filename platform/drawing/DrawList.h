#pragma once

#include "platform/drawing/Clip.h"
#include "platform/drawing/Mesh.h"
#include "platform/pictures/PictureParts.h"
#include "platform/scene/VisibleGraphics.h"

#include <cstdint>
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
        // What its pixels need at least; the most that anything in it needs. Each is slower than the one before.
        enum class Shading : std::uint8_t
        {
            Solid, // one colour that hides what is below
            Plain, // colours alone
            Picture,
            Gradient,
            Mixed, // a colour is mixed in
        };
        Shading shading = Shading::Picture;
        std::size_t firstIndex = 0;
        std::size_t indexCount = 0;
        Rect bounds; // on the screen; nothing is drawn beyond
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
        std::uint64_t look = 0;
    };

    void Build(const VisibleGraphics& graphics, Vector2 screenSize);

    const Mesh& GetMesh() const { return _mesh; }
    const std::vector<Call>& Calls() const { return _calls; }
    // How many of them, at the beginning, lie behind the stage.
    std::size_t CountBehindStage() const { return _countBehindStage; }
    // Nothing of the stage is seen, nor of what is behind it: the interface covers the whole screen.
    bool HidesStage() const { return _hidesStage; }
    // What can be seen: each graphic is one, and those behind the stage come first.
    const std::vector<PicturePart>& Parts() const { return _parts; }
    std::size_t CountPartsBehindStage() const { return _countPartsBehindStage; }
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
    // How the call's triangles look, and where.
    PicturePart PartOf(const Call& call, const Area& area) const;
    void AddCalls(Call call);
    void AddCall(Call call);
    bool IsLarge(const Call& call) const;

    Mesh _mesh;
    std::vector<Call> _calls;
    std::size_t _countBehindStage = 0;
    bool _hidesStage = false;
    std::vector<PicturePart> _parts;
    std::size_t _countPartsBehindStage = 0;
    std::vector<Shape> _shapes;
    std::vector<Area> _areas; // one a cut
    Area _screen;
    Vector2 _screenSize;
    std::vector<HalfPlane> _crossed; // the sides that the last rectangle lies across
    int _builtMeshes = 0;
};

} // namespace Platform
