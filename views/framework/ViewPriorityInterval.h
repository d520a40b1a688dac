#pragma once

#include "propagator/Priority.h"

namespace ZUB
{

// The priorities of the reactive graph's nodes, in bands: each update of the graph runs the bands in this order. They
// are wide because every node group subdivides its own interval. The root scope registers them.
namespace PriorityBands
{

inline constexpr Propagator::PriorityInterval rootModels{0, 1'000'000};
inline constexpr Propagator::PriorityInterval scopes{1'000'000, 1'000'000'000'000}; // models of all other scopes
inline constexpr Propagator::PriorityInterval assetLoaders{1'000'000'000'000, 2'000'000'000'000};
inline constexpr Propagator::PriorityInterval views{2'000'000'000'000, 1'000'000'000'000'000'000};
inline constexpr Propagator::PriorityInterval assetRequests{1'000'000'000'000'000'000, 1'000'001'000'000'000'000};

} // namespace PriorityBands

// A type of its own, because the root scope also holds a PriorityInterval for its models.
struct ViewPriorityInterval
{
    Propagator::PriorityInterval priorityInterval = PriorityBands::views;
};

} // namespace ZUB
