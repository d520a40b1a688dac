#include "platform/audio/AudioClip.h"
#include "platform/audio/AudioSource.h"
#include "platform/base/Preferences.h"
#include "platform/drawing/Image.h"
#include "platform/localization/Localization.h"
#include "platform/localization/LocalizedString.h"
#include "platform/localization/LocalizedText.h"
#include "platform/pictures/Sprite.h"
#include "platform/scene/Canvas.h"
#include "platform/text/Text.h"
#include "platform/tween/Tweens.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/content/ItemViewData.h"
#include "views/elements/CardReward.h"
#include "views/elements/RarityBorder.h"
#include "views/elements/RewardItem.h"
#include "views/elements/Training.h"
#include "views/variables/TestPlayer.h"
#include "views/widgets/Plate.h"
#include "views/widgets/UIFilledBar.h"

#include <gmock/gmock.h>

namespace ZUB
{
namespace
{

using namespace std::chrono_literals;
using Platform::AssetLoadStatus;

// Provides the assets that a test has added, without loading them.
template <typename T>
class Shelf final : public IAssetLoaderCreator<T>
{
public:
    using Base = IAssetLoaderCreator<T>;

    std::shared_ptr<Propagator::IValue<typename Base::Asset>>
    LoadAsset(Propagator::NodeGroupComposer&, const typename Base::AssetId& assetId) override
    {
        return Propagator::Convert(assetId, [this](const std::string& id) -> typename Base::Asset {
            const auto found = assets.find(id);
            return found == assets.end() ? nullptr : found->second;
        });
    }
    std::shared_ptr<Propagator::IValue<AssetLoadStatus>>
    GetLoadingStatus(Propagator::NodeGroupComposer&, const typename Base::AssetId& assetId) override
    {
        return Propagator::Convert(assetId, [this](const std::string& id) {
            return assets.contains(id) ? AssetLoadStatus::Succeeded : AssetLoadStatus::Failed;
        });
    }

    T& Add(const std::string& id)
    {
        const auto added = std::make_shared<T>();
        assets[id] = added;
        return *added;
    }

    std::map<std::string, std::shared_ptr<const T>> assets;
};

struct ElementsTest : TestPlayer
{
    ElementsTest()
    {
        views = Platform::Scope::Create("Views", [this](Platform::ScopeBuilder& builder) {
            const auto add = [&]<typename T>(Shelf<T>& shelf) {
                builder.RegisterInstance(std::ref(shelf)).template As<IAssetLoaderCreator<T>>();
            };
            add(cards);
            add(metagameCards);
            add(rewards);
            add(trainings);
            add(trainers);
            add(sounds);
            builder.RegisterInstance(std::ref(time)).As<IObservableTimeProvider>();
        });
        model = Propagator::ConstantValue::Create<std::shared_ptr<const IScreenInstanceData>>(
            Screen([this](Platform::ScopeBuilder& builder) { Register(builder); }));
    }
    ~ElementsTest() override { elements.Dispose(); }

    template <typename Function>
    void Compose(Function compose)
    {
        Propagator::AutoPriorityProvider provider({10000, 10000000});
        Propagator::NodeGroupComposer composer(graph.graph, provider, elements);
        compose(composer);
    }
    template <typename T>
    std::pair<std::shared_ptr<Platform::ReactiveProperty<T>>, SharedValue<T>> Input(T value)
    {
        std::pair<std::shared_ptr<Platform::ReactiveProperty<T>>, SharedValue<T>> input;
        graph.Build(
            [&](Propagator::NodeGroupComposer& composer) {
                input.first = composer.ReactiveProperty<T>(value);
                input.second = composer.Convert(input.first);
            },
            {1, 100});
        return input;
    }
    void Play(double seconds)
    {
        for (double passed = 0; passed < seconds - 0.01; passed += 0.05)
            Wait(0.05);
    }
    static SharedValue<std::string> Id(std::string id) { return Propagator::ConstantValue::Create(std::move(id)); }

