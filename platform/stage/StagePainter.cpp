#include "platform/stage/StagePainter.h"

#include "platform/pictures/Texture.h"
#include "platform/pixels/Pixels.h"
#include "platform/stage/SkinRenderer.h"
#include "platform/stage/Stage.h"
#include "platform/stage/StageMesh.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <numbers>

namespace Platform
{
namespace
{

constexpr std::string_view k_vertexShader = R"(#version 330 core
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 color;
uniform mat4x3 toWorld;
uniform mat3 normalToWorld;
uniform mat4x3 toCamera;
uniform mat4 toScreen;
out vec3 worldNormal;
out vec2 place;
out vec4 vertexColor;
out float distance;

void main()
{
    vec4 world = vec4(toWorld * vec4(position, 1), 1);
    vec3 seen = toCamera * world;
    gl_Position = toScreen * vec4(seen, 1);
    distance = seen.z;
    worldNormal = normalToWorld * normal;
    place = uv;
    vertexColor = color;
}
)";

// Colours are gamma-encoded, as about the square root of their brightness, while light adds up linearly. So a colour is
// multiplied by the square root of the light.
constexpr std::string_view k_fragmentShader = R"(#version 330 core
in vec3 worldNormal;
in vec2 place;
in vec4 vertexColor;
in float distance;
uniform sampler2DArray image;
uniform vec3 fogColor;
uniform vec2 fog; // x: the distance at which it begins; y: its increase per unit
uniform vec4 color;
uniform vec3 light;
uniform vec3 ambient;
uniform vec3 towardsLight;
out vec4 result;

void main()
{
    vec3 brightness = ambient + light * max(dot(worldNormal, towardsLight), 0.0) / max(length(worldNormal), 1e-6);
    vec4 tint = vertexColor * color;
    result = texture(image, vec3(place, 0)) * vec4(tint.rgb * tint.a, tint.a);
    result.rgb *= sqrt(brightness);
    result.rgb = mix(result.rgb, fogColor * result.a, clamp((distance - fog.x) * fog.y, 0.0, 1.0));
}
)";

// For meshes without texture and lighting, such as most of an arena. Much faster with software rendering: even the fog
// is computed per vertex.
constexpr std::string_view k_flatVertexShader = R"(#version 330 core
layout(location = 0) in vec3 position;
layout(location = 3) in vec4 vertexColor;
uniform mat4x3 toWorld;
uniform mat4x3 toCamera;
uniform mat4 toScreen;
uniform vec2 fog;
uniform vec4 color;
uniform vec3 fogColor;
out vec4 tint;

void main()
{
    vec3 seen = toCamera * vec4(toWorld * vec4(position, 1), 1);
    gl_Position = toScreen * vec4(seen, 1);
    tint = vertexColor * color;
    tint.rgb = mix(tint.rgb, fogColor, clamp((seen.z - fog.x) * fog.y, 0.0, 1.0)) * tint.a;
}
)";
constexpr std::string_view k_flatFragmentShader = R"(#version 330 core
in vec4 tint;
out vec4 result;

void main() { result = tint; }
)";

void SetMatrix(GLint uniform, const Matrix& matrix)
{
    const auto& [x, y, z, origin] = matrix;
    const std::array<float, 12> values{x.x, x.y, x.z, y.x, y.y, y.z, z.x, z.y, z.z, origin.x, origin.y, origin.z};
    glUniformMatrix4x3fv(uniform, 1, GL_FALSE, values.data());
}

std::array<float, 16> Projection(const Camera& camera, float aspect)
{
    const float scale = 1 / std::tan(camera.FieldOfView() * std::numbers::pi_v<float> / 360);
    const float depth = camera.Far() - camera.Near();
    return {
        scale / aspect,
        0,
        0,
        0, //
        0,
        scale,
        0,
        0, //
        0,
        0,
        (camera.Far() + camera.Near()) / depth,
        1,
        0,
        0,
        -2 * camera.Far() * camera.Near() / depth,
        0};
}

void SetColor(GLint uniform, const Color& color) { glUniform3f(uniform, color.r, color.g, color.b); }

Vector3 Unit(Vector3 vector) { return vector * (1 / std::max(Length(vector), 1e-6F)); }

bool Sees(const Camera& camera, const Component& component)
{
    return (camera.Layers() >> (component.Object().Layer() & 31) & 1) != 0;
}

Vector3 ToVector(const Color& color) { return {color.r, color.g, color.b}; }

} // namespace

StagePainter::StagePainter()
    : _program(k_vertexShader, k_fragmentShader), _flat(k_flatVertexShader, k_flatFragmentShader),
      _white(Texture::FromPixels({1, 1, {255, 255, 255, 255}}))
{}

