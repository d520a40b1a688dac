#include "framework/screens/AddBasicStateSetToStyleModel.h"
#include "framework/screens/AddCardToDeckModel.h"
#include "framework/screens/CardInfoModel.h"
#include "framework/screens/CardUpgradeModel.h"
#include "framework/screens/DeckInventoryModel.h"
#include "framework/screens/FriendChallenges.h"
#include "framework/screens/FriendsListModel.h"
#include "framework/screens/FriendsSystemModel.h"
#include "framework/screens/LeaderboardsModel.h"
#include "framework/screens/MathUtils.h"
#include "framework/screens/MessageModel.h"
#include "framework/screens/PendingAnimationModel.h"
#include "framework/screens/ReadyPlayerMeAvatarCreatorModel.h"
#include "framework/screens/SelectTrainerModel.h"
#include "framework/screens/SettingsModel.h"
#include "framework/screens/StoreModel.h"
#include "framework/screens/StringUtils.h"
#include "framework/screens/TimeProvider.h"
#include "framework/screens/TrainingCompleteModel.h"
#include "framework/screens/TrainingInfoModel.h"
#include "platform/container/ScopeBuilder.h"
#include "propagator/NodeGraph.h"

#include <gtest/gtest.h>

namespace ZUB
{
namespace
{

// Creates each model in a scope, as navigation nodes do.
class ModelsTest : public testing::Test
{
protected:
    template <typename TModel>
    std::shared_ptr<TModel> Make()
    {
        scope = Platform::Scope::Create("Node", [this](Platform::ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(graph));
            builder.RegisterInstance(std::ref(frames));
            builder.RegisterInstance(Propagator::PriorityInterval(1000, 9000));
            builder.Register<TModel>();
        });
        return scope->Resolve<TModel>();
    }

    // How often subscribers are notified of the change.
    template <typename T>
    int NotificationsOf(const SharedValue<T>& value, const std::function<void()>& change)
    {
        graph.Propagate(true);
        int count = 0;
        const auto subscription = value->Subscribe([&] { ++count; });
        change();
        graph.Propagate(true);
        return count;
    }

