#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"
#include "simulation/GameInputActions.h"

namespace ZUB
{

class IBattleInputModel
{
public:
    virtual ~IBattleInputModel() = default;
    virtual void SetDraggingCardIndex(int index) = 0;
    virtual void SetWaitingCard(GameInputActions code) = 0;
};

class IObservableBattleInputModel
{
public:
    virtual ~IObservableBattleInputModel() = default;
    virtual const SharedValue<int>& DraggingCardIndex() const = 0; // a hand slot, -1 for none
    // The card or super that is played as soon as the battler can act, or Invalid.
    virtual const SharedValue<GameInputActions>& WaitingCard() const = 0;
};

class BattleInputModel final : public Propagator::ModelBase,
                               public IBattleInputModel,
                               public IObservableBattleInputModel
{
public:
    using ModelBase::ModelBase;

    void SetDraggingCardIndex(int index) override { _draggingCardIndex.Set(index); }
    void SetWaitingCard(GameInputActions code) override { _waitingCard.Set(code); }

    const SharedValue<int>& DraggingCardIndex() const override { return _draggingCardIndex.Value(); }
    const SharedValue<GameInputActions>& WaitingCard() const override { return _waitingCard.Value(); }

private:
    Field<int> _draggingCardIndex{*this, -1};
    Field<GameInputActions> _waitingCard{*this, GameInputActions::Invalid};
};

} // namespace ZUB