void StagePainter::Look(const Camera& camera, int width, int height)
{
    _camera = &camera;
    _size = {static_cast<float>(width), static_cast<float>(height)};
    _place = camera.Object().ToWorld();
    _place = {Unit(_place.x), Unit(_place.y), Unit(_place.z), _place.origin};
    _toScreen = Projection(camera, _size.x / _size.y);
    const Stage& stage = Stage::Current();
    const Sky* sky = stage.skies.empty() ? nullptr : stage.skies.front();
    const Color fogColor = sky ? sky->Horizon() : Color();
    const Vector2 fog =
        sky && sky->HasFog() ? Vector2{sky->FogNear(), 1 / std::max(sky->FogFar() - sky->FogNear(), 1e-3F)} : Vector2();
    const Light* light = stage.lights.empty() ? nullptr : stage.lights.front();
    // Without a Light, the stage is lit from the camera.
    const Vector3 shining = Unit(light ? light->Object().ToWorld().z : _place.z);
    for (const Program* program : {&_program, &_flat})
    {
        program->Use();
        SetMatrix(program->Uniform("toCamera"), _place.Inverse());
        glUniformMatrix4fv(program->Uniform("toScreen"), 1, GL_FALSE, _toScreen.data());
        SetColor(program->Uniform("fogColor"), fogColor);
        glUniform2f(program->Uniform("fog"), fog.x, fog.y);
        glUniform3f(program->Uniform("towardsLight"), -shining.x, -shining.y, -shining.z);
    }
    std::vector<const SkinRenderer*> skins;
    std::ranges::copy_if(stage.skins, std::back_inserter(skins), [&](const SkinRenderer* skin) {
        return skin->GetMesh() && Sees(camera, *skin);
    });
    _skins.Begin(
        {_place, _toScreen, shining * -1, light ? ToVector(light->GetColor()) : Vector3{1, 1, 1},
         light ? ToVector(light->Ambient()) : Vector3(), 2 / (_toScreen[5] * _size.y), ToVector(fogColor), fog,
         stage.shadows},
        skins);

    _parts.assign(1, {{{}, _size}, HashOfStage(sky, light)});
    _skins.AddParts(_size, _parts);
}

std::uint64_t StagePainter::HashOfStage(const Sky* sky, const Light* light)
{
    std::vector<std::shared_ptr<const void>> seen;
    std::uint64_t look = HashOf(std::as_bytes(std::span(_toScreen)));
    const auto add = [&](const auto& value) { look = HashOf(std::as_bytes(std::span(&value, 1)), look); };
    add(_place);
    add(_camera->Background());
    add(Stage::Current().shadows);
    if (sky)
    {
        add(sky->Horizon());
        add(sky->Zenith());
        add(std::array{sky->FogNear(), sky->FogFar()});
    }
    if (light)
    {
        add(light->Object().ToWorld().z);
        add(light->GetColor());
        add(light->Ambient());
    }
    for (const MeshRenderer* mesh : Stage::Current().meshes)
    {
        if (!mesh->GetMesh() || !Sees(*_camera, *mesh))
            continue;
        add(mesh->Object().ToWorld());
        add(mesh->GetColor());
        add(std::array{mesh->IsLit(), mesh->IsSeeThrough(), mesh->IsHazy()});
        add(mesh->GetMesh().get());
        add(mesh->GetTexture().get());
        add(mesh->Lightmap().get());
        seen.push_back(mesh->GetMesh());
        seen.push_back(mesh->Lightmap());
        if (mesh->GetTexture())
        {
            add(mesh->GetTexture()->Revision());
            seen.push_back(mesh->GetTexture());
        }
    }
    _seen = std::move(seen);
    return look;
}

bool StagePainter::FillsPicture() const
{
    return _camera->Background().a > 0 ||
           std::ranges::any_of(Stage::Current().meshes, [this](const MeshRenderer* mesh) {
               return mesh->GetMesh() && Sees(*_camera, *mesh);
           });
}

Rect StagePainter::Covered() const
{
    if (FillsPicture())
        return {{}, _size};
    Rect covered;
    for (const PicturePart& skin : std::span(_parts).subspan(1))
        covered = covered == Rect() ? skin.area : Union(covered, skin.area);
    return covered;
}

// A software renderer compiles a shader again for each combination of blending and depth state. That takes several
// frames' time, so it happens before the first frame, not during a fight.
void StagePainter::Prepare() const
{
    glViewport(0, 0, 0, 0); // an empty viewport, so that nothing shows
    glEnable(GL_DEPTH_TEST);
    EnableBlending();
    GLuint noVertices = 0;
    glGenVertexArrays(1, &noVertices);
    glBindVertexArray(noVertices);
    const auto draw = [](const Program& program) {
        program.Use();
        glDrawArrays(GL_TRIANGLES, 0, 3);
    };
    _skins.Prepare(draw);
    draw(_flat);
    glDepthMask(GL_FALSE);
    draw(_flat);
    glBlendFuncSeparate(GL_DST_COLOR, GL_SRC_COLOR, GL_ZERO, GL_ONE); // the blending of lightmaps
    draw(_flat);
    EnableBlending();
    glDepthMask(GL_TRUE);
    glDisable(GL_BLEND);
    draw(_flat);
    glEnable(GL_BLEND);
    _sky.Prepare(draw);
    glDeleteVertexArrays(1, &noVertices);
}

