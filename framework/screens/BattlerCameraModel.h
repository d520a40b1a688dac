#pragma once

#include "framework/messaging/AvatarMessages.h"
#include "framework/messaging/IMessageBusSubscriber.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

#include <algorithm>
#include <cmath>

namespace ZUB
{

class IBattlerCameraModel
{
public:
    virtual ~IBattlerCameraModel() = default;
    virtual void RotateCamera(Platform::Vector2 delta) = 0; // in degrees
    virtual void ResetCamera() = 0;
};

class IObservableBattlerCameraModel
{
public:
    virtual ~IObservableBattlerCameraModel() = default;
    virtual const SharedValue<float>& Yaw() const = 0;   // in degrees, from 0 up to 360
    virtual const SharedValue<float>& Pitch() const = 0; // in degrees
};

// The menu camera's orbit around the player's fighter, controlled by dragging.
class BattlerCameraModel final : public Propagator::ModelBase,
                                 public IBattlerCameraModel,
                                 public IObservableBattlerCameraModel
{
public:
    using Dependencies = Platform::Inject<Propagator::NodeGraph, Propagator::PriorityInterval, IMessageBusSubscriber>;
    BattlerCameraModel(
        Propagator::NodeGraph& nodeGraph, Propagator::PriorityInterval priorityInterval, IMessageBusSubscriber& bus)
        : ModelBase(nodeGraph, priorityInterval)
    {
        DisposableObjects().Add(bus.Subscribe<BattlerDraggedMessage>(
            [this](const auto& message) { RotateCamera(message.normalizedDelta); }));
    }

    void RotateCamera(Platform::Vector2 delta) override
    {
        const float yaw = _yaw.Get() + delta.x;
        _yaw.Set(std::clamp(yaw - 360 * std::floor(yaw / 360), 0.0F, 360.0F));
        _pitch.Set(std::clamp(_pitch.Get() + delta.y, -60.0F, 60.0F));
    }
    void ResetCamera() override
    {
        _yaw.Set(0);
        _pitch.Set(0);
    }

    const SharedValue<float>& Yaw() const override { return _yaw.Value(); }
    const SharedValue<float>& Pitch() const override { return _pitch.Value(); }

private:
    Field<float> _yaw{*this};
    Field<float> _pitch{*this};
};

} // namespace ZUB
