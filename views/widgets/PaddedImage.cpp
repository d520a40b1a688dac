#include "views/widgets/PaddedImage.h"

#include <cmath>

namespace ZUB
{

using namespace Platform;

namespace
{

Rect Grown(const Rect& rect, Vector2 distance) { return {rect.min - distance, rect.max + distance}; }

} // namespace

void PaddedImage::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    const auto& sprite = GetSprite();
    if (!sprite || sprite->size.x < 0.5F || sprite->size.y < 0.5F)
        return;
    const Edges& border = sprite->border;
    const bool hasBorder = border != Edges();
    if (GetKind() == Kind::Tiled || (GetKind() == Kind::Sliced && hasBorder))
        return AddGrid(mesh, space, {_paddingPixels, _spritePaddingPixels, true});

    const Rect whole = GetKind() == Kind::Sliced ? space.rect : FittedRect(space.rect);
    const Vector2 scale{
        whole.Width() / std::nearbyint(sprite->size.x), whole.Height() / std::nearbyint(sprite->size.y)};
    const Edges& trimmed = sprite->padding;
    const Rect quad = Grown(
        {whole.min + Vector2{trimmed.left, trimmed.bottom} * scale,
         whole.max - Vector2{trimmed.right, trimmed.top} * scale},
        scale * _paddingPixels);

    const Vector2 texel{
        1 / static_cast<float>(sprite->texture->Width()), 1 / static_cast<float>(sprite->texture->Height())};
    if (GetKind() == Kind::Filled)
        AddFilledQuad(mesh, quad, Grown(sprite->UV(), texel * _paddingPixels), quad);
    else
        mesh.AddQuad(quad, Grown(sprite->UV(), texel * -TotalPaddingPixels()), sprite->layer, GetColor());
}

} // namespace ZUB
