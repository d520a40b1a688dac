#pragma once

#include "views/binding/PropagatorValueSource.h"

#include <string>

namespace ZUB
{

// The variable group "context": friend or leaderboard-player, depending on whom a row shows.
class ContextGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

// The variables of a friend: itemId, name, level, trophies, status, status-color.
class FriendGroup final : public PropagatorGroupSource
{
public:
    explicit FriendGroup(ValueFactory<std::string> getFriendItemId) : _getFriendItemId(std::move(getFriendItemId)) {}

protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;

private:
    ValueFactory<std::string> _getFriendItemId;
};

// The variables of a player on the leaderboard: itemId, name, position, level, trophies.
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

// The variable group "friends": hasChallenge, which is true if any friend challenges the player.
class FriendsGroup final : public PropagatorGroupSource
{
protected:
    std::shared_ptr<Platform::IBindingVariable> TryGetValueInternal(std::string_view key) override;
};

} // namespace ZUB
