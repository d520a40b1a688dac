#include "views/battle/arena/Weather.h"

#include "platform/scene/SceneObject.h"
#include "views/battle/arena/Chance.h"
#include "views/battle/arena/Press.h"
#include "views/battle/arena/Scissors.h"

#include <cmath>

namespace ZUB
{
namespace
{

struct Look
{
    int count;
    Platform::Vector2 size; // half extents of a piece
    float slant;            // how far a piece's top leans to the right
    float speed;            // metres per second; negative values rise
    float wind;             // degrees a second around the fight
};

constexpr Look k_looks[] = {
    {34, {0.09F, 0.06F}, 0.05F, 0.9F, 5},       // maple leaves
    {26, {0.035F, 0.035F}, 0, -0.12F, 3},       // dandelion seeds
    {30, {0.05F, 0.06F}, 0, -0.35F, 1},         // sparks of a fire
    {22, {0.02F, 0.11F}, 0.09F, 0.7F, 4},       // bamboo leaves
    {70, {0.06F, 0.045F}, 0.03F, 0.75F, 6},     // petals
    {240, {0.018F, 0.45F}, 0.12F, 11, 3},       // rain
    {120, {0.045F, 0.045F}, 0.012F, 0.85F, -4}, // snow
};

void CutPiece(Scissors& scissors, const Spot& spot, float height, const Look& look, float scale)
{
    const auto [x, y] = look.size * scale;
    const float slant = look.slant * scale;
    scissors.Cut(
        &Inks::falling, spot,
        {{-x, height + slant / 2}, {slant, height + y}, {x, height - slant / 2}, {-slant, height - y}});
}

} // namespace

void Weather::Print(Platform::SceneObject& place, Press& press, Mood mood, bool isBehindWindows)
{
    const Look& look = RowOf(mood, k_looks);
    const float scale = isBehindWindows ? 2.6F : 1;
    const float top = 6 * scale;
    Chance chance(19);
    Scissors scissors;
    for (int i = 0; i < look.count; ++i)
    {
        const Spot spot{chance(0, 360), isBehindWindows ? chance(23, 27) : chance(6, 13)};
        const float height = chance(0, top);
        const float size = scale * chance(0.7F, 1.3F);
        for (const float copy : {0.0F, top})
            CutPiece(scissors, spot, height + copy, look, size);
    }
    Platform::SceneObject& pieces = place.AddChild("Falling");
    press.Print(scissors, pieces);
    _falls.push_back({pieces, look.speed, look.wind, top});
}

void Weather::Show(float tick, bool isOn) const
{
    const float time = tick / 60;
    for (const auto& [pieces, speed, wind, height] : _falls)
    {
        if (!pieces)
            continue;
        pieces->SetActive(isOn);
        const float fallen = speed * time;
        pieces->SetLocalPosition({0, height * std::floor(fallen / height) - fallen, 0});
        pieces->SetLocalRotation(Platform::Quaternion::FromDegrees({0, wind * time, 0}));
    }
}

} // namespace ZUB
