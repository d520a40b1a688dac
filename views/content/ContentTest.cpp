#include "battle/content/BattleContent.h"
#include "battle/content/OpponentDataDefinition.h"
#include "platform/assets/AssetFolder.h"
#include "platform/base/File.h"
#include "platform/base/Jobs.h"
#include "platform/base/LogCapture.h"
#include "platform/base/WaitFor.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/frame/FrameLoop.h"
#include "platform/localization/LocalizedString.h"
#include "platform/pictures/Sprite.h"
#include "propagator/ConstantValue.h"
#include "propagator/TestGraph.h"
#include "services/local/BackendContent.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/content/ItemViewData.h"
#include "views/content/OrEmpty.h"
#include "views/content/ViewContent.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include <filesystem>
#include <unistd.h>

namespace ZUB
{
namespace
{

using Json = nlohmann::json;
using Platform::AssetLoadStatus;

struct Note
{
    std::string text;
};

// A database of text files: "a" and "b" are valid, "bad" is damaged, and all others are missing.
struct AssetLoaderDatabaseTest : testing::Test
{
    AssetLoaderDatabaseTest()
    {
        for (const char* name : {"a", "b", "bad"})
            Platform::WriteFile(path + "/" + name + ".txt", name);
        const std::initializer_list<std::string_view> extensions{".txt"};
        assets.Register<Note>(
            std::make_shared<Platform::AssetFolder>(path, extensions), [this](const std::string& file) {
                ++loads;
                auto note = std::make_shared<Note>(Platform::ReadFile(file));
                if (note->text == "bad")
                    throw std::runtime_error("field x: expected a word");
                return note;
            });
        database = std::make_shared<AssetLoaderDatabase<Note>>(
            graph.graph, AssetLoaderPriorityIntervals{{9000, 10000}, {100000000, 100001000}}, assets);
    }
    ~AssetLoaderDatabaseTest() override
    {
        database->Dispose();
        std::filesystem::remove_all(path);
    }

    // Shows a note until the result is disposed. Reports the note's text and its loading status.
    std::shared_ptr<Platform::CompositeDisposable> Show(std::shared_ptr<Propagator::IValue<std::string>> id)
    {
        auto group = std::make_shared<Platform::CompositeDisposable>();
        Propagator::AutoPriorityProvider provider({10000, 100000});
        Propagator::NodeGroupComposer composer(graph.graph, provider, *group);
        const auto note = database->LoadAsset(composer, id);
        const auto status = database->GetLoadingStatus(composer, id);
        composer.SmartFunctionNode([=, this](auto& subscriptions) {
            const auto shown = GetValue(subscriptions, note);
            graph.Say((shown ? shown->text : "-") + std::to_string(static_cast<int>(GetValue(subscriptions, status))));
        });
        return group;
    }
    std::shared_ptr<Platform::CompositeDisposable> Show(const std::string& id)
    {
        return Show(Propagator::ConstantValue::Create(id));
    }
    std::string Frame()
    {
        frames.Step(0);
        return graph.Pass();
    }
    // Runs frames until something is reported, and returns it.
    std::string Next()
    {
        std::string said;
        Platform::WaitFor("a word", [&] { return !(said = Frame()).empty(); });
        return said;
    }

