#include "platform/stage/SkinPainter.h"

#include "platform/figure/SkinMesh.h"
#include "platform/scene/Turning.h"
#include "platform/stage/SkinRenderer.h"
#include "platform/stage/SkinShaders.h"

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <functional>

namespace Platform
{
namespace
{

using namespace Detail;

constexpr float k_auraWidth = 6; // multiple of the outline's width

constexpr Vector3 k_ink3{0.086F, 0.063F, 0.133F};
constexpr Vector3 k_shadow3{0.17F, 0.11F, 0.27F};
constexpr Vector3 k_pale3{0.72F, 0.6F, 0.62F}; // the palest shadow, hardly darker than a floor

// Projects a point onto the floor, along the light.
Vector3 Fallen(Vector3 place, Vector3 towardsLight)
{
    const Vector3 fallen = place - towardsLight * (std::max(place.y, 0.0F) / std::max(towardsLight.y, 0.1F));
    return {fallen.x, 0, fallen.z};
}

std::array<float, 16> Product(const std::array<float, 16>& outer, const Matrix& inner)
{
    const std::array<Vector4, 4> columns{
        Vector4{inner.x.x, inner.x.y, inner.x.z, 0},
        {inner.y.x, inner.y.y, inner.y.z, 0},
        {inner.z.x, inner.z.y, inner.z.z, 0},
        {inner.origin.x, inner.origin.y, inner.origin.z, 1}};
    std::array<float, 16> product{};
    for (std::size_t column = 0; column < 4; ++column)
        for (std::size_t row = 0; row < 4; ++row)
        {
            const auto& [x, y, z, w] = columns[column];
            product[column * 4 + row] = outer[row] * x + outer[4 + row] * y + outer[8 + row] * z + outer[12 + row] * w;
        }
    return product;
}

void Draw(const CpuSkinning::Part& part)
{
    glDrawElements(
        GL_TRIANGLES, static_cast<GLsizei>(part.count), GL_UNSIGNED_INT,
        reinterpret_cast<const void*>(part.first * sizeof(std::uint32_t)));
}

} // namespace

SkinPainter::SkinPainter()
    : _shadow(k_shadow, k_plainColor), _even(k_even, k_evenColor), _edge(k_edge, k_edgeColor),
      _ink(k_ink, k_plainColor), _aura(k_auraPlace, k_auraColor)
{
    using Vertex = CpuSkinning::Vertex;
    glGenVertexArrays(1, &_surfaces);
    glGenVertexArrays(1, &_lines);
    const auto begin = [this](GLuint array) {
        glBindVertexArray(array);
        _vertices.Bind();
        _indices.Bind();
    };
    begin(_surfaces);
    SetAttribute(0, 3, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, place));
    SetAttribute(1, 1, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, turned));
    SetAttribute(2, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), offsetof(Vertex, light));
    SetAttribute(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), offsetof(Vertex, shade));
    SetAttribute(4, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), offsetof(Vertex, tone));
    begin(_lines);
    SetAttribute(0, 3, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, inkPlace));
    SetAttribute(1, 3, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, place));
}

SkinPainter::~SkinPainter()
{
    glDeleteVertexArrays(1, &_surfaces);
    glDeleteVertexArrays(1, &_lines);
}

void SkinPainter::Begin(const StageView& view, std::span<const SkinRenderer* const> skins) const
{
    _bent.Clear();
    _shown.clear();
    _falls = ShadowPassesOf(view);
    if (skins.empty())
        return;
    for (const SkinRenderer* skin : skins)
        _shown.push_back(Bend(*skin, view));
    // Translucent skins come last, back to front.
    const auto seeThrough =
        std::ranges::stable_partition(_shown, [](const Shown& shown) { return shown.skin->Tint().a >= 1; });
    std::ranges::stable_sort(seeThrough, std::greater(), &Shown::distance);

    glBindVertexArray(_surfaces);
    _vertices.Set(std::as_bytes(_bent.Vertices()));
    _indices.Set(std::as_bytes(_bent.Indices()));

    _toScreen = Product(view.toScreen, view.camera.Inverse());
    for (const Program* program : {&_shadow, &_even, &_edge, &_ink, &_aura})
    {
        program->Use();
        glUniformMatrix4fv(program->Uniform("toScreen"), 1, GL_FALSE, _toScreen.data());
    }
    _edge.Use();
    glUniform1f(_edge.Uniform("edge"), CpuSkinning::k_edge);
    for (const Program* program : {&_shadow, &_aura})
    {
        program->Use();
        glUniform3f(program->Uniform("eye"), view.camera.origin.x, view.camera.origin.y, view.camera.origin.z);
    }
    _fogColor = view.fogColor;
}

