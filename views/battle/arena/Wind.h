#pragma once

#include "views/battle/arena/Press.h"

#include <functional>
#include <vector>

namespace ZUB
{

// Moves what hangs, in few drawings a second, as all that is drawn by hand.
class Wind
{
public:
    // Cuts a drawing; the gust is the part of its way that the wind has gone, from 0 to 1.
    using Cut = std::function<void(Scissors& scissors, float gust)>;

    void Print(Platform::SceneObject& place, Press& press, const Cut& cut); // each time in the same inks
    void Show(float tick) const;

private:
    struct Thing
    {
        std::vector<Platform::Ref<Platform::MeshRenderer>> renderers;
        std::vector<Press::Picture> drawings;
    };
    std::vector<Thing> _things;
};

// From -1 to 1. Things that hang apart move one after the other.
float SwayOf(float gust, float place);

} // namespace ZUB
