#pragma once

#include "platform/base/Color.h"
#include "platform/drawing/Mesh.h"
#include "platform/scene/Component.h"
#include "platform/tween/Property.h"

#include <memory>

namespace Platform
{

class Material;
class Texture;

// What a mesh is built for. A mesh stays as long as this and the graphic's own settings do, whatever moves, turns,
// scales or fades its object.
struct MeshSpace
{
    Rect rect;           // of the object, in its own space
    float scaleFactor;   // of the canvas: how many pixels of the screen a unit is, for what is rasterised
    float pixelsPerUnit; // of the canvas: how many of a sprite's pixels make a unit

    friend bool operator==(const MeshSpace&, const MeshSpace&) = default;
};

// Something of the interface that is drawn, and that touches can hit. An object has one at most.
class Graphic : public Component
{
public:
    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color);

    // Painted over its own colours, as much as there is alpha: white lets a picture flash. Costs no draw call, and no
    // new mesh. In the vertices' channel 3, which a material may read as it likes.
    const Color& MixColor() const { return _mixColor; }
    void SetMixColor(const Color& color);

    // Null for the usual shader.
    const std::shared_ptr<const Material>& GetMaterial() const { return _material; }
    void SetMaterial(std::shared_ptr<const Material> material);

    bool TakesTouches() const { return _takesTouches; }
    void SetTakesTouches(bool takes) { _takesTouches = takes; }
    // Whether a point of the rectangle, in the object's own space, counts as the graphic.
    virtual bool IsHit(Vector2 /*point*/) const { return true; }

    // Whether it hides all that is below its whole rectangle.
    virtual bool IsOpaque() const { return false; }

    // What the mesh's texture coordinates speak of. Null for the atlas.
    virtual std::shared_ptr<const Texture> GetTexture() const { return nullptr; }

    // Has the mesh built again before the next drawing.
    void MarkMeshChanged();

    // For drawing: the mesh with all effects, built only if something has changed.
    const Mesh& MeshFor(const MeshSpace& space, float groupAlpha);
    bool HasMeshFor(const MeshSpace& space) const;
    // Around the mesh that was built last.
    const Rect& MeshBounds() const { return _meshBounds; }

protected:
    Graphic() : Component(Role::Graphic) {}

    // Into an empty mesh.
    virtual void BuildMesh(Mesh& mesh, const MeshSpace& space) = 0;

    void OnEnable() override { SceneObject::MarkChanged(); }
    void OnDisable() override { SceneObject::MarkChanged(); }

private:
    void MeasureMesh();

    Color _color = {1, 1, 1, 1};
    Color _mixColor = {0, 0, 0, 0};
    std::shared_ptr<const Material> _material;
    Mesh _mesh;
    Rect _meshBounds;
    MeshSpace _space{};
    float _groupAlpha = 1;
    bool _hasMeshChanged = true;
    bool _takesTouches = true;
};

// Changes the mesh of the graphic on the same object after it is built; may add and remove vertices. Several work in
// the order of components.
class MeshEffect : public Component
{
public:
    virtual void ModifyMesh(Mesh& mesh, const MeshSpace& space) = 0;

    // The alpha of all groups above, told before the mesh is built and whenever it changes. Drawing multiplies it into
    // the vertices' colours only: an effect that writes further colours does so itself, and marks the mesh.
    virtual void OnGroupAlphaChanged(float /*alpha*/) {}

    void MarkMeshChanged();

protected:
    void OnEnable() override { MarkMeshChanged(); }
    void OnDisable() override { MarkMeshChanged(); }

private:
    friend class Graphic;
    float _groupAlpha = 1; // as last told
};

// For setters of what a mesh is built from, in graphics and effects. True if the value was another one.
template <typename Owner, typename T>
bool ChangeMesh(Owner& owner, T& value, const std::type_identity_t<T>& wanted)
{
    if (value == wanted)
        return false;
    value = wanted;
    owner.MarkMeshChanged();
    return true;
}

inline constexpr Property<Graphic, Color> k_color{
    {0, 1, 2, 3},
    [](const Graphic& graphic) { return graphic.GetColor(); },
    [](Graphic& graphic, const Color& value) { graphic.SetColor(value); }};
inline constexpr Property<Graphic, Color> k_mixColor{
    {0, 1, 2, 3},
    [](const Graphic& graphic) { return graphic.MixColor(); },
    [](Graphic& graphic, const Color& value) { graphic.SetMixColor(value); }};
// The alpha of its colour.
inline constexpr Property<Graphic, float> k_colorAlpha{
    {3},
    [](const Graphic& graphic) { return graphic.GetColor().a; },
    [](Graphic& graphic, const float& value) {
        Color color = graphic.GetColor();
        color.a = value;
        graphic.SetColor(color);
    }};

} // namespace Platform