void SkinPainter::AddParts(Vector2 size, std::vector<PicturePart>& parts) const
{
    for (const Shown& shown : _shown)
    {
        Rect area{size, {}};
        const auto include = [&](Vector3 place) {
            const auto across = [&](std::size_t row) {
                return _toScreen[row] * place.x + _toScreen[4 + row] * place.y + _toScreen[8 + row] * place.z +
                       _toScreen[12 + row];
            };
            const float depth = across(3);
            if (depth < 1e-3F) // behind the camera, so its projection is unknown
            {
                area = {{}, size};
                return;
            }
            const Vector2 pixel = (Vector2{across(0), across(1)} / depth + Vector2{1, 1}) * size * 0.5F;
            area.min = {std::min(area.min.x, pixel.x), std::min(area.min.y, pixel.y)};
            area.max = {std::max(area.max.x, pixel.x), std::max(area.max.y, pixel.y)};
        };
        const auto& [least, most] = std::pair(shown.parts.least, shown.parts.most);
        for (const float x : {least.x, most.x})
            for (const float y : {least.y, most.y})
                for (const float z : {least.z, most.z})
                {
                    include({x, y, z});
                    if (shown.parts.shadow.count > 0)
                        for (const ShadowPass& fall : _falls)
                            include(Fallen({x, y, z}, fall.towardsLight));
                }
        const Vector2 margin{shown.margin, shown.margin};
        area = {area.min - margin, area.max + margin};
        const Color& tint = shown.skin->Tint();
        const Color& aura = shown.skin->Aura();
        const float look[] = {tint.r, tint.g, tint.b, shown.fog, aura.r, aura.g, aura.b, aura.a};
        parts.push_back({area, HashOf(std::as_bytes(std::span(look)), shown.parts.look + shown.parts.shadow.count)});
    }
}

// Soft shadows are drawn in several passes: the darkest first, then paler ones with the light turned to both sides. So
// the shadow gets softer with the height of the limb that casts it.
std::vector<SkinPainter::ShadowPass> SkinPainter::ShadowPassesOf(const StageView& view)
{
    constexpr float k_strength = 0.6F;
    const Vector3 light = view.towardsLight;
    if (view.shadows == Shadows::Off)
        return {};
    if (view.shadows == Shadows::Short)
        return {{Unit(light + Vector3{0, 0.7F, 0}), k_shadow3, k_strength}};
    std::vector<ShadowPass> falls{{light, k_shadow3, k_strength}};
    const auto soften = [&](float tilt, float paleness) {
        const Vector3 aside = Cross(light, Vector3{0, 1, 0}) * tilt;
        for (const float side : {-1.0F, 1.0F})
            falls.push_back(
                {Unit(light + aside * side), Mix(k_shadow3, k_pale3, paleness), k_strength * (1 - paleness)});
    };
    if (view.shadows == Shadows::Soft)
        soften(0.12F, 0.5F);
    if (view.shadows == Shadows::Softest)
    {
        soften(0.08F, 0.33F);
        soften(0.17F, 0.66F);
    }
    return falls;
}

SkinPainter::Shown SkinPainter::Bend(const SkinRenderer& skin, const StageView& view) const
{
    const Matrix toWorld = skin.Object().ToWorld();
    const float distance = Dot(toWorld.origin - view.camera.origin, view.camera.z);
    const float fog = std::clamp((distance - view.fog.x) * view.fog.y, 0.0F, 1.0F);

    std::array<Matrix, SkinMesh::k_maxBones> bones;
    for (std::size_t i = 0; i < bones.size(); i++)
        bones[i] = i < skin.Bones().size() ? toWorld * skin.Bones()[i] : toWorld;
    std::array<ColorBytes, SkinMesh::k_maxColors> light;
    std::array<ColorBytes, SkinMesh::k_maxColors> shade;
    std::array<ColorBytes, SkinMesh::k_maxColors> shining;
    const Color& tint = skin.Tint();
    const Color& flash = skin.Flash();
    const auto cover = [&flash](Vector3 color) { return Mix(color, Vector3{flash.r, flash.g, flash.b}, flash.a); };
    for (std::size_t i = 0; i < SkinMesh::k_maxColors; i++)
    {
        const auto [color, isBright] = i < skin.Colors().size() ? skin.Colors()[i] : SkinRenderer::Paint();
        const float alpha = color.a * tint.a;
        const auto shine = [&, color = color](Vector3 brightness) {
            const Vector3 lit{
                color.r * tint.r * std::sqrt(brightness.x), color.g * tint.g * std::sqrt(brightness.y),
                color.b * tint.b * std::sqrt(brightness.z)};
            const Vector3 shown = Mix(cover(lit), view.fogColor, fog);
            return Color{shown.x * alpha, shown.y * alpha, shown.z * alpha, alpha};
        };
        light[i] = shine(view.ambient + view.light);
        const Vector3 gloss = cover(Mix(Vector3{color.r, color.g, color.b}, Vector3{1, 0.95F, 0.9F}, 0.42F));
        shining[i] =
            ColorBytes(Color{gloss.x * tint.r * alpha, gloss.y * tint.g * alpha, gloss.z * tint.b * alpha, alpha});
        shade[i] = isBright ? light[i] : ColorBytes(shine(view.ambient));
    }
    const bool hasAura = skin.Aura().a > 0;
    const float inkPixels =
        std::max(skin.InkWidth() / (view.pixel * std::max(distance, 0.1F)), CpuSkinning::k_thinnestInk);
    const CpuSkinning::Look look{bones,  light, shade, shining, skin.InkWidth(), skin.HasShadow() && !_falls.empty(),
                                 hasAura};
    return {
        &skin,
        _bent.Add(
            *skin.GetMesh(), look,
            {view.camera.origin, view.towardsLight, _falls.empty() ? Vector3() : _falls.front().towardsLight,
             view.pixel}),
        distance, fog, hasAura ? k_auraWidth * inkPixels : 0};
}

