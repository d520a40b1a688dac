#pragma once

#include "platform/drawing/Image.h"

namespace ZUB
{

// An image with some more pixels drawn around its sprite, so that skewing and gradients don't clip its soft edges.
class PaddedImage : public Platform::Image
{
public:
    // Width of the border that is drawn around the sprite, in the sprite's pixels.
    float PaddingPixels() const { return _paddingPixels; }
    void SetPaddingPixels(float pixels) { ChangeMesh(*this, _paddingPixels, std::max(pixels, 0.0F)); }
    // Width of the transparent margin that the sprite itself contains, in its pixels.
    float SpritePaddingPixels() const { return _spritePaddingPixels; }
    void SetSpritePaddingPixels(float pixels) { ChangeMesh(*this, _spritePaddingPixels, std::max(pixels, 0.0F)); }
    float TotalPaddingPixels() const { return _spritePaddingPixels - _paddingPixels; }

protected:
    void BuildMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;

private:
    float _paddingPixels = 4;
    float _spritePaddingPixels = 0;
};

} // namespace ZUB
