#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Component.h"

namespace ZUB
{

// The colour scheme of a part of the game, which tells players where they are. Text on the ground and on panels is
// Palette::bone.
struct Area
{
    Platform::Color ground; // behind everything
    Platform::Color rise;   // dots on the ground
    Platform::Color panel;  // fill of Surface::quiet
    Platform::Color wall;   // behind a fighter
    Platform::Color rays;   // the rays on the wall
    Platform::Color light;  // spotlight on the fighter

    static const Area home;
    static const Area store;
    static const Area cards;
    static const Area trainings;
    static const Area friends;
    static const Area rankings;
    static const Area settings; // also the default
    static const Area avatar;

    friend bool operator==(const Area&, const Area&) = default;
};

// Sets the colour scheme of everything below its object.
class AreaColors : public Platform::Component
{
public:
    explicit AreaColors(const Area& area) : area(area) {}

    const Area area;
};

// The colour scheme of the nearest AreaColors above the object.
const Area& AreaOf(const Platform::SceneObject& object);

} // namespace ZUB
