#include "views/battle/arena/Wind.h"

#include "platform/scene/SceneObject.h"
#include "platform/stage/Stage.h"
#include "views/battle/arena/Scissors.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace ZUB
{

void Wind::Print(Platform::SceneObject& place, Press& press, const Cut& cut)
{
    constexpr int k_drawings = 6;
    Thing& thing = _things.emplace_back();
    for (int i = 0; i < k_drawings; ++i)
    {
        Scissors scissors;
        cut(scissors, static_cast<float>(i) / k_drawings);
        if (i == 0)
            thing.renderers = press.Print(scissors, place.AddChild("In the wind"));
        thing.drawings.push_back(Press::Draw(scissors));
    }
}

void Wind::Show(float tick) const
{
    constexpr int k_ticks = 9; // ticks that each drawing of the animation is shown
    const std::size_t time = static_cast<std::size_t>(std::max(tick, 0.0F)) / k_ticks;
    for (const auto& [renderers, drawings] : _things)
        for (std::size_t i = 0; i < renderers.size(); ++i)
            if (renderers[i])
                renderers[i]->SetMesh(drawings[time % drawings.size()][i]);
}

float SwayOf(float gust, float place) { return std::sin((gust - place) * 2 * std::numbers::pi_v<float>); }

} // namespace ZUB
