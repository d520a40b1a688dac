#pragma once

#include "platform/base/Color.h"
#include "views/battle/arena/ArenaLook.h"

namespace ZUB
{

// The few flat colours in which an arena is printed. Fighters are brighter and clearer than all of them.
struct Inks
{
    Platform::Color sky;
    Platform::Color rays;
    Platform::Color sun;
    Platform::Color cloud;  // also mist, and the snow on a mountain
    Platform::Color peak;   // of that mountain, behind the hills
    Platform::Color far;    // hills, or what is seen through the paper of a wall
    Platform::Color near;   // trees, or a wall's wood
    Platform::Color crowns; // of trees
    Platform::Color behind; // the crowd's second row
    Platform::Color crowd;  // and all that stands as near
    Platform::Color coat;   // of some there
    Platform::Color gate;
    Platform::Color cloth;
    Platform::Color lamp;
    Platform::Color falling; // leaves, snow, rain
    Platform::Color floor;
    Platform::Color beams; // on a poster's floor
    Platform::Color waves; // of sand, grass or snow
    Platform::Color ring;  // where the fighters are
    Platform::Color mats;  // every second one
    Platform::Color marks;
    Platform::Color faintMarks;

    static const Inks& OfForest(Mood mood);
    static const Inks& OfHall(Mood mood);
    // For the moment of a blow, when there is nothing else: the fighters are black before it.
    static const Inks& OfImpact();
    // For who is all that counts now.
    static Inks OfPoster(const Platform::Color& color, const Platform::Color& sun);

    Inks Towards(const Platform::Color& color, float share) const; // with 1, nothing but that colour is left
};
using Ink = Platform::Color Inks::*;

} // namespace ZUB
