#pragma once

#include "views/binding/PropagatorGroupSource.h"

namespace ZUB
{

// "battle": hitCounter, the player's last combo.
class BattleGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// "battleReward", the track that battles fill: progress, maxProgress, progressFactor, isComplete, isAvailable,
// timeUntilAvailable.
class BattleRewardGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

} // namespace ZUB
