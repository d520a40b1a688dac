#pragma once

#include "propagator/ModelBase.h"

#include <utility>

namespace ZUB
{

class IPendingAnimationModel
{
public:
    virtual ~IPendingAnimationModel() = default;
    virtual void SetPendingTokens(int pendingTokens) = 0;
};

class IObservablePendingAnimationModel
{
public:
    virtual ~IObservablePendingAnimationModel() = default;
    virtual int GetPendingTokensAndReset() = 0;
};

// The tokens won in the last battle, which the home screen animates once.
class PendingAnimationModel final : public Propagator::ModelBase,
                                    public IPendingAnimationModel,
                                    public IObservablePendingAnimationModel
{
public:
    using ModelBase::ModelBase;

    void SetPendingTokens(int pendingTokens) override { _pendingTokens = pendingTokens; }
    int GetPendingTokensAndReset() override { return std::exchange(_pendingTokens, 0); }

private:
    int _pendingTokens = 0;
};

} // namespace ZUB
