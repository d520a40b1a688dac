#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

class IObservableGameConnectionModel
{
public:
    virtual ~IObservableGameConnectionModel() = default;
    // Whether the game server has stopped responding, so that the fight has to wait for it.
    virtual const SharedValue<bool>& IsSearching() const = 0;
};

// The state of an online match's connection, for the warning that the player sees.
class GameConnectionModel final : public Propagator::ModelBase, public IObservableGameConnectionModel
{
public:
    using ModelBase::ModelBase;

    void SetIsSearching(bool isSearching) { _isSearching.Set(isSearching); }
    const SharedValue<bool>& IsSearching() const override { return _isSearching.Value(); }

private:
    Field<bool> _isSearching{*this};
};

} // namespace ZUB
