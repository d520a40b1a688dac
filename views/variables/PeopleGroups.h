#pragma once

#include "views/binding/PropagatorValueSource.h"

#include <string>

namespace ZUB
{

// "context", whom a row is about: friend, leaderboard-player.
class ContextGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// itemId, name, level, trophies, status, status-color.
class FriendGroup final : public PropagatorGroupSource
{
public:
    explicit FriendGroup(ValueFactory<std::string> getFriendItemId) : _getFriendItemId(std::move(getFriendItemId)) {}

protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;

private:
    ValueFactory<std::string> _getFriendItemId;
};

// itemId, name, position, level, trophies.
class LeaderboardPlayerGroup final : public PropagatorGroupSource
{
public:
    explicit LeaderboardPlayerGroup(ValueFactory<std::string> getLeaderboardPlayerItemId)
        : _getLeaderboardPlayerItemId(std::move(getLeaderboardPlayerItemId))
    {}

protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;

private:
    ValueFactory<std::string> _getLeaderboardPlayerItemId;
};

// "friends": hasChallenge, by any of them.
class FriendsGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

} // namespace ZUB
