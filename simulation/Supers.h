#pragma once

#include "simulation/ActingBattler.h"

namespace ZUB
{

// The course of a super: the activation by two cards, the cards that join it, and the cinematic.
struct Supers
{
    static void Activate(const ActingBattler& battler);
    static void EnqueueCards(const ActingBattler& battler, int tick, const SuperExecution& execution);

    static void EnterSuperTime(const ActingBattler& source, SuperExecution& execution);
    static void UpdateSequence(const ActingBattler& source, SuperExecution& execution, const StateDatabase& states);
};

} // namespace ZUB