    Propagator::NodeGraph graph;
    Platform::FrameLoop frames;
    std::shared_ptr<Platform::Scope> scope;
};

TEST_F(ModelsTest, ATrainerComesWithAsManyAsThereAre)
{
    struct Case
    {
        int amount;
        std::optional<std::string> trainer;
        int available;
        int expected;
    };
    const Case cases[] = {{5, "Ana", 3, 3}, {2, "Ana", 3, 2}, {0, "Ana", 3, 1},
                          {0, "Ana", 0, 1}, {5, "", 3, 0},    {5, std::nullopt, 3, 0}};
    const auto model = Make<SelectTrainerModel>();
    for (const auto& [amount, trainer, available, expected] : cases)
    {
        model->SetSelectedTrainerAmount(amount);
        model->SetSelectedTrainerItemId(trainer, available);
        EXPECT_EQ(model->GetSelectedTrainerAmount(), expected);
        EXPECT_EQ(model->SelectedTrainerItemId()->GetSilently(), trainer);
    }

    model->SetSelectedTrainerItemId("Ana", 3);
    model->SetSelectedTrainerAmount(0);
    EXPECT_EQ(model->GetSelectedTrainerItemId(), std::nullopt);
}

TEST_F(ModelsTest, SortingOptionsGoRound)
{
    using enum FriendsListSortingOption;
    const auto model = Make<FriendsListModel>();
    std::vector<FriendsListSortingOption> options;
    for (int i = 0; i < 5; ++i)
    {
        model->GoToPreviousSortingOption();
        options.push_back(model->SortingOption()->GetSilently());
    }
    model->GoToNextSortingOption();
    model->GoToNextSortingOption();
    options.push_back(model->SortingOption()->GetSilently());
    EXPECT_EQ(options, (std::vector{Name, Level, Trophies, Status, Name, Trophies}));

    const auto leaderboards = Make<LeaderboardsModel>();
    leaderboards->GoToNextOption();
    EXPECT_EQ(leaderboards->LeaderboardType()->GetSilently(), LeaderboardsType::Global);
}

TEST_F(ModelsTest, AskingForTheSameStoreSectionScrollsThereAgain)
{
    const auto model = Make<StoreModel>();
    EXPECT_EQ(model->RequestedSection()->GetSilently(), nullptr);
    model->SetRequestedSection("Coins");
    EXPECT_EQ(NotificationsOf(model->RequestedSection(), [&] { model->SetRequestedSection("Coins"); }), 1);
    EXPECT_EQ(model->RequestedSection()->GetSilently()->sectionId, "Coins");
}

TEST_F(ModelsTest, ACardUpgradeIsRevealedFromTheServersAnswer)
{
    using State = IObservableCardUpgradeModel::State;
    const auto model = Make<CardUpgradeModel>();
    model->StartUpgradingCard("Fist", 4);
    EXPECT_EQ(model->CurrentState()->GetSilently(), State::WaitingForUpgradeResponse);
    frames.Step(0.25);
    model->StartUpgradingAnimation(700);
    EXPECT_EQ(model->CurrentState()->GetSilently(), State::Upgrading);
    EXPECT_EQ(model->UpgradeAnimationInitialTime()->GetSilently(), 0.25f);
    EXPECT_EQ(model->UpgradeAnimationInitialLevel()->GetSilently(), 4);
    EXPECT_EQ(model->UpgradeAnimationInitialPlayerXP()->GetSilently(), 700);
    model->FastForwardUpgradeCardAnimation();
    EXPECT_EQ(model->CurrentState()->GetSilently(), State::Finished);
}

TEST_F(ModelsTest, RewardsAreRevealedFromTheServersAnswer)
{
    using State = IObservableTrainingCompleteModel::State;
    const auto model = Make<TrainingCompleteModel>();
    EXPECT_TRUE(model->Rewards()->GetSilently()->empty());
    model->StartWaitingForResponse("Gym");
    frames.Step(0.25);
    const auto rewards = Platform::MakeSharedList<Reward>({{"Coins", 50}});
    model->StartAnimation(rewards);
    EXPECT_EQ(model->CurrentState()->GetSilently(), State::Animating);
    EXPECT_EQ(model->Rewards()->GetSilently(), rewards);
    EXPECT_EQ(model->UpgradeAnimationInitialTime()->GetSilently(), 0.25f);
    model->FastForwardUpgradeCardAnimation();
    EXPECT_EQ(model->CurrentState()->GetSilently(), State::Done);
    model->StartWaitingForResponse("Gym");
    EXPECT_EQ(model->CurrentState()->GetSilently(), State::WaitingForResponse);
}

// Checks the initial values, and that each setter changes the value that it is named after.
TEST_F(ModelsTest, SmallModels)
{
    const auto card = Make<CardInfoModel>();
    EXPECT_EQ(card->CardItemId()->GetSilently(), std::nullopt);
    card->SetCardItemId("Fist");
    card->GoToTab(CardInfoTabs::Finisher);
    EXPECT_EQ(card->CardItemId()->GetSilently(), "Fist");
    EXPECT_EQ(card->CurrentInfoEntriesTab()->GetSilently(), CardInfoTabs::Finisher);

    const auto adding = Make<AddCardToDeckModel>();
    adding->SetCardItemIdToAdd("Fist");
    EXPECT_EQ(adding->CardItemIdToAdd()->GetSilently(), "Fist");
    EXPECT_EQ(Make<AddBasicStateSetToStyleModel>()->GetBasicStateSetItemIdToAdd(), std::nullopt);

    const auto deck = Make<DeckInventoryModel>();
    deck->SetSelectedCardItemId("Fist");
    deck->SetSelectedCardItemId(std::nullopt);
    EXPECT_EQ(deck->SelectedCardItemId()->GetSilently(), std::nullopt);
    EXPECT_EQ(deck->scrollPosition, 1);

    EXPECT_EQ(Make<TrainingInfoModel>()->SelectedTrainingItemInstanceId()->GetSilently(), "");
    EXPECT_EQ(Make<ReadyPlayerMeAvatarCreatorModel>()->SelectedCategory()->GetSilently(), AssetType::Outfit);

    const auto settings = Make<SettingsModel>();
    settings->ToggleDebugMenu();
    EXPECT_TRUE(settings->ShowDebugMenu()->GetSilently());
    settings->ToggleDebugMenu();
    EXPECT_FALSE(settings->ShowDebugMenu()->GetSilently());

    const auto tokens = Make<PendingAnimationModel>();
    tokens->SetPendingTokens(3);
    EXPECT_EQ(tokens->GetPendingTokensAndReset(), 3);
    EXPECT_EQ(tokens->GetPendingTokensAndReset(), 0);

    const auto friends = Make<FriendsSystemModel>();
    EXPECT_EQ(NotificationsOf(friends->DirtyFlag(), [&] { friends->SetDirty(); }), 1);
    EXPECT_EQ(NotificationsOf(friends->DirtyFlag(), [&] { friends->SetPlayFabDirty(); }), 0);

    EXPECT_FALSE(IObservableChallengePending::Null().HasChallengePending()->GetSilently());
}

TEST_F(ModelsTest, AToastThatIsRaisedAgainStartsAgain)
{
    frames.Step(0.25);
    const auto model = Make<MessageModel>();
    EXPECT_EQ(model->Message()->GetSilently(), std::nullopt);
    EXPECT_EQ(model->StartTime()->GetSilently(), 0.25f);

    const auto raise = [&] { model->NewMessage(Messages::DeckImportFailed); };
    raise();
    EXPECT_EQ(model->Message()->GetSilently(), "messages.deck-failed-to-import");
    EXPECT_EQ(NotificationsOf(model->StartTime(), raise), 0) << "within a frame";
    frames.Step(0.25);
    EXPECT_EQ(NotificationsOf(model->StartTime(), raise), 1);
    EXPECT_EQ(model->StartTime()->GetSilently(), 0.5f);
}

TEST_F(ModelsTest, TheClockFollowsTheFrames)
{
    const auto clock = Make<TimeProvider>();
    const auto frame = [&] {
        frames.Step(0.25);
        clock->Tick();
    };
    frames.SetUtcNow(IObservableTimeProvider::DateTime(std::chrono::hours(24)));
    EXPECT_EQ(NotificationsOf(clock->CurrentTime(), frame), 1);

    frames.SetTimeScale(0);
    EXPECT_EQ(NotificationsOf(clock->CurrentTime(), frame), 0);
    EXPECT_EQ(clock->CurrentTime()->GetSilently(), 0.25f);
    EXPECT_EQ(clock->CurrentRealTime()->GetSilently(), 0.5f);
    EXPECT_EQ(
        clock->CurrentDateTime()->GetSilently(),
        IObservableTimeProvider::DateTime(std::chrono::hours(24) + std::chrono::milliseconds(500)));
}

TEST(UtilsTest, RepeatCentralized)
{
    const float cases[][2] = {{0, 0}, {2, -2}, {3, -1}, {-3, 1}, {5, 1}, {-2, -2}};
    for (const auto& [value, expected] : cases)
        EXPECT_EQ(ZUB::RepeatCentralized(value, 4), expected) << value;
}

TEST(UtilsTest, Separators)
{
    const char* cases[][3] = {{"a.b.c", "a.b", "c"}, {"abc", "abc", "abc"}, {"ab.", "ab", ""}, {".ab", "", "ab"}};
    for (const auto& [name, before, after] : cases)
    {
        EXPECT_EQ(GetBeforeSeparator(name, '.'), before);
        EXPECT_EQ(GetAfterSeparator(name, '.'), after);
    }
}

} // namespace
} // namespace ZUB
