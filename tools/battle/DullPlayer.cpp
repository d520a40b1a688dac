#include "tools/battle/DullPlayer.h"

#include "battle/runtime/IPlayerInputs.h"
#include "simulation/BattleModel.h"
#include "simulation/Float2Extensions.h"
#include "simulation/GameInputActions.h"

using ZUB::GameInputActions;

namespace
{

// Whatever the kind of play, the player dashes towards an opponent who is out of reach.
GameInputActions Choose(DullPlay play, int tick, float distance)
{
    constexpr int k_ticksPerHit = 40;
    constexpr float k_reach = 2;

    if (play == DullPlay::dash || distance > k_reach)
        return GameInputActions::HomingDash;
    if (play == DullPlay::guard && tick % k_ticksPerHit != 0)
        return GameInputActions::Guard;
    return GameInputActions::Normal;
}

} // namespace

std::optional<DullPlay> ParseDullPlay(const std::string& name)
{
    if (name == "normal")
        return DullPlay::normal;
    if (name == "dash")
        return DullPlay::dash;
    if (name == "guard")
        return DullPlay::guard;
    return std::nullopt;
}

DullPlayer::DullPlayer(ZUB::IPlayerInputs& inputs, DullPlay play) : _inputs(inputs), _play(play)
{
    _inputs.SetInput(0, static_cast<int>(GameInputActions::Idle));
}

void DullPlayer::Update(const ZUB::BattleModel& battleModel)
{
    const ZUB::CoreState& core = battleModel.BattleState().coreState;
    const float distance = ZUB::Length(core.battlers[0].position.value - core.battlers[1].position.value);
    const int tick = core.globalBattleState.globalTick;
    _inputs.SetInput(tick, static_cast<int>(Choose(_play, tick, distance)));
}
