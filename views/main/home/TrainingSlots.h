#pragma once

#include "metagame/IPlayerInventory.h"

#include <map>
#include <span>

namespace ZUB
{

// Which training stands in each slot, where several claim one: a running one before others, of two running ones that
// which ends first, and else the one with the smaller id.
std::map<int, OwnedTraining> ChooseTrainings(std::span<const OwnedTraining> trainings);

} // namespace ZUB
