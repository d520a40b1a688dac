#pragma once

#include "views/battle/ArenaPicture.h"

namespace ZUB
{

// Remembers what it was to answer to.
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
