#include "platform/drawing/Image.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/drawing/Clip.h"
#include "platform/pictures/Atlas.h"
#include "platform/scene/Canvas.h"

#include <numbers>

namespace Platform
{
namespace
{

constexpr float k_minFill = 0.001F;
constexpr float k_maxTiles = 16000; // per image

// Up, right, down and left. A radial fill begins and ends at one of these.
constexpr std::array<Vector2, 4> k_directions{{{0, 1}, {1, 0}, {0, -1}, {-1, 0}}};

// The geometry of a radial fill.
struct Turn
{
    Vector2 centre;    // as a fraction of the whole rectangle
    Vector2 cell;      // fraction of the rectangle that a quarter turn covers
    int clockwiseFrom; // where a clockwise fill begins: index into k_directions
    int anticlockwiseFrom;
    float wholeAngle; // radians, for a fill amount of 1
};

Turn TurnOf(Image::Fill fill, int origin)
{
    constexpr float k_quarter = std::numbers::pi_v<float> / 2;
    constexpr std::array<Vector2, 4> k_corners{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}};
    constexpr std::array<Vector2, 4> k_sides{{{0.5F, 0}, {0, 0.5F}, {0.5F, 1}, {1, 0.5F}}};
    const auto index = static_cast<std::size_t>(origin);
    switch (fill)
    {
    case Image::Fill::Radial90:
        return {k_corners[index], {1, 1}, origin, (origin + 1) % 4, k_quarter};
    case Image::Fill::Radial180:
        return {
            k_sides[index], origin % 2 == 0 ? Vector2{0.5F, 1} : Vector2{1, 0.5F}, (origin + 3) % 4, (origin + 1) % 4,
            2 * k_quarter};
    default:
        return {{0.5F, 0.5F}, {0.5F, 0.5F}, (6 - origin) % 4, (6 - origin) % 4, 4 * k_quarter};
    }
}

// A row or column of a grid of quads: where it is drawn, and its texture coordinates.
struct Strip
{
    float min;
    float max;
    float uvMin;
    float uvMax;
    bool isBorder;
};

// One axis of a nine-slice image.
struct Axis
{
    float min; // left or lower edge of the rectangle
    float max;
    float texels; // the sprite's whole length, with its padding
    float padding[2];
    float border[2];
    float uvMin; // where the sprite begins in its texture, in texels
    float unitsPerTexel;
    float textureSize; // in texels

    float Pattern() const { return texels - border[0] - border[1]; }

    // The borders shrink together when the rectangle is too small for them.
    float BorderScale() const
    {
        const float length = (border[0] + border[1]) * unitsPerTexel;
        return length > max - min ? unitsPerTexel * (max - min) / length : unitsPerTexel;
    }

    float Tiles(float tile) const { return (max - min - (border[0] + border[1]) * BorderScale()) / tile; }

    // If `tile` is 0, the part between the borders is stretched.
    std::vector<Strip> Strips(float tile) const
    {
        const float scale = BorderScale();
        const float innerMin = min + border[0] * scale;
        const float innerMax = max - border[1] * scale;
        const auto uv = [this](float texel) { return (uvMin - padding[0] + texel) / textureSize; };

        std::vector<Strip> strips;
        const auto add = [&](const Strip& strip) {
            if (strip.max > strip.min)
                strips.push_back(strip);
        };
        add({min + padding[0] * scale, innerMin, uv(padding[0]), uv(border[0]), true});
        const float uvEnd = uv(texels - border[1]);
        if (tile <= 0)
            add({innerMin, innerMax, uv(border[0]), uvEnd, false});
        else
            for (int i = 0; innerMin + static_cast<float>(i) * tile < innerMax; ++i)
            {
                const float begin = innerMin + static_cast<float>(i) * tile;
                const float part = std::min((innerMax - begin) / tile, 1.0F);
                add({begin, begin + part * tile, uv(border[0]), uv(border[0] + part * Pattern()), false});
            }
        add({innerMax, max - padding[1] * scale, uvEnd, uv(texels - padding[1]), true});
        return strips;
    }
};

} // namespace

void Image::SetSprite(std::shared_ptr<const Sprite> sprite)
{
    if (_sprite == sprite)
        return;
    const bool isOtherSize = !_sprite || !sprite || _sprite->size != sprite->size;
    _sprite = std::move(sprite);
    MarkMeshChanged();
    if (isOtherSize)
        Object().MarkLayoutChanged();
}

bool Image::IsOpaque() const
{
    return !_sprite && _kind == Kind::Simple && GetColor().a >= 1 && !GetMaterial() && !Object().Find<MeshEffect>();
}

