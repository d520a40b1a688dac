#pragma once

#include "platform/base/Color.h"
#include "platform/scene/Component.h"

namespace ZUB
{

// The colour scheme of a part of the game, by which players see where they are. Text on the ground and on panels is
// bone.
struct Area
{
    Platform::Color ground; // behind everything
    Platform::Color rise;   // dots on it
    Platform::Color panel;  // Surface::quiet
    Platform::Color wall;   // behind a fighter,
    Platform::Color rays;   // on it,
    Platform::Color light;  // and around him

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

// Gives all that is below its object the colours of an area.
class AreaColors : public Platform::Component
{
public:
    explicit AreaColors(const Area& area) : area(area) {}

    const Area area;
};

// From the nearest AreaColors above.
const Area& AreaOf(const Platform::SceneObject& object);

} // namespace ZUB
