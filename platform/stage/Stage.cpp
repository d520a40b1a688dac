#include "platform/stage/Stage.h"

#include "platform/pictures/RenderTexture.h"
#include "platform/stage/StageMesh.h"

#include <algorithm>

namespace Platform
{
namespace
{

template <typename T>
void Enter(std::vector<const T*>& list, const T& component)
{
    list.push_back(&component);
    SceneObject::MarkChanged();
}

template <typename T>
void Leave(std::vector<const T*>& list, const T& component)
{
    std::erase(list, &component);
    SceneObject::MarkChanged();
}

} // namespace

Stage& Stage::Current()
{
    static Stage stage;
    return stage;
}

void Stage::SetShadows(Shadows level) { ChangePicture(shadows, level); }

void Camera::SetFieldOfView(float degrees) { ChangePicture(_fieldOfView, std::clamp(degrees, 1.0F, 179.0F)); }

void Camera::SetRange(float near, float far)
{
    near = std::max(near, 1e-3F);
    ChangePicture(_near, near);
    ChangePicture(_far, std::max(far, near * 1.001F));
}

void Camera::SetBackground(const Color& color) { ChangePicture(_background, color); }

void Camera::SetTarget(std::shared_ptr<RenderTexture> target) { ChangePicture(_target, target); }

void Camera::SetLayers(unsigned layers) { ChangePicture(_layers, layers); }

void Camera::OnEnable() { Enter(Stage::Current().cameras, *this); }

void Camera::OnDisable() { Leave(Stage::Current().cameras, *this); }

void Light::SetColor(const Color& color) { ChangePicture(_color, color); }

void Light::SetAmbient(const Color& color) { ChangePicture(_ambient, color); }

void Light::OnEnable() { Enter(Stage::Current().lights, *this); }

void Light::OnDisable() { Leave(Stage::Current().lights, *this); }

void Sky::SetColors(const Color& horizon, const Color& zenith)
{
    ChangePicture(_horizon, horizon);
    ChangePicture(_zenith, zenith);
}

void Sky::SetFog(float near, float far)
{
    ChangePicture(_fogNear, near);
    ChangePicture(_fogFar, far);
}

void Sky::OnEnable() { Enter(Stage::Current().skies, *this); }

void Sky::OnDisable() { Leave(Stage::Current().skies, *this); }

void MeshRenderer::SetMesh(std::shared_ptr<const StageMesh> mesh) { ChangePicture(_mesh, mesh); }

void MeshRenderer::SetTexture(std::shared_ptr<const Texture> texture) { ChangePicture(_texture, texture); }

void MeshRenderer::SetColor(const Color& color) { ChangePicture(_color, color); }

void MeshRenderer::SetLit(bool isLit) { ChangePicture(_isLit, isLit); }

void MeshRenderer::SetHazy(bool isHazy) { ChangePicture(_isHazy, isHazy); }

void MeshRenderer::SetSeeThrough(bool isSeeThrough) { ChangePicture(_isSeeThrough, isSeeThrough); }

void MeshRenderer::SetLightmap(std::shared_ptr<const StageMesh> lightmap) { ChangePicture(_lightmap, lightmap); }

void MeshRenderer::OnEnable() { Enter(Stage::Current().meshes, *this); }

void MeshRenderer::OnDisable() { Leave(Stage::Current().meshes, *this); }

} // namespace Platform
