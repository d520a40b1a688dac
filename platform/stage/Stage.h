#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Component.h"

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace Platform
{

class RenderTexture;
class SkinRenderer;
class StageMesh;
class Texture;

// The stage is the 3D world behind the interface. Its units aren't pixels; x points right, y up and z away from a
// camera that isn't turned.

// Renders the stage as seen from its object, either behind the interface or into a texture.
class Camera : public Component
{
public:
    float FieldOfView() const { return _fieldOfView; } // vertical, in degrees
    void SetFieldOfView(float degrees);
    float Near() const { return _near; } // distance of the near clipping plane
    float Far() const { return _far; }
    void SetRange(float near, float far);

    // With an alpha of 0, the camera draws over what is there already.
    const Color& Background() const { return _background; }
    void SetBackground(const Color& color);
    // The texture that the camera draws to; null for the screen.
    const std::shared_ptr<RenderTexture>& Target() const { return _target; }
    void SetTarget(std::shared_ptr<RenderTexture> target);
    // A bit mask of the layers that the camera sees.
    unsigned Layers() const { return _layers; }
    void SetLayers(unsigned layers);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    float _fieldOfView = 60;
    float _near = 0.1F;
    float _far = 1000;
    Color _background = {0, 0, 0, 0};
    std::shared_ptr<RenderTexture> _target;
    unsigned _layers = ~0U;
};

// A directional light along its object's z axis. The stage has one light: the first that is active.
class Light : public Component
{
public:
    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color);
    const Color& Ambient() const { return _ambient; } // also lights surfaces that face away
    void SetAmbient(const Color& color);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Color _color = {1, 1, 1, 1};
    Color _ambient = {0.25F, 0.25F, 0.3F, 1};
};

// The background, and the distance fog. The stage has one Sky: the first that is active.
class Sky : public Component
{
public:
    const Color& Horizon() const { return _horizon; }
    const Color& Zenith() const { return _zenith; }
    void SetColors(const Color& horizon, const Color& zenith);

    // Objects fade to the horizon's colour, from the near distance to the far one.
    bool HasFog() const { return _fogFar > 0; }
    float FogNear() const { return _fogNear; }
    float FogFar() const { return _fogFar; }
    void SetFog(float near, float far); // 0 and 0: no fog

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Color _horizon = {0.5F, 0.4F, 0.6F, 1};
    Color _zenith = {0.2F, 0.1F, 0.3F, 1};
    float _fogNear = 0;
    float _fogFar = 0;
};

// Shows a mesh on the stage.
class MeshRenderer : public Component
{
public:
    const std::shared_ptr<const StageMesh>& GetMesh() const { return _mesh; }
    void SetMesh(std::shared_ptr<const StageMesh> mesh);
    const std::shared_ptr<const Texture>& GetTexture() const { return _texture; } // null for none
    void SetTexture(std::shared_ptr<const Texture> texture);
    const Color& GetColor() const { return _color; }
    void SetColor(const Color& color);
    bool IsLit() const { return _isLit; } // otherwise the mesh shows its own colours, without shading
    void SetLit(bool isLit);
    bool IsHazy() const { return _isHazy; } // whether the fog affects the mesh
    void SetHazy(bool isHazy);
    // For smoke, sparks and everything translucent: drawn after all solid meshes, from both sides, without writing
    // depth. These meshes aren't sorted by distance, but drawn in the order in which they became active.
    bool IsSeeThrough() const { return _isSeeThrough; }
    void SetSeeThrough(bool isSeeThrough);
    // Flat shapes in the object's space, such as pools of light: what was drawn there is multiplied by twice the
    // shapes' colour. Skins and translucent meshes stay as they are. Null for none.
    const std::shared_ptr<const StageMesh>& Lightmap() const { return _lightmap; }
    void SetLightmap(std::shared_ptr<const StageMesh> lightmap);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::shared_ptr<const StageMesh> _mesh;
    std::shared_ptr<const Texture> _texture;
    std::shared_ptr<const StageMesh> _lightmap;
    Color _color = {1, 1, 1, 1};
    bool _isLit = true;
    bool _isSeeThrough = false;
    bool _isHazy = true;
};

// The shadows that skins cast on the floor. Each level costs a bit more than the one before.
enum class Shadows : std::uint8_t
{
    Off,
    Short, // as from a light high above
    Long,
    Soft, // long, with pale edges that widen away from the figure
    Softest
};

// All active components of the stage, in the order in which they became active.
struct Stage
{
    std::vector<const Camera*> cameras;
    std::vector<const Light*> lights;
    std::vector<const Sky*> skies;
    std::vector<const MeshRenderer*> meshes;
    std::vector<const SkinRenderer*> skins;
    Shadows shadows = Shadows::Long;

    void SetShadows(Shadows level);
    static Stage& Current();
};

} // namespace Platform
