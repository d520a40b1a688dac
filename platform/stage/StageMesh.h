#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Geometry.h"

#include <cstdint>
#include <vector>

namespace Platform
{

// A static 3D mesh. Front faces are clockwise. Can be created without a display, and is shared by all renderers that
// show it.
class StageMesh
{
public:
    struct Vertex
    {
        Vector3 position;
        Vector3 normal;
        Vector2 uv;
        ColorBytes color;
    };

    // Throws std::invalid_argument when an index refers to no vertex.
    StageMesh(std::vector<Vertex> vertices, std::vector<std::uint32_t> indices);
    ~StageMesh();
    StageMesh(const StageMesh&) = delete;
    StageMesh& operator=(const StageMesh&) = delete;

    bool IsSolid() const { return _isSolid; } // all vertices are opaque

    // Draws the triangles with the current shader.
    void Draw() const;

private:
    void Upload() const;

    mutable std::vector<Vertex> _vertices; // freed after the upload, like the indices
    mutable std::vector<std::uint32_t> _indices;
    int _indexCount;
    bool _isSolid;
    mutable unsigned _array = 0;
    mutable unsigned _buffers[2] = {}; // vertices, indices
};

} // namespace Platform
