#pragma once

#include "propagator/Priority.h"

namespace ZUB
{

// Where the program's nodes run within a pass. The root scope registers these. They are wide, because every group
// divides what it was given.
namespace PriorityBands
{

inline constexpr Propagator::PriorityInterval rootModels{0, 1'000'000};
inline constexpr Propagator::PriorityInterval scopes{1'000'000, 1'000'000'000'000}; // the models of the flow's scopes
inline constexpr Propagator::PriorityInterval assetLoaders{1'000'000'000'000, 2'000'000'000'000};
inline constexpr Propagator::PriorityInterval views{2'000'000'000'000, 1'000'000'000'000'000'000};
inline constexpr Propagator::PriorityInterval assetRequests{1'000'000'000'000'000'000, 1'000'001'000'000'000'000};

} // namespace PriorityBands

// That of the views, as the root scope holds it beside the interval of its models.
struct ViewPriorityInterval
{
    Propagator::PriorityInterval priorityInterval = PriorityBands::views;
};

} // namespace ZUB
