#include "platform/stage/StageMesh.h"

#include "platform/pictures/OpenGL.h"

#include <cstddef>
#include <stdexcept>

namespace Platform
{

StageMesh::StageMesh(std::vector<Vertex> vertices, std::vector<std::uint32_t> indices)
    : _vertices(std::move(vertices)), _indices(std::move(indices)), _indexCount(static_cast<int>(_indices.size())),
      _isSolid(std::ranges::all_of(_vertices, [](const Vertex& vertex) { return vertex.color.a == 255; }))
{
    if (std::ranges::any_of(_indices, [this](std::uint32_t index) { return index >= _vertices.size(); }))
        throw std::invalid_argument("A mesh has an index without a vertex.");
}

StageMesh::~StageMesh()
{
    if (_array == 0)
        return;
    glDeleteVertexArrays(1, &_array);
    glDeleteBuffers(2, _buffers);
}

void StageMesh::Draw() const
{
    if (_array == 0)
        Upload();
    glBindVertexArray(_array);
    glDrawElements(GL_TRIANGLES, _indexCount, GL_UNSIGNED_INT, nullptr);
}

void StageMesh::Upload() const
{
    glGenVertexArrays(1, &_array);
    glGenBuffers(2, _buffers);
    glBindVertexArray(_array);
    glBindBuffer(GL_ARRAY_BUFFER, _buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _buffers[1]);
    const auto store = [](GLenum target, const auto& items) {
        glBufferData(target, static_cast<GLsizeiptr>(items.size() * sizeof(items[0])), items.data(), GL_STATIC_DRAW);
    };
    store(GL_ARRAY_BUFFER, _vertices);
    store(GL_ELEMENT_ARRAY_BUFFER, _indices);
    SetAttribute(0, 3, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, position));
    SetAttribute(1, 3, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, normal));
    SetAttribute(2, 2, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, uv));
    SetAttribute(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), offsetof(Vertex, color));
    _vertices = {};
    _indices = {};
}

} // namespace Platform
