#include "views/main/social/FriendsList.h"

#include "framework/screens/Screens.h"
#include "platform/ui/TextField.h"
#include "platform/window/Window.h"
#include "propagator/ModelBase.h"
#include "propagator/NodeGraph.h"
#include "views/main/social/TestMenu.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace Platform;
using namespace Propagator;

struct FriendsOfTest final : Propagator::ModelBase, IObservableFriendsSystem
{
    using ModelBase::ModelBase;

    void Make(const std::vector<std::pair<std::string, int>>& statusById)
    {
        std::vector<std::string> list;
        for (const auto& [id, status] : statusById)
        {
            list.push_back(id);
            statuses.ReactiveDictionary()->Set(id, {status, {}});
        }
        ids.Set(MakeSharedList(std::move(list)));
    }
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

struct FriendsScreenTest : TestMenu
{
    FriendsScreenTest()
    {
        friends.Make({{"A", 7}, {"B", 2}, {"C", 0}, {"D", 6}});
        Present({Keys<FriendsListScreen>(), ViewTransition::Horizontal, Show<k_friendsList>});
        Push<FriendsListScreen>([&](ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(friends)).As<IObservableFriendsSystem>();
            builder.RegisterInstance(std::ref(sorting)).As<IObservableFriendsListModel>();
        });
        Pass(1);
        screen = parent.FindBelow<FriendsListPresenter>();
    }
    ~FriendsScreenTest() override
    {
        End();
        friends.Dispose();
        sorting.Dispose();
    }

    // The visible rows from top to bottom, with offline friends in lower case.
    std::string Rows() const
    {
        std::string rows;
        for (const FriendItemPresenter* row : parent.FindAllBelow<FriendItemPresenter>())
        {
            const char name = row->FriendId()[0];
            rows += row->onlinePanel->IsActive() ? name : static_cast<char>(std::tolower(name));
        }
        return rows;
    }

    FriendsOfTest friends{graph, PriorityBands::rootModels};
    FriendsListModel sorting{graph, PriorityBands::rootModels};
    Ref<FriendsListPresenter> screen;
};

TEST_F(FriendsScreenTest, WhoLeavesKeepsHisPlaceUntilTheListIsSorted)
{
    EXPECT_EQ(Rows(), "ABDc");
    const auto* const first = parent.FindBelow<FriendItemPresenter>();
    friends.statuses.ReactiveDictionary()->Set("B", {0, {}});
    Pass(0.1);
    EXPECT_EQ(Rows(), "AbDc");
    sorting.GoToNextSortingOption();
    sorting.GoToPreviousSortingOption();
    friends.Make({{"A", 7}, {"B", 0}, {"C", 0}, {"D", 6}});
    Pass(0.1);
    EXPECT_EQ(Rows(), "ADbc");
    EXPECT_EQ(parent.FindBelow<FriendItemPresenter>(), first) << "no row is rebuilt";
}

TEST_F(FriendsScreenTest, AnEmptyFieldIsPastedInto)
{
    const Window window(frames, "Friends", 720, 1280);
    Window::SetClipboardText("0d304e4158c82016");
    std::vector<std::string> added;
    const auto subscription =
        bus.Subscribe<AddFriendMessage>([&](const auto& message) { added.push_back(message.friendId); });
    screen->AddFriendButtonClicked();
    EXPECT_THAT(added, testing::ElementsAre());
    screen->AddFriendButtonClicked();
    EXPECT_EQ(screen->newFriendId->GetText(), "");
    screen->newFriendId->SetText("Zoe");
    screen->newFriendId->onSubmitted.Raise("Zoe"); // the player presses Enter
    EXPECT_THAT(added, testing::ElementsAre("0d304e4158c82016", "Zoe"));
}

} // namespace
} // namespace ZUB
