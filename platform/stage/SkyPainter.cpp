#include "platform/stage/SkyPainter.h"

#include "platform/stage/Stage.h"

namespace Platform
{
namespace
{

// The sky is a grid that covers the screen, on the far plane. Heights above the horizon are computed per vertex.
constexpr int k_cells = 12; // per row and per column
constexpr std::string_view k_vertexShader = R"(#version 330 core
uniform vec3 right;
uniform vec3 up;
uniform vec3 forward;
uniform int cells;
out float height;

void main()
{
    int cell = gl_VertexID / 6;
    int corner = gl_VertexID % 6; // of two triangles
    ivec2 side = ivec2(corner == 1 || corner == 2 || corner == 4, corner == 2 || corner == 4 || corner == 5);
    vec2 place = vec2(ivec2(cell % cells, cell / cells) + side) * 2.0 / float(cells) - 1.0;
    gl_Position = vec4(place, 1, 1);
    vec3 way = forward + right * place.x + up * place.y;
    height = way.y / length(way) * 1.4;
}
)";
constexpr std::string_view k_fragmentShader = R"(#version 330 core
in float height;
uniform vec3 horizon;
uniform vec3 zenith;
out vec4 result;

void main()
{
    result = vec4(mix(horizon, zenith, clamp(height, 0.0, 1.0)), 1);
}
)";

} // namespace

SkyPainter::SkyPainter() : _program(k_vertexShader, k_fragmentShader) { glGenVertexArrays(1, &_noVertices); }

SkyPainter::~SkyPainter() { glDeleteVertexArrays(1, &_noVertices); }

void SkyPainter::Prepare(const std::function<void(const Program& program)>& draw) const
{
    glDepthFunc(GL_LEQUAL);
    glDisable(GL_BLEND);
    draw(_program);
    glEnable(GL_BLEND);
    glDepthFunc(GL_LESS);
}

void SkyPainter::Draw(const Sky& sky, const Matrix& camera, Vector2 reach) const
{
    glDepthFunc(GL_LEQUAL);
    glFrontFace(GL_CCW);
    glDisable(GL_BLEND);
    _program.Use();
    const auto set = [this](const char* name, float x, float y, float z) {
        glUniform3f(_program.Uniform(name), x, y, z);
    };
    const Vector3 right = camera.x * reach.x;
    const Vector3 up = camera.y * reach.y;
    set("right", right.x, right.y, right.z);
    set("up", up.x, up.y, up.z);
    set("forward", camera.z.x, camera.z.y, camera.z.z);
    set("horizon", sky.Horizon().r, sky.Horizon().g, sky.Horizon().b);
    set("zenith", sky.Zenith().r, sky.Zenith().g, sky.Zenith().b);
    glBindVertexArray(_noVertices);
    glUniform1i(_program.Uniform("cells"), k_cells);
    glDrawArrays(GL_TRIANGLES, 0, 6 * k_cells * k_cells);
    glDepthFunc(GL_LESS);
    glEnable(GL_BLEND);
}

} // namespace Platform
