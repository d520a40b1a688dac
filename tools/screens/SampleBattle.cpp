#include "tools/screens/SampleBattle.h"

#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/BattleSimulationModel.h"
#include "battle/runtime/ScoreModel.h"
#include "platform/base/Jobs.h"
#include "platform/container/ScopeBuilder.h"
#include "tools/screens/SamplePeople.h"

namespace ZUB
{

void RegisterSampleBattle(Platform::ScopeBuilder& builder)
{
    builder.Register<BattleDefinitionModel>().As<IBattleDefinitionModel, IObservableBattleDefinitionModel>();
    builder.Register<BattleSimulationModel>().As<IObservableBattleSimulationModel>();
    builder.Register<ScoreModel>().As<IScoreModel, IObservableScoreModel>();
    builder.OnBuilt([](Platform::Scope& scope) {
        scope.Resolve<IBattleDefinitionModel>()->SetBattleView(
            std::make_shared<const BattleViewDefinition>(BattleViewDefinition{
                .battlerViews = {{k_longestName, "DefaultAvatar0"}, {"Winifred Wollstonecraft-O", "DefaultAvatar3"}},
                .battleArena = "Forest"}),
            0, true);
        const auto score = scope.Resolve<IScoreModel>();
        score->SetBattleResult({.health = 310, .damage = 1000, .overkill = 45, .dailyTrainingProgress = 25});
        score->SetTrophiesDeltaAndRewards(30, {{"Coins", 20}, {"AxeKick", 2}});
    });
}

} // namespace ZUB