    std::string path = testing::TempDir() + "notes" + std::to_string(getpid());
    std::atomic<int> loads = 0;
    Propagator::TestGraph graph;
    Platform::FrameLoop frames;
    Platform::Jobs jobs;
    Platform::Assets assets{frames, jobs};
    std::shared_ptr<AssetLoaderDatabase<Note>> database;
};

TEST_F(AssetLoaderDatabaseTest, LoadsOnceForAllWhoAsk)
{
    const auto first = Show("a");
    const auto second = Show("a");
    EXPECT_EQ(Frame(), "-0 -0");
    EXPECT_EQ(loads, 0); // loading starts with the next pass
    EXPECT_EQ(Next(), "a1 a1");
    EXPECT_EQ(loads, 1);
    EXPECT_EQ(database->GetAsset("a")->text, "a");

    first->Dispose();
    Frame();
    Frame();
    EXPECT_NE(database->GetAsset("a"), nullptr);
    second->Dispose();
    Frame(); // collects the views' requests
    Frame(); // unloads what isn't requested
    EXPECT_EQ(database->GetAsset("a"), nullptr);
}

TEST_F(AssetLoaderDatabaseTest, KeepsWhatTheNextScreenShowsToo)
{
    auto screen = Show("a");
    Next();
    Next();
    screen->Dispose();
    screen = Show("a");
    EXPECT_EQ(Frame(), "a1"); // without loading it again
    Frame();
    EXPECT_EQ(loads, 1);
    EXPECT_NE(database->GetAsset("a"), nullptr);
}

TEST_F(AssetLoaderDatabaseTest, FollowsAnIdThatChanges)
{
    std::shared_ptr<Platform::ReactiveProperty<std::string>> id;
    std::shared_ptr<Propagator::IValue<std::string>> value;
    graph.Build(
        [&](Propagator::NodeGroupComposer& composer) {
            id = composer.ReactiveProperty<std::string>("a");
            value = composer.Convert(id);
        },
        {1, 100});
    const auto view = Show(value);
    EXPECT_EQ(Next(), "-0");
    EXPECT_EQ(Next(), "a1");
    id->SetValue("b");
    EXPECT_EQ(Next(), "-0");
    EXPECT_EQ(Next(), "b1");
    EXPECT_EQ(database->GetAsset("a"), nullptr);
    id->SetValue("");
    EXPECT_EQ(Next(), "-0");
}

TEST_F(AssetLoaderDatabaseTest, EndsEveryLoadWithAStatus)
{
    const Platform::Log::Capture log;
    const auto missing = Show("missing");
    EXPECT_EQ(Next(), "-0");
    EXPECT_EQ(Next(), "-2");
    EXPECT_TRUE(log.entries.empty()); // a missing file isn't an error

    const auto damaged = Show("bad");
    EXPECT_EQ(Next(), "-0");
    EXPECT_EQ(Next(), "-2");
    ASSERT_EQ(log.entries.size(), 1U);
    EXPECT_THAT(log.entries[0].text, testing::StartsWith("Failed to load asset bad"));
    EXPECT_THAT(log.entries[0].text, testing::HasSubstr("field x"));
}

TEST_F(AssetLoaderDatabaseTest, MayEndWhileItLoads)
{
    const auto view = Show("a");
    Frame();
    Frame();
    const auto request = database->RequestAsset("b");
    database->Dispose();
    Platform::WaitFor("the load's beginning", [this] { return loads > 0; });
    Frame();
    EXPECT_EQ(database->GetAsset("a"), nullptr);
}

TEST(InfoEntryTest, GrowsWithTheLevel)
{
    InfoEntry entry("info-name.speed", "fast");
    EXPECT_EQ(entry.CalculateValueString(3), "fast");
    EXPECT_EQ(entry.CalculateUpgradeString(3), std::nullopt);

    entry.upgradeType = UpgradeType::Linear;
    entry.baseValue = 10;
    EXPECT_EQ(entry.CalculateValueString(3), "13");
    EXPECT_EQ(entry.CalculateUpgradeString(3), "1");
    EXPECT_EQ(entry.CalculateInterpolatedValueString(3, 5, 0.5F), "14");

    entry.upgradeType = UpgradeType::Exponential;
    entry.baseValue = 150;
    EXPECT_EQ(entry.CalculateValueString(1), "165");
    EXPECT_EQ(entry.CalculateValueString(3), "200");
    EXPECT_EQ(entry.CalculateUpgradeString(0), "15");
    EXPECT_EQ(entry.CalculateInterpolatedValueString(0, 1, 0.5F), "157");
}

// The game's real content, with empty sprites instead of its pictures.
struct ViewContentTest : testing::Test
{
    ViewContentTest()
    {
        jobs.RunInPlace();
        const std::initializer_list<std::string_view> extensions{".png"};
        assets.Register<Platform::Sprite>(
            std::make_shared<Platform::AssetFolder>("content/textures", extensions),
            [](const std::string&) { return std::make_unique<Platform::Sprite>(); });
        RegisterBattleContent(assets, OpenBattleContent());
        RegisterViewContent(assets);
    }

