#pragma once

#include "framework/navigation/SharedValue.h"
#include "platform/container/EntryPoints.h"
#include "platform/frame/FrameLoop.h"
#include "propagator/ModelBase.h"

#include <chrono>

namespace ZUB
{

class IObservableTimeProvider
{
public:
    using DateTime = std::chrono::system_clock::time_point;

    virtual ~IObservableTimeProvider() = default;
    virtual const SharedValue<float>& CurrentTime() const = 0;        // game time, in seconds
    virtual const SharedValue<float>& CurrentRealTime() const = 0;    // since the start, in seconds
    virtual const SharedValue<DateTime>& CurrentDateTime() const = 0; // UTC
};

// The clock as values of the graph. Whoever reads one runs every frame.
class TimeProvider final : public Propagator::ModelBase, public IObservableTimeProvider, public Platform::ITickable
{
public:
    using Dependencies = Platform::Inject<Propagator::NodeGraph, Propagator::PriorityInterval, Platform::FrameLoop>;
    TimeProvider(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, Platform::FrameLoop& frameLoop)
        : ModelBase(nodeGraph, priorityInterval), _frameLoop(frameLoop)
    {
        TimeProvider::Tick();
    }

    void Tick() override
    {
        _currentTime.Set(static_cast<float>(_frameLoop.GameTime()));
        _currentRealTime.Set(static_cast<float>(_frameLoop.RealTime()));
        _currentDateTime.Set(_frameLoop.UtcNow());
    }

    const SharedValue<float>& CurrentTime() const override { return _currentTime.Value(); }
    const SharedValue<float>& CurrentRealTime() const override { return _currentRealTime.Value(); }
    const SharedValue<DateTime>& CurrentDateTime() const override { return _currentDateTime.Value(); }

private:
    Platform::FrameLoop& _frameLoop;
    Field<float> _currentTime{*this};
    Field<float> _currentRealTime{*this};
    Field<DateTime> _currentDateTime{*this};
};

} // namespace ZUB
