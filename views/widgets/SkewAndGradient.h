#pragma once

#include "platform/drawing/Graphic.h"

#include <cstdint>

namespace ZUB
{

// Skews the graphic on the same object, and adds a gradient from its colour to a second one. The gradient is stored in
// the vertices, so that such graphics can share a draw call.
class SkewAndGradient : public Platform::MeshEffect
{
public:
    enum class SkewDirection : std::uint8_t
    {
        Horizontal, // shifts x in proportion to y
        Vertical    // shifts y in proportion to x
    };
    // Which half of the graphic is skewed. For a vertical skew, Left is the lower half and Right the upper one.
    enum class HorizontalSkewType : std::uint8_t
    {
        Both,
        Left,
        Right,
        None,
        Independent // both halves, but the second one by rightFactor
    };
    enum class GradientType : std::uint8_t
    {
        Linear,
        Radial
    };
    enum class DirectionType : std::uint8_t
    {
        Angle,
        ToTop,
        ToTopRight,
        ToRight,
        ToBottomRight,
        ToBottom,
        ToBottomLeft,
        ToLeft,
        ToTopLeft
    };
    enum class SizeType : std::uint8_t // how far a radial gradient reaches
    {
        Factor,
        ClosestSideCircle,
        ClosestSideEllipse,
        ClosestCorner,
        FarthestSideCircle,
        FarthestSideEllipse,
        FarthestCorner
    };

    struct Settings
    {
        SkewDirection skewDirection = SkewDirection::Horizontal;
        HorizontalSkewType skewType = HorizontalSkewType::Both;
        float factor = 0.15F;
        float rightFactor = 0.3F;

        // The graphic's own colour is at the side that a linear gradient points to, and in the middle of a radial one.
        DirectionType direction = DirectionType::ToBottom;
        float angle = 0; // in degrees: 0 points up, 90 to the right
        float linearScale = 1;
        Platform::Vector2 center{0.5F, 0.5F}; // as a fraction of the skewed shape's bounds, like radialScale
        SizeType size = SizeType::Factor;
        Platform::Vector2 radialScale{0.5F, 0.5F};

        friend bool operator==(const Settings&, const Settings&) = default;
    };

    const Settings& GetSettings() const { return _settings; }
    void SetSettings(const Settings& settings) { ChangeMesh(*this, _settings, settings); }
    GradientType Type() const { return _type; }
    void SetType(GradientType type) { ChangeMesh(*this, _type, type); }
    const Platform::Color& GradientColor() const { return _gradientColor; }
    void SetGradientColor(const Platform::Color& color) { ChangeMesh(*this, _gradientColor, color); }

    void ModifyMesh(Platform::Mesh& mesh, const Platform::MeshSpace& space) override;
    void OnGroupAlphaChanged(float alpha) override { ChangeMesh(*this, _groupAlpha, alpha); }

private:
    Settings _settings;
    GradientType _type = GradientType::Linear;
    Platform::Color _gradientColor{0, 0, 0, 0};
    float _groupAlpha = 1;
};

} // namespace ZUB
