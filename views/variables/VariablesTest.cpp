#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/FriendlyMatchModel.h"
#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "framework/screens/FriendChallenges.h"
#include "metagame/IFriendsSystem.h"
#include "metagame/ILeaderboardsSystem.h"
#include "platform/localization/LocalizedString.h"
#include "simulation/BattleModel.h"
#include "simulation/BattleSnapshot.h"
#include "simulation/TestContent.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/ItemViewData.h"
#include "views/variables/TestPlayer.h"
#include "views/variables/VariableGroups.h"
#include "views/variables/ViewContexts.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

// Fake friends and leaderboard players, whose data tests write directly.
struct People final : Propagator::ModelBase,
                      IObservableFriendsSystem,
                      IObservableChallengePending,
                      IObservableLeaderboardsSystem
{
    using ModelBase::ModelBase;

    const SharedValue<Platform::SharedList<std::string>>& Friends() const override { return list.Value(); }
    const SharedMap<FriendInfo>& FriendInfos() const override { return infos.ValueMap(); }
    const SharedMap<FriendStatus>& FriendStatuses() const override { return statuses.ValueMap(); }
    const SharedValue<bool>& HasChallengePending() const override { return isChallenged.Value(); }
    const SharedValue<int>& LocalPlayerPosition() const override { return position.Value(); }
    const SharedValue<Platform::SharedList<std::string>>& Players() const override { return list.Value(); }
    const SharedPlayerInfos& PlayerInfos() const override { return players.ValueMap(); }

    Field<Platform::SharedList<std::string>> list{*this};
    Field<bool> isChallenged{*this};
    Field<int> position{*this};
    MapField<std::string, FriendInfo> infos{*this};
    MapField<std::string, FriendStatus> statuses{*this};
    MapField<std::string, LeaderboardPlayerInfo> players{*this};
};

// Provides view data for every id, with a name but without pictures.
template <typename T>
struct Library final : IAssetLoaderCreator<T>
{
    using Base = IAssetLoaderCreator<T>;
    std::shared_ptr<Propagator::IValue<typename Base::Asset>>
    LoadAsset(Propagator::NodeGroupComposer&, const typename Base::AssetId& assetId) override
    {
        return Propagator::Convert(assetId, [](const std::string& id) -> typename Base::Asset {
            if (id.empty())
                return nullptr;
            auto viewData = std::make_shared<T>();
            viewData->displayName = CoreText("name of " + id);
            return viewData;
        });
    }
    std::shared_ptr<Propagator::IValue<Platform::AssetLoadStatus>>
    GetLoadingStatus(Propagator::NodeGroupComposer&, const typename Base::AssetId&) override
    {
        return Propagator::ConstantValue::Create<Platform::AssetLoadStatus>();
    }
};

struct VariablesTest : TestPlayer
{
    VariablesTest()
    {
        RegisterVariableGroups();
        views = Platform::Scope::Create("Views", [this](Platform::ScopeBuilder& builder) {
            builder.Register<Library<TrainingViewData>>().As<IAssetLoaderCreator<TrainingViewData>>();
            builder.Register<Library<TrainerViewData>>().As<IAssetLoaderCreator<TrainerViewData>>();
            builder.RegisterInstance(std::ref(time)).As<IObservableTimeProvider>();
        });
    }
    ~VariablesTest() override
    {
        Hide();
        people.Dispose();
        match.Dispose();
    }

    void PresentPlayer(const Configure& configure = {})
    {
        Present(
            Screen([this](Platform::ScopeBuilder& builder) {
                Register(builder);
                builder.RegisterInstance(std::ref(people))
                    .As<IObservableFriendsSystem, IObservableChallengePending, IObservableLeaderboardsSystem>();
                builder.RegisterInstance(std::ref(match)).As<IFriendlyMatchModel, IObservableFriendlyMatchModel>();
            }),
            configure);
        Pass();
    }
    // The current value of the variable with this path. Read creates the variable, and Pass computes its value.
    std::string Now(const std::string& path)
    {
        Read(path);
        Pass();
        return Read(path);
    }
    template <typename... Paths>
    std::string All(const std::string& group, const Paths&... keys)
    {
        (Read(group + "." + keys), ...);
        Pass();
        std::string all;
        ((all += (all.empty() ? "" : " ") + Read(group + "." + keys)), ...);
        return all;
    }

