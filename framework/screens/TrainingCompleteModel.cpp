#include "framework/screens/TrainingCompleteModel.h"

namespace ZUB
{

void TrainingCompleteModel::StartWaitingForResponse(std::string trainingId)
{
    _trainingId.Set(std::move(trainingId));
    _currentState.Set(State::WaitingForResponse);
}

void TrainingCompleteModel::StartAnimation(Platform::SharedList<Reward> trainingRewardList)
{
    _rewards.Set(std::move(trainingRewardList));
    _currentState.Set(State::Animating);
    _initialTime.Set(GameTime());
}

} // namespace ZUB
