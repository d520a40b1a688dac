#pragma once

#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

enum class LeaderboardsType
{
    Global,
    Count,
};

class ILeaderboardsModel
{
public:
    virtual ~ILeaderboardsModel() = default;
    virtual void GoToNextOption() = 0;
    virtual void GoToPreviousOption() = 0;
};

class IObservableLeaderboardsModel
{
public:
    virtual ~IObservableLeaderboardsModel() = default;
    virtual const SharedValue<LeaderboardsType>& LeaderboardType() const = 0;
};

// The chosen leaderboard. So far there is only one, so the next and the previous option are the same.
class LeaderboardsModel final : public Propagator::ModelBase,
                                public ILeaderboardsModel,
                                public IObservableLeaderboardsModel
{
public:
    using ModelBase::ModelBase;

    void GoToNextOption() override { _leaderboardType.Set(LeaderboardsType::Global); }
    void GoToPreviousOption() override { _leaderboardType.Set(LeaderboardsType::Global); }

    const SharedValue<LeaderboardsType>& LeaderboardType() const override { return _leaderboardType.Value(); }

private:
    Field<LeaderboardsType> _leaderboardType{*this};
};

} // namespace ZUB
