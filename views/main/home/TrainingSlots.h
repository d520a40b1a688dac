#pragma once

#include "metagame/IPlayerInventory.h"

#include <map>
#include <span>

namespace ZUB
{

// The training to show in each slot. If several have the same slot, a running one wins, then the one that ends first,
// then the one with the smallest id.
std::map<int, OwnedTraining> ChooseTrainings(std::span<const OwnedTraining> trainings);

} // namespace ZUB
