#pragma once

#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"

namespace Platform
{
class Scope;
}

namespace ZUB
{

// Counts up to `count`, by a few in each frame. Lists create their rows this way, so that a long list doesn't make the
// screen's transition stutter.
SharedValue<int>
CountUpPerFrame(Propagator::NodeGroupComposer& composer, const SharedValue<int>& count, Platform::Scope& resolver);

} // namespace ZUB