void Image::SetKind(Kind kind)
{
    if (ChangeMesh(*this, _kind, kind))
        Object().MarkLayoutChanged();
}

void Image::SetKeepsAspect(bool keeps) { ChangeMesh(*this, _keepsAspect, keeps); }

void Image::SetFillsCentre(bool fills) { ChangeMesh(*this, _fillsCentre, fills); }

void Image::SetPixelsPerUnitFactor(float factor)
{
    if (ChangeMesh(*this, _pixelsPerUnitFactor, std::max(factor, 0.01F)))
        Object().MarkLayoutChanged();
}

void Image::SetFill(Fill fill, int origin, bool isClockwise)
{
    ChangeMesh(*this, _fill, fill);
    ChangeMesh(*this, _fillOrigin, std::clamp(origin, 0, fill == Fill::Horizontal || fill == Fill::Vertical ? 1 : 3));
    ChangeMesh(*this, _isFillClockwise, isClockwise);
}

void Image::SetFillAmount(float amount) { ChangeMesh(*this, _fillAmount, std::clamp(amount, 0.0F, 1.0F)); }

ILayoutElement::Sizes Image::LayoutWidth() const { return {0, PreferredSize().x, -1}; }

ILayoutElement::Sizes Image::LayoutHeight() const { return {0, PreferredSize().y, -1}; }

Vector2 Image::PreferredSize() const
{
    if (!_sprite)
        return {};
    float pixelsPerUnit = 100;
    for (const SceneObject* object = &Object(); object; object = object->Parent())
        if (const auto* canvas = static_cast<const Canvas*>(object->Find(Role::Canvas)))
        {
            pixelsPerUnit = canvas->ReferencePixelsPerUnit();
            break;
        }
    const Edges& border = _sprite->border;
    const bool isStretched = _kind == Kind::Sliced || _kind == Kind::Tiled;
    const Vector2 size = isStretched ? Vector2{border.left + border.right, border.bottom + border.top} : _sprite->size;
    return size * UnitsPerPixel({.pixelsPerUnit = pixelsPerUnit});
}

float Image::UnitsPerPixel(const MeshSpace& space) const
{
    return space.pixelsPerUnit / (_sprite->pixelsPerUnit * _pixelsPerUnitFactor);
}

Rect Image::FittedRect(const Rect& rect) const
{
    const Vector2 size = rect.Size();
    const Vector2 sprite = _sprite->size;
    if (!_keepsAspect || size.x <= 0 || size.y <= 0 || sprite.x <= 0 || sprite.y <= 0)
        return rect;
    const float scale = std::min(size.x / sprite.x, size.y / sprite.y);
    // Keeps the pivot, which is the origin, at the same fraction of the rectangle.
    const Vector2 fitted = sprite * scale;
    const Vector2 min{rect.min.x * fitted.x / size.x, rect.min.y * fitted.y / size.y};
    return {min, min + fitted};
}

void Image::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    const Sprite& sprite = _sprite ? *_sprite : Atlas::Shared().White();
    if (_sprite && (_kind == Kind::Sliced || _kind == Kind::Tiled))
        return AddGrid(mesh, space, {});

    Rect quad = space.rect;
    Rect whole = quad;
    if (_sprite && sprite.size.x > 0 && sprite.size.y > 0)
    {
        whole = FittedRect(space.rect);
        const Vector2 scale{whole.Width() / sprite.size.x, whole.Height() / sprite.size.y};
        quad.min = whole.min + Vector2{sprite.padding.left, sprite.padding.bottom} * scale;
        quad.max = whole.max - Vector2{sprite.padding.right, sprite.padding.top} * scale;
    }
    if (_kind == Kind::Filled)
        AddFilledQuad(mesh, quad, sprite.UV(), whole);
    else
        mesh.AddQuad(quad, sprite.UV(), sprite.layer, GetColor());
}

