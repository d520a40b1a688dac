#pragma once

// OpenGL 3.3 without a loader, and helpers that all drawing code shares.
#define GL_GLEXT_PROTOTYPES
#include <GL/glcorearb.h>

#include <cstddef>
#include <map>
#include <span>
#include <string>
#include <string_view>

namespace Platform
{

// Whether there is an OpenGL context. Without one, nothing can be drawn or uploaded.
bool HasContext();

bool HasGraphicsCard();

// The graphics card's memory; 0 if the driver doesn't report it.
int GraphicsMemoryMegabytes();

// Sets the filters and the wrap mode of the bound texture, which has mipmaps.
void SetSmoothScaling(GLint wrap);

// Sets up blending for colours with premultiplied alpha.
void EnableBlending();

// Describes a vertex attribute to the bound vertex array and buffer.
void SetAttribute(GLuint location, GLint count, GLenum type, std::size_t vertexSize, std::size_t offset);

// A buffer for vertices or indices that are replaced each frame. It only reallocates to grow.
class StreamBuffer
{
public:
    explicit StreamBuffer(GLenum target) : _target(target) { glGenBuffers(1, &_buffer); }
    ~StreamBuffer() { glDeleteBuffers(1, &_buffer); }
    StreamBuffer(const StreamBuffer&) = delete;
    StreamBuffer& operator=(const StreamBuffer&) = delete;

    void Bind() const { glBindBuffer(_target, _buffer); }
    void Set(std::span<const std::byte> bytes) const; // also binds the buffer

private:
    GLenum _target;
    GLuint _buffer = 0;
    mutable std::size_t _size = 0;
};

// A compiled shader. Throws std::runtime_error with the compiler's log.
class Program
{
public:
    Program(std::string_view vertexSource, std::string_view fragmentSource);
    ~Program();
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    void Use() const { glUseProgram(_program); }
    // The uniform's location. If the shader has no such uniform, returns -1, which OpenGL ignores.
    GLint Uniform(const std::string& name) const;

private:
    GLuint _program;
    mutable std::map<std::string, GLint> _uniforms;
};

// A framebuffer with colour and depth, and optional multisampling.
class Surface
{
public:
    Surface() = default;
    ~Surface();
    Surface(const Surface&) = delete;
    Surface& operator=(const Surface&) = delete;

    // Binds the surface for drawing. Its content is lost when the size or the samples change.
    void Begin(int width, int height, int samples);
    // Overwrites pixels of four bytes each. Not for multisampled surfaces.
    void Put(int left, int bottom, int width, int height, const void* pixels) const;

    GLuint Framebuffer() const { return _framebuffer; }
    int Width() const { return _width; }
    int Height() const { return _height; }
    int Samples() const { return _samples; }

private:
    GLuint _framebuffer = 0;
    GLuint _buffers[2] = {}; // multisampled colour, depth
    GLuint _texture = 0;     // colour without multisampling
    int _width = 0;
    int _height = 0;
    int _samples = 0;
};

} // namespace Platform
