#pragma once

#include "platform/base/Color.h"
#include "views/battle/arena/ArenaLook.h"

namespace ZUB
{

// The few flat colours in which an arena is drawn. Fighters are brighter and clearer than all of them.
struct Inks
{
    Platform::Color sky;
    Platform::Color rays;
    Platform::Color sun;
    Platform::Color cloud;  // also mist, and the snow on a mountain
    Platform::Color peak;   // mountains behind the hills
    Platform::Color far;    // hills, or what is seen through the paper of a wall
    Platform::Color near;   // trees, or a wall's wood
    Platform::Color crowns; // treetops
    Platform::Color behind; // the crowd's second row
    Platform::Color crowd;  // the crowd's first row, and everything at the same distance
    Platform::Color coat;   // the coats of some people in the crowd
    Platform::Color gate;
    Platform::Color cloth;
    Platform::Color lamp;
    Platform::Color falling; // leaves, snow, rain
    Platform::Color floor;
    Platform::Color beams; // rays on the floor, shown only behind supers and at the battle's end
    Platform::Color waves; // waves in sand, grass or snow
    Platform::Color ring;  // the circle around the fighters
    Platform::Color mats;  // every second floor mat
    Platform::Color marks;
    Platform::Color faintMarks;

    static const Inks& OfForest(Mood mood);
    static const Inks& OfHall(Mood mood);
    // For the moment of an impact: a flash, with the fighters as black silhouettes in front of it.
    static const Inks& OfImpact();
    // For the flat background of supers and of the battle's end.
    static Inks OfPoster(const Platform::Color& color, const Platform::Color& sun);

    Inks Towards(const Platform::Color& color, float share) const; // mixes in a colour; a share of 1 replaces all inks
};
using Ink = Platform::Color Inks::*;

} // namespace ZUB
