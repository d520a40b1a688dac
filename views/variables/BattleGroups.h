#pragma once

#include "views/binding/PropagatorGroupSource.h"

namespace ZUB
{

// The variable group "battle": hitCounter, the number of hits in the player's last combo.
class BattleGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// The variable group "battleReward", about the progress bar that battles fill: progress, maxProgress, progressFactor,
// isComplete, isAvailable, timeUntilAvailable.
class BattleRewardGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

} // namespace ZUB
