#pragma once

#include "propagator/NodeGroupComposer.h"
#include "propagator/SharedValue.h"
#include "simulation/BattleConstants.h"
#include "simulation/GameInputActions.h"
#include "simulation/GameResult.h"
#include "simulation/GlobalBattleState.h"

#include <array>
#include <memory>
#include <string>

namespace ZUB
{

class IObservableBattleDefinitionModel;
class IObservableBattleInputModel;
class IObservableBattleSimulationModel;

struct BattlerHUDInput
{
    SharedValue<int> battlerId; // -1 if there is no battler
    SharedValue<std::string> name;
    SharedValue<int> maxHealth;
    SharedValue<int> currentHealth;
};

struct MessageInput
{
    SharedValue<TickType> gameState;
    SharedValue<int> gameStateTick; // ticks since gameState began
    SharedValue<GameResult> gameWinner;
    SharedValue<bool> isEndConfirmed; // no rollback can undo the fight's end any more
    SharedValue<int> localPlayerId;
};

struct SequenceInput
{
    SharedValue<int> cardCount;
    SharedValue<bool> continuable;                                          // another card can be added
    std::array<SharedValue<std::string>, BattleConstants::QueueSize> cards; // in the order in which they were played
};

struct HitCounterInput
{
    SharedValue<int> hitCount;
    SharedValue<int> totalDamage;
};

struct HandSlotInput
{
    SharedValue<int> card; // the card's index in the battler's deck; -1 for an empty slot
    SharedValue<std::string> cardId;
    SharedValue<bool> disabled;
    SharedValue<bool> isWaiting; // the card's input is buffered until the battler is free
};

// All that the HUD shows of a battle. Observers are only notified when a value has really changed.
struct BattleHUDState
{
    MessageInput message;
    SharedValue<int> time; // ticks left; negative if there is no time limit
    BattlerHUDInput localBattler;
    BattlerHUDInput targetBattler;
    SharedValue<float> stamina;     // in points
    SharedValue<bool> lacksStamina; // there isn't enough stamina for the buffered cards
    SequenceInput sequence;
    HitCounterInput hitCounter;
    std::array<HandSlotInput, BattleConstants::HandSize> hand;
    SharedValue<GameInputActions> fittingSuper; // the input for two cards in the hand that form a super, or Invalid
    SharedValue<bool> canPlaySuper;             // there is enough stamina for fittingSuper, and no super is running
};

// The models that the HUD reads; each may be null for a while.
struct BattleHUDModels
{
    SharedValue<std::shared_ptr<IObservableBattleDefinitionModel>> definition;
    SharedValue<std::shared_ptr<IObservableBattleSimulationModel>> simulation;
    SharedValue<std::shared_ptr<IObservableBattleInputModel>> input;
};

// Returns values that are updated after every frame of the simulation.
BattleHUDState ReadBattle(Propagator::NodeGroupComposer& composer, const BattleHUDModels& models);

} // namespace ZUB
