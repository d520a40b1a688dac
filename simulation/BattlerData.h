#pragma once

#include "simulation/StateData.h"

#include <cstdint>
#include <vector>

namespace ZUB
{

struct CardActionData
{
    int StateId = -1;
};

// Only the two pre-actions may be -1.
struct CardData
{
    int Cost = 0; // stamina points
    int InitialStanceId = -1;
    int FinalStanceId = -1; // a card can follow in a super whose InitialStanceId is this
    float CinematicRequiredDistance = 0;
    CardActionData SpecialAction;    // played alone
    CardActionData ActivationAction; // first of a super's pair
    CardActionData CinematicStarterAction;
    CardActionData CinematicPreLinkerAction;
    CardActionData CinematicLinkerAction; // when another card follows
    CardActionData CinematicPreFinisherAction;
    CardActionData CinematicFinisherAction;
};

// One copy of a card in a battler's deck.
struct CardInstanceData
{
    int CardId = -1; // -1: an empty slot, which can't be played
    int Level = 0;
};

struct DodgeActions
{
    ActionData DodgeLeftAction;
    ActionData DodgeRightAction;
};

struct BattlerData
{
    std::uint32_t RandomSeed = 0; // 0: cards come in deck order
    int Level = 0;
    std::vector<CardInstanceData> Deck;
    ActionData IdleAction;
    ActionData IntroAction;
    ActionData GuardAction;
    std::vector<ZUB::DodgeActions> DodgeActions; // by staling tier, at least one
    ActionData BackdashAction;
    ActionData HomingDashAction;
    std::vector<ActionData> MainComboActions; // at least one
};

} // namespace ZUB
