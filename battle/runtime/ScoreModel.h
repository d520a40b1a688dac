#pragma once

#include "battle/content/BattleSettings.h"
#include "framework/screens/Reward.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

namespace ZUB
{

class IScoreModel
{
public:
    virtual ~IScoreModel() = default;
    virtual void SetBattleResult(const BattleResult& result) = 0;
    virtual void SetTrophiesDeltaAndRewards(int trophiesDelta, std::vector<Reward> trainingRewards) = 0;
};

class IObservableScoreModel
{
public:
    virtual ~IObservableScoreModel() = default;
    virtual const SharedValue<std::shared_ptr<const ZUB::BattleResult>>&
    BattleResult() const = 0; // null before the end
    virtual const SharedValue<int>& TrophiesDelta() const = 0;
    virtual const SharedValue<Platform::SharedList<Reward>>& Rewards() const = 0;
};

// The data of the screen after the battle. Trophies and rewards are set later, when the backend has answered.
class ScoreModel final : public Propagator::ModelBase, public IScoreModel, public IObservableScoreModel
{
public:
    using ModelBase::ModelBase;

    void SetBattleResult(const ZUB::BattleResult& result) override
    {
        _battleResult.Set(std::make_shared<const ZUB::BattleResult>(result));
    }
    void SetTrophiesDeltaAndRewards(int trophiesDelta, std::vector<Reward> trainingRewards) override
    {
        _trophiesDelta.Set(trophiesDelta);
        _rewards.Set(Platform::MakeSharedList(std::move(trainingRewards)));
    }

    const SharedValue<std::shared_ptr<const ZUB::BattleResult>>& BattleResult() const override
    {
        return _battleResult.Value();
    }
    const SharedValue<int>& TrophiesDelta() const override { return _trophiesDelta.Value(); }
    const SharedValue<Platform::SharedList<Reward>>& Rewards() const override { return _rewards.Value(); }

private:
    Field<std::shared_ptr<const ZUB::BattleResult>> _battleResult{*this};
    Field<int> _trophiesDelta{*this};
    Field<Platform::SharedList<Reward>> _rewards{*this, Platform::MakeSharedList<Reward>({})};
};

} // namespace ZUB
