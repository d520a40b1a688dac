#pragma once

#include "platform/scene/Geometry.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Platform
{

// A shader of our own with its settings, for graphics and for drawing one texture into another. Compiled when it is
// first used; one that doesn't compile is logged, and draws like the usual one.
class Material
{
public:
    // Sources of fragment shaders, a pass each. platform/render/README.md lists what they may read.
    explicit Material(std::string name, std::vector<std::string> passes);
    ~Material();

    // A uniform of all passes.
    void Set(const std::string& uniform, Vector4 value);

private:
    friend class Renderer;
    struct Program;

    std::string _name;
    std::vector<std::string> _sources;
    std::map<std::string, Vector4> _values;
    mutable std::vector<std::unique_ptr<Program>> _programs;
};

} // namespace Platform
