#pragma once

#include "views/binding/PropagatorGroupSource.h"

namespace ZUB
{

// "player": name, displayLevel, xp, maxXP, xpFactor, trophies, hc, sc, remainingAds, hasAds, timeUntilAdsReset.
class PlayerDataGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// "currencies-view": displayLevel, xp, maxXP and xpFactor without the rewards that are still flying.
class CurrenciesViewDataGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// "match", a series against a friend: canRematch, isChallenged, wins, draws, losses.
class MatchGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

} // namespace ZUB
