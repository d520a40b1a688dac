#pragma once

#include "platform/base/Curve.h"
#include "platform/effects/ColorRamp.h"
#include "platform/scene/Pose.h"

#include <span>
#include <vector>

namespace Platform
{

// A ribbon trail behind a moving edge: a blade from its grip to its tip, or the width of a fist.
struct TrailRecipe
{
    float lifetime = 0.15F;     // seconds that a point lives
    Vector3 from{0, -0.05F, 0}; // the edge's ends, in local space
    Vector3 to{0, 0.05F, 0};
    int smoothness = 4; // number of segments drawn between two points
    // Relative width along the trail, from its moving end (0) to its tail (1). It narrows towards `to`.
    Curve widthOverLife{std::vector<Curve::Key>{{0, 1}, {0.3F, 0.9F}, {1, 0}}};
    ColorRamp color; // colour over a point's age, from 0 to 1
};

void Read(JsonReader& json, TrailRecipe& recipe);

struct TrailPoint
{
    Vector3 from; // in world space
    Vector3 to;
    float life = 0; // seconds left to live

    friend bool operator==(const TrailPoint&, const TrailPoint&) = default;
};

// A trail. Its points, oldest first, are its whole state. The owner must call Age to let them fade.
class Trail
{
public:
    explicit Trail(TrailRecipe recipe) : _recipe(std::move(recipe))
    {
        _points.reserve(static_cast<std::size_t>(_recipe.lifetime * 60) + 8); // 60 points per second
    }

    const TrailRecipe& Recipe() const { return _recipe; }

    void Emit(const Pose& pose, float life);
    void Age(float seconds);
    void Clear() { _points.clear(); }

    const std::vector<TrailPoint>& Points() const { return _points; }
    void SetPoints(std::span<const TrailPoint> points) { _points.assign(points.begin(), points.end()); }

    // A cross-section of the ribbon, for drawing. Sections between the points lie on a spline.
    struct Section
    {
        Vector3 from;
        Vector3 to;
        Color color;
        float age = 0; // from 0, at the moving end, to 1
    };
    void CollectSections(std::vector<Section>& sections) const;

private:
    Section SectionAt(std::size_t index, float share) const;

    TrailRecipe _recipe;
    std::vector<TrailPoint> _points;
};

} // namespace Platform
