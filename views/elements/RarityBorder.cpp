#include "views/elements/RarityBorder.h"

#include "platform/frame/FrameLoop.h"
#include "platform/scene/Place.h"
#include "views/widgets/Polygon.h"
#include "views/widgets/Style.h"

#include <array>
#include <cmath>
#include <vector>

namespace ZUB
{

using namespace Platform;

namespace
{

using Border = RarityViewData::Border;

constexpr float k_defaultWidth = 300; // the sizes below are for a card of this width

// A tooth on the edge between two points. `along` is the tooth's position on the edge, from 0 to 1. The tooth starts
// inside the border, so that there is no gap between the two.
Polygon Tooth(Vector2 from, Vector2 to, float along, float width, float height, float lean)
{
    const Vector2 way = (to - from) / Length(to - from);
    const Vector2 outwards{-way.y, way.x};
    const Vector2 foot = from + (to - from) * along;
    const Vector2 root = foot - outwards * (0.6F * width);
    return {
        root - way * (0.8F * width), foot - way * (0.5F * width), foot + outwards * height + way * lean,
        foot + way * (0.5F * width), root + way * (0.8F * width)};
}

// Splits the border's shape into convex parts, which overlap.
std::vector<Polygon> PartsOf(Border shape, const Rect& rect)
{
    const float unit = rect.Width() / k_defaultWidth;
    const auto [min, max] = rect;
    const std::array corners{min, Vector2{min.x, max.y}, max, Vector2{max.x, min.y}};
    std::vector<Polygon> parts{{corners.begin(), corners.end()}};
    const auto addTeeth = [&](int side, int count, float width, float height, float lean) {
        const Vector2 from = corners[static_cast<std::size_t>(side)];
        const Vector2 to = corners[static_cast<std::size_t>(side + 1) % 4];
        for (int i = 0; i < count; ++i)
            parts.push_back(Tooth(
                from, to, (static_cast<float>(i) + 0.5F) / static_cast<float>(count), width * unit, height * unit,
                lean * unit));
    };
    if (shape == Border::Studs)
        for (int side = 0; side < 4; ++side)
            addTeeth(side, side % 2 == 0 ? 2 : 1, 80, 16, 0);
    if (shape == Border::Flames)
        for (int side = 0; side < 4; ++side)
            addTeeth(side, side % 2 == 0 ? 6 : 4, 72, 17, side == 2 ? -18 : 18); // all flames lean upwards
    return parts;
}

} // namespace

void RarityBorder::SetRarity(const RarityViewData& rarity)
{
    SetColor(rarity.backgroundColor);
    ChangeMesh(*this, _shade, rarity.gradientColor);
    if (ChangeMesh(*this, _shape, rarity.border))
        ScheduleGlint();
}

void RarityBorder::OnEnable()
{
    Graphic::OnEnable();
    ScheduleGlint();
}

// The delay depends on the card's position, so that glints run like a wave over all cards, from the upper left.
void RarityBorder::ScheduleGlint()
{
    constexpr double k_period = 5; // seconds between glints
    constexpr double k_wavePerPixel = 0.0004;
    constexpr float k_seconds = 0.7F;
    _nextGlint.Stop();
    SetGlint(0);
    if (_shape != Border::Flames || !IsActive())
        return;
    const Vector3 place = Object().WorldPosition();
    const double early = Frames().GameTime() - k_wavePerPixel * (place.x - place.y);
    const double wait = k_period - std::fmod(early, k_period);
    _nextGlint = TweenNumber(Object(), 0, 1, k_seconds, [border = Ref(*this)](float glint) { border->SetGlint(glint); })
                     .Easing(Ease::Linear)
                     .After(static_cast<float>(wait))
                     .Then([border = Ref(*this)] { border->ScheduleGlint(); });
}

void RarityBorder::SetGlint(float glint) { ChangeMesh(*this, _glint, glint); }

void RarityBorder::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    const Rect& rect = space.rect;
    if (rect.Width() <= 0 || rect.Height() <= 0)
        return;
    const float pixel = 1 / space.scaleFactor;
    const float unit = rect.Width() / k_defaultWidth;
    const std::vector<Polygon> parts = PartsOf(_shape, rect);
    for (const Polygon& part : parts)
        AddPolygon(mesh, Moved(part, Vector2{5, -7} * unit), Palette::ink, pixel);
    for (const Polygon& part : parts)
        AddPolygon(mesh, part, Palette::ink, pixel);
    for (const Polygon& part : parts)
        AddPolygon(mesh, Inset(part, Line::panel * unit), GetColor(), pixel);
    const HalfPlane shaded = HalfPlane::At({rect.min.x, rect.min.y + 24 * unit}, Vector2{0.06F, -1});
    for (const Polygon& part : parts)
        AddPolygon(mesh, Cut(Inset(part, Line::panel * unit), shaded), _shade, pixel);
    if (_glint <= 0 || _glint >= 1)
        return;

    // The glint: a slanted beam that moves from the upper left to the lower right.
    const Vector2 way{1, -0.6F};
    const Vector2 start{rect.min.x - 0.3F * rect.Width(), rect.max.y};
    const float distance = (rect.Width() * 1.6F + rect.Height() * 0.6F) * _glint;
    const Vector2 front = start + Vector2{distance, 0};
    for (const Polygon& part : parts)
        AddPolygon(
            mesh,
            Cut(Cut(Inset(part, Line::panel * unit), HalfPlane::At(front, way * -1)),
                HalfPlane::At(front - Vector2{80 * unit, 0}, way)),
            Palette::Hex(0xFFFFFF, 0.85F), pixel);
}

RarityBorder& AddRarityBorder(SceneObject& parent)
{
    auto& border = parent.AddChild("Border", Fill()).Add<RarityBorder>();
    border.SetTakesTouches(false);
    return border;
}

} // namespace ZUB
