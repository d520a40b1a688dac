#include "platform/drawing/Graphic.h"

#include "platform/async/Failure.h"

namespace Platform
{
namespace
{

// True while a mesh is built. Changes that are marked meanwhile are still part of this frame, so they request no
// redraw.
bool s_isBuilding = false;

void MarkChangedUnlessBuilding()
{
    if (!s_isBuilding)
        SceneObject::MarkChanged();
}

} // namespace

void Graphic::SetColor(const Color& color) { ChangeMesh(*this, _color, color); }

void Graphic::SetMixColor(const Color& color) { ChangePicture(_mixColor, color); }

void Graphic::SetMaterial(std::shared_ptr<const Material> material) { ChangePicture(_material, material); }

void Graphic::MarkMeshChanged()
{
    _hasMeshChanged = true;
    MarkChangedUnlessBuilding();
}

bool Graphic::HasMeshFor(const MeshSpace& space) const { return !_hasMeshChanged && _space == space; }

const Mesh& Graphic::MeshFor(const MeshSpace& space, float groupAlpha)
{
    if (HasMeshFor(space) && _groupAlpha == groupAlpha)
        return _mesh;

    s_isBuilding = true;
    CallAndLogFailure("A graphic can't be drawn", [&] {
        std::vector<MeshEffect*> effects;
        for (const auto& component : Object().Components())
            if (auto* effect = dynamic_cast<MeshEffect*>(component.get()); effect && effect->IsActive())
                effects.push_back(effect);
        for (MeshEffect* effect : effects)
            if (std::exchange(effect->_groupAlpha, groupAlpha) != groupAlpha)
                effect->OnGroupAlphaChanged(groupAlpha);
        _groupAlpha = groupAlpha;
        if (HasMeshFor(space))
            return;

        _hasMeshChanged = false;
        _space = space;
        _mesh.Clear();
        Mesh mesh = std::exchange(_mesh, {}); // so _mesh stays empty if building throws
        BuildMesh(mesh, space);
        for (MeshEffect* effect : effects)
            effect->ModifyMesh(mesh, space);
        _mesh = std::move(mesh);
        MeasureMesh();
    });
    s_isBuilding = false;
    return _mesh;
}

void Graphic::MeasureMesh()
{
    _meshBounds = {};
    if (_mesh.vertices.empty())
        return;
    _meshBounds = {_mesh.vertices[0].position.XY(), _mesh.vertices[0].position.XY()};
    for (const Vertex& vertex : _mesh.vertices)
    {
        _meshBounds.min.x = std::min(_meshBounds.min.x, vertex.position.x);
        _meshBounds.min.y = std::min(_meshBounds.min.y, vertex.position.y);
        _meshBounds.max.x = std::max(_meshBounds.max.x, vertex.position.x);
        _meshBounds.max.y = std::max(_meshBounds.max.y, vertex.position.y);
    }
}

void MeshEffect::MarkMeshChanged()
{
    if (auto* graphic = static_cast<Graphic*>(Object().Find(Role::Graphic)))
        graphic->MarkMeshChanged();
}

} // namespace Platform
