#pragma once

#include "views/battle/arena/Press.h"

#include <functional>
#include <vector>

namespace ZUB
{

// Animates hanging things at a few drawings a second, like hand-drawn animation.
class Wind
{
public:
    // Builds one drawing of the animation loop. `gust` is the loop's phase, from 0 to 1.
    using Cut = std::function<void(Scissors& scissors, float gust)>;

    void Print(Platform::SceneObject& place, Press& press, const Cut& cut); // all drawings need the same inks
    void Show(float tick) const;

private:
    struct Thing
    {
        std::vector<Platform::Ref<Platform::MeshRenderer>> renderers;
        std::vector<Press::Picture> drawings;
    };
    std::vector<Thing> _things;
};

// How far a thing sways at this phase, from -1 to 1. `place` shifts the phase, so that neighbouring things move one
// after the other.
float SwayOf(float gust, float place);

} // namespace ZUB