    People people{graph.graph, k_models};
    FriendlyMatchModel match{graph.graph, k_models};
};

TEST_F(VariablesTest, PlayersLevelCountsWithoutWhatIsStillFlying)
{
    int pendingXP = 200;
    PresentPlayer([&](Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(CurrenciesAnimationData{Propagator::ConstantValue::Create(pendingXP)});
    });
    const auto level = [this](const char* group) { return All(group, "displayLevel", "xp", "maxXP", "xpFactor"); };
    player.UpdateXP(250);
    EXPECT_EQ(level("player"), "2 150 200 0.75");
    EXPECT_EQ(level("currencies-view"), "1 50 100 0.5");
    player.UpdateXP(600);
    EXPECT_EQ(level("player"), "4 0 0 0");

    player.LoadDisplayName("Ryu");
    player.LoadVirtualCurrencies(20, 100);
    EXPECT_EQ(All("player", "name", "hc", "sc", "trophies", "shoeSize"), "Ryu 20 100 0 nothing");
}

TEST_F(VariablesTest, KeepsItsLastValueWithoutAModel)
{
    PresentPlayer();
    player.UpdateXP(250);
    EXPECT_EQ(Now("player.displayLevel"), "2");
    screen->SetValue(Screen([](auto&) {}));
    player.UpdateXP(600);
    EXPECT_EQ(Now("player.displayLevel"), "2");
    Hide();
    EXPECT_EQ(Now("player.displayLevel"), "2");
}

TEST_F(VariablesTest, CountsAdsByTheDay)
{
    PresentPlayer();
    player.UpdateAdsCooldown("2026-01-01T11:59:59.6Z", 2);
    Read("player.remainingAds");
    const int limit = player.AdsPerDayLimit()->GetSilently();
    EXPECT_EQ(
        All("player", "remainingAds", "hasAds", "timeUntilAdsReset"), std::to_string(limit - 2) + " True 12:00:00");
    Wait(0.3);
    EXPECT_EQ(Now("player.timeUntilAdsReset"), "12:00:00"); // rounded up to whole seconds
    player.UpdateAdsCooldown("2026-01-01T11:59:59.6Z", 99);
    EXPECT_EQ(All("player", "remainingAds", "hasAds"), "0 False");
    player.UpdateAdsCooldown("2025-12-31T23:59:59Z", 99);
    EXPECT_EQ(All("player", "remainingAds", "timeUntilAdsReset"), std::to_string(limit) + " 00:00:00");
}

TEST_F(VariablesTest, FillsTheBattleRewardWithTokensThatHaveLanded)
{
    Platform::ReactiveProperty<int> pending(300);
    std::shared_ptr<Propagator::IValue<int>> pendingTokens;
    auto property = std::make_shared<Platform::ReactiveProperty<int>>(300);
    graph.Build([&](auto& composer) { pendingTokens = composer.Convert(property); }, {9000, 9999});
    PresentPlayer(
        [&](Platform::ScopeBuilder& builder) { builder.RegisterInstance(TokensAnimationData{pendingTokens}); });
    const auto track = [this] {
        return All("battleReward", "progress", "maxProgress", "progressFactor", "isComplete");
    };
    player.UpdateDailyTrainingProgress(1200);
    EXPECT_EQ(track(), "900 1000 0.9 False");
    property->SetValue(0);
    EXPECT_EQ(track(), "1000 1000 1 True");
    player.UpdateDailyTrainingProgress(-5);
    EXPECT_EQ(track(), "0 1000 0 False");

    const auto available = [this] { return All("battleReward", "isAvailable", "timeUntilAvailable"); };
    player.UpdateDailyTrainingProgress("2026-01-02T18:00:00.5Z", 0);
    EXPECT_EQ(available(), "False 06:00:01");
    player.UpdateDailyTrainingProgress("2026-01-02T11:00:00Z", 0);
    EXPECT_EQ(available(), "True 00:00:00");
}

