#include "views/variables/PeopleGroups.h"

#include "framework/screens/FriendChallenges.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/ILeaderboardsSystem.h"
#include "metagame/ITitleData.h"
#include "views/binding/BindEvent.h"
#include "views/variables/ModelValues.h"
#include "views/variables/ViewContexts.h"

namespace ZUB
{
namespace
{

using Platform::Color;
using Propagator::NodeGroupComposer;
using Subscriptions = Propagator::SmartObservableSubscriptions;

constexpr Color k_grey{0.5F, 0.5F, 0.5F, 1};

Color ColorOfStatus(int status)
{
    switch (status)
    {
    case 2: // online
    case 7: // is challenging the player
        return {0, 1, 0, 1};
    case 3: // away
    case 6: // in a battle
        return {1, 0.92156863F, 0.015686275F, 1};
    case 4: // do not disturb
        return {1, 0, 0, 1};
    default:
        return k_grey;
    }
}

std::string NameOr(std::string name) { return name.empty() ? "(name)" : name; }

// Computes a value from one entry of a system's map. Changes to other entries don't call `function` again.
template <typename TSystem, typename Map, typename Function>
auto FromEntry(ValueFactory<std::string> getId, const Map& (TSystem::*map)() const, Function function)
{
    using T = std::invoke_result_t<Function&, const typename Map::element_type::MappedType&>;
    return ValueFactory<T>([=](NodeGroupComposer& composer, const DataScope& context) {
        const auto id = getId(composer, context);
        const auto system = GetObservableModel<TSystem>(context, composer);
        return Compute<T>(
            composer,
            [=](Subscriptions& subscriptions) -> std::optional<T> {
                const std::string key = GetValue(subscriptions, id);
                const auto present = GetValue(subscriptions, system);
                if (!present)
                    return {};
                return function(GetValue(subscriptions, (present.get()->*map)(), key));
            },
            Detail::DefaultValue<T>());
    });
}

// Converts a player's XP into the displayed level.
ValueFactory<int> LevelOf(ValueFactory<std::optional<int>> getXP)
{
    return [=](NodeGroupComposer& composer, const DataScope& context) {
        const auto xp = getXP(composer, context);
        const auto titleData = GetObservableModel<IObservableTitleData>(context, composer);
        return Compute<int>(composer, [=](Subscriptions& subscriptions) -> std::optional<int> {
            const auto total = GetValue(subscriptions, xp);
            const auto data = GetValue(subscriptions, titleData);
            if (!total || !data)
                return {};
            return data->CalculateDisplayLevelAndXP(*total).first;
        });
    };
}

SharedValue<std::string> GetContextFriend(NodeGroupComposer&, const DataScope& context)
{
    const auto row = context->TryResolve<FriendIdContext>();
    return row ? row->friendId : Propagator::ConstantValue::Create<std::string>();
}

SharedValue<std::string> GetContextLeaderboardPlayer(NodeGroupComposer&, const DataScope& context)
{
    const auto row = context->TryResolve<LeaderboardPlayerIdContext>();
    return row ? row->playerId : Propagator::ConstantValue::Create<std::string>();
}

} // namespace

std::shared_ptr<Platform::IBindingVariable> ContextGroup::TryGetValueInternal(std::string_view key)
{
    if (key == "friend")
        return std::make_shared<FriendGroup>(GetContextFriend);
    if (key == "leaderboard-player")
        return std::make_shared<LeaderboardPlayerGroup>(GetContextLeaderboardPlayer);
    return nullptr;
}

std::shared_ptr<Platform::IBindingVariable> FriendGroup::TryGetValueInternal(std::string_view key)
{
    const auto info = [this](auto function) {
        return FromEntry(_getFriendItemId, &IObservableFriendsSystem::FriendInfos, function);
    };
    const auto status = [this](auto function) {
        return FromEntry(_getFriendItemId, &IObservableFriendsSystem::FriendStatuses, function);
    };
    if (key == "itemId")
        return Variable<std::string>(_getFriendItemId);
    if (key == "name")
        return Variable<std::string>(info([](const FriendInfo& who) { return NameOr(who.displayName); }), "(name)");
    if (key == "level")
        return Variable<int>(LevelOf(info([](const FriendInfo& who) { return std::optional(who.xp); })));
    if (key == "trophies")
        return Variable<int>(info([](const FriendInfo& who) { return who.trophies; }));
    if (key == "status")
        return Variable<int>(status([](const FriendStatus& now) { return now.status; }));
    if (key == "status-color")
        return Variable<Color>(status([](const FriendStatus& now) { return ColorOfStatus(now.status); }), k_grey);
    return nullptr;
}

std::shared_ptr<Platform::IBindingVariable> LeaderboardPlayerGroup::TryGetValueInternal(std::string_view key)
{
    const auto info = [this](auto function) {
        return FromEntry(_getLeaderboardPlayerItemId, &IObservableLeaderboardsSystem::PlayerInfos, function);
    };
    using Info = LeaderboardPlayerInfo;
    if (key == "itemId")
        return Variable<std::string>(_getLeaderboardPlayerItemId);
    if (key == "name")
        return Variable<std::string>(info([](const Info& who) { return NameOr(who.filteredDisplayName); }), "(name)");
    if (key == "position")
        return Variable<int>(info([](const Info& who) { return who.position; }));
    if (key == "level")
        return Variable<int>(LevelOf(info([](const Info& who) { return std::optional(who.xp); })));
    if (key == "trophies")
        return Variable<int>(info([](const Info& who) { return who.trophies; }));
    return nullptr;
}

std::shared_ptr<Platform::IBindingVariable> FriendsGroup::TryGetValueInternal(std::string_view key)
{
    return key == "hasChallenge" ? FollowModel(&IObservableChallengePending::HasChallengePending) : nullptr;
}

} // namespace ZUB
