#include "platform/stage/CpuSkinning.h"

#include "platform/figure/SkinMesh.h"
#include "platform/pictures/PictureParts.h"
#include "platform/scene/Turning.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

namespace Platform
{
namespace
{

// A matrix as rows, which are blended by weight.
using Rows = std::array<Vector4, 3>;

Rows ToRows(const Matrix& matrix)
{
    const auto& [x, y, z, origin] = matrix;
    return {Vector4{x.x, y.x, z.x, origin.x}, {x.y, y.y, z.y, origin.y}, {x.z, y.z, z.z, origin.z}};
}

Rows Mixed(const std::array<Rows, SkinMesh::k_maxBones>& bones, const SkinMesh::Vertex& vertex)
{
    if (vertex.weights[0] == 255)
        return bones[vertex.bones[0]];
    Rows sum{};
    for (std::size_t i = 0; i < 4; ++i)
    {
        const float weight = static_cast<float>(vertex.weights[i]) / 255;
        const Rows& bone = bones[vertex.bones[i]];
        for (std::size_t row = 0; row < 3; ++row)
            sum[row] = sum[row] + bone[row] * weight;
    }
    return sum;
}

float Across(const Vector4& row, Vector3 vector) { return row.x * vector.x + row.y * vector.y + row.z * vector.z; }

// Whether a triangle faces the way that its corners' normals point.
bool LooksOut(const std::array<Vector3, 3>& corners, Vector3 normals)
{
    return Dot(Cross(corners[1] - corners[0], corners[2] - corners[0]), normals) > 0;
}

} // namespace

void CpuSkinning::Clear()
{
    _vertices.clear();
    _indices.clear();
}

CpuSkinning::Skin CpuSkinning::Add(const SkinMesh& mesh, const Look& look, const View& view)
{
    const auto base = static_cast<std::uint32_t>(_vertices.size());
    Skin skin = Bend(mesh, look, view);

    const auto collect = [&](std::span<const std::uint32_t> indices, auto isSeen) {
        const std::size_t first = _indices.size();
        _indices.resize(first + indices.size());
        std::size_t end = first;
        for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
        {
            const std::uint32_t a = indices[i];
            const std::uint32_t b = indices[i + 1];
            const std::uint32_t c = indices[i + 2];
            _indices[end] = base + a; // overwritten by the next triangle if this one is hidden
            _indices[end + 1] = base + b;
            _indices[end + 2] = base + c;
            end += isSeen(a, b, c) ? 3 : 0;
        }
        _indices.resize(end);
        return Part{first, end - first};
    };
    const Vertex* const vertices = _vertices.data() + base;
    const auto isNear = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        const Vector3 corner = vertices[a].place;
        return Dot(Cross(vertices[b].place - corner, vertices[c].place - corner), corner - view.eye) < 0;
    };
    const auto isEven = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        constexpr float k_margin = 0.02F; // for the anti-aliased border between light and shade
        const auto [least, most] = std::minmax({vertices[a].turned, vertices[b].turned, vertices[c].turned});
        return least > k_edge + k_margin || most < k_edge - k_margin;
    };
    skin.even = collect(mesh.Indices(), [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        if (!isNear(a, b, c))
            return false;
        _hasInk[a] = _hasInk[b] = _hasInk[c] = 1;
        _isNear[a] = _isNear[b] = _isNear[c] = 1;
        return isEven(a, b, c);
    });
    skin.edge = collect(mesh.Indices(), [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        return !isEven(a, b, c) && isNear(a, b, c);
    });
    // Skin that is bent inside out would show its outline as a dark speck. Triangles that disagree with their normals
    // even at rest, as along sharp edges, don't count.
    const std::span<const SkinMesh::Vertex> drawn = mesh.Vertices();
    const auto isTurnedOver = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        const SkinMesh::Vertex& restA = drawn[a];
        const SkinMesh::Vertex& restB = drawn[b];
        const SkinMesh::Vertex& restC = drawn[c];
        return !LooksOut(
                   {vertices[a].place, vertices[b].place, vertices[c].place},
                   _normals[a] + _normals[b] + _normals[c]) &&
               LooksOut({restA.position, restB.position, restC.position}, restA.normal + restB.normal + restC.normal);
    };
    // The outline is an inverted hull: back faces that are pushed outwards, so that they show only around the front
    // faces.
    if (look.inkWidth > 0)
        skin.ink = collect(mesh.Indices(), [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
            const Vector3 corner = vertices[a].inkPlace;
            const Vector3 normal = Cross(vertices[b].inkPlace - corner, vertices[c].inkPlace - corner);
            return (_hasInk[a] | _hasInk[b] | _hasInk[c]) != 0 && (drawn[a].ink | drawn[b].ink | drawn[c].ink) != 0 &&
                   Dot(normal, corner - view.eye) > 0 && !isTurnedOver(a, b, c);
        });
    // Only triangles that face the light cast a shadow, because the others would cast the same one.
    if (look.hasShadow)
        skin.shadow = collect(mesh.CoarseIndices(), [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
            const Vector3 corner = vertices[a].place;
            return Dot(Cross(vertices[b].place - corner, vertices[c].place - corner), view.towardsSun) > 0;
        });
    if (look.hasAura)
        skin.aura = AddAura(mesh.Indices(), base);
    return skin;
}

