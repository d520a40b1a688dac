#pragma once

#include "framework/screens/Reward.h"
#include "framework/screens/TimedModelBase.h"
#include "platform/reactive/SharedList.h"
#include "propagator/SharedValue.h"

#include <optional>
#include <string>

namespace ZUB
{

class ITrainingCompleteModel
{
public:
    virtual ~ITrainingCompleteModel() = default;
    virtual void StartWaitingForResponse(std::string trainingId) = 0;
    virtual void StartAnimation(Platform::SharedList<Reward> trainingRewardList) = 0;
    virtual void FastForwardUpgradeCardAnimation() = 0;
};

class IObservableTrainingCompleteModel
{
public:
    enum class State
    {
        WaitingForResponse,
        Animating,
        Done,
    };

    virtual ~IObservableTrainingCompleteModel() = default;
    virtual const SharedValue<State>& CurrentState() const = 0;
    virtual const SharedValue<Platform::SharedList<Reward>>& Rewards() const = 0;
    virtual const SharedValue<std::optional<std::string>>& TrainingId() const = 0; // the completed training's item id
    virtual const SharedValue<float>& UpgradeAnimationInitialTime() const = 0;     // game time, in seconds
};

// The state of the animation that reveals rewards from a training, a gift or the store: waiting for the server, playing
// or done.
class TrainingCompleteModel final : public TimedModelBase,
                                    public ITrainingCompleteModel,
                                    public IObservableTrainingCompleteModel
{
public:
    using TimedModelBase::TimedModelBase;

    void StartWaitingForResponse(std::string trainingId) override;
    void StartAnimation(Platform::SharedList<Reward> trainingRewardList) override;
    void FastForwardUpgradeCardAnimation() override { _currentState.Set(State::Done); }

    const SharedValue<State>& CurrentState() const override { return _currentState.Value(); }
    const SharedValue<Platform::SharedList<Reward>>& Rewards() const override { return _rewards.Value(); }
    const SharedValue<std::optional<std::string>>& TrainingId() const override { return _trainingId.Value(); }
    const SharedValue<float>& UpgradeAnimationInitialTime() const override { return _initialTime.Value(); }

private:
    Field<State> _currentState{*this};
    Field<Platform::SharedList<Reward>> _rewards{*this, Platform::MakeSharedList<Reward>({})};
    Field<std::optional<std::string>> _trainingId{*this};
    Field<float> _initialTime{*this};
};

} // namespace ZUB
