#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Pose.h"
#include "views/battle/InfiniteArena.h"

namespace ZUB
{

// The visible part of an arena, which reacts to the fight.
class ArenaPicture : public Platform::Component
{
public:
    struct Moment
    {
        float tick = 0;
        Platform::Vector3 middle; // the point halfway between the fighters
        Accent accent;
        float darkness = 0;    // 0 to 1: how far a flat background has replaced the arena
        Platform::Pose camera; // the camera's pose in this frame
    };

    virtual void Show(const Moment& moment) = 0;
    virtual void SetEffects(bool /*areOn*/) {}
};

} // namespace ZUB