void SkinPainter::DrawShadows() const
{
    _shadow.Use();
    glBindVertexArray(_surfaces);
    glDepthMask(GL_FALSE);
    glFrontFace(GL_CW);
    // MIN for colours, so that overlapping shadows get no darker. MAX for alpha, so that shadows are translucent on a
    // picture that is still transparent.
    glBlendEquationSeparate(GL_MIN, GL_MAX);
    for (const auto& [towardsLight, color, strength] : _falls)
    {
        glUniform3f(_shadow.Uniform("towardsLight"), towardsLight.x, towardsLight.y, towardsLight.z);
        glUniform4f(_shadow.Uniform("color"), color.x, color.y, color.z, strength);
        for (const Shown& shown : _shown)
            if (shown.parts.shadow.count > 0)
                Platform::Draw(shown.parts.shadow);
    }
    glBlendEquation(GL_FUNC_ADD);
    glDepthMask(GL_TRUE);
}

void SkinPainter::DrawSolid() const
{
    for (const Shown& shown : _shown)
        if (shown.skin->Tint().a >= 1)
            Draw(shown);
}

void SkinPainter::DrawSeeThrough() const
{
    for (const Shown& shown : _shown)
        if (shown.skin->Tint().a < 1)
            Draw(shown);
}

void SkinPainter::Prepare(const std::function<void(const Program& program)>& draw) const
{
    const auto drawAll = [&] {
        for (const Program* program : {&_even, &_edge, &_ink, &_aura})
            draw(*program);
    };
    glDisable(GL_BLEND);
    drawAll();
    glEnable(GL_BLEND);
    drawAll();
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    drawAll();
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glDepthFunc(GL_LEQUAL);
    drawAll();
    glDepthFunc(GL_LESS);
    glDepthMask(GL_FALSE);
    glBlendEquationSeparate(GL_MIN, GL_MAX);
    draw(_shadow);
    glBlendEquation(GL_FUNC_ADD);
    glDepthMask(GL_TRUE);
}

void SkinPainter::DrawSurface(const Shown& shown) const
{
    glBindVertexArray(_surfaces);
    _even.Use();
    Platform::Draw(shown.parts.even);
    _edge.Use();
    Platform::Draw(shown.parts.edge);
}

// Draws a skin with its outline and aura.
void SkinPainter::Draw(const Shown& shown) const
{
    glFrontFace(GL_CW);
    const Color& tint = shown.skin->Tint();
    const bool isSolid =
        tint.a >= 1 && std::ranges::all_of(shown.skin->Colors(), [](const auto& paint) { return paint.color.a >= 1; });
    if (isSolid) // faster without blending
        glDisable(GL_BLEND);
    if (tint.a < 1) // a depth pre-pass, so that the skin's far side doesn't show through
    {
        glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
        DrawSurface(shown);
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        glDepthFunc(GL_LEQUAL);
    }
    DrawSurface(shown);
    glDepthFunc(GL_LESS);
    if (shown.parts.ink.count > 0)
        DrawInk(shown);
    glEnable(GL_BLEND);
    if (shown.parts.aura.count > 0)
        DrawAura(shown);
}

void SkinPainter::DrawInk(const Shown& shown) const
{
    _ink.Use();
    const Color& tint = shown.skin->Tint();
    glBindVertexArray(_lines);
    const Vector3 ink = Mix(k_ink3 * Vector3{tint.r, tint.g, tint.b}, _fogColor, shown.fog) * tint.a;
    glUniform4f(_ink.Uniform("color"), ink.x, ink.y, ink.z, tint.a);
    glCullFace(GL_FRONT);
    Platform::Draw(shown.parts.ink);
    glCullFace(GL_BACK);
}

void SkinPainter::DrawAura(const Shown& shown) const
{
    _aura.Use();
    const Color& aura = shown.skin->Aura();
    glUniform1f(_aura.Uniform("width"), k_auraWidth);
    glUniform4f(_aura.Uniform("color"), aura.r * aura.a, aura.g * aura.a, aura.b * aura.a, aura.a);
    glBindVertexArray(_lines);
    glDisable(GL_CULL_FACE);
    Platform::Draw(shown.parts.aura);
    glEnable(GL_CULL_FACE);
}

} // namespace Platform