    // Fails the test and returns null if the asset can't be loaded.
    template <typename T>
    std::shared_ptr<const T> Load(const std::string& id)
    {
        auto request = assets.Load<T>(id);
        Platform::WaitFor(id, [&] { return request.Status() != AssetLoadStatus::None; }, [this] { frames.Step(0); });
        EXPECT_NE(request.Asset(), nullptr) << request.Error();
        return request.Asset();
    }

    Platform::FrameLoop frames;
    Platform::Jobs jobs;
    Platform::Assets assets{frames, jobs};
};

TEST_F(ViewContentTest, ShowsWhateverTheBackendGivesAndSells)
{
    const BackendContent backend = LoadBackendContent("content/backend");
    const auto progression = Json::parse(backend.titleData.at("ProgressionData"));
    const auto expectReward = [this](const std::string& id) {
        const auto reward = Load<RewardViewData>(id);
        EXPECT_TRUE(reward && reward->displayName && reward->texture) << id << " has no name or no picture";
    };
    const auto opponents = LoadBattleContent<OpponentDataDefinition>(*OpenBattleContent(), "OpponentData");
    for (const std::string& card : opponents->cards)
        EXPECT_TRUE(backend.FindItem(card)) << card << " isn't in content/backend/catalog.json";
    for (const CatalogItem& item : backend.catalog)
    {
        if (item.itemClass == "BasicStateSet")
            Load<BasicStateSetMetagameViewData>(item.itemId);
        else
            expectReward(item.itemId);
        if (item.itemClass == "Training")
            Load<TrainingViewData>(item.itemId);
        if (item.itemClass == "Trainer")
            Load<TrainerViewData>(item.itemId);
    }
    for (const auto& [rarity, cards] : backend.cardsByRarity)
    {
        Load<TrainingContentViewData>(rarity + "Cards");
        const auto record = Load<RarityViewData>(rarity);
        ASSERT_TRUE(record);
        EXPECT_EQ(record->displayCardLevelOffset, progression["CardProgression"][rarity]["LevelOffset"]) << rarity;
        for (const std::string& id : cards)
        {
            const auto card = Load<CardMetagameViewData>(id);
            const auto details = Load<CardDetailedViewData>(id);
            ASSERT_TRUE(card && details) << id;
            EXPECT_EQ(card->rarityViewData, record) << id << " is " << rarity;
            EXPECT_TRUE(card->texture && card->initialStance && card->finalStance && card->cost > 0) << id;
            EXPECT_TRUE(details->displayName && details->UpgradableInfoEntries().size() == 4) << id;
        }
    }
    for (const char* id : {"Coins", "Drops", "DailyGift"})
        expectReward(id);
    for (const char* id : {"DailyGiftCooldown", "ComingSoon"})
        Load<RewardViewData>(id);
    Load<TrainerViewData>("TrainerNone");
    for (const auto& [store, items] : backend.stores)
        Load<StoreSectionViewData>(store);
    Load<StoreSectionViewData>("DailyGift");
}

TEST_F(ViewContentTest, RegistersOneLoaderForEachKind)
{
    Propagator::TestGraph graph;
    const auto scope = Platform::Scope::Create("Views", [&](Platform::ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(graph.graph));
        builder.RegisterInstance(std::ref(assets));
        builder.RegisterInstance(AssetLoaderPriorityIntervals{{9000, 10000}, {100000000, 100001000}});
        RegisterAssetLoaders(builder);
    });
    EXPECT_EQ(
        scope->Resolve<IAssetLoaderCreator<RewardViewData>>(), scope->Resolve<IAssetLoaderDatabase<RewardViewData>>());
    EXPECT_EQ(OrEmpty(std::shared_ptr<const TrainingViewData>()).shortName->Entry(), "training-null.short-name");
}

} // namespace
} // namespace ZUB
