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
    SharedValue<int> battlerId; // -1 for nobody
    SharedValue<std::string> name;
    SharedValue<int> maxHealth;
    SharedValue<int> currentHealth;
};

struct MessageInput
{
    SharedValue<TickType> gameState;
    SharedValue<int> gameStateTick; // since it began
    SharedValue<GameResult> gameWinner;
    SharedValue<int> localPlayerId;
};

struct SequenceInput
{
    SharedValue<int> cardCount;
    SharedValue<bool> continuable;                                          // takes another card
    std::array<SharedValue<std::string>, BattleConstants::QueueSize> cards; // in the order in which they were played
};

struct HitCounterInput
{
    SharedValue<int> hitCount;
    SharedValue<int> totalDamage;
};

struct HandSlotInput
{
    SharedValue<int> card; // its place in the battler's deck, -1 for none
    SharedValue<std::string> cardId;
    SharedValue<bool> disabled;
    SharedValue<bool> isWaiting; // its input is buffered until the battler is free
};

// All that the HUD shows of a battle. Its elements are only notified of real changes.
struct BattleHUDState
{
    MessageInput message;
    SharedValue<int> time; // ticks left, negative without a limit
    BattlerHUDInput localBattler;
    BattlerHUDInput targetBattler;
    SharedValue<float> stamina;     // in points
    SharedValue<bool> lacksStamina; // for the buffered input
    SequenceInput sequence;
    HitCounterInput hitCounter;
    std::array<HandSlotInput, BattleConstants::HandSize> hand;
    SharedValue<GameInputActions> fittingSuper; // of two cards in the hand whose stances go together, or Invalid
    SharedValue<bool> canPlaySuper;             // fittingSuper: there is enough stamina, and no super is running
};

// The models that the HUD reads; each may be null for a while.
struct BattleHUDModels
{
    SharedValue<std::shared_ptr<IObservableBattleDefinitionModel>> definition;
    SharedValue<std::shared_ptr<IObservableBattleSimulationModel>> simulation;
    SharedValue<std::shared_ptr<IObservableBattleInputModel>> input;
};

// Updated after every frame of the simulation.
BattleHUDState ReadBattle(Propagator::NodeGroupComposer& composer, const BattleHUDModels& models);

} // namespace ZUB
