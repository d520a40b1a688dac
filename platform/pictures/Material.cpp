#include "platform/pictures/Material.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/pictures/OpenGL.h"
#include "platform/scene/SceneObject.h"

#include <stdexcept>
#include <unordered_map>

namespace Platform
{
namespace
{

constexpr std::string_view k_vertexShader = R"(#version 330 core
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 color;
layout(location = 2) in vec4 channels[4];
uniform vec2 targetSize;
out vec4 vertexColor;
out vec4 channel0;
out vec4 channel1;
out vec4 channel2;
out vec4 channel3;

void main()
{
    gl_Position = vec4(position.xy / targetSize * 2 - 1, 0, 1);
    vertexColor = color;
    channel0 = channels[0];
    channel1 = channels[1];
    channel2 = channels[2];
    channel3 = channels[3];
}
)";

constexpr std::string_view k_fragmentBegin = R"(
in vec4 vertexColor;
in vec4 channel0;
in vec4 channel1;
in vec4 channel2;
in vec4 channel3;
uniform sampler2DArray image;
uniform sampler2DArray shapes;
out vec4 result;

vec4 Texel(vec2 place) { return texture(image, vec3(place, channel0.z)); }

vec4 OwnColor() { return vec4(vertexColor.rgb * vertexColor.a, vertexColor.a); }

vec4 Tint()
{
    vec4 color = mix(vertexColor, channel1, clamp(length(channel2.xy), 0.0, 1.0));
    return vec4(color.rgb * color.a, color.a);
}

vec4 Mixed(vec4 color) { return vec4(mix(color.rgb, channel3.rgb * color.a, channel3.a), color.a); }
#line 1
)";

constexpr std::string_view k_fragmentEnd = R"(
void main()
{
    result = Shade();
#ifdef IS_CUT
    result *= texelFetch(shapes, ivec3(gl_FragCoord.xy, channel0.w + 0.5), 0).a;
#endif
}
)";

} // namespace

struct Material::Pass
{
    std::string source;
    // [0] draws unclipped; [1] is for graphics that are clipped by a mask shape.
    std::unique_ptr<Program> programs[2];
    bool isBroken = false;
};

std::shared_ptr<Material::Pass> Material::PassOf(std::string source)
{
    static std::unordered_map<std::string, std::weak_ptr<Pass>> passes;
    std::weak_ptr<Pass>& known = passes[source];
    std::shared_ptr<Pass> pass = known.lock();
    if (!pass)
        known = pass = std::make_shared<Pass>(Pass{std::move(source)});
    return pass;
}

Material::Material(std::string name, std::vector<std::string> passes) : _name(std::move(name))
{
    for (std::string& source : passes)
        _passes.push_back(PassOf(std::move(source)));
}

Material::~Material() = default;

void Material::Set(const std::string& uniform, Vector4 value)
{
    const auto [found, isNew] = _values.try_emplace(uniform);
    if (!isNew && found->second == value)
        return;
    found->second = value;
    ++_revision;
    SceneObject::MarkChanged();
}

const Program* Material::ProgramFor(int number, bool isCut) const
{
    Pass& pass = *_passes.at(static_cast<std::size_t>(number));
    std::unique_ptr<Program>& program = pass.programs[isCut ? 1 : 0];
    if (program || pass.isBroken)
        return program.get();
    try
    {
        std::string source = isCut ? "#version 330 core\n#define IS_CUT\n" : "#version 330 core\n";
        source.append(k_fragmentBegin).append(pass.source).append(k_fragmentEnd);
        program = std::make_unique<Program>(k_vertexShader, source);
    }
    catch (const std::runtime_error& error)
    {
        pass.isBroken = true;
        Log::Error(Format("Pass {0} of the material {1} doesn't compile: {2}", number, _name, error.what()));
    }
    return program.get();
}

} // namespace Platform
