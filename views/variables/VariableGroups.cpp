#include "views/variables/VariableGroups.h"

#include "views/binding/DataSource.h"
#include "views/variables/BattleGroups.h"
#include "views/variables/PeopleGroups.h"
#include "views/variables/PlayerGroups.h"
#include "views/variables/TrainingGroups.h"

namespace ZUB
{

void RegisterVariableGroups()
{
    using Root = RootPropagatorGroupSource;
    static constexpr Root::Entry k_groups[] = {
        {"battle", Root::Make<BattleGroup>},       {"battleReward", Root::Make<BattleRewardGroup>},
        {"context", Root::Make<ContextGroup>},     {"currencies-view", Root::Make<CurrenciesViewDataGroup>},
        {"friends", Root::Make<FriendsGroup>},     {"match", Root::Make<MatchGroup>},
        {"player", Root::Make<PlayerDataGroup>},   {"startTraining", Root::Make<StartTrainingGroup>},
        {"store", Root::Make<StoreGroup>},         {"trainers", Root::Make<TrainersGroup>},
        {"trainings", Root::Make<TrainingsGroup>},
    };
    Root::SetGroups(k_groups);
}

} // namespace ZUB
