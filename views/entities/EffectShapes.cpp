#include "views/entities/EffectShapes.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{
namespace
{

using Platform::Vector2;

Vector2 At(float turn, float radius)
{
    const float angle = turn * 2 * std::numbers::pi_v<float>;
    return {std::sin(angle) * radius, std::cos(angle) * radius};
}

// A star with `count` corners. Their distances from the centre cycle through `radii`.
std::vector<Vector2> Spikes(int count, std::initializer_list<float> radii)
{
    std::vector<Vector2> outline;
    for (int i = 0; i < count; ++i)
        outline.push_back(
            At(static_cast<float>(i) / static_cast<float>(count),
               std::data(radii)[static_cast<std::size_t>(i) % radii.size()]));
    return outline;
}

// Round lumps, like smoke in a comic.
std::vector<Vector2> Lumps(int lumps, float depth)
{
    std::vector<Vector2> outline;
    constexpr int k_pieces = 5;
    for (int i = 0; i < lumps * k_pieces; ++i)
    {
        const float along = static_cast<float>(i % k_pieces) / k_pieces;
        const float size = 1 - 0.12F * static_cast<float>(i / k_pieces % 2);
        outline.push_back(
            At(static_cast<float>(i) / static_cast<float>(lumps * k_pieces),
               size * (1 - depth + depth * std::sin(along * std::numbers::pi_v<float>))));
    }
    return outline;
}

const std::vector<EffectShape>& Shapes()
{
    static const std::vector<EffectShape> s_shapes{
        {"Disc", Spikes(32, {1}), 0.12F},
        {"Glow", Spikes(32, {1}), 0.12F, 0, 0.5F},
        {"Wisp", Spikes(24, {1}), 0, 0, 0.6F},
        {"Ring", Spikes(64, {1}), 0, 0.9F},
        {"Shield", Spikes(6, {1}), 0.1F, 0.6F, -0.5F},
        {"Star", Spikes(18, {1, 0.44F, 0.72F, 0.4F, 0.9F, 0.46F}), 0.1F, 0, -0.5F},
        {"Flash", Spikes(18, {1, 0.44F, 0.72F, 0.4F, 0.9F, 0.46F}), 0.08F, 0, 0.35F},
        {"Blast", Spikes(26, {1, 0.5F, 0.78F, 0.46F, 0.92F, 0.52F, 0.7F, 0.44F}), 0.05F, 0, 1.2F},
        {"Wave", Spikes(96, {1}), 0, 0.93F, 1.2F},
        {"Spark",
         {{0, 1}, {0.16F, 0.16F}, {0.6F, 0}, {0.16F, -0.16F}, {0, -1}, {-0.16F, -0.16F}, {-0.6F, 0}, {-0.16F, 0.16F}},
         0},
        {"Streak", {{0, 1}, {0.07F, 0.1F}, {0, -1}, {-0.07F, 0.1F}}, 0},
        {"Cut", {{0, 1}, {0.055F, 0.3F}, {0.06F, -0.2F}, {0, -1}, {-0.06F, -0.3F}, {-0.055F, 0.2F}}, 0},
        {"Dart",
         {{0, 1},
          {0.1F, 0.62F},
          {0.035F, 0},
          {0.09F, -0.6F},
          {0.09F, -1},
          {-0.09F, -1},
          {-0.09F, -0.6F},
          {-0.035F, 0},
          {-0.1F, 0.62F}},
         0.12F},
        {"Shard", {{0, 1}, {0.55F, -0.5F}, {-0.1F, -0.75F}, {-0.6F, -0.2F}}, 0.16F},
        {"Puff", Lumps(7, 0.24F), 0.1F, 0, 0.5F, true},
    };
    return s_shapes;
}

} // namespace

const EffectShape& FindEffectShape(std::string_view name)
{
    const auto& shapes = Shapes();
    const auto found = std::ranges::find(shapes, name, &EffectShape::name);
    return found == shapes.end() ? shapes.front() : *found;
}

} // namespace ZUB
