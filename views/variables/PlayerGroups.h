#pragma once

#include "views/binding/PropagatorGroupSource.h"

namespace ZUB
{

// The variable group "player": name, displayLevel, xp, maxXP, xpFactor, trophies,
// hc and sc (hard and soft currency), remainingAds, hasAds, timeUntilAdsReset.
class PlayerDataGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// The variable group "currencies-view": displayLevel, xp, maxXP and xpFactor, without rewards that are still flying to
// the currencies bar.
class CurrenciesViewDataGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// The variable group "match", about a series of battles against a friend: canRematch, isChallenged, wins, draws,
// losses.
class MatchGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

} // namespace ZUB
