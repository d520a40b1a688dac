#pragma once

#include "simulation/StateData.h"

#include <cstdint>
#include <vector>

namespace ZUB
{

struct CardActionData
{
    int stateId = -1;
};

// All actions are required except cinematicPreLinkerAction and cinematicPreFinisherAction, whose state id may be -1.
struct CardData
{
    int cost = 0; // stamina points
    int initialStanceId = -1;
    int finalStanceId = -1; // in a super, the next card's initialStanceId has to equal this
    float cinematicRequiredDistance = 0;
    CardActionData specialAction;    // when the card is played alone
    CardActionData activationAction; // when the card is the first of a super
    CardActionData cinematicStarterAction;
    CardActionData cinematicPreLinkerAction;
    CardActionData cinematicLinkerAction; // when another card follows in the super
    CardActionData cinematicPreFinisherAction;
    CardActionData cinematicFinisherAction;
};

// One copy of a card in a battler's deck.
struct CardInstanceData
{
    int cardId = -1; // -1 for an empty slot, which can't be played
    int level = 0;
};

struct DodgeActions
{
    ActionData dodgeLeftAction;
    ActionData dodgeRightAction;
};

struct BattlerData
{
    std::uint32_t randomSeed = 0; // 0: cards come in deck order
    int level = 0;
    std::vector<CardInstanceData> deck;
    ActionData idleAction;
    ActionData introAction;
    ActionData guardAction;
    std::vector<ZUB::DodgeActions> dodgeActions; // by DodgeTier(); if empty, the battler can't dodge
    ActionData backdashAction;
    ActionData homingDashAction;
    std::vector<ActionData> mainComboActions; // if empty, the battler has no normal attacks
};

} // namespace ZUB
