#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Geometry.h"

#include <cstdint>
#include <span>
#include <vector>

namespace Platform
{

class SkinMesh;

// CPU skinning, for one camera. Vertices are computed once, and here rather than in shaders, because surface, outline
// and shadow share them, and only visible triangles are drawn. That counts with software rendering.
class CpuSkinning
{
public:
    struct Vertex
    {
        Vector3 place;    // on the stage, as all else
        Vector3 inkPlace; // the outline's
        float turned = 0; // towards the light: 1 to -1
        ColorBytes light;
        ColorBytes shade;
        ColorBytes tone; // light or shade
    };
    struct Part // of the indices
    {
        std::size_t first = 0;
        std::size_t count = 0;
    };
    struct Skin
    {
        Part even; // triangles of the surface that lie wholly in light or in shade
        Part edge; // those with both
        Part ink;
        Part shadow;
        Part aura;     // from the outline to as far outside as the line is thick
        Vector3 least; // the box around surface and line
        Vector3 most;
        std::uint64_t look = 0; // hash of the vertices
    };
    static constexpr float k_edge = 0.12F;       // shade begins where a surface is turned less towards the light
    static constexpr float k_thinnestInk = 1.3F; // pixels, however far away

    struct Look
    {
        std::span<const Matrix> bones; // to the stage
        std::span<const ColorBytes> light;
        std::span<const ColorBytes> shade;
        std::span<const ColorBytes> shine; // of what is painted to glow
        float inkWidth = 0;                // in units; 0 for none
        bool hasShadow = false;
        bool hasAura = false;
    };
    struct View
    {
        Vector3 eye;
        Vector3 towardsLight;
        Vector3 towardsSun; // shadows fall away from it
        float pixel = 0;    // the size of one, at a distance of 1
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
    std::vector<Vector3> _normals;     // of the present skin's vertices
    std::vector<std::uint8_t> _isNear; // whether a vertex belongs to a front face
    std::vector<std::uint8_t> _hasInk; // whether the outline may be visible at a vertex
};

} // namespace Platform
