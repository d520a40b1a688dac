#pragma once

#include "views/battle/ArenaPicture.h"

namespace ZUB
{

// Records the last Accent that was passed to Show.
struct ShownAccent final : ArenaPicture
{
    Accent accent;
    float darkness = 0;

    void Show(const Moment& moment) override
    {
        accent = moment.accent;
        darkness = moment.darkness;
    }
};

} // namespace ZUB
