#include "simulation/Supers.h"

#include "simulation/BattlerRecovery.h"
#include "simulation/InputBuffer.h"

namespace ZUB
{

void Supers::Activate(const ActingBattler& battler)
{
    const auto [firstSlot, secondSlot] = GetCardIndexesFromSuperInput(InputBuffer::Chosen(battler.Input));
    const CardInstanceData first = battler.CardInstance(firstSlot);
    const CardInstanceData second = battler.CardInstance(secondSlot);

    battler.Pay(battler.Card(first).Cost + battler.Card(second).Cost);
    battler.Start(battler.Card(first).ActivationAction, first.Level);
    battler.Core.Statistics.LastCommandType = CommandType::Super;
    ++battler.Core.Statistics.SuperExecuted;

    battler.Input.SuperLength = 0;
    CardHand::Enqueue(battler.Input, firstSlot);
    CardHand::Enqueue(battler.Input, secondSlot);
    battler.Input.ComboStep = 0;
}

void Supers::EnqueueCards(const ActingBattler& battler, int tick, const SuperExecution& execution)
{
    // Looked at once a tick: presses that arrive together may all join, past the queue's size too.
    const int length = battler.Input.SuperLength;
    if (length < 1 || length >= BattleConstants::QueueSize || execution.NextPreActionIndex >= length)
        return;

    InputBuffer::ForEachPress(battler.Input, tick, [&](int, int bufferSlot, GameInputActions code) {
        if (!IsCard(code))
            return;
        const int slot = static_cast<int>(code) - static_cast<int>(GameInputActions::Card0);
        const CardInstanceData instance = battler.CardInstance(slot);
        const CardData& card = battler.Card(instance);
        const CardData& newest = battler.Card(battler.QueuedCard(battler.Input.SuperLength - 1));
        if (instance.CardId != -1 && newest.FinalStanceId == card.InitialStanceId && battler.CanPay(card.Cost) &&
            CardHand::Enqueue(battler.Input, slot))
        {
            battler.Pay(card.Cost);
            battler.Input.InputUsed.Add(bufferSlot);
        }
    });
}

void Supers::EnterSuperTime(const ActingBattler& source, SuperExecution& execution)
{
    if (source.Input.SuperLength < 1)
        return; // hit in the meantime
    const CardInstanceData first = source.QueuedCard(0);
    source.Start(source.Card(first).CinematicStarterAction, first.Level);
    source.Core.HitCounter = {};
    source.Core.HitKnockbackTarget.Value = source.Card(source.QueuedCard(1)).CinematicRequiredDistance;
    execution = {1, 1};
}

void Supers::UpdateSequence(const ActingBattler& source, SuperExecution& execution, const StateDatabase& states)
{
    const int length = source.Input.SuperLength;
    const int main = execution.NextMainActionIndex;
    if (main <= 0 || main >= length || !CanAct(source.Core, CurrentKeyframe(states, source.Core)))
        return;

    if (const int pre = execution.NextPreActionIndex; pre > 0 && pre < length)
    {
        const CardInstanceData instance = source.QueuedCard(pre);
        const CardData& card = source.Card(instance);
        const CardActionData action =
            pre + 1 < length ? card.CinematicPreLinkerAction : card.CinematicPreFinisherAction;
        if (action.StateId != -1)
        {
            ++execution.NextPreActionIndex;
            source.Start(action, instance.Level);
            return;
        }
    }

    const CardInstanceData instance = source.QueuedCard(main);
    const CardData& card = source.Card(instance);
    const bool isLast = main + 1 >= length;
    if (!isLast)
        source.Core.HitKnockbackTarget.Value = source.Card(source.QueuedCard(main + 1)).CinematicRequiredDistance;
    execution.NextMainActionIndex = main + 1;
    execution.NextPreActionIndex = std::max(execution.NextPreActionIndex, main + 1);
    source.Start(isLast ? card.CinematicFinisherAction : card.CinematicLinkerAction, instance.Level);
}

} // namespace ZUB
