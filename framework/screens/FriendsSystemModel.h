#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

class IFriendsSystemModel
{
public:
    virtual ~IFriendsSystemModel() = default;
    virtual void SetDirty() = 0;
    virtual void SetPlayFabDirty() = 0;
};

class IObservableFriendsSystemModel
{
public:
    virtual ~IObservableFriendsSystemModel() = default;
    virtual const SharedValue<int>& DirtyFlag() const = 0; // a change reloads the friends list
    // A change reloads the friends list and signs in to the chat again.
    virtual const SharedValue<int>& PlayFabDirtyFlag() const = 0;
};

class FriendsSystemModel final : public Propagator::ModelBase,
                                 public IFriendsSystemModel,
                                 public IObservableFriendsSystemModel
{
public:
    using ModelBase::ModelBase;

    void SetDirty() override { _dirtyFlag.Set(_dirtyFlag.Get() + 1); }
    void SetPlayFabDirty() override { _playFabDirtyFlag.Set(_playFabDirtyFlag.Get() + 1); }

    const SharedValue<int>& DirtyFlag() const override { return _dirtyFlag.Value(); }
    const SharedValue<int>& PlayFabDirtyFlag() const override { return _playFabDirtyFlag.Value(); }

private:
    Field<int> _dirtyFlag{*this};
    Field<int> _playFabDirtyFlag{*this};
};

} // namespace ZUB
