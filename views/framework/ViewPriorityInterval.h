#pragma once

#include "propagator/Priority.h"

namespace ZUB
{

// The priority bands of the program's nodes, in the order in which a pass runs them. The root scope registers these.
// They are wide because every group subdivides its own interval.
namespace PriorityBands
{

inline constexpr Propagator::PriorityInterval rootModels{0, 1'000'000};
inline constexpr Propagator::PriorityInterval scopes{1'000'000, 1'000'000'000'000}; // the models of the flow's scopes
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
