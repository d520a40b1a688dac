#pragma once

#include "framework/screens/TimedModelBase.h"
#include "platform/container/EntryPoints.h"
#include "propagator/SharedValue.h"

#include <chrono>

namespace ZUB
{

class IObservableTimeProvider
{
public:
    using DateTime = std::chrono::system_clock::time_point;

    virtual ~IObservableTimeProvider() = default;
    virtual const SharedValue<float>& CurrentTime() const = 0;        // game time, in seconds
    virtual const SharedValue<float>& CurrentRealTime() const = 0;    // since the app's start, in seconds
    virtual const SharedValue<DateTime>& CurrentDateTime() const = 0; // UTC
};

// Provides the time to the dataflow graph. A graph node that depends on the time runs in every frame.
class TimeProvider final : public TimedModelBase, public IObservableTimeProvider, public Platform::ITickable
{
public:
    using TimedModelBase::TimedModelBase;

    void Tick() override
    {
        _currentTime.Set(GameTime());
        _currentRealTime.Set(RealTime());
        _currentDateTime.Set(FrameLoop().UtcNow());
    }

    const SharedValue<float>& CurrentTime() const override { return _currentTime.Value(); }
    const SharedValue<float>& CurrentRealTime() const override { return _currentRealTime.Value(); }
    const SharedValue<DateTime>& CurrentDateTime() const override { return _currentDateTime.Value(); }

private:
    float RealTime() const { return static_cast<float>(FrameLoop().RealTime()); }

    Field<float> _currentTime{*this, GameTime()};
    Field<float> _currentRealTime{*this, RealTime()};
    Field<DateTime> _currentDateTime{*this, FrameLoop().UtcNow()};
};

} // namespace ZUB
