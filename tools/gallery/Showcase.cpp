#include "tools/gallery/Showcase.h"

#include "battle/content/BattleContent.h"
#include "framework/screens/TimeProvider.h"
#include "metagame/PlayerInventory.h"
#include "metagame/TitleCatalog.h"
#include "metagame/TitleData.h"
#include "platform/assets/AssetFolder.h"
#include "platform/assets/Assets.h"
#include "platform/base/Jobs.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/localization/Localization.h"
#include "platform/pictures/PictureAssets.h"
#include "platform/scene/SceneObject.h"
#include "services/BackendRecords.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/content/ItemViewData.h"
#include "views/content/ViewContent.h"

namespace Gallery
{

using namespace Platform;
using namespace ZUB;

namespace
{

constexpr Propagator::PriorityInterval k_models{1'000, 9'000};
constexpr Propagator::PriorityInterval k_views{10'000, 1'000'000'000};

// Disposes of what an object shows when the object is destroyed.
class Shown : public Component
{
public:
    CompositeDisposable disposables;

protected:
    void OnDestroy() override { disposables.Dispose(); }
};

const std::string k_progression = R"({
    "PlayerProgression": {"LevelOffset": 1, "LevelUpRequirements": [{"XP": 100}]},
    "CardProgression": {"Common": {"LevelOffset": 1, "LevelUpInfos": [{"Amount": 2, "Cost": 5, "XP": 4}]},
                        "Rare": {"LevelOffset": 3, "LevelUpInfos": [{"Amount": 10, "Cost": 50, "XP": 6}]},
                        "Epic": {"LevelOffset": 6, "LevelUpInfos": [{"Amount": 4, "Cost": 50, "XP": 6}]}}})";

} // namespace

struct Showcase::Parts
{
    explicit Parts(FrameLoop& frameLoop)
        : frames(frameLoop), assets(frames, jobs), inventory(graph, k_models), time(graph, k_models, frames)
    {
        const std::initializer_list<std::string_view> extensions{".png"};
        RegisterPictures(assets, std::make_shared<AssetFolder>("content/textures", extensions));
        RegisterBattleContent(assets, OpenBattleContent());
        RegisterViewContent(assets);

        titleData.LoadTitleData({{"ProgressionData", k_progression}});
        const auto card = [](const char* id, const std::string& rarity) {
            return CatalogItem{.itemClass = "Card", .itemId = id, .customData = R"({"Rarity": ")" + rarity + "\"}"};
        };
        const auto moveSet = [](const char* id, const std::string& cards) {
            return CatalogItem{
                .itemClass = "BasicStateSet", .itemId = id, .customData = "{\"Requirements\": [" + cards + "]}"};
        };
        catalog.LoadCatalog(
            {card("AxeKick", "Common"),
             card("Flurry", "Common"),
             card("Thrust", "Common"),
             card("EnergyBall", "Rare"),
             card("LungePunch", "Rare"),
             card("JumpSlash", "Rare"),
             card("PowerSmash", "Epic"),
             card("GroundPound", "Epic"),
             card("SpinKick", "Epic"),
             moveSet("KickAndArrowSet", R"("AxeKick", "BackstepShot")"),
             moveSet("MixedStarterSet", R"("Flurry", "Thrust")"),
             moveSet("SwordAndPunchSet", R"("UppercutSlash", "VolleyShot")"),
             {.itemClass = "Training", .itemId = "TrainingLong", .customData = R"({"DurationInSeconds": 28800})"}});
        const auto owned = [](const char* id, int amount, const char* level = "0") {
            return ItemInstance{
                .itemClass = "Card",
                .itemId = id,
                .itemInstanceId = id,
                .remainingUses = amount,
                .customData = {{{"Level", level}}}};
        };
        inventory.LoadInventory(
            {owned("AxeKick", 1), owned("Flurry", 3), owned("Thrust", 5, "1"), owned("EnergyBall", 7),
             owned("LungePunch", 12), owned("JumpSlash", 4, "1"), owned("PowerSmash", 1), owned("GroundPound", 6),
             owned("SpinKick", 3, "1")});

        views = Scope::Create("Views", [this](ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(graph));
            builder.RegisterInstance(std::ref(assets));
            builder.RegisterInstance(std::ref(time)).As<IObservableTimeProvider>();
            builder.RegisterInstance(AssetLoaderPriorityIntervals{{9'000, 10'000}, {1'000'000'000, 1'000'001'000}});
            RegisterAssetLoaders(builder);
        });
        screen = Propagator::ConstantValue::Create<std::shared_ptr<const IScreenInstanceData>>(
            std::make_shared<ScreenInstanceData>(
                0, TypeId(), Scope::Create("Screen", [this](ScopeBuilder& builder) {
                    builder.RegisterInstance(std::ref(graph));
                    builder.RegisterInstance(k_models);
                    builder.RegisterInstance(std::ref(this->frames));
                    builder.RegisterInstance(std::ref(time)).As<IObservableTimeProvider>();
                    builder.RegisterInstance(std::ref(titleData)).As<IObservableTitleData>();
                    builder.RegisterInstance(std::ref(catalog)).As<IObservableTitleCatalog>();
                    builder.RegisterInstance(std::ref(inventory)).As<IObservablePlayerInventory>();
                })));

        const AssetFolder items("content/views/items", {".json"});
        for (const auto& [id, path] : items.Files())
            if (path.find("/cards/") != std::string::npos)
                cards.push_back(assets.Load<CardMetagameViewData>(id));
            else
                rewards.push_back(assets.Load<RewardViewData>(id));
    }
    ~Parts()
    {
        inventory.Dispose();
        time.Dispose();
    }

    FrameLoop& frames;
    std::unique_ptr<IPreferences> preferences = OpenPreferences("");
    Localization localization{*preferences};
    Propagator::NodeGraph graph;
    Jobs jobs;
    Assets assets;
    TitleData titleData;
    TitleCatalog catalog;
    PlayerInventory inventory;
    TimeProvider time;
    std::shared_ptr<Scope> views;
    std::shared_ptr<ScreenInstanceValue> screen;
    std::vector<AssetRequest<CardMetagameViewData>> cards; // loaded before a page shows them
    std::vector<AssetRequest<RewardViewData>> rewards;
};

Showcase::Showcase() : _parts(std::make_unique<Parts>(Frames())) {}
Showcase::~Showcase() = default;

void Showcase::Show(SceneObject& object, const Compose& compose)
{
    Propagator::AutoPriorityProvider provider(k_views);
    Propagator::NodeGroupComposer composer(_parts->graph, provider, object.Add<Shown>().disposables);
    compose(composer);
}

const std::shared_ptr<Scope>& Showcase::Views() const { return _parts->views; }
const std::shared_ptr<ScreenInstanceValue>& Showcase::Screen() const { return _parts->screen; }

bool Showcase::IsLoading() const
{
    const auto isPending = [](const auto& request) { return request.Status() == AssetLoadStatus::None; };
    return std::ranges::any_of(_parts->cards, isPending) || std::ranges::any_of(_parts->rewards, isPending);
}

void Showcase::OnUpdate() { _parts->time.Tick(); }
void Showcase::OnLateUpdate() { _parts->graph.Propagate(true); }

Showcase& ShowcaseOf(SceneObject& object) { return *object.FindAbove<Showcase>(); }

} // namespace Gallery
