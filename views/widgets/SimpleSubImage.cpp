#include "views/widgets/SimpleSubImage.h"

#include "platform/scene/Canvas.h"

#include <cmath>

namespace ZUB
{

using namespace Platform;

namespace
{

// One axis of a quad: its extent and the UV coordinates at both ends.
struct Span
{
    float min;
    float max;
    float uvMin;
    float uvMax;

    Span CutTo(float from, float to) const
    {
        const auto uvAt = [this](float place) { return uvMin + (uvMax - uvMin) * (place - min) / (max - min); };
        Span cut = *this;
        if (min < from)
        {
            cut.min = from;
            cut.uvMin = uvAt(from);
        }
        if (max > to)
        {
            cut.max = to;
            cut.uvMax = uvAt(to);
        }
        return cut;
    }
};

} // namespace

void SimpleSubImage::SetSprite(std::shared_ptr<const Sprite> sprite)
{
    if (std::exchange(_sprite, std::move(sprite)) != _sprite)
        MarkSpriteChanged();
}

void SimpleSubImage::SetOverrideSprite(std::shared_ptr<const Sprite> sprite)
{
    if (std::exchange(_override, std::move(sprite)) != _override)
        MarkSpriteChanged();
}

void SimpleSubImage::MarkSpriteChanged()
{
    MarkMeshChanged();
    Object().MarkLayoutChanged();
}

void SimpleSubImage::SetNativeSize()
{
    const auto& sprite = OverrideSprite();
    if (!sprite)
        return;
    const auto* canvas = Object().FindAbove<Canvas>();
    const float unitsPerPixel = (canvas ? canvas->ReferencePixelsPerUnit() : 100) / sprite->pixelsPerUnit;
    Object().SetAnchorMax(Object().AnchorMin());
    Object().SetSize(sprite->size * unitsPerPixel);
}

std::shared_ptr<const Texture> SimpleSubImage::GetTexture() const
{
    return OverrideSprite() ? OverrideSprite()->texture : nullptr;
}

void SimpleSubImage::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    const auto& sprite = OverrideSprite();
    const Rect& rect = space.rect;
    if (!sprite || sprite->size.x < 0.5F || sprite->size.y < 0.5F || rect.Width() <= 0 || rect.Height() <= 0)
        return;

    const Vector2 fitted{sprite->size.x / sprite->size.y * rect.Height(), rect.Height()};
    // Keeps the pivot, which is the origin, at the same fraction of the width.
    const float left = rect.min.x + (rect.Width() - fitted.x) * (-rect.min.x / rect.Width());
    const Vector2 corner{left, rect.min.y};
    const Vector2 fixed = corner + fitted * _expandPivot;
    const Vector2 enlarged = fixed + (corner - fixed) * _expandScale;
    const Vector2 pixel{
        fitted.x * _expandScale / std::nearbyint(sprite->size.x),
        fitted.y * _expandScale / std::nearbyint(sprite->size.y)};
    const Vector2 min = enlarged + pixel * Vector2{sprite->padding.left, sprite->padding.bottom};
    const Vector2 max = enlarged + fitted * _expandScale - pixel * Vector2{sprite->padding.right, sprite->padding.top};

    const Rect uv = sprite->UV();
    const Span x = Span{min.x, max.x, uv.min.x, uv.max.x}.CutTo(rect.min.x, rect.max.x);
    const Span y = Span{min.y, max.y, uv.min.y, uv.max.y}.CutTo(rect.min.y, rect.max.y);
    if (x.min < x.max && y.min < y.max)
        mesh.AddQuad(
            {{x.min, y.min}, {x.max, y.max}}, {{x.uvMin, y.uvMin}, {x.uvMax, y.uvMax}}, sprite->layer, GetColor());
}

} // namespace ZUB
