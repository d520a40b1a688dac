#pragma once

#include "framework/screens/SimpleInfoEntry.h"
#include "framework/screens/TimedModelBase.h"
#include "propagator/SharedValue.h"

#include <array>
#include <optional>
#include <string>

namespace ZUB
{

class ICardUpgradeModel
{
public:
    virtual ~ICardUpgradeModel() = default;
    virtual void StartUpgradingCard(std::string newCardItemId, int initialLevel) = 0;
    virtual void StartUpgradingAnimation(int initialPlayerXP) = 0;
    virtual void FastForwardUpgradeCardAnimation() = 0;
};

class IObservableCardUpgradeModel
{
public:
    enum class State
    {
        WaitingForUpgradeResponse,
        Upgrading,
        Finished,
    };

    // The timeline of the reveal animation, in seconds.
    static constexpr float LevelUpTime = 1.0f;
    static constexpr float PlayerXPUpTime = 1.5f;
    static constexpr float InfoEntriesUpdateStartTime = 2.0f;
    static constexpr float InfoEntriesUpdateDuration = 1.5f;

    // The values that grow with the player's level.
    static const std::array<SimpleInfoEntry, 2>& PlayerLevelUpInfoEntries();

    virtual ~IObservableCardUpgradeModel() = default;
    virtual const SharedValue<std::optional<std::string>>& CardItemId() const = 0;
    virtual const SharedValue<State>& CurrentState() const = 0;
    virtual const SharedValue<int>& UpgradeAnimationInitialLevel() const = 0;    // the card's level before the upgrade
    virtual const SharedValue<float>& UpgradeAnimationInitialTime() const = 0;   // game time, in seconds
    virtual const SharedValue<int>& UpgradeAnimationInitialPlayerXP() const = 0; // before the upgrade
};

// The state of the animation that reveals an upgraded card: waiting for the server, playing or done.
class CardUpgradeModel final : public TimedModelBase, public ICardUpgradeModel, public IObservableCardUpgradeModel
{
public:
    using TimedModelBase::TimedModelBase;

    void StartUpgradingCard(std::string newCardItemId, int initialLevel) override;
    void StartUpgradingAnimation(int initialPlayerXP) override;
    void FastForwardUpgradeCardAnimation() override { _currentState.Set(State::Finished); }

    const SharedValue<std::optional<std::string>>& CardItemId() const override { return _cardItemId.Value(); }
    const SharedValue<State>& CurrentState() const override { return _currentState.Value(); }
    const SharedValue<int>& UpgradeAnimationInitialLevel() const override { return _initialLevel.Value(); }
    const SharedValue<float>& UpgradeAnimationInitialTime() const override { return _initialTime.Value(); }
    const SharedValue<int>& UpgradeAnimationInitialPlayerXP() const override { return _initialPlayerXP.Value(); }

private:
    Field<std::optional<std::string>> _cardItemId{*this};
    Field<State> _currentState{*this};
    Field<int> _initialLevel{*this};
    Field<float> _initialTime{*this};
    Field<int> _initialPlayerXP{*this};
};

} // namespace ZUB
