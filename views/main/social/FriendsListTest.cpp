#include "views/main/social/FriendsList.h"

#include "propagator/ModelBase.h"
#include "propagator/NodeGraph.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

struct FriendsOfTest final : Propagator::ModelBase, IObservableFriendsSystem
{
    using ModelBase::ModelBase;
    const SharedValue<Platform::SharedList<std::string>>& Friends() const override { return ids.Value(); }
    const SharedMap<FriendInfo>& FriendInfos() const override { return infos.ValueMap(); }
    const SharedMap<FriendStatus>& FriendStatuses() const override { return statuses.ValueMap(); }

    Field<Platform::SharedList<std::string>> ids{*this};
    MapField<std::string, FriendInfo> infos{*this};
    MapField<std::string, FriendStatus> statuses{*this};
};

TEST(FriendsList, SortsWhoChallengesFirstAndEqualsByTheirIds)
{
    Propagator::NodeGraph graph;
    FriendsOfTest friends(graph, Propagator::PriorityInterval(0, 100));
    const std::vector<std::string> ids{"D", "C", "B", "A", "?"};
    friends.statuses.ReactiveDictionary()->Set("A", {7, {}});
    friends.statuses.ReactiveDictionary()->Set("B", {2, {}});
    friends.statuses.ReactiveDictionary()->Set("D", {6, {}});
    friends.infos.ReactiveDictionary()->Set("A", {"Zoe", "", 5, 1});
    friends.infos.ReactiveDictionary()->Set("B", {"Ada", "", 9, 1});
    friends.infos.ReactiveDictionary()->Set("C", {"Ada", "", 5, 8});
    friends.infos.ReactiveDictionary()->Set("D", {"Bo", "", 5, 0});

    using Option = FriendsListSortingOption;
    struct Case
    {
        Option option;
        std::string order;
    };
    for (const auto& [option, order] : std::initializer_list<Case>{
             {Option::Status, "ABD?C"}, {Option::Trophies, "BACD?"}, {Option::Level, "CAB?D"}, {Option::Name, "?BCDA"}})
    {
        std::string sorted;
        for (const std::string& id : SortFriends(ids, option, friends))
            sorted += id;
        EXPECT_EQ(sorted, order) << static_cast<int>(option);
    }
}

} // namespace
} // namespace ZUB