// Adds a glowing strip along the silhouette, which is where a back face shares an edge with a front face.
CpuSkinning::Part CpuSkinning::AddAura(std::span<const std::uint32_t> indices, std::uint32_t base)
{
    const std::size_t first = _indices.size();
    const auto addFoot = [&](std::uint32_t outer) {
        Vertex foot = _vertices[outer];
        foot.inkPlace = foot.place;
        _vertices.push_back(foot);
        return static_cast<std::uint32_t>(_vertices.size() - 1);
    };
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
    {
        const std::array corners{indices[i], indices[i + 1], indices[i + 2]};
        if (_isNear[corners[0]] + _isNear[corners[1]] + _isNear[corners[2]] != 2)
            continue;
        const std::size_t far = _isNear[corners[0]] == 0 ? 0 : _isNear[corners[1]] == 0 ? 1 : 2;
        const std::uint32_t a = base + corners.at((far + 1) % 3);
        const std::uint32_t b = base + corners.at((far + 2) % 3);
        const std::uint32_t footOfA = addFoot(a);
        const std::uint32_t footOfB = addFoot(b);
        _indices.insert(_indices.end(), {a, b, footOfA, footOfA, b, footOfB});
    }
    return {first, _indices.size() - first};
}

CpuSkinning::Skin CpuSkinning::Bend(const SkinMesh& mesh, const Look& look, const View& view)
{
    std::array<Rows, SkinMesh::k_maxBones> bones{};
    std::ranges::transform(look.bones, bones.begin(), ToRows);
    const std::span<const SkinMesh::Vertex> from = mesh.Vertices();
    const std::size_t base = _vertices.size();
    _vertices.resize(base + from.size());
    _hasInk.resize(from.size());
    _normals.resize(from.size());
    _isNear.assign(from.size(), 0);
    Skin skin;
    skin.least = Vector3{1, 1, 1} * std::numeric_limits<float>::max();
    skin.most = skin.least * -1;
    const auto include = [&](Vector3 place) {
        skin.least = {
            std::min(skin.least.x, place.x), std::min(skin.least.y, place.y), std::min(skin.least.z, place.z)};
        skin.most = {std::max(skin.most.x, place.x), std::max(skin.most.y, place.y), std::max(skin.most.z, place.z)};
    };
    // A rim light: from behind, on the shaded side.
    const Vector3 away = Unit((look.bones.empty() ? Vector3() : look.bones[0].origin) + Vector3{0, 1, 0} - view.eye);
    const Vector3 aside = view.towardsLight * -1 + away * Dot(view.towardsLight, away);
    const Vector3 towardsRim = Unit(Unit(Vector3{aside.x, 0.1F, aside.z}) * 0.75F + away * 0.66F);
    for (std::size_t i = 0; i < from.size(); ++i)
    {
        const SkinMesh::Vertex& vertex = from[i];
        Vertex& to = _vertices[base + i];
        const auto [x, y, z] = Mixed(bones, vertex);
        to.place = {
            Across(x, vertex.position) + x.w, Across(y, vertex.position) + y.w, Across(z, vertex.position) + z.w};
        Vector3 facing{Across(x, vertex.normal), Across(y, vertex.normal), Across(z, vertex.normal)};
        facing = facing * (1 / std::sqrt(std::max(Dot(facing, facing), 1e-12F)));
        _normals[i] = facing;
        to.turned = std::max(Dot(facing, view.towardsLight), Dot(facing, towardsRim) - 0.14F) +
                    static_cast<float>(vertex.glow) * 0.01F;
        to.light = (vertex.glow == SkinMesh::k_shine ? look.shine : look.light)[vertex.color];
        to.shade = look.shade[vertex.color];
        to.tone = to.turned > k_edge ? to.light : to.shade;

        // The outline is pushed outwards, and towards the camera by half the limb's thickness, so that it also shows
        // where the limb is in front of the body.
        const Vector3 way = to.place - view.eye;
        const float distance = std::sqrt(std::max(Dot(way, way), 1e-12F));
        const float width =
            static_cast<float>(vertex.ink) / 128 * std::max(look.inkWidth, k_thinnestInk * view.pixel * distance);
        const float girth = static_cast<float>(vertex.girth) * 0.002F;
        const float nearer = 1 - std::min(girth * 0.22F, 0.5F * distance) / distance;
        to.inkPlace = view.eye + (way + facing * width) * nearer;
        constexpr float k_rim = 0.5F; // cosine; vertices that face farther away are hidden by the limb itself
        _hasInk[i] = static_cast<std::uint8_t>(Dot(facing, way) < k_rim * distance);
        include(to.place);
        include(to.inkPlace);
    }
    skin.look = HashOf(std::as_bytes(std::span(_vertices).subspan(base)));
    return skin;
}

} // namespace Platform
