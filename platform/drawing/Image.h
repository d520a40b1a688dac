#pragma once

#include "platform/drawing/Graphic.h"
#include "platform/pictures/Sprite.h"
#include "platform/scene/Layout.h"

#include <cstdint>

namespace Platform
{

// Shows a sprite, or a plain rectangle without one. Subclasses only override BuildMesh.
class Image : public Graphic, public ILayoutElement
{
public:
    enum class Kind : std::uint8_t
    {
        Simple,
        Sliced, // the border keeps its size, the rest is stretched
        Tiled,  // the border keeps its size, the rest is repeated
        Filled  // only a part is shown
    };
    enum class Fill : std::uint8_t
    {
        Horizontal,
        Vertical,
        Radial90,
        Radial180,
        Radial360
    };

    const std::shared_ptr<const Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<const Sprite> sprite);

    Kind GetKind() const { return _kind; }
    void SetKind(Kind kind);
    void SetKeepsAspect(bool keeps);                  // only for simple and filled images
    bool FillsCentre() const { return _fillsCentre; } // only for sliced and tiled images
    void SetFillsCentre(bool fills);
    void SetPixelsPerUnitFactor(float factor);

    void SetFill(Fill fill, int origin = 0, bool isClockwise = true); // origin: side or corner where the fill starts
    void SetFillAmount(float amount);                                 // from 0 to 1

    bool IsOpaque() const override;
    std::shared_ptr<const Texture> GetTexture() const override { return _sprite ? _sprite->texture : nullptr; }
    Sizes LayoutWidth() const override;
    Sizes LayoutHeight() const override;

protected:
    void BuildMesh(Mesh& mesh, const MeshSpace& space) override;

    // The size of the sprite's pixels, in units.
    float UnitsPerPixel(const MeshSpace& space) const;
    // The rectangle, shrunk to the sprite's aspect ratio if SetKeepsAspect is on.
    Rect FittedRect(const Rect& rect) const;
    // Adds the part of the quad that the fill amount leaves visible. The fill amount refers to the rectangle `whole`.
    void AddFilledQuad(Mesh& mesh, const Rect& quad, const Rect& uv, const Rect& whole) const;

    // For AddGrid, which adds the quads of a sliced or tiled image. Widths are in pixels of the sprite.
    struct Margins
    {
        float added = 0;           // border that is drawn beyond the sprite's edges
        float empty = 0;           // transparent border inside the sprite's edges
        bool cropsBorders = false; // crops borders that are too large for the rectangle, instead of shrinking them
    };
    void AddGrid(Mesh& mesh, const MeshSpace& space, const Margins& margins) const;

private:
    Vector2 PreferredSize() const;

    std::shared_ptr<const Sprite> _sprite;
    Kind _kind = Kind::Simple;
    Fill _fill = Fill::Radial360;
    bool _keepsAspect = false;
    bool _fillsCentre = true;
    bool _isFillClockwise = true;
    int _fillOrigin = 0;
    float _fillAmount = 1;
    float _pixelsPerUnitFactor = 1;
};

// Shows a texture.
class RawImage : public Graphic
{
public:
    std::shared_ptr<const Texture> GetTexture() const override { return _texture; }
    void SetTexture(std::shared_ptr<const Texture> texture); // null shows a plain rectangle

protected:
    void BuildMesh(Mesh& mesh, const MeshSpace& space) override;

private:
    std::shared_ptr<const Texture> _texture;
};

} // namespace Platform
