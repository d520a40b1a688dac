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

// What a mesh depends on besides the graphic's own settings. Moving, turning, scaling or fading the object doesn't
// rebuild the mesh.
struct MeshSpace
{
    Rect rect;           // the object's rectangle, in its own space
    float scaleFactor;   // the canvas's screen pixels per unit, for glyphs and soft edges
    float pixelsPerUnit; // the canvas's ReferencePixelsPerUnit

    friend bool operator==(const MeshSpace&, const MeshSpace&) = default;
};

// A visible element of the interface, which touches can hit. An object has at most one.
class Graphic : public Component
{
public:
    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color);

    // Blended over the graphic's own colours by its alpha: white makes a picture flash. Costs neither a draw call nor a
    // mesh rebuild. It is stored in the vertices' channel 3, which custom materials may interpret in their own way.
    const Color& MixColor() const { return _mixColor; }
    void SetMixColor(const Color& color);

    // Null for the built-in shaders.
    const std::shared_ptr<const Material>& GetMaterial() const { return _material; }
    void SetMaterial(std::shared_ptr<const Material> material);

    bool TakesTouches() const { return _takesTouches; }
    void SetTakesTouches(bool takes) { _takesTouches = takes; }
    // Whether touches hit the graphic at a point of its rectangle, in the object's own space.
    virtual bool IsHit(Vector2 /*point*/) const { return true; }

    // Whether the graphic hides everything behind its rectangle.
    virtual bool IsOpaque() const { return false; }

    // The texture that the mesh's UVs refer to. Null for the atlas.
    virtual std::shared_ptr<const Texture> GetTexture() const { return nullptr; }

    // Rebuilds the mesh before it is next drawn.
    void MarkMeshChanged();

    // For drawing: the mesh with all effects, built only if something has changed.
    const Mesh& MeshFor(const MeshSpace& space, float groupAlpha);
    bool HasMeshFor(const MeshSpace& space) const;
    // The bounding box of the last mesh built.
    const Rect& MeshBounds() const { return _meshBounds; }

protected:
    Graphic() : Component(Role::Graphic) {}

    // The mesh is empty when this is called.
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

// Changes the mesh of the graphic on the same object after it is built; may add and remove vertices. If there are
// several effects, they run in the order of the components.
class MeshEffect : public Component
{
public:
    virtual void ModifyMesh(Mesh& mesh, const MeshSpace& space) = 0;

    // Called before drawing when the combined alpha of all CanvasGroups above has changed; it starts at 1. The renderer
    // multiplies only the vertices' colours by this alpha: an effect that writes colours into other channels has to
    // multiply them itself, and call MarkMeshChanged.
    virtual void OnGroupAlphaChanged(float /*alpha*/) {}

    void MarkMeshChanged();

protected:
    void OnEnable() override { MarkMeshChanged(); }
    void OnDisable() override { MarkMeshChanged(); }

private:
    friend class Graphic;
    float _groupAlpha = 1; // last value passed to OnGroupAlphaChanged
};

// For the setters of graphics and effects: rebuilds the mesh if the value changes. Returns whether it has changed.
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
// For tweens: the alpha of a graphic's colour.
inline constexpr Property<Graphic, float> k_colorAlpha{
    {3},
    [](const Graphic& graphic) { return graphic.GetColor().a; },
    [](Graphic& graphic, const float& value) {
        Color color = graphic.GetColor();
        color.a = value;
        graphic.SetColor(color);
    }};

} // namespace Platform
