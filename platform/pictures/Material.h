#pragma once

#include "platform/scene/Geometry.h"

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Platform
{

class Program;

// A custom shader with its uniforms, for graphics and for Renderer::Blit. It is compiled on first use, and shared by
// all materials with the same source. If it doesn't compile, the error is logged and the built-in shader is used.
class Material
{
public:
    // Sources of fragment shaders, one per pass. platform/pictures/README.md says what they may read.
    explicit Material(std::string name, std::vector<std::string> passes);
    ~Material();
    Material(const Material&) = delete;
    Material& operator=(const Material&) = delete;

    // Sets a uniform in all passes.
    void Set(const std::string& uniform, Vector4 value);
    std::uint32_t Revision() const { return _revision; } // changes with the uniforms

private:
    friend class Renderer;

    struct Pass;
    static std::shared_ptr<Pass> PassOf(std::string source);
    // Null when the shader doesn't compile.
    const Program* ProgramFor(int pass, bool isCut) const;

    std::string _name;
    std::vector<std::shared_ptr<Pass>> _passes;
    std::map<std::string, Vector4> _values;
    std::uint32_t _revision = 0;
};

} // namespace Platform
