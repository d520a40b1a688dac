#pragma once

#include "platform/drawing/Graphic.h"

namespace ZUB
{

// A hard shadow that stays one flat colour, also under a gradient.
class ShadowForGradient : public Platform::MeshEffect
{
public:
    const Platform::Color& EffectColor() const { return _effectColor; }
    void SetEffectColor(const Platform::Color& color) { ChangeMesh(*this, _effectColor, color); }
    Platform::Vector2 EffectDistance() const { return _effectDistance; }
    void SetEffectDistance(Platform::Vector2 distance);
    // Whether the shadow is as transparent as the graphic.
    bool UseGraphicAlpha() const { return _useGraphicAlpha; }
    void SetUseGraphicAlpha(bool uses) { ChangeMesh(*this, _useGraphicAlpha, uses); }

    void ModifyMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;
    void OnGroupAlphaChanged(float alpha) override { ChangeMesh(*this, _groupAlpha, alpha); }

private:
    Platform::Color _effectColor{0, 0, 0, 0.5F};
    Platform::Vector2 _effectDistance{1, -1};
    bool _useGraphicAlpha = true;
    float _groupAlpha = 1;
};

} // namespace ZUB
