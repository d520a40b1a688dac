#include "platform/effects/Trail.h"

#include "platform/base/JsonReader.h"
#include "platform/scene/Turning.h"

#include <algorithm>

namespace Platform
{
namespace
{

// A Catmull-Rom spline, from b to c.
Vector3 CatmullRom(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t)
{
    const Vector3 bend = (a * 2 - b * 5 + c * 4 - d) * t + (b * 3 - a - c * 3 + d) * (t * t);
    return b + ((c - a) + bend) * (t / 2);
}

} // namespace

void Read(JsonReader& json, TrailRecipe& recipe)
{
    json.Field("lifetime", recipe.lifetime, Between{0.01F, 10.0F});
    json.Field("from", recipe.from);
    json.Field("to", recipe.to);
    json.Field("smoothness", recipe.smoothness, Between{1, 16});
    json.Field("widthOverLife", recipe.widthOverLife);
    json.Field("color", recipe.color);
}

void Trail::Emit(const Pose& pose, float life) { _points.push_back({pose * _recipe.from, pose * _recipe.to, life}); }

void Trail::Age(float seconds)
{
    for (TrailPoint& point : _points)
        point.life -= seconds;
    // Keeps two dead points, because the spline towards the oldest living point depends on them.
    const auto alive = std::ranges::find_if(_points, [](const TrailPoint& point) { return point.life > 0; });
    if (alive == _points.end())
        return _points.clear();
    const std::ptrdiff_t kept = _recipe.smoothness > 1 ? 2 : 0;
    _points.erase(_points.begin(), alive - std::min(alive - _points.begin(), kept));
}

Trail::Section Trail::SectionAt(std::size_t index, float share) const
{
    const auto at = [&](std::ptrdiff_t i) -> const TrailPoint& {
        return _points[static_cast<std::size_t>(std::clamp<std::ptrdiff_t>(i, 0, std::ssize(_points) - 1))];
    };
    const auto i = static_cast<std::ptrdiff_t>(index);
    const TrailPoint& a = at(i - 1);
    const TrailPoint& b = at(i);
    const TrailPoint& c = at(i + 1);
    const TrailPoint& d = at(i + 2);
    const float age = std::clamp(1 - (b.life + (c.life - b.life) * share) / _recipe.lifetime, 0.0F, 1.0F);
    const Vector3 to = CatmullRom(a.to, b.to, c.to, d.to, share);
    const Vector3 from = CatmullRom(a.from, b.from, c.from, d.from, share);
    const float length = 1 - (static_cast<float>(index) + share) / static_cast<float>(_points.size() - 1);
    return {Mix(to, from, _recipe.widthOverLife.At(length)), to, _recipe.color.At(age), age};
}

void Trail::CollectSections(std::vector<Section>& sections) const
{
    if (_points.size() < 2)
        return;
    for (std::size_t i = 0; i + 1 < _points.size(); ++i)
        for (int piece = 0; piece < _recipe.smoothness; ++piece)
            if (const Section section =
                    SectionAt(i, static_cast<float>(piece) / static_cast<float>(_recipe.smoothness));
                section.age < 1)
                sections.push_back(section);
    sections.push_back(SectionAt(_points.size() - 1, 0));
}

} // namespace Platform
