#pragma once

#include "platform/drawing/Graphic.h"
#include "platform/pictures/Sprite.h"
#include "platform/scene/Layout.h"

namespace ZUB
{

// A part of a sprite, scaled up and clipped to the rectangle. The aspect ratio is kept: at scale 1, the sprite is as
// high as the rectangle.
class SimpleSubImage : public Platform::Graphic, public Platform::ILayoutElement
{
public:
    const std::shared_ptr<const Platform::Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<const Platform::Sprite> sprite);
    // The sprite that is shown: the override or, if that is null, the result of GetSprite.
    const std::shared_ptr<const Platform::Sprite>& OverrideSprite() const { return _override ? _override : _sprite; }
    void SetOverrideSprite(std::shared_ptr<const Platform::Sprite> sprite);

    // Resizes the object to the sprite's size in this canvas.
    void SetNativeSize();

    float ExpandScale() const { return _expandScale; }
    void SetExpandScale(float scale) { ChangeMesh(*this, _expandScale, std::max(scale, 0.0F)); }
    // The point that stays in place when the sprite is scaled up, as a fraction of the sprite's original size.
    Platform::Vector2 ExpandPivot() const { return _expandPivot; }
    void SetExpandPivot(Platform::Vector2 pivot) { ChangeMesh(*this, _expandPivot, pivot); }

    std::shared_ptr<const Platform::Texture> GetTexture() const override;
    Sizes LayoutWidth() const override { return {0, OverrideSprite() ? OverrideSprite()->size.x : 0, -1}; }
    Sizes LayoutHeight() const override { return {0, OverrideSprite() ? OverrideSprite()->size.y : 0, -1}; }

protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;

private:
    void MarkSpriteChanged();

    std::shared_ptr<const Platform::Sprite> _sprite;
    std::shared_ptr<const Platform::Sprite> _override;
    float _expandScale = 4;
    Platform::Vector2 _expandPivot{0.5F, 0.5F};
};

} // namespace ZUB
