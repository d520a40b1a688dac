#pragma once

#include "platform/scene/Component.h"
#include "platform/scene/Pose.h"
#include "views/battle/InfiniteArena.h"

namespace ZUB
{

// What is seen of an arena, and answers to the fight.
class ArenaPicture : public Platform::Component
{
public:
    struct Moment
    {
        float tick = 0;
        Platform::Vector3 middle; // between the fighters
        Accent accent;
        float darkness = 0;    // how much of a poster it is, from 0 to 1
        Platform::Pose camera; // as it takes the picture
    };

    virtual void Show(const Moment& moment) = 0;
    virtual void SetEffects(bool /*areOn*/) {}
};

} // namespace ZUB
