#include "views/battle/arena/Scissors.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{

using Platform::Vector2;
using Platform::Vector3;

namespace
{

constexpr float k_degree = std::numbers::pi_v<float> / 180;

} // namespace

Spot Spot::Aside(float right) const { return {degrees + right / (distance * k_degree), distance}; }

Vector3 Spot::At(float right, float up) const
{
    const float angle = degrees * k_degree + right / distance;
    return {distance * std::sin(angle), up, distance * std::cos(angle)};
}

void Scissors::Cut(Ink ink, std::span<const Vector3> corners)
{
    auto sheet = std::ranges::find(_sheets, ink, &Sheet::ink);
    if (sheet == _sheets.end())
        sheet = _sheets.insert(sheet, {ink, {}, {}});
    const auto first = static_cast<std::uint32_t>(sheet->corners.size());
    sheet->corners.insert(sheet->corners.end(), corners.begin(), corners.end());

    constexpr Vector3 k_eye{0, 1.5F, 0};
    const Vector3 normal = Cross(corners[1] - corners[0], corners[2] - corners[0]);
    const bool isSeen = Dot(normal, corners[0] - k_eye) < 0;
    for (std::uint32_t i = 2; i < corners.size(); ++i)
        for (const std::uint32_t corner : {0U, isSeen ? i - 1 : i, isSeen ? i : i - 1})
            sheet->triangles.push_back(first + corner);
}

void Scissors::Cut(Ink ink, const Spot& spot, std::initializer_list<Vector2> corners)
{
    std::vector<Vector3> places;
    std::ranges::transform(corners, std::back_inserter(places), [&](Vector2 at) { return spot.At(at.x, at.y); });
    Cut(ink, places);
}

void Scissors::CutBox(Ink ink, const Spot& spot, Vector2 least, Vector2 most)
{
    Cut(ink, spot, {least, {least.x, most.y}, most, {most.x, least.y}});
}

} // namespace ZUB
