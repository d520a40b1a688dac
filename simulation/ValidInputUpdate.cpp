#include "simulation/ValidInputUpdate.h"

#include "simulation/BattlerRecovery.h"
#include "simulation/GameInputActions.h"

namespace ZUB
{
namespace
{

constexpr int k_hand = BattleConstants::HandSize;

constexpr std::uint32_t Bit(GameInputActions code, int next = 0) { return 1u << (static_cast<int>(code) + next); }

// The inputs that the hand and the stamina allow, each kind as a set.
struct PlayableCards
{
    std::uint32_t Specials = 0;
    std::uint32_t Supers = 0;
};

// Without branches, because this runs for both hands in every predicted tick.
PlayableCards FindPlayable(const ActingBattler& battler)
{
    constexpr int k_missing = 1 << 20; // costs more than anyone has

    int costs[k_hand];
    const CardData* cards[k_hand];
    for (int slot = 0; slot < k_hand; ++slot)
    {
        const CardInstanceData instance = battler.CardInstance(slot);
        cards[slot] = &battler.Card(instance);
        costs[slot] = instance.CardId == -1 ? k_missing : cards[slot]->Cost;
    }

    PlayableCards playable;
    int pair = 0;
    for (int first = 0; first < k_hand; ++first)
    {
        playable.Specials |= battler.CanPay(costs[first]) * Bit(GameInputActions::Card0, first);
        for (int second = 0; second < k_hand; ++second)
        {
            if (second == first)
                continue;
            const bool fits = cards[first]->FinalStanceId == cards[second]->InitialStanceId;
            playable.Supers |=
                (fits & battler.CanPay(costs[first] + costs[second])) * Bit(GameInputActions::Super01, pair++);
        }
    }
    return playable;
}

// The cards that could join the running super.
std::uint32_t FindJoining(const ActingBattler& battler)
{
    const int stance = battler.Card(battler.QueuedCard(battler.Input.SuperLength - 1)).FinalStanceId;
    std::uint32_t joining = 0;
    for (int slot = 0; slot < k_hand; ++slot)
    {
        const CardInstanceData instance = battler.CardInstance(slot);
        const CardData& card = battler.Card(instance);
        if (instance.CardId != -1 && card.InitialStanceId == stance && battler.CanPay(card.Cost))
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
    allow(ActionType::Special, playable.Specials);
    allow(ActionType::SuperActivation, playable.Supers);

    // A move set may come without dodges or combo.
    const int comboLength = static_cast<int>(battler.Data.MainComboActions.size());
    if (!battler.Data.DodgeActions.empty())
        allow(ActionType::Dodge, Bit(GameInputActions::DodgeLeft) | Bit(GameInputActions::DodgeRight));
    if (comboLength > 0)
        allow(ActionType::Normal, Bit(GameInputActions::Normal));
    if (battler.Input.ComboStep < comboLength)
        allow(ActionType::NormalFollowUp, Bit(GameInputActions::Normal));
    return valid;
}

} // namespace

void ValidInputUpdate::Update(
    const ActingBattler& battler, TickType comingPhase, const SuperExecution& execution, const StateDatabase& states)
{
    BattlerInputState& input = battler.Input;
    const PlayableCards playable = FindPlayable(battler);

    const StateKeyframe& keyframe = CurrentKeyframe(states, battler.Core);
    input.ValidInput.Bits = comingPhase == TickType::Normal && CanAct(battler.Core, keyframe)
                                ? FindValid(battler, keyframe.CancellableInto.actionType, playable)
                                : 0;

    if (comingPhase >= TickType::KOPause)
        input.PlayableInput.Bits = 0;
    else if (input.SuperLength == 0)
        input.PlayableInput.Bits = k_basicActions | playable.Specials | playable.Supers;
    else if (input.SuperLength < BattleConstants::QueueSize && execution.NextPreActionIndex < input.SuperLength)
        input.PlayableInput.Bits = k_basicActions | FindJoining(battler);
    else
        input.PlayableInput.Bits = k_basicActions;
}

} // namespace ZUB
