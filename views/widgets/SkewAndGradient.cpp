#include "views/widgets/SkewAndGradient.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{

using namespace Platform;

namespace
{

using Settings = SkewAndGradient::Settings;
using SkewDirection = SkewAndGradient::SkewDirection;
using SkewType = SkewAndGradient::HorizontalSkewType;
using DirectionType = SkewAndGradient::DirectionType;
using SizeType = SkewAndGradient::SizeType;

constexpr float k_minScale = 0.00001F; // avoids division by zero

Vector2 Swapped(Vector2 vector) { return {vector.y, vector.x}; }

// Computes a horizontal skew; for a vertical one, the axes are swapped.
struct Skew
{
    explicit Skew(const Settings& settings)
        : isVertical(settings.skewDirection == SkewDirection::Vertical),
          first(settings.skewType == SkewType::Right || settings.skewType == SkewType::None ? 0 : settings.factor),
          second(
              settings.skewType == SkewType::Independent                                    ? settings.rightFactor
              : settings.skewType == SkewType::Both || settings.skewType == SkewType::Right ? settings.factor
                                                                                            : 0)
    {}

    Vector2 Turned(Vector2 vector) const { return isVertical ? Swapped(vector) : vector; }

    Rect BoxOf(const Rect& rect) const
    {
        const Vector2 min = Turned(rect.min);
        const Vector2 max = Turned(rect.max);
        return {
            Turned({min.x + std::min(min.y * first, max.y * first), min.y}),
            Turned({max.x + std::max(min.y * second, max.y * second), max.y})};
    }

    Vector2 Moved(Vector2 point, const Rect& rect) const
    {
        const Vector2 turned = Turned(point);
        const bool isFirstHalf = turned.x < Turned(rect.Centre()).x;
        return Turned({turned.x + turned.y * (isFirstHalf ? first : second), turned.y});
    }

    bool isVertical;
    float first; // skew factors of the two halves
    float second;
};

// A linear or radial gradient between two colours.
struct Gradient
{
    Vector2 origin;
    Vector2 scale; // radii of a radial gradient
    Vector2 direction;
    bool isRadial;

    // A vector whose length is the share of the second colour at the point.
    Vector2 At(Vector2 point) const
    {
        const Vector2 way = point - origin;
        if (isRadial)
            return {way.x / scale.x, way.y / scale.y};
        return {0, way.x * direction.x + way.y * direction.y};
    }
};

Vector2 RadiiOf(const Settings& settings, Vector2 box)
{
    const Vector2 centre = settings.center;
    const Vector2 opposite = Vector2{1, 1} - centre;
    const Vector2 closest = box * Vector2{std::min(centre.x, opposite.x), std::min(centre.y, opposite.y)};
    const Vector2 farthest = box * Vector2{std::max(centre.x, opposite.x), std::max(centre.y, opposite.y)};
    const auto circle = [](float radius) { return Vector2{radius, radius}; };
    switch (settings.size)
    {
    case SizeType::Factor:
        return box *
               Vector2{std::max(settings.radialScale.x, k_minScale), std::max(settings.radialScale.y, k_minScale)};
    case SizeType::ClosestSideCircle:
        return circle(std::min(closest.x, closest.y));
    case SizeType::ClosestSideEllipse:
        return closest;
    case SizeType::ClosestCorner:
        return circle(Length(closest));
    case SizeType::FarthestSideCircle:
        return circle(std::max(farthest.x, farthest.y));
    case SizeType::FarthestSideEllipse:
        return farthest;
    case SizeType::FarthestCorner:
        return circle(Length(farthest));
    }
    return box;
}

Vector2 DirectionOf(const Settings& settings, Vector2 box)
{
    const float radians = settings.angle * std::numbers::pi_v<float> / 180;
    const Vector2 direction = [&]() -> Vector2 {
        switch (settings.direction)
        {
        case DirectionType::Angle:
            return {std::sin(radians), std::cos(radians)};
        case DirectionType::ToTop:
            return {0, 1};
        case DirectionType::ToTopRight:
            return box;
        case DirectionType::ToRight:
            return {1, 0};
        case DirectionType::ToBottomRight:
            return {box.x, -box.y};
        case DirectionType::ToBottom:
            return {0, -1};
        case DirectionType::ToBottomLeft:
            return {-box.x, -box.y};
        case DirectionType::ToLeft:
            return {-1, 0};
        case DirectionType::ToTopLeft:
            return {-box.x, box.y};
        }
        return {};
    }();
    const float length = Length(direction);
    return length > k_minScale ? direction / length : Vector2();
}

Gradient GradientOf(const Settings& settings, SkewAndGradient::GradientType type, const Rect& box)
{
    if (type == SkewAndGradient::GradientType::Radial)
    {
        const Vector2 radii = RadiiOf(settings, box.Size());
        return {
            box.min + box.Size() * settings.center,
            {std::max(radii.x, k_minScale), std::max(radii.y, k_minScale)},
            {},
            true};
    }
    const Vector2 direction = DirectionOf(settings, box.Size());
    const Vector2 origin{direction.x > 0 ? box.max.x : box.min.x, direction.y > 0 ? box.max.y : box.min.y};
    const float length = box.Width() * std::abs(direction.x) + box.Height() * std::abs(direction.y);
    return {origin, {}, direction / std::max(std::max(settings.linearScale, k_minScale) * length, k_minScale), false};
}

} // namespace

void SkewAndGradient::ModifyMesh(Mesh& mesh, const MeshSpace& space)
{
    const Skew skew(_settings);
    const Gradient gradient = GradientOf(_settings, _type, skew.BoxOf(space.rect));
    const Color& color = _gradientColor;
    for (Vertex& vertex : mesh.vertices)
    {
        const Vector2 place = skew.Moved(vertex.position.XY(), space.rect);
        const Vector2 share = gradient.At(place);
        vertex.position = {place.x, place.y, vertex.position.z};
        vertex.channels[1] = {color.r, color.g, color.b, color.a * _groupAlpha};
        vertex.channels[2] = {share.x, share.y, 0, 0};
    }
}

} // namespace ZUB
