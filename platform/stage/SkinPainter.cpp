#include "platform/stage/SkinPainter.h"

#include "platform/scene/Turning.h"
#include "platform/stage/SkinMesh.h"
#include "platform/stage/SkinRenderer.h"

#include <algorithm>
#include <cmath>
#include <string>

namespace Platform
{
namespace
{

// What the shaders read for each skin: three rows a bone, and each colour in light and in shade.
struct Block
{
    std::array<Vector4, SkinMesh::k_mostBones * 3> bones;
    std::array<Vector4, SkinMesh::k_mostColors> bright;
    std::array<Vector4, SkinMesh::k_mostColors> dark;
};

constexpr std::string_view k_common = R"(#version 330 core
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec4 weights;
layout(location = 3) in vec4 numbers;
layout(location = 4) in vec4 look;
layout(std140) uniform Skin
{
    vec4 bones[192];
    vec4 bright[32];
    vec4 dark[32];
};
uniform mat4x3 toCamera;
uniform mat4 toScreen;
vec3 place;
vec3 facing;

void Bend()
{
    ivec4 first = ivec4(numbers * 255.0 + 0.5) * 3;
    vec4 x = bones[first.x] * weights.x;
    vec4 y = bones[first.x + 1] * weights.x;
    vec4 z = bones[first.x + 2] * weights.x;
    if (weights.x < 1.0)
    {
        x += bones[first.y] * weights.y + bones[first.z] * weights.z + bones[first.w] * weights.w;
        y += bones[first.y + 1] * weights.y + bones[first.z + 1] * weights.z + bones[first.w + 1] * weights.w;
        z += bones[first.y + 2] * weights.y + bones[first.z + 2] * weights.z + bones[first.w + 2] * weights.w;
    }
    vec4 point = vec4(position, 1);
    place = vec3(dot(x, point), dot(y, point), dot(z, point));
    facing = vec3(dot(x.xyz, normal), dot(y.xyz, normal), dot(z.xyz, normal));
}
)";

constexpr std::string_view k_surface = R"(
uniform vec3 towardsLight;
out float turned;
flat out vec4 light;
flat out vec4 shade;

void main()
{
    Bend();
    turned = dot(normalize(facing), towardsLight);
    int color = int(look.x * 255.0 + 0.5);
    light = bright[color];
    shade = dark[color];
    gl_Position = toScreen * vec4(toCamera * vec4(place, 1), 1);
}
)";
constexpr std::string_view k_surfaceColor = R"(#version 330 core
in float turned; // towards the light
flat in vec4 light;
flat in vec4 shade;
out vec4 result;

void main()
{
    result = mix(shade, light, clamp((turned - 0.12) / max(fwidth(turned), 1e-5) + 0.5, 0.0, 1.0)); // hard, but smooth
}
)";

// The far side of each limb, pushed outwards. It comes nearer along the line of sight by half the limb, so that it also
// shows where the limb lies on something else.
constexpr std::string_view k_ink = R"(
uniform float width;
uniform float pixel;

void main()
{
    Bend();
    vec3 seen = toCamera * vec4(place, 1);
    float distance = length(seen);
    float thickness = look.y * (255.0 / 128.0) * max(width, 1.3 * pixel * distance);
    seen = toCamera * vec4(place + normalize(facing) * thickness, 1);
    seen *= 1.0 - min(look.z * 255.0 * 0.002 * 0.22, 0.5 * distance) / distance;
    gl_Position = toScreen * vec4(seen, 1);
}
)";

constexpr std::string_view k_shadow = R"(
uniform vec3 towardsLight;

void main()
{
    Bend();
    vec3 fallen = place - towardsLight * (max(place.y, 0.0) / max(towardsLight.y, 0.1));
    fallen.y = 0.0;
    gl_Position = toScreen * vec4((toCamera * vec4(fallen, 1)) * 0.996, 1);
}
)";
constexpr std::string_view k_plainColor = R"(#version 330 core
uniform vec4 color;
out vec4 result;
void main() { result = color; }
)";

std::string Source(std::string_view main) { return std::string(k_common) + std::string(main); }

constexpr Vector3 k_ink3{0.086F, 0.063F, 0.133F};
constexpr Vector3 k_shadow3{0.17F, 0.11F, 0.27F};

void SetColor(const Program& program, Vector3 color, float alpha)
{
    glUniform4f(program.Uniform("color"), color.x * alpha, color.y * alpha, color.z * alpha, alpha);
}

} // namespace

SkinPainter::SkinPainter()
    : _shadow(Source(k_shadow), k_plainColor), _surface(Source(k_surface), k_surfaceColor),
      _ink(Source(k_ink), k_plainColor)
{
    glGenBuffers(1, &_buffer);
    glBindBuffer(GL_UNIFORM_BUFFER, _buffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof(Block), nullptr, GL_STREAM_DRAW);
}

