#include "views/main/cardinfo/RevealEffects.h"

#include "platform/base/Random.h"
#include "views/widgets/Polygon.h"
#include "views/widgets/Style.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{

using namespace Platform;

namespace
{

constexpr float k_pi = std::numbers::pi_v<float>;

Vector2 Towards(float angle, float distance) { return {std::cos(angle) * distance, std::sin(angle) * distance}; }

float Between(Random& random, float least, float most)
{
    constexpr int k_steps = 1000;
    return least + (most - least) * static_cast<float>(random.Range(0, k_steps)) / k_steps;
}

} // namespace

void PrintDots::SetAmount(float amount) { ChangeMesh(*this, _amount, amount); }

void PrintDots::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    constexpr float k_pitch = 20;
    constexpr float k_covers = 0.75F; // dots with this radius, as a fraction of the pitch, leave no gap
    constexpr int k_corners = 10;
    if (_amount <= 0)
        return;
    const float radius = k_pitch * k_covers * std::pow(std::min(_amount, 1.0F), 0.75F);
    Polygon dot;
    for (int i = 0; i < k_corners; ++i)
        dot.push_back(Towards(-2 * k_pi * static_cast<float>(i) / k_corners, radius));
    const Rect& area = space.rect;
    bool isShifted = false;
    for (float y = area.min.y; y < area.max.y + k_pitch; y += k_pitch, isShifted = !isShifted)
        for (float x = area.min.x + (isShifted ? k_pitch / 2 : 0); x < area.max.x + k_pitch; x += k_pitch)
            AddPolygon(mesh, Moved(dot, {x, y}), GetColor(), 1 / space.scaleFactor);
}

void BlastStar::SetTime(float seconds) { ChangeMesh(*this, _time, seconds); }

void BlastStar::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    constexpr int k_spikes = 16;
    if (_time >= k_seconds)
        return;
    const float size = std::min(space.rect.Size().x, space.rect.Size().y) / 2;
    const float growth = 1 - std::pow(1 - std::min(_time / 0.12F, 1.0F), 3.0F);
    const float end = std::clamp((_time - 0.3F) / (k_seconds - 0.3F), 0.0F, 1.0F);
    const auto addStar = [&](float scale, const Color& color) {
        const float radius = size * scale * growth * (1 - end * end);
        for (int i = 0; i < k_spikes; ++i)
        {
            const float angle = 2 * k_pi * (static_cast<float>(i) + 0.5F * _time) / k_spikes;
            const float length = radius * (i % 2 == 0 ? 1 : 0.8F);
            constexpr float k_half = k_pi / k_spikes;
            AddPolygon(
                mesh,
                {Vector2(), Towards(angle + k_half, radius * 0.62F), Towards(angle, length),
                 Towards(angle - k_half, radius * 0.62F)},
                color, 1 / space.scaleFactor);
        }
    };
    addStar(1, Palette::ink);
    addStar(0.96F, GetColor());
    addStar(0.8F, Palette::bone);
}

void PaperShreds::SetTime(float seconds) { ChangeMesh(*this, _time, seconds); }

void PaperShreds::BuildMesh(Mesh& mesh, const MeshSpace& space)
{
    constexpr int k_amount = 44;
    constexpr float k_gravity = 900;
    constexpr float k_drag = 2.2F;
    if (_time >= k_seconds)
        return;
    Random random(7);
    const float fade = std::clamp((k_seconds - _time) / 0.4F, 0.0F, 1.0F);
    const float travelled = (1 - std::exp(-k_drag * _time)) / k_drag;
    for (int i = 0; i < k_amount; ++i)
    {
        const float angle = 2 * k_pi * (static_cast<float>(i) + Between(random, 0, 0.8F)) / k_amount;
        const float speed = Between(random, 900, 2300);
        const float size = Between(random, 14, 34) * fade;
        const float turn = Between(random, -9, 9) * _time + angle;
        const float flutter = 0.35F + 0.65F * std::abs(std::cos(turn * 1.7F));
        const Vector2 place = Towards(angle, speed * travelled) - Vector2{0, k_gravity * _time * _time / 2};
        const Vector2 along = Towards(turn, size);
        const Vector2 across = Towards(turn + k_pi / 2, size * 0.6F * flutter);
        const Color color = i % 3 == 0 ? Palette::bone : i % 3 == 1 ? GetColor() : Palette::gold;
        AddPolygon(
            mesh,
            {place - along + across, place + along + across * 0.5F, place + along - across, place - along - across},
            color, 1 / space.scaleFactor);
    }
}

} // namespace ZUB
