#pragma once

#include "propagator/Priority.h"

namespace ZUB
{

// Where the program's nodes run within a pass. The root scope registers these.
namespace PriorityBands
{

inline constexpr Propagator::PriorityInterval rootModels{0, 1'000};
inline constexpr Propagator::PriorityInterval scopes{1'000, 9'000}; // the models of the flow's scopes
inline constexpr Propagator::PriorityInterval assetLoaders{9'000, 10'000};
inline constexpr Propagator::PriorityInterval views{10'000, 2'000'000'000}; // groups within groups need room
inline constexpr Propagator::PriorityInterval assetRequests{2'000'000'000, 2'000'001'000};

} // namespace PriorityBands

// That of the views, as the root scope holds it beside the interval of its models.
struct ViewPriorityInterval
{
    Propagator::PriorityInterval priorityInterval = PriorityBands::views;
};

} // namespace ZUB