SkinPainter::~SkinPainter() { glDeleteBuffers(1, &_buffer); }

void SkinPainter::Begin(const StageView& view) const
{
    for (const Program* program : {&_shadow, &_surface, &_ink})
    {
        program->Use();
        const auto& [x, y, z, origin] = view.toCamera;
        const std::array<float, 12> values{x.x, x.y, x.z, y.x, y.y, y.z, z.x, z.y, z.z, origin.x, origin.y, origin.z};
        glUniformMatrix4x3fv(program->Uniform("toCamera"), 1, GL_FALSE, values.data());
        glUniformMatrix4fv(program->Uniform("toScreen"), 1, GL_FALSE, view.toScreen.data());
        glUniform3f(program->Uniform("towardsLight"), view.towardsLight.x, view.towardsLight.y, view.towardsLight.z);
        glUniform1f(program->Uniform("pixel"), view.pixel);
    }
    _view = view;
}

void SkinPainter::Load(const SkinRenderer& skin) const
{
    Block block;
    const Matrix toWorld = skin.Object().ToWorld();
    for (std::size_t i = 0; i < SkinMesh::k_mostBones; i++)
    {
        const auto& [x, y, z, origin] = i < skin.Bones().size() ? toWorld * skin.Bones()[i] : toWorld;
        block.bones[i * 3] = {x.x, y.x, z.x, origin.x};
        block.bones[i * 3 + 1] = {x.y, y.y, z.y, origin.y};
        block.bones[i * 3 + 2] = {x.z, y.z, z.z, origin.z};
    }
    const Color& tint = skin.Tint();
    const float fog = FogAt(skin);
    for (std::size_t i = 0; i < SkinMesh::k_mostColors; i++)
    {
        const auto [color, isBright] = i < skin.Colors().size() ? skin.Colors()[i] : SkinRenderer::Paint();
        const float alpha = color.a * tint.a;
        const auto shine = [&, color = color](Vector3 brightness) {
            const Vector3 shown = Mix(
                Vector3{
                    color.r * tint.r * std::sqrt(brightness.x), color.g * tint.g * std::sqrt(brightness.y),
                    color.b * tint.b * std::sqrt(brightness.z)},
                _view.fogColor, fog);
            return Vector4{shown.x * alpha, shown.y * alpha, shown.z * alpha, alpha};
        };
        block.bright[i] = shine(_view.ambient + _view.light);
        block.dark[i] = isBright ? block.bright[i] : shine(_view.ambient);
    }
    glBindBuffer(GL_UNIFORM_BUFFER, _buffer);
    glBufferData(GL_UNIFORM_BUFFER, sizeof(Block), &block, GL_STREAM_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, _buffer);
}

// All of a skin is equally far.
float SkinPainter::FogAt(const SkinRenderer& skin) const
{
    const float distance = _view.toCamera.Point(skin.Object().WorldPosition()).z;
    return std::clamp((distance - _view.fog.x) * _view.fog.y, 0.0F, 1.0F);
}

void SkinPainter::DrawShadow(const SkinRenderer& skin) const
{
    Load(skin);
    _shadow.Use();
    glUniform4f(_shadow.Uniform("color"), k_shadow3.x, k_shadow3.y, k_shadow3.z, 0.6F);
    glDepthMask(GL_FALSE);
    glFrontFace(GL_CW); // only what looks at the light: the other side falls on the same place
    // Where shadows lie over each other, they get no darker. On a picture that is still empty they stay half clear.
    glBlendEquationSeparate(GL_MIN, GL_MAX);
    skin.GetMesh()->Draw(true);
    glBlendEquation(GL_FUNC_ADD);
    glDepthMask(GL_TRUE);
}

void SkinPainter::Draw(const SkinRenderer& skin) const
{
    Load(skin);
    glFrontFace(GL_CW);
    _surface.Use();
    const bool isSeeThrough = skin.Tint().a < 1;
    if (isSeeThrough) // shows what lies behind it, but not its own far side
    {
        glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
        skin.GetMesh()->Draw();
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        glDepthFunc(GL_LEQUAL);
    }
    skin.GetMesh()->Draw();
    glDepthFunc(GL_LESS);
    if (skin.InkWidth() <= 0)
        return;
    _ink.Use();
    const Color& tint = skin.Tint();
    SetColor(_ink, Mix(k_ink3 * Vector3{tint.r, tint.g, tint.b}, _view.fogColor, FogAt(skin)), tint.a);
    glUniform1f(_ink.Uniform("width"), skin.InkWidth());
    glCullFace(GL_FRONT);
    skin.GetMesh()->Draw();
    glCullFace(GL_BACK);
}

} // namespace Platform