void Image::AddFilledQuad(Mesh& mesh, const Rect& quad, const Rect& uv, const Rect& whole) const
{
    if (_fillAmount < k_minFill)
        return;
    const float layer = _sprite ? _sprite->layer : Atlas::Shared().White().layer;
    const std::size_t first = mesh.indices.size();
    mesh.AddQuad(quad, uv, layer, GetColor());
    if (_fillAmount >= 1)
        return;

    if (_fill == Fill::Horizontal || _fill == Fill::Vertical)
    {
        const Vector2 axis = _fill == Fill::Horizontal ? Vector2{1, 0} : Vector2{0, 1};
        const bool isReversed = _fillOrigin == 1;
        const Vector2 end = whole.min + whole.Size() * (isReversed ? 1 - _fillAmount : _fillAmount);
        return Clip(mesh, HalfPlane::At(end, axis * (isReversed ? 1.0F : -1.0F)), first);
    }

    // Stretches the angles with the rectangle's aspect ratio, so that a half-filled quarter turn ends exactly in a
    // corner.
    const Turn turn = TurnOf(_fill, _fillOrigin);
    const Vector2 centre = whole.min + whole.Size() * turn.centre;
    const Vector2 cell = whole.Size() * turn.cell;
    const float sense = _isFillClockwise ? 1.0F : -1.0F;
    const auto clockwiseOf = [&](Vector2 ray, float side) {
        return HalfPlane::At(centre, {side * ray.y / cell.x, -side * ray.x / cell.y});
    };
    const auto from = static_cast<std::size_t>(_isFillClockwise ? turn.clockwiseFrom : turn.anticlockwiseFrom);
    const Vector2 begin = k_directions[from];
    const float angle = turn.wholeAngle * _fillAmount;
    const float cosine = std::cos(angle);
    const float sine = std::sin(angle) * -sense;
    const Vector2 end{begin.x * cosine - begin.y * sine, begin.x * sine + begin.y * cosine};

    Clip(mesh, clockwiseOf(begin, sense), first);
    const bool isPastHalf = angle > std::numbers::pi_v<float>;
    const std::size_t second = isPastHalf ? mesh.indices.size() : first;
    if (isPastHalf)
    {
        mesh.AddQuad(quad, uv, layer, GetColor());
        Clip(mesh, clockwiseOf(begin, -sense), second);
    }
    Clip(mesh, clockwiseOf(end, -sense), second);
}

void Image::AddGrid(Mesh& mesh, const MeshSpace& space, const Margins& margins) const
{
    const Sprite& sprite = *_sprite;
    const float scale = UnitsPerPixel(space);
    const auto axis = [&](float min, float max, float size, float before, float after, float borderBefore,
                          float borderAfter, float uvMin, int textureSize) {
        const float padding = before - margins.added;
        borderBefore = std::max(borderBefore - margins.empty, 0.0F);
        borderAfter = std::max(borderAfter - margins.empty, 0.0F);
        const float borders = (borderBefore + borderAfter) * scale;
        const float kept = margins.cropsBorders && borders > max - min ? (max - min) / borders : 1;
        return Axis{
            min,
            max,
            size - 2 * margins.empty,
            {padding, after - margins.added},
            {borderBefore * kept, borderAfter * kept},
            uvMin - before + margins.empty + padding,
            scale,
            static_cast<float>(textureSize)};
    };
    const Edges& padding = sprite.padding;
    const Edges& border = sprite.border;
    const Axis horizontal = axis(
        space.rect.min.x, space.rect.max.x, sprite.size.x, padding.left, padding.right, border.left, border.right,
        sprite.rect.min.x, sprite.texture->Width());
    const Axis vertical = axis(
        space.rect.min.y, space.rect.max.y, sprite.size.y, padding.bottom, padding.top, border.bottom, border.top,
        sprite.rect.min.y, sprite.texture->Height());

    Vector2 tile;
    if (_kind == Kind::Tiled && horizontal.Pattern() > 0 && vertical.Pattern() > 0)
    {
        tile = Vector2{horizontal.Pattern(), vertical.Pattern()} * scale;
        const float tiles = horizontal.Tiles(tile.x) * vertical.Tiles(tile.y);
        if (tiles > k_maxTiles)
        {
            Log::Error(Format(
                "Too many sprite tiles on Image \"{0}\". The tile size will be increased. To remove the limit on the "
                "number of tiles, set the Wrap mode to Repeat in the Image Import Settings",
                Object().Name()));
            tile = tile * std::sqrt(tiles / k_maxTiles);
        }
    }

    const std::vector<Strip> columns = horizontal.Strips(tile.x);
    for (const Strip& row : vertical.Strips(tile.y))
        for (const Strip& column : columns)
            if (_fillsCentre || row.isBorder || column.isBorder)
                mesh.AddQuad(
                    {{column.min, row.min}, {column.max, row.max}},
                    {{column.uvMin, row.uvMin}, {column.uvMax, row.uvMax}}, sprite.layer, GetColor());
}

void RawImage::SetTexture(std::shared_ptr<const Texture> texture) { ChangeMesh(*this, _texture, texture); }

void RawImage::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    const Sprite& white = Atlas::Shared().White();
    if (_texture)
        mesh.AddQuad(space.rect, {{0, 0}, {1, 1}}, 0, GetColor());
    else
        mesh.AddQuad(space.rect, white.UV(), white.layer, GetColor());
}

} // namespace Platform
