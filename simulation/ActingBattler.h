#pragma once

#include "simulation/BattleSimulationDatabases.h"
#include "simulation/BattleState.h"
#include "simulation/CardHand.h"
#include "simulation/StateUpdate.h"

namespace ZUB
{

// A battler with all that its player's inputs work on.
struct ActingBattler
{
    BattlerCoreState& Core;
    BattlerInputState& Input;
    const BattlerData& Data;
    const CardDatabase& Cards;

    CardInstanceData CardInstance(int position) const { return GetCardInstance(Data, Input, position); }

    // Queue position 0 is the running super's first card.
    CardInstanceData QueuedCard(int queuePosition) const
    {
        return CardInstance(Input.Cards.Length - 1 - queuePosition);
    }

    const CardData& Card(CardInstanceData instance) const
    {
        static constexpr CardData k_none;
        return instance.CardId < 0 ? k_none : Cards.Item(instance.CardId);
    }

    bool CanPay(int staminaPoints) const
    {
        return staminaPoints * BattleConstants::TicksPerStamina <= Core.Stamina.Value;
    }
    void Pay(int staminaPoints) const { Core.Stamina.Value -= staminaPoints * BattleConstants::TicksPerStamina; }

    void Start(CardActionData action, int level) const { EnterState(Core, action.StateId, level); }
};

} // namespace ZUB
