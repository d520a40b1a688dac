#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Geometry.h"

#include <cstdint>
#include <span>
#include <vector>

namespace Platform
{

class SkinMesh;

// CPU skinning, for one camera. Faster than shaders with software rendering, because surface, outline and shadow share
// the computed vertices, and only visible triangles are drawn.
class CpuSkinning
{
public:
    struct Vertex
    {
        Vector3 place;    // in world space, like all positions here
        Vector3 inkPlace; // position of the outline
        float turned = 0; // 1: faces the light; -1: faces away
        ColorBytes light;
        ColorBytes shade;
        ColorBytes tone; // `light` or `shade`, depending on `turned`
    };
    struct Part // a range of the indices
    {
        std::size_t first = 0;
        std::size_t count = 0;
    };
    struct Skin
    {
        Part even; // triangles of the surface that lie wholly in light or in shade
        Part edge; // triangles with both light and shade
        Part ink;
        Part shadow;
        Part aura;     // strip along the silhouette, as wide as the outline
        Vector3 least; // corners of the bounding box of surface and outline
        Vector3 most;
        std::uint64_t look = 0; // hash of the vertices
    };
    static constexpr float k_edge = 0.12F;       // vertices with a smaller `turned` are in shade
    static constexpr float k_thinnestInk = 1.3F; // pixels; distant outlines get no thinner

    struct Look
    {
        std::span<const Matrix> bones; // skinning matrices, to world space
        std::span<const ColorBytes> light;
        std::span<const ColorBytes> shade;
        std::span<const ColorBytes> shine; // colours of painted highlights (SkinMesh::k_shine)
        float inkWidth = 0;                // in units; 0 for none
        bool hasShadow = false;
        bool hasAura = false;
    };
    struct View
    {
        Vector3 eye;
        Vector3 towardsLight;
        Vector3 towardsSun; // towards the light that casts the shadows
        float pixel = 0;    // size of a screen pixel at distance 1
    };

    void Clear();
    Skin Add(const SkinMesh& mesh, const Look& look, const View& view);

    std::span<const Vertex> Vertices() const { return _vertices; }
    std::span<const std::uint32_t> Indices() const { return _indices; }

private:
    Skin Bend(const SkinMesh& mesh, const Look& look, const View& view);
    Part AddAura(std::span<const std::uint32_t> indices, std::uint32_t base);

    std::vector<Vertex> _vertices;
    std::vector<std::uint32_t> _indices;
    std::vector<Vector3> _normals;     // normals of the skin that is being added
    std::vector<std::uint8_t> _isNear; // whether a vertex belongs to a front face
    std::vector<std::uint8_t> _hasInk; // whether the outline may be visible at a vertex
};

} // namespace Platform
