#pragma once

// OpenGL 3.3 as it is, without a loader, and what the sources of this room share of it.
#define GL_GLEXT_PROTOTYPES
#include <GL/glcorearb.h>

#include <cstddef>
#include <map>
#include <span>
#include <string>
#include <string_view>

namespace Platform
{

// Whether anything can be drawn, or stored on the graphics card.
bool HasContext();

bool HasGraphicsCard();

// Of the graphics card; 0 where the driver doesn't tell.
int GraphicsMemoryMegabytes();

// For the bound texture, which has smaller versions of itself.
void SetSmoothScaling(GLint wrap);

// Of colours that are multiplied by alpha.
void EnableBlending();

// One of a vertex's values, for the vertex array and buffer that are bound.
void SetAttribute(GLuint location, GLint count, GLenum type, std::size_t vertexSize, std::size_t offset);

// Vertices or indices that are new in each picture. Keeps its memory.
class StreamBuffer
{
public:
    explicit StreamBuffer(GLenum target) : _target(target) { glGenBuffers(1, &_buffer); }
    ~StreamBuffer() { glDeleteBuffers(1, &_buffer); }
    StreamBuffer(const StreamBuffer&) = delete;
    StreamBuffer& operator=(const StreamBuffer&) = delete;

    void Bind() const { glBindBuffer(_target, _buffer); }
    void Set(std::span<const std::byte> bytes) const; // binds it, too

private:
    GLenum _target;
    GLuint _buffer = 0;
    mutable std::size_t _size = 0;
};

// A compiled shader. Throws std::runtime_error with the compiler's words.
class Program
{
public:
    Program(std::string_view vertexSource, std::string_view fragmentSource);
    ~Program();
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    void Use() const { glUseProgram(_program); }
    // -1, which OpenGL ignores, when the shader has no such setting.
    GLint Uniform(const std::string& name) const;

private:
    GLuint _program;
    mutable std::map<std::string, GLint> _uniforms;
};

// A picture to draw into, with depth, and maybe several samples a pixel.
class Surface
{
public:
    Surface() = default;
    ~Surface();
    Surface(const Surface&) = delete;
    Surface& operator=(const Surface&) = delete;

    // Drawing goes there from now on. Its content is lost when the size or the samples change.
    void Begin(int width, int height, int samples);
    // Replaces pixels of four bytes each. Only where there is one sample a pixel.
    void Put(int left, int bottom, int width, int height, const void* pixels) const;

    GLuint Framebuffer() const { return _framebuffer; }
    int Width() const { return _width; }
    int Height() const { return _height; }
    int Samples() const { return _samples; }

private:
    GLuint _framebuffer = 0;
    GLuint _buffers[2] = {}; // colour of several samples, depth
    GLuint _texture = 0;     // colour of one
    int _width = 0;
    int _height = 0;
    int _samples = 0;
};

} // namespace Platform
