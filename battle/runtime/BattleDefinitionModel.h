#pragma once

#include "battle/content/BattleDefinition.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

class IBattleDefinitionModel
{
public:
    virtual ~IBattleDefinitionModel() = default;
    virtual int GetLocalPlayerIndex() const = 0;
    virtual void
    SetBattleView(std::shared_ptr<const BattleViewDefinition> definition, int localPlayerIndex, bool canQuit) = 0;
};

class IObservableBattleDefinitionModel
{
public:
    virtual ~IObservableBattleDefinitionModel() = default;
    virtual const SharedValue<std::shared_ptr<const ZUB::BattleViewDefinition>>& BattleViewDefinition() const = 0;
    virtual const SharedValue<int>& LocalPlayerIndex() const = 0;
    virtual const SharedValue<bool>& CanQuit() const = 0;
};

// Which battle is shown, and which battler is the local player.
class BattleDefinitionModel final : public Propagator::ModelBase,
                                    public IBattleDefinitionModel,
                                    public IObservableBattleDefinitionModel
{
public:
    using ModelBase::ModelBase;

    int GetLocalPlayerIndex() const override { return _localPlayerIndex.Get(); }
    void SetBattleView(
        std::shared_ptr<const ZUB::BattleViewDefinition> definition, int localPlayerIndex, bool canQuit) override
    {
        _battleViewDefinition.Set(std::move(definition));
        _localPlayerIndex.Set(localPlayerIndex);
        _canQuit.Set(canQuit);
    }

    const SharedValue<std::shared_ptr<const ZUB::BattleViewDefinition>>& BattleViewDefinition() const override
    {
        return _battleViewDefinition.Value();
    }
    const SharedValue<int>& LocalPlayerIndex() const override { return _localPlayerIndex.Value(); }
    const SharedValue<bool>& CanQuit() const override { return _canQuit.Value(); }

private:
    Field<std::shared_ptr<const ZUB::BattleViewDefinition>> _battleViewDefinition{*this};
    Field<int> _localPlayerIndex{*this};
    Field<bool> _canQuit{*this};
};

} // namespace ZUB
