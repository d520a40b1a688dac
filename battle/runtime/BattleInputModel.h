#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

class IBattleInputModel
{
public:
    virtual ~IBattleInputModel() = default;
    virtual void SetDraggingCardIndex(int index) = 0;
};

class IObservableBattleInputModel
{
public:
    virtual ~IObservableBattleInputModel() = default;
    virtual const SharedValue<int>& DraggingCardIndex() const = 0; // a hand slot, -1 for none
};

class BattleInputModel final : public Propagator::ModelBase,
                               public IBattleInputModel,
                               public IObservableBattleInputModel
{
public:
    using ModelBase::ModelBase;

    void SetDraggingCardIndex(int index) override { _draggingCardIndex.Set(index); }

    const SharedValue<int>& DraggingCardIndex() const override { return _draggingCardIndex.Value(); }

private:
    Field<int> _draggingCardIndex{*this, -1};
};

} // namespace ZUB