    std::unique_ptr<Platform::IPreferences> preferences = Platform::OpenPreferences("");
    Platform::Localization localization{*preferences};
    Shelf<CardBasicViewData> cards;
    Shelf<CardMetagameViewData> metagameCards;
    Shelf<RewardViewData> rewards;
    Shelf<TrainingViewData> trainings;
    Shelf<TrainerViewData> trainers;
    Shelf<Platform::AudioClip> sounds;
    std::shared_ptr<ScreenInstanceValue> model;
    Platform::CompositeDisposable elements;
    Platform::Tweens tweens{frames};
    std::shared_ptr<const Platform::Sprite> picture = std::make_shared<Platform::Sprite>();
};

TEST_F(ElementsTest, ACardShowsWhatIsKnownOfIt)
{
    auto& kick = cards.Add("Kick");
    kick.cost = 3;
    kick.texture = picture;
    auto stance = std::make_shared<StanceViewData>();
    stance->symbol = picture;
    stance->color = {1, 0, 0, 1};
    kick.finalStance = stance;

    const auto [id, idValue] = Input<std::string>("Kick");
    const auto [disabled, disabledValue] = Input(true);
    auto& card = Instantiate(k_card, root);
    Compose([&](auto& composer) { card.Present(composer, {idValue, disabledValue}, *views); });
    Pass();
    EXPECT_EQ(card.view->costField->GetText(), "3");
    EXPECT_EQ(card.view->cardImage->GetSprite(), picture);
    EXPECT_TRUE(card.view->finalStanceSymbol->IsActive());
    EXPECT_FALSE(card.view->initialStanceSymbol->IsActive());
    EXPECT_EQ(card.view->face->Tint(), (Platform::Color{0.3F, 0.3F, 0.3F, 1}));

    disabled->SetValue(false);
    id->SetValue("Unheard-of");
    Pass();
    EXPECT_EQ(card.view->face->Tint(), (Platform::Color{1, 1, 1, 1}));
    EXPECT_FALSE(card.view->cardImage->IsActive());
    EXPECT_FALSE(card.view->costField->IsActive());
    EXPECT_FALSE(card.view->finalStanceSymbol->IsActive());
}

TEST_F(ElementsTest, ACardRewardCountsTheCopiesUp)
{
    inventory.LoadInventory({{.itemClass = "Card", .itemId = "EnergyBall", .remainingUses = 7}});
    const auto [shouldShow, shouldShowValue] = Input(false);
    auto& reward = dynamic_cast<CardRewardPresenter&>(Instantiate(RewardTemplate("CardReward"), root));
    Compose([&](auto& composer) {
        reward.Present(
            composer, {model, Id("EnergyBall"), Propagator::ConstantValue::Create(3), shouldShowValue}, *views);
    });
    Play(3);
    shouldShow->SetValue(true);
    Pass();

    const auto expect = [&](const char* amount, float share) {
        SCOPED_TRACE(amount);
        EXPECT_EQ(reward.amountLocalizer->GetString()->GetText(), std::string(amount) + " / 10");
        EXPECT_NEAR(reward.amountBar->Value(), share, 0.01F);
    };
    expect("4", 0.4F);
    Play(0.5);
    expect("4", 0.4F);
    Play(0.5);
    expect("6", 0.55F); // 5.5, rounded half to even
    Play(0.5);
    expect("7", 0.7F);
    EXPECT_FALSE(reward.sufficientAmountRoot->IsActive());

    inventory.LoadInventory({{.itemClass = "Card", .itemId = "EnergyBall", .remainingUses = 12}});
    Play(0.1);
    EXPECT_TRUE(reward.sufficientAmountRoot->IsActive());
    EXPECT_EQ(reward.amountBar->Value(), 1);
}

TEST_F(ElementsTest, EpicBordersGlintAndRestInBetween)
{
    const auto changes = [this](RarityViewData::Border shape) {
        RarityViewData rarity;
        rarity.border = shape;
        RarityBorder& border = AddRarityBorder(scenes.Active().AddObject("Card"));
        border.SetRarity(rarity);
        const Platform::MeshSpace space{{{}, {300, 486}}, 1, 1};
        int count = 0;
        for (int frame = 0; frame < 100; ++frame) // ten seconds
        {
            border.MeshFor(space, 1);
            Wait(0.1);
            count += border.HasMeshFor(space) ? 0 : 1;
        }
        return count;
    };
    EXPECT_EQ(changes(RarityViewData::Border::Sheet), 0);
    EXPECT_THAT(changes(RarityViewData::Border::Flames), testing::AllOf(testing::Ge(10), testing::Le(20)));
}

TEST_F(ElementsTest, ARewardItemPicksTheLookAndPopsIn)
{
    rewards.Add("TrainerBeka").rewardPresenter = "TrainerReward";
    const auto [shouldShow, shouldShowValue] = Input(false);
    const auto [reward, rewardValue] = Input<Reward>({"TrainerBeka", 2});
    auto& slot = root.AddChild("Slot");
    auto& item = Instantiate(k_rewardItem, root);
    Compose([&](auto& composer) { item.Present(composer, {model, slot, shouldShowValue, rewardValue}, views, true); });
    Pass();
    EXPECT_EQ(item.Object().Parent(), &slot);
    EXPECT_NE(item.content->FindBelow<TrainerRewardPresenter>(), nullptr);
    EXPECT_EQ(item.animationRoot->LocalScale().x, 0);

    shouldShow->SetValue(true);
    Pass();
    for (int i = 0; i < 20; ++i)
        Frame();
    EXPECT_EQ(item.animationRoot->LocalScale().x, 1);

    reward->SetValue({"Unheard-of", 1});
    Pass();
    Frame();
    EXPECT_EQ(item.content->FindBelow<TrainerRewardPresenter>(), nullptr);
    const auto* simple = item.content->FindBelow<SimpleRewardPresenter>();
    ASSERT_NE(simple, nullptr);
    EXPECT_EQ(simple->rewardImage->GetColor(), (Platform::Color{0.5F, 0.5F, 0.5F, 1}));

    shouldShow->SetValue(false);
    Pass();
    EXPECT_EQ(item.animationRoot->LocalScale().x, 0);
}

TEST_F(ElementsTest, ATrainingWaitsRunsAndEnds)
{
    using Time = std::optional<Platform::TimeSpan>;
    const auto [isRunning, isRunningValue] = Input(false);
    const auto [time, timeValue] = Input<Time>(2h);
    auto& training = Instantiate(k_training, root);
    TrainingView& view = *training.view;
    Compose([&](auto& composer) { training.Present(composer, {Id("None"), isRunningValue, timeValue}, *views); });
    const auto shown = [&] {
        Pass();
        std::string all;
        for (const auto& [name, part] :
             {std::pair('n', view.normalRoot),
              {'c', view.commonRoot},
              {'r', view.runningOverlayRoot},
              {'d', view.completedRoot}})
            if (part->IsActive())
                all += name;
        return all;
    };
    EXPECT_EQ(shown(), "n");
    time->SetValue(0s);
    EXPECT_EQ(shown(), "nd");
    isRunning->SetValue(true);
    time->SetValue(1h + 5min + 9s);
    EXPECT_EQ(shown(), "cr");
    EXPECT_EQ(view.trainingTimeToOpen->GetText(), "01:05:09");
    time->SetValue(26h);
    EXPECT_EQ(shown(), "cr");
    EXPECT_EQ(view.trainingTimeToOpen->GetText(), "02:00:00");
    time->SetValue(0s);
    EXPECT_EQ(shown(), "cd");
}

} // namespace
} // namespace ZUB
