#include "platform/pictures/OpenGL.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace Platform
{
namespace
{

void AddShader(GLuint program, GLenum kind, std::string_view source)
{
    const GLuint shader = glCreateShader(kind);
    const char* text = source.data();
    const auto length = static_cast<GLint>(source.size());
    glShaderSource(shader, 1, &text, &length);
    glCompileShader(shader);
    glAttachShader(program, shader);
    glDeleteShader(shader); // takes effect when the program is deleted

    GLint isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (isCompiled)
        return;
    std::string log(1000, '\0');
    GLsizei logLength = 0;
    glGetShaderInfoLog(shader, static_cast<GLsizei>(log.size()), &logLength, log.data());
    log.resize(static_cast<std::size_t>(logLength));
    throw std::runtime_error(log);
}

} // namespace

bool HasContext() { return glGetString(GL_VERSION) != nullptr; }

bool HasGraphicsCard()
{
    const std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    constexpr std::string_view k_processors[] = {"llvmpipe", "softpipe", "SwiftShader"};
    return std::ranges::none_of(k_processors, [&](auto known) { return name.find(known) != std::string_view::npos; });
}

int GraphicsMemoryMegabytes()
{
    GLint count = 0;
    glGetIntegerv(GL_NUM_EXTENSIONS, &count);
    for (GLint i = 0; i < count; ++i)
    {
        const std::string_view name =
            reinterpret_cast<const char*>(glGetStringi(GL_EXTENSIONS, static_cast<GLuint>(i)));
        // Vendor-specific queries, which the common header lacks.
        const GLenum question = name == "GL_NVX_gpu_memory_info" ? 0x9047 : name == "GL_ATI_meminfo" ? 0x87FC : 0;
        if (question == 0)
            continue;
        GLint kilobytes[4] = {};
        glGetIntegerv(question, kilobytes);
        return kilobytes[0] / 1024;
    }
    return 0;
}

void SetSmoothScaling(GLint wrap)
{
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    // Images stay sharp: a mip level is only used once the image is drawn at that level's size or smaller.
    glTexParameterf(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_LOD_BIAS, -0.5F);
}

void EnableBlending()
{
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void SetAttribute(GLuint location, GLint count, GLenum type, std::size_t vertexSize, std::size_t offset)
{
    glEnableVertexAttribArray(location);
    glVertexAttribPointer(
        location, count, type, type == GL_UNSIGNED_BYTE, static_cast<GLsizei>(vertexSize),
        reinterpret_cast<const void*>(offset));
}

void StreamBuffer::Set(std::span<const std::byte> bytes) const
{
    Bind();
    if (bytes.size() > _size)
    {
        _size = bytes.size() + bytes.size() / 4;
        glBufferData(_target, static_cast<GLsizeiptr>(_size), nullptr, GL_STREAM_DRAW);
    }
    if (bytes.empty())
        return;
    // Invalidates the buffer, so that the driver can provide new memory while the last frame still uses the old one.
    void* const memory = glMapBufferRange(
        _target, 0, static_cast<GLsizeiptr>(bytes.size()), GL_MAP_WRITE_BIT | GL_MAP_INVALIDATE_BUFFER_BIT);
    if (memory)
        std::memcpy(memory, bytes.data(), bytes.size());
    glUnmapBuffer(_target);
}

Program::Program(std::string_view vertexSource, std::string_view fragmentSource) : _program(glCreateProgram())
{
    try
    {
        AddShader(_program, GL_VERTEX_SHADER, vertexSource);
        AddShader(_program, GL_FRAGMENT_SHADER, fragmentSource);
        glLinkProgram(_program);
        GLint isLinked = 0;
        glGetProgramiv(_program, GL_LINK_STATUS, &isLinked);
        if (!isLinked)
            throw std::runtime_error("its parts don't fit");
    }
    catch (...)
    {
        glDeleteProgram(_program);
        throw;
    }
}

Program::~Program() { glDeleteProgram(_program); }

GLint Program::Uniform(const std::string& name) const
{
    const auto [found, isNew] = _uniforms.try_emplace(name);
    if (isNew)
        found->second = glGetUniformLocation(_program, name.c_str());
    return found->second;
}

Surface::~Surface()
{
    glDeleteFramebuffers(1, &_framebuffer);
    glDeleteRenderbuffers(2, _buffers);
    glDeleteTextures(1, &_texture);
}

void Surface::Begin(int width, int height, int samples)
{
    if (_framebuffer == 0)
    {
        glGenFramebuffers(1, &_framebuffer);
        glGenRenderbuffers(2, _buffers);
        glGenTextures(1, &_texture);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, _framebuffer);
    glViewport(0, 0, width, height);
    if (_width == width && _height == height && _samples == samples)
        return;
    _width = width;
    _height = height;
    _samples = samples;

    const auto attach = [&](GLuint buffer, GLenum format, GLenum place) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    attach(_buffers[1], GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
    if (samples > 1)
        return attach(_buffers[0], GL_RGBA8, GL_COLOR_ATTACHMENT0);
    glBindTexture(GL_TEXTURE_2D, _texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _texture, 0);
}

void Surface::Put(int left, int bottom, int width, int height, const void* pixels) const
{
    glBindTexture(GL_TEXTURE_2D, _texture);
    glTexSubImage2D(GL_TEXTURE_2D, 0, left, bottom, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
}

} // namespace Platform