TEST_F(VariablesTest, KnowsWhomARowIsAbout)
{
    PresentPlayer([&](Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(FriendIdContext{Propagator::ConstantValue::Create<std::string>("ken")});
        builder.RegisterInstance(LeaderboardPlayerIdContext{Propagator::ConstantValue::Create<std::string>("blanka")});
    });
    const auto row = [this] { return All("context.friend", "itemId", "name", "level", "trophies", "status"); };
    EXPECT_EQ(row(), "ken (name) 1 0 0");
    people.infos.ReactiveDictionary()->Set("ken", {.displayName = "Ken", .trophies = 30, .xp = 120});
    people.statuses.ReactiveDictionary()->Set("ken", {.status = 7});
    EXPECT_EQ(row(), "ken Ken 2 30 7");

    LeaderboardPlayerInfo blanka;
    blanka.position = 3;
    blanka.filteredDisplayName = "Player";
    people.players.ReactiveDictionary()->Set("blanka", blanka);
    EXPECT_EQ(All("context.leaderboard-player", "itemId", "name", "position", "level"), "blanka Player 3 1");
}

TEST_F(VariablesTest, ColoursFriendsByTheirStatus)
{
    PresentPlayer([&](Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(FriendIdContext{Propagator::ConstantValue::Create<std::string>("ken")});
    });
    std::shared_ptr<Platform::IBindingVariable> context;
    std::shared_ptr<Platform::IBindingVariable> row;
    std::shared_ptr<Platform::IBindingVariable> color;
    dataSource.TryGetValue("context", context);
    std::get<Platform::IBindingVariableGroup*>(context->GetSourceValue(nullptr))->TryGetValue("friend", row);
    std::get<Platform::IBindingVariableGroup*>(row->GetSourceValue(nullptr))->TryGetValue("status-color", color);
    for (const auto& [status, green] :
         {std::pair(2, 1.0F), {7, 1.0F}, {6, 0.92156863F}, {4, 0.0F}, {5, 0.5F}, {9, 0.5F}})
    {
        people.statuses.ReactiveDictionary()->Set("ken", {.status = status});
        Pass();
        EXPECT_EQ(std::get<Platform::Color>(color->GetSourceValue(nullptr)).g, green) << status;
    }
}

TEST_F(VariablesTest, CountsAFriendlySeries)
{
    match.SetFriendId("ken");
    PresentPlayer();
    match.AddResult(BattleResult::ResultTypes::Victory);
    match.AddResult(BattleResult::ResultTypes::Defeat);
    EXPECT_EQ(All("match", "canRematch", "isChallenged", "wins", "draws", "losses"), "True False 1 0 1");
    people.statuses.ReactiveDictionary()->Set("ken", {.status = 7});
    people.isChallenged.Set(true);
    EXPECT_EQ(Now("match.isChallenged"), "True");
    EXPECT_EQ(Now("friends.hasChallenge"), "True");
    screen->SetValue(Screen([](auto&) {}));
    EXPECT_EQ(All("match", "canRematch", "wins"), "True 1");
}

// A battle with a fixed state, which never advances.
struct Battle final : Propagator::ModelBase, IObservableBattleSimulationModel
{
    using ModelBase::ModelBase;
    using Model = ZUB::BattleModel;

    const SharedValue<std::shared_ptr<const ISimulationIdToAssetIdMapper>>& SimulationIdToAssetIdMapper() const override
    {
        return mapper.Value();
    }
    const SharedValue<int>& CurrentLogicTick() const override { return tick.Value(); }
    const SharedValue<std::shared_ptr<const Model>>& BattleModel() const override { return model.Value(); }
    const SharedValue<int>& AdjustedFrame() const override { return tick.Value(); }
    Platform::IStream<ConfirmedTick>& TickConfirmed() override { throw std::logic_error("no ticks"); }
    Platform::IStream<PredictedTick>& TickPredicted() override { throw std::logic_error("no ticks"); }
    Platform::Notifier& RollbackToSnapshot() override { throw std::logic_error("no ticks"); }
    Platform::Notifier& CreateSnapshot() override { throw std::logic_error("no ticks"); }
    Platform::IStream<const Model*>& CompleteFrame() override { throw std::logic_error("no ticks"); }

