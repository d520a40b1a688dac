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

// The whole interface as one mesh in screen pixels, batched into as few draw calls as its drawing order allows.
class DrawList
{
public:
    static constexpr int k_none = -1;

    struct Call
    {
        std::shared_ptr<const Texture> texture;
        std::shared_ptr<const Material> material; // null for the built-in shaders
        int shapeGroup = k_none;                  // Shape::group of the mask that clips the call
        // The cheapest shader that can draw everything in the call. Ordered from fast to slow.
        enum class Shading : std::uint8_t
        {
            Solid, // opaque colour, drawn without blending
            Plain, // colours without a texture
            Picture,
            Gradient,
            Mixed, // with a Graphic::MixColor
        };
        Shading shading = Shading::Picture;
        std::size_t firstIndex = 0;
        std::size_t indexCount = 0;
        Rect bounds; // bounding box of the triangles, in screen pixels
    };

    // The shape of a mask. It is drawn into a layer of a screen-sized texture, whose alpha says how much of each pixel
    // shows. Clipped vertices hold the layer in channel 0's w. Shapes share a layer unless they overlap. A nested shape
    // is clipped by the outer one while it is drawn, so the two need different textures.
    struct Shape
    {
        Call call;
        int group = 0; // index of the texture: 0 or 1
        int layer = 0;
        Rect bounds;            // in screen pixels
        std::uint64_t look = 0; // hash of what is drawn
    };

    void Build(const VisibleGraphics& graphics, Vector2 screenSize);

    const Mesh& GetMesh() const { return _mesh; }
    const std::vector<Call>& Calls() const { return _calls; }
    // The calls before this index are drawn behind the 3D stage.
    std::size_t CountBehindStage() const { return _countBehindStage; }
    // Whether the interface covers the whole screen, so that neither the stage nor what is behind it has to be drawn.
    bool HidesStage() const { return _hidesStage; }
    // A part for each visible graphic, in drawing order.
    const std::vector<PicturePart>& Parts() const { return _parts; }
    std::size_t CountPartsBehindStage() const { return _countPartsBehindStage; }
    const std::vector<Shape>& Shapes() const { return _shapes; } // outer masks before nested ones
    int BuiltMeshes() const { return _builtMeshes; }

private:
    using Entry = VisibleGraphics::Entry;

    // The region that a mask and its outer masks leave visible.
    struct Area
    {
        std::vector<HalfPlane> sides;
        int shape = k_none; // index into _shapes
        bool isEmpty = false;
        bool isKnown = false;
    };

    std::size_t FirstSeen(const VisibleGraphics& graphics) const;
    const Area& AreaOf(int cut, const VisibleGraphics& graphics);
    bool IsOutside(const Rect& rect, const Matrix& toWorld, const Area& area, float reach);
    const Mesh* MeshOf(const Entry& entry, const Area& area);
    Call Append(const Entry& entry, const Mesh& mesh, const Area& area, float alpha);
    void AddShape(const Entry& entry, const Mesh* mesh, const Area& area, const VisibleGraphics& graphics);
    // The bounds and the hash of the call's triangles.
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
    std::vector<Area> _areas; // one per VisibleGraphics::ClipRegion
    Area _screen;
    Vector2 _screenSize;
    std::vector<HalfPlane> _crossed; // result of IsOutside: the sides that cut through its rectangle
    int _builtMeshes = 0;
};

} // namespace Platform