void StagePainter::Draw() const
{
    const Color& background = _camera->Background();
    glViewport(0, 0, static_cast<GLsizei>(_size.x), static_cast<GLsizei>(_size.y));
    glClearColor(background.r * background.a, background.g * background.a, background.b * background.a, background.a);
    glClear(background.a > 0 ? GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT : GL_DEPTH_BUFFER_BIT);
    const Stage& stage = Stage::Current();
    const Light* light = stage.lights.empty() ? nullptr : stage.lights.front();
    const auto drawMeshes = [&](bool isSeeThrough) {
        for (const MeshRenderer* mesh : stage.meshes)
            if (mesh->GetMesh() && mesh->IsSeeThrough() == isSeeThrough && Sees(*_camera, *mesh))
                DrawMesh(*mesh, light);
    };

    // Near things come first and the sky last, to avoid overdraw.
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    EnableBlending();
    _skins.DrawSolid();
    drawMeshes(false);
    if (!stage.skies.empty() && background.a > 0) // otherwise the camera adds to an existing picture
        _sky.Draw(*stage.skies.front(), _place, {1 / _toScreen[0], 1 / _toScreen[5]});
    DrawLightmaps();
    _skins.DrawShadows();
    _skins.DrawSeeThrough();
    glDepthMask(GL_FALSE);
    glDisable(GL_CULL_FACE);
    drawMeshes(true);
    glDepthMask(GL_TRUE);
    glDisable(GL_DEPTH_TEST);
}

void StagePainter::DrawMesh(const MeshRenderer& mesh, const Light* light) const
{
    const Matrix toWorld = mesh.Object().ToWorld();
    const float side = Dot(Cross(toWorld.x, toWorld.y), toWorld.z) < 0 ? -1.0F : 1.0F; // -1 if mirrored
    glFrontFace(side > 0 ? GL_CW : GL_CCW);
    const Program& program = mesh.IsLit() || mesh.GetTexture() ? _program : _flat;
    program.Use();
    SetMatrix(program.Uniform("toWorld"), toWorld);
    const Stage& stage = Stage::Current();
    const Sky* sky =
        mesh.IsHazy() && !stage.skies.empty() && stage.skies.front()->HasFog() ? stage.skies.front() : nullptr;
    glUniform2f(
        program.Uniform("fog"), sky ? sky->FogNear() : 0,
        sky ? 1 / std::max(sky->FogFar() - sky->FogNear(), 1e-3F) : 0);
    const Color& color = mesh.GetColor();
    glUniform4f(program.Uniform("color"), color.r, color.g, color.b, color.a);
    if (&program == &_program)
    {
        // The cofactor matrix keeps normals perpendicular to a surface that is scaled unevenly.
        const Vector3 x = Cross(toWorld.y, toWorld.z) * side;
        const Vector3 y = Cross(toWorld.z, toWorld.x) * side;
        const Vector3 z = Cross(toWorld.x, toWorld.y) * side;
        const std::array<float, 9> normals{x.x, x.y, x.z, y.x, y.y, y.z, z.x, z.y, z.z};
        glUniformMatrix3fv(program.Uniform("normalToWorld"), 1, GL_FALSE, normals.data());
        SetColor(program.Uniform("light"), !mesh.IsLit() ? Color{0, 0, 0} : light ? light->GetColor() : Color{1, 1, 1});
        SetColor(program.Uniform("ambient"), !mesh.IsLit() ? Color{1, 1, 1} : light ? light->Ambient() : Color{});
        (mesh.GetTexture() ? *mesh.GetTexture() : *_white).Bind(0);
    }
    const bool isSolid = &program == &_flat && color.a >= 1 && mesh.GetMesh()->IsSolid();
    if (isSolid) // faster without blending
        glDisable(GL_BLEND);
    mesh.GetMesh()->Draw();
    if (isSolid)
        glEnable(GL_BLEND);
}

void StagePainter::DrawLightmaps() const
{
    _flat.Use();
    glUniform2f(_flat.Uniform("fog"), 0, 0);
    glUniform4f(_flat.Uniform("color"), 1, 1, 1, 1);
    glBlendFuncSeparate(GL_DST_COLOR, GL_SRC_COLOR, GL_ZERO, GL_ONE); // twice the product of both colours
    glDepthMask(GL_FALSE);
    glFrontFace(GL_CW);
    for (const MeshRenderer* mesh : Stage::Current().meshes)
        if (mesh->Lightmap() && Sees(*_camera, *mesh))
        {
            SetMatrix(_flat.Uniform("toWorld"), mesh->Object().ToWorld());
            mesh->Lightmap()->Draw();
        }
    glDepthMask(GL_TRUE);
    EnableBlending();
}

} // namespace Platform
