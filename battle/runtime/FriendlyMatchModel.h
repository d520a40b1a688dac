#pragma once

#include "battle/content/BattleSettings.h"
#include "framework/screens/INavigationNodeParameter.h"
#include "propagator/ModelBase.h"
#include "propagator/SharedValue.h"

#include <stdexcept>
#include <string>

namespace ZUB
{

class IFriendlyMatchModel
{
public:
    virtual ~IFriendlyMatchModel() = default;
    virtual const std::string& GetFriendId() const = 0;
    virtual void SetFriendId(std::string friendId) = 0;
    virtual void AddResult(BattleResult::ResultTypes result) = 0;
};

class IObservableFriendlyMatchModel
{
public:
    virtual ~IObservableFriendlyMatchModel() = default;
    virtual const SharedValue<int>& Wins() const = 0;
    virtual const SharedValue<int>& Draws() const = 0;
    virtual const SharedValue<int>& Losses() const = 0;
};

// The running score against a friend, over all rematches.
class FriendlyMatchModel final : public Propagator::ModelBase,
                                 public IFriendlyMatchModel,
                                 public IObservableFriendlyMatchModel
{
public:
    using ModelBase::ModelBase;

    const std::string& GetFriendId() const override { return _friendId; }
    void SetFriendId(std::string friendId) override { _friendId = std::move(friendId); }

    void AddResult(BattleResult::ResultTypes result) override
    {
        auto& count = CountOf(result);
        count.Set(count.Get() + 1);
    }

    const SharedValue<int>& Wins() const override { return _wins.Value(); }
    const SharedValue<int>& Draws() const override { return _draws.Value(); }
    const SharedValue<int>& Losses() const override { return _losses.Value(); }

private:
    Field<int>& CountOf(BattleResult::ResultTypes result)
    {
        switch (result)
        {
        case BattleResult::ResultTypes::Victory:
            return _wins;
        case BattleResult::ResultTypes::Draw:
            return _draws;
        case BattleResult::ResultTypes::Defeat:
            return _losses;
        }
        throw std::out_of_range("result");
    }

    std::string _friendId;
    Field<int> _wins{*this};
    Field<int> _draws{*this};
    Field<int> _losses{*this};
};

// Tells the friendly match's screens who the opponent is.
struct FriendlyMatchData final : INavigationNodeParameter
{
    explicit FriendlyMatchData(std::string friendId) : friendId(std::move(friendId)) {}
    std::string ToJson() const override { return friendId; }

    std::string friendId;
};

} // namespace ZUB
