#pragma once

#include "platform/frame/FrameLoop.h"
#include "propagator/ModelBase.h"

namespace ZUB
{

// Base of models that record when something happened.
class TimedModelBase : public Propagator::ModelBase
{
public:
    using Dependencies = Platform::Inject<Propagator::NodeGraph, Propagator::PriorityInterval, Platform::FrameLoop>;
    TimedModelBase(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval,
        const Platform::FrameLoop& frameLoop)
        : ModelBase(nodeGraph, priorityInterval), _frameLoop(frameLoop)
    {}

protected:
    const Platform::FrameLoop& FrameLoop() const { return _frameLoop; }
    // Seconds of game time, as a float like TimeProvider's.
    float GameTime() const { return static_cast<float>(_frameLoop.GameTime()); }

private:
    const Platform::FrameLoop& _frameLoop;
};

} // namespace ZUB
