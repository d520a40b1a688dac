#include "simulation/Supers.h"

#include "simulation/BattlerRecovery.h"
#include "simulation/InputBuffer.h"

namespace ZUB
{

void Supers::Activate(const ActingBattler& battler)
{
    const auto [firstSlot, secondSlot] = GetCardIndexesFromSuperInput(InputBuffer::Chosen(battler.input));
    const CardInstanceData first = battler.CardInstance(firstSlot);
    const CardInstanceData second = battler.CardInstance(secondSlot);

    battler.Pay(battler.Card(first).cost + battler.Card(second).cost);
    battler.Start(battler.Card(first).activationAction, first.level);
    battler.core.statistics.lastCommandType = CommandType::Super;
    ++battler.core.statistics.superExecuted;

    battler.input.superLength = 0;
    CardHand::Enqueue(battler.input, firstSlot);
    CardHand::Enqueue(battler.input, secondSlot);
    battler.input.comboStep = 0;
}

void Supers::EnqueueCards(const ActingBattler& battler, int tick, const SuperExecution& execution)
{
    // The queue's limit is checked only here, once a tick. Cards pressed together can all join, even beyond the limit.
    const int length = battler.input.superLength;
    if (length < 1 || length >= BattleConstants::QueueSize || execution.nextPreActionIndex >= length)
        return;

    InputBuffer::ForEachPress(battler.input, tick, [&](int, int bufferSlot, GameInputActions code) {
        if (!IsCard(code))
            return;
        const int slot = GetCardIndexFromInput(code);
        const CardInstanceData instance = battler.CardInstance(slot);
        const CardData& card = battler.Card(instance);
        const CardData& newest = battler.Card(battler.QueuedCard(battler.input.superLength - 1));
        if (instance.cardId != -1 && newest.finalStanceId == card.initialStanceId && battler.CanPay(card.cost) &&
            CardHand::Enqueue(battler.input, slot))
        {
            battler.Pay(card.cost);
            battler.input.inputUsed.Add(bufferSlot);
        }
    });
}

void Supers::EnterSuperTime(const ActingBattler& source, SuperExecution& execution)
{
    if (source.input.superLength < 1)
        return; // a hit has ended the super in the meantime
    const CardInstanceData first = source.QueuedCard(0);
    source.Start(source.Card(first).cinematicStarterAction, first.level);
    source.core.hitCounter = {};
    source.core.hitKnockbackTarget.value = source.Card(source.QueuedCard(1)).cinematicRequiredDistance;
    execution = {1, 1};
}

void Supers::UpdateSequence(const ActingBattler& source, SuperExecution& execution, const StateDatabase& states)
{
    const int length = source.input.superLength;
    const int main = execution.nextMainActionIndex;
    if (main <= 0 || main >= length || !CanAct(source.core, CurrentKeyframe(states, source.core)))
        return;

    if (const int pre = execution.nextPreActionIndex; pre > 0 && pre < length)
    {
        const CardInstanceData instance = source.QueuedCard(pre);
        const CardData& card = source.Card(instance);
        const CardActionData action =
            pre + 1 < length ? card.cinematicPreLinkerAction : card.cinematicPreFinisherAction;
        if (action.stateId != -1)
        {
            ++execution.nextPreActionIndex;
            source.Start(action, instance.level);
            return;
        }
    }

    const CardInstanceData instance = source.QueuedCard(main);
    const CardData& card = source.Card(instance);
    const bool isLast = main + 1 >= length;
    if (!isLast)
        source.core.hitKnockbackTarget.value = source.Card(source.QueuedCard(main + 1)).cinematicRequiredDistance;
    execution.nextMainActionIndex = main + 1;
    execution.nextPreActionIndex = std::max(execution.nextPreActionIndex, main + 1);
    source.Start(isLast ? card.cinematicFinisherAction : card.cinematicLinkerAction, instance.level);
}

} // namespace ZUB
