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

// Only the two pre-actions may be -1.
struct CardData
{
    int cost = 0; // stamina points
    int initialStanceId = -1;
    int finalStanceId = -1; // a card can follow in a super whose initialStanceId is this
    float cinematicRequiredDistance = 0;
    CardActionData specialAction;    // played alone
    CardActionData activationAction; // first of a super's pair
    CardActionData cinematicStarterAction;
    CardActionData cinematicPreLinkerAction;
    CardActionData cinematicLinkerAction; // when another card follows
    CardActionData cinematicPreFinisherAction;
    CardActionData cinematicFinisherAction;
};

// One copy of a card in a battler's deck.
struct CardInstanceData
{
    int cardId = -1; // -1: an empty slot, which can't be played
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
    std::vector<ZUB::DodgeActions> dodgeActions; // by staling tier; empty: can't dodge
    ActionData backdashAction;
    ActionData homingDashAction;
    std::vector<ActionData> mainComboActions; // empty: no normal attacks
};

} // namespace ZUB
