#include "battle/content/BattleContent.h"

#include "battle/content/Arenas.h"
#include "battle/content/AttackStates.h"
#include "battle/content/BasicStateSetSimulationData.h"
#include "battle/content/BattleTutorialData.h"
#include "battle/content/CardSimulationData.h"
#include "battle/content/CinematicStates.h"
#include "battle/content/HitDefParts.h"
#include "battle/content/HitStates.h"
#include "battle/content/OpponentDataDefinition.h"
#include "battle/content/ScriptedBattleData.h"
#include "battle/content/SuperStates.h"
#include "platform/assets/Assets.h"

#include <filesystem>

namespace ZUB
{

std::span<const ContentClass> BattleContentClasses()
{
    static constexpr ContentClass k_classes[] = {
        {"CardSimulationData", MakeContent<CardSimulationData>},
        {"BasicStateSetSimulationData", MakeContent<BasicStateSetSimulationData>},
        {"StanceSimulationData", MakeContent<StanceSimulationData>},

        {"IdleState", MakeContent<IdleState>},
        {"IntroState", MakeContent<IntroState>},
        {"GuardState", MakeContent<GuardState>},
        {"DodgeState", MakeContent<DodgeState>},
        {"SpotDodgeState", MakeContent<SpotDodgeState>},
        {"NormalChaseState", MakeContent<NormalChaseState>},
        {"SpecialChaseState", MakeContent<SpecialChaseState>},

        {"NormalStrikeState", MakeContent<NormalStrikeState>},
        {"NormalSpawnerState", MakeContent<NormalSpawnerState>},
        {"DashStrikeState", MakeContent<DashStrikeState>},
        {"SpecialStrikeState", MakeContent<SpecialStrikeState>},
        {"SpecialSpawnerState", MakeContent<SpecialSpawnerState>},

        {"SuperStartupState", MakeContent<SuperStartupState>},
        {"SuperChaseState", MakeContent<SuperChaseState>},
        {"SuperTriggerState", MakeContent<SuperTriggerState>},
        {"SuperStrikeState", MakeContent<SuperStrikeState>},
        {"SuperSpawnerState", MakeContent<SuperSpawnerState>},
        {"CinematicPreState", MakeContent<CinematicPreState>},
        {"CinematicLinkerState", MakeContent<CinematicLinkerState>},
        {"CinematicFinisherState", MakeContent<CinematicFinisherState>},

        {"HitState", MakeContent<HitState>},
        {"GetUpState", MakeContent<GetUpState>},
        {"KnockdownState", MakeContent<KnockdownState>},
        {"VariableStunHitState", MakeContent<VariableStunHitState>},
        {"CinematicHitState", MakeContent<CinematicHitState>},
        {"CinematicStunState", MakeContent<CinematicStunState>},

        {"NormalProjectileState", MakeContent<NormalProjectileState>},
        {"TriggerProjectileState", MakeContent<TriggerProjectileState>},

        {"NormalHitReactionSet", MakeContent<NormalHitReactionSet>},
        {"CinematicHitReactionSet", MakeContent<CinematicHitReactionSet>},
        {"NormalHitDefType", MakeContent<NormalHitDefType>},
        {"CinematicHitDefType", MakeContent<CinematicHitDefType>},
        {"HitDefLevel", MakeContent<HitDefLevel>},
        {"HitDefImpact", MakeContent<HitDefImpact>},
        {"HitSimulationData", MakeContent<HitSimulationData>},

        {"Arenas", MakeContent<Arenas>},
        {"OpponentDataDefinition", MakeContent<OpponentDataDefinition>},
        {"BattleTutorialData", MakeContent<BattleTutorialData>},
        {"ScriptedBattleData", MakeContent<ScriptedBattleData>},
    };
    return k_classes;
}

std::shared_ptr<const Platform::AssetFolder> OpenBattleContent(const std::string& path)
{
    return std::make_shared<Platform::AssetFolder>(path, std::initializer_list<std::string_view>{".json"});
}

template <typename T>
static void Register(Platform::Assets& assets, const std::shared_ptr<const Platform::AssetFolder>& folder)
{
    assets.Register<T>(folder, [folder](const std::string& path) {
        return LoadBattleContent<T>(*folder, std::filesystem::path(path).stem());
    });
}

void RegisterBattleContent(Platform::Assets& assets, const std::shared_ptr<const Platform::AssetFolder>& folder)
{
    Register<CardSimulationData>(assets, folder);
    Register<BasicStateSetSimulationData>(assets, folder);
    Register<BattleTutorialData>(assets, folder);
    Register<ScriptedBattleData>(assets, folder);
}

} // namespace ZUB
