#pragma once

#include "platform/drawing/Mesh.h"
#include "platform/pictures/OpenGL.h"

#include <cstddef>

namespace Platform
{

// A mesh on the graphics card.
class MeshBuffer
{
public:
    MeshBuffer()
    {
        glGenVertexArrays(1, &_array);
        glGenBuffers(2, _buffers);
        glBindVertexArray(_array);
        glBindBuffer(GL_ARRAY_BUFFER, _buffers[0]);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _buffers[1]);
        SetAttribute(0, 3, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, position));
        SetAttribute(1, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), offsetof(Vertex, color));
        for (GLuint channel = 0; channel < 4; ++channel)
            SetAttribute(
                2 + channel, 4, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, channels) + channel * sizeof(Vector4));
    }
    ~MeshBuffer()
    {
        glDeleteVertexArrays(1, &_array);
        glDeleteBuffers(2, _buffers);
    }
    MeshBuffer(const MeshBuffer&) = delete;
    MeshBuffer& operator=(const MeshBuffer&) = delete;

    void Set(const Mesh& mesh)
    {
        Bind();
        glBindBuffer(GL_ARRAY_BUFFER, _buffers[0]);
        glBufferData(GL_ARRAY_BUFFER, Bytes(mesh.vertices), mesh.vertices.data(), GL_STREAM_DRAW);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, Bytes(mesh.indices), mesh.indices.data(), GL_STREAM_DRAW);
    }
    void Bind() const { glBindVertexArray(_array); }

private:
    template <typename T>
    static GLsizeiptr Bytes(const std::vector<T>& items)
    {
        return static_cast<GLsizeiptr>(items.size() * sizeof(T));
    }

    GLuint _array = 0;
    GLuint _buffers[2] = {}; // vertices, indices
};

} // namespace Platform
