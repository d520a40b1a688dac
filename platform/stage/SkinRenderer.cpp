#include "platform/stage/SkinRenderer.h"

#include "platform/stage/Stage.h"

#include <algorithm>

namespace Platform
{

void SkinRenderer::SetMesh(std::shared_ptr<const SkinMesh> mesh) { ChangePicture(_mesh, mesh); }

void SkinRenderer::SetBones(std::span<const Matrix> bones)
{
    if (std::ranges::equal(_bones, bones))
        return;
    _bones.assign(bones.begin(), bones.end());
    SceneObject::MarkChanged();
}

void SkinRenderer::SetColors(std::vector<Paint> colors) { ChangePicture(_colors, colors); }

void SkinRenderer::SetTint(const Color& tint) { ChangePicture(_tint, tint); }

void SkinRenderer::SetFlash(const Color& flash) { ChangePicture(_flash, flash); }

void SkinRenderer::SetAura(const Color& aura) { ChangePicture(_aura, aura); }

void SkinRenderer::SetInkWidth(float width) { ChangePicture(_inkWidth, width); }

void SkinRenderer::SetShadow(bool hasShadow) { ChangePicture(_hasShadow, hasShadow); }

void SkinRenderer::OnEnable()
{
    Stage::Current().skins.push_back(this);
    SceneObject::MarkChanged();
}

void SkinRenderer::OnDisable()
{
    std::erase(Stage::Current().skins, this);
    SceneObject::MarkChanged();
}

} // namespace Platform