    // Sets the number of hits that each battler has taken in a row.
    void Show(int first, int second)
    {
        const auto next = std::make_shared<Model>(
            std::make_shared<BattleSimulationDatabases>(TestContent::CreateDatabases()), TestContent::Settings(),
            nullptr);
        BattleState state = next->BattleState();
        state.coreState.battlers[0].hitCounter.value = first;
        state.coreState.battlers[1].hitCounter.value = second;
        state.coreState.battlers[1].targeter.target = 0;
        state.coreState.battlers[0].targeter.target = 1;
        BattleSnapshot snapshot;
        snapshot.CreateSnapshot(state);
        next->RollbackToSnapshot(snapshot);
        model.Set(next);
    }

    Field<std::shared_ptr<const ISimulationIdToAssetIdMapper>> mapper{*this};
    Field<int> tick{*this};
    Field<std::shared_ptr<const Model>> model{*this};
};

TEST_F(VariablesTest, KeepsTheLastComboInView)
{
    Battle battle(graph.graph, k_models);
    BattleDefinitionModel definition(graph.graph, k_models);
    definition.SetBattleView(nullptr, 1, true);
    Present(Screen([&](Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(battle)).As<IObservableBattleSimulationModel>();
        builder.RegisterInstance(std::ref(definition)).As<IObservableBattleDefinitionModel>();
    }));
    Pass();
    std::string shown;
    for (const int hits : {0, 1, 2, 3, 0, 1})
    {
        battle.Show(hits, 9);
        shown += Now("battle.hitCounter");
    }
    EXPECT_EQ(shown, "012331");
    Hide();
    battle.Dispose();
    definition.Dispose();
}

TEST_F(VariablesTest, FollowsTrainings)
{
    inventory.LoadInventory(
        {{.itemClass = "Training", .itemId = "TrainingShort", .itemInstanceId = "first"},
         {.itemClass = "Training", .itemId = "TrainingShort", .itemInstanceId = "second"},
         {.itemClass = "Trainer", .itemId = "TrainerBeka", .remainingUses = 2}});
    trainingInfo.SetSelectedTrainingItemInstanceId("first");
    PresentPlayer();
    const auto about = [this](const char* group) {
        return All(group, "exist", "itemInstanceId", "remainingTime", "accelerationCost", "name");
    };
    EXPECT_EQ(about("trainings.selected"), "True first 01:00:00 60 name of TrainingShort");
    EXPECT_EQ(All("trainings.running", "exist", "trainer.amount", "trainer.name"), "False 0 trainer-null.name");

    const auto end =
        std::chrono::sys_days(std::chrono::January / 1 / 2026) + std::chrono::hours(12) + std::chrono::seconds(90);
    inventory.UpdateTrainingData("second", end, "TrainerBeka");
    EXPECT_EQ(about("trainings.running"), "True second 00:01:30 2 name of TrainingShort");
    EXPECT_EQ(
        All("trainings.running", "trainerId", "trainer.amount", "trainer.name"), "TrainerBeka 2 name of TrainerBeka");
    Wait(0.2);
    EXPECT_EQ(Now("trainings.running.remainingTime"), "00:01:30");
    Wait(89.8);
    EXPECT_EQ(about("trainings.running"), "True second 00:00:00 0 name of TrainingShort");

    inventory.ConsumeTraining("first");
    inventory.ConsumeTraining("second");
    EXPECT_EQ(All("trainings.selected", "exist", "slot", "remainingTime"), "True 0 01:00:00");
    EXPECT_EQ(Now("trainings.running.itemInstanceId"), "second"); // keeps the last training that was running
}

TEST_F(VariablesTest, WeighsTheChanceOfATraining)
{
    PresentPlayer();
    for (const auto& [amount, chance] : {std::pair(1, "50"), {2, "66"}, {9, "90"}, {99, "99"}})
    {
        trainer.SetSelectedTrainerItemId("TrainerBeka", 99);
        trainer.SetSelectedTrainerAmount(amount);
        EXPECT_EQ(Now("startTraining.chance"), chance);
    }
    EXPECT_EQ(Now("trainers.selected.itemId"), "TrainerBeka");
}

TEST_F(VariablesTest, OffersAGiftADay)
{
    PresentPlayer();
    player.UpdateLastDailyGiftClaimTime("2026-01-01T00:00:01Z");
    EXPECT_EQ(Now("store.hasDailyGift"), "False");
    Wait(12 * 3600);
    EXPECT_EQ(Now("store.hasDailyGift"), "True");
}

} // namespace
} // namespace ZUB
