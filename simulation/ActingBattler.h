#pragma once

#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleState.h"
#include "simulation/CardHand.h"
#include "simulation/StateUpdate.h"

namespace ZUB
{

// A battler's state and data, bundled for the code that carries out its player's inputs.
struct ActingBattler
{
    BattlerCoreState& core;
    BattlerInputState& input;
    const BattlerData& data;
    const CardDatabase& cards;

    CardInstanceData CardInstance(int position) const { return GetCardInstance(data, input, position); }

    // Queue position 0 is the running super's first card.
    CardInstanceData QueuedCard(int queuePosition) const
    {
        return CardInstance(input.cards.length - 1 - queuePosition);
    }

    const CardData& Card(CardInstanceData instance) const
    {
        static constexpr CardData k_none;
        return instance.cardId < 0 ? k_none : cards.Item(instance.cardId);
    }

    bool CanPay(int staminaPoints) const
    {
        return staminaPoints * BattleConstants::TicksPerStamina <= core.stamina.value;
    }
    void Pay(int staminaPoints) const { core.stamina.value -= staminaPoints * BattleConstants::TicksPerStamina; }

    void Start(CardActionData action, int level) const { EnterState(core, action.stateId, level); }
};

} // namespace ZUB
