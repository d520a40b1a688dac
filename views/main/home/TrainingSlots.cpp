#include "views/main/home/TrainingSlots.h"

namespace ZUB
{

namespace
{

bool HasPriorityOver(const OwnedTraining& newcomer, const OwnedTraining& holder)
{
    if (newcomer.completionTime && holder.completionTime)
        return newcomer.completionTime < holder.completionTime;
    if (newcomer.completionTime || holder.completionTime)
        return newcomer.completionTime.has_value();
    return newcomer.itemInstanceId < holder.itemInstanceId;
}

} // namespace

std::map<int, OwnedTraining> ChooseTrainings(std::span<const OwnedTraining> trainings)
{
    std::map<int, OwnedTraining> chosen;
    for (const OwnedTraining& training : trainings)
        if (const auto [holder, isFree] = chosen.try_emplace(training.slot, training);
            !isFree && HasPriorityOver(training, holder->second))
            holder->second = training;
    return chosen;
}

} // namespace ZUB
