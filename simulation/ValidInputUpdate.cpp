#include "simulation/ValidInputUpdate.h"

#include "simulation/BattlerRecovery.h"
#include "simulation/GameInputActions.h"

namespace ZUB
{
namespace
{

constexpr int k_hand = BattleConstants::HandSize;

constexpr std::uint32_t Bit(GameInputActions code, int next = 0) { return 1u << (static_cast<int>(code) + next); }

// The inputs that the hand's cards and the stamina allow, as bit masks.
struct PlayableCards
{
    std::uint32_t specials = 0;
    std::uint32_t supers = 0;
};

// Written without branches, because it runs for both hands in every tick, including predicted ones.
PlayableCards FindPlayable(const ActingBattler& battler)
{
    constexpr int k_missing = 1 << 20; // the cost of an empty slot: more stamina than anyone can have

    int costs[k_hand];
    const CardData* cards[k_hand];
    for (int slot = 0; slot < k_hand; ++slot)
    {
        const CardInstanceData instance = battler.CardInstance(slot);
        cards[slot] = &battler.Card(instance);
        costs[slot] = instance.cardId == -1 ? k_missing : cards[slot]->cost;
    }

    PlayableCards playable;
    int pair = 0;
    for (int first = 0; first < k_hand; ++first)
    {
        playable.specials |= battler.CanPay(costs[first]) * Bit(GameInputActions::Card0, first);
        for (int second = 0; second < k_hand; ++second)
        {
            if (second == first)
                continue;
            const bool fits = cards[first]->finalStanceId == cards[second]->initialStanceId;
            playable.supers |=
                (fits & battler.CanPay(costs[first] + costs[second])) * Bit(GameInputActions::Super01, pair++);
        }
    }
    return playable;
}

// The cards that could join the running super.
std::uint32_t FindJoining(const ActingBattler& battler)
{
    const int stance = battler.Card(battler.QueuedCard(battler.input.superLength - 1)).finalStanceId;
    std::uint32_t joining = 0;
    for (int slot = 0; slot < k_hand; ++slot)
    {
        const CardInstanceData instance = battler.CardInstance(slot);
        const CardData& card = battler.Card(instance);
        if (instance.cardId != -1 && card.initialStanceId == stance && battler.CanPay(card.cost))
            joining |= Bit(GameInputActions::Card0, slot);
    }
    return joining;
}

std::uint32_t FindValid(const ActingBattler& battler, ActionType cancellableInto, PlayableCards playable)
{
    std::uint32_t valid = 0;
    const auto allow = [&](ActionType type, std::uint32_t codes) {
        if (HasAny(cancellableInto, type))
            valid |= codes;
    };
    allow(ActionType::Idle, Bit(GameInputActions::Idle));
    allow(ActionType::Guard, Bit(GameInputActions::Guard));
    allow(ActionType::Dodge, Bit(GameInputActions::Backdash));
    allow(ActionType::HomingDash, Bit(GameInputActions::HomingDash));
    allow(ActionType::Special, playable.specials);
    allow(ActionType::SuperActivation, playable.supers);

    // A move set may have no dodges or no combo.
    const int comboLength = static_cast<int>(battler.data.mainComboActions.size());
    if (!battler.data.dodgeActions.empty())
        allow(ActionType::Dodge, Bit(GameInputActions::DodgeLeft) | Bit(GameInputActions::DodgeRight));
    if (comboLength > 0)
        allow(ActionType::Normal, Bit(GameInputActions::Normal));
    if (battler.input.comboStep < comboLength)
        allow(ActionType::NormalFollowUp, Bit(GameInputActions::Normal));
    return valid;
}

} // namespace

void ValidInputUpdate::Update(
    const ActingBattler& battler, TickType comingPhase, const SuperExecution& execution, const StateDatabase& states)
{
    BattlerInputState& input = battler.input;
    const PlayableCards playable = FindPlayable(battler);

    const StateKeyframe& keyframe = CurrentKeyframe(states, battler.core);
    input.validInput.bits = comingPhase == TickType::Normal && CanAct(battler.core, keyframe)
                                ? FindValid(battler, keyframe.cancellableInto.actionType, playable)
                                : 0;

    if (comingPhase >= TickType::KOPause)
        input.playableInput.bits = 0;
    else if (input.superLength == 0)
        input.playableInput.bits = k_basicActions | playable.specials | playable.supers;
    else if (input.superLength < BattleConstants::QueueSize && execution.nextPreActionIndex < input.superLength)
        input.playableInput.bits = k_basicActions | FindJoining(battler);
    else
        input.playableInput.bits = k_basicActions;
}

} // namespace ZUB
