#include "battle/content/BattleContent.h"
#include "framework/screens/TimeProvider.h"
#include "metagame/PlayerData.h"
#include "metagame/TitleData.h"
#include "platform/assets/AssetFolder.h"
#include "platform/assets/Assets.h"
#include "platform/base/Bin.h"
#include "platform/base/Jobs.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/drawing/DrawList.h"
#include "platform/drawing/Renderer.h"
#include "platform/frame/FrameLoop.h"
#include "platform/localization/Localization.h"
#include "platform/pictures/PictureAssets.h"
#include "platform/scene/Place.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Screen.h"
#include "platform/text/Text.h"
#include "platform/tween/Tweens.h"
#include "platform/ui/LayoutPass.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "views/binding/Bind.h"
#include "views/binding/DataSource.h"
#include "views/binding/PresentData.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/content/ViewContent.h"
#include "views/elements/Card.h"
#include "views/variables/VariableGroups.h"
#include "views/widgets/Style.h"

#include <chrono>

using namespace Platform;
using namespace ZUB;

namespace
{

constexpr Vector2 k_screenSize{720, 1280};
constexpr int k_cards = 30;
constexpr int k_values = 100;
constexpr Propagator::PriorityInterval k_models{1'000, 9'000};
constexpr Propagator::PriorityInterval k_views{10'000, 1'000'000'000};

// The services that a menu needs, with all cards loaded.
struct Menu
{
    Menu()
    {
        SetScreen({.size = k_screenSize, .safeArea = {{}, k_screenSize}});
        canvas.SetFillsScreen(true);
        canvas.SetScaleFactor(k_screenSize.x / 1080);
        const std::initializer_list<std::string_view> extensions{".png"};
        RegisterPictures(assets, std::make_shared<AssetFolder>("content/textures", extensions));
        RegisterBattleContent(assets, OpenBattleContent());
        RegisterViewContent(assets);
        RegisterVariableGroups();
        const auto loader = views->Resolve<IAssetLoaderDatabase<CardBasicViewData>>();
        for (const std::string& id : titleData.AllCards())
            requests.push_back(loader->RequestAsset(id));
        while (
            !std::ranges::all_of(titleData.AllCards(), [&](const auto& id) { return loader->GetAsset(id) != nullptr; }))
            Frame();
    }
    ~Menu()
    {
        requests.clear();
        player.Dispose();
        time.Dispose();
        SetScreen({});
    }

    void Frame()
    {
        frames.Step(1.0 / 60);
        time.Tick();
        graph.Propagate(true);
    }

    FrameLoop frames;
    Tweens tweens{frames};
    Scenes scenes{frames};
    DisposableHandle layout = frames.On(FrameEvent::Layout, ArrangeLayouts);
    Canvas& canvas = scenes.Active().AddObject("Canvas").Add<Canvas>();
    std::unique_ptr<IPreferences> preferences = OpenPreferences("");
    Localization localization{*preferences};
    Propagator::NodeGraph graph;
    Platform::Jobs jobs;
    Assets assets{frames, jobs};
    TitleData titleData;
    PlayerData player{graph, k_models, frames};
    TimeProvider time{graph, k_models, frames};
    std::shared_ptr<Scope> views = Scope::Create("Views", [this](ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(graph));
        builder.RegisterInstance(std::ref(assets));
        builder.RegisterInstance(AssetLoaderPriorityIntervals{{9'000, 10'000}, {1'000'000'000, 1'000'001'000}});
        RegisterAssetLoaders(builder);
    });
    std::vector<DisposableHandle> requests;
    VisibleGraphics graphics;
};

bool IsBelow(const SceneObject& object, const SceneObject& root)
{
    const SceneObject* above = &object;
    while (above && above != &root)
        above = above->Parent();
    return above;
}

// Returns how many seconds it takes to show a collection, from creating the first object to the data for the GPU.
double ShowCollection(Menu& menu)
{
    DrawList list;
    CompositeDisposable group;
    const auto start = std::chrono::steady_clock::now();

    SceneObject& page = menu.canvas.Object().AddChild("Collection", Fill());
    {
        Propagator::AutoPriorityProvider provider(k_views);
        Propagator::NodeGroupComposer composer(menu.graph, provider, group);
        for (int i = 0; i < k_cards; ++i)
        {
            const int column = i % 6;
            const int row = i / 6;
            SceneObject& slot = page.AddChild(
                "Slot",
                At({0, 1}, 160, 224).Right(static_cast<float>(10 + 178 * column)).Down(static_cast<float>(240 * row)));
            const std::string& id =
                menu.titleData.AllCards()[static_cast<std::size_t>(i) % menu.titleData.AllCards().size()];
            Instantiate(k_card, slot).Present(composer, {Propagator::ConstantValue::Create(id), nullptr}, *menu.views);
        }
    }
    menu.graph.Propagate(true);
    ArrangeLayouts();
    menu.graphics.Refresh();
    list.Build(menu.graphics, k_screenSize);
    const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - start;

    const std::size_t seen = std::ranges::count_if(page.Children(), [&](const auto& slot) {
        return std::ranges::any_of(
            menu.graphics.Entries(), [&](const auto& entry) { return IsBelow(*entry.object, *slot); });
    });
    Bench::Check(seen == k_cards, "all cards can be seen");
    group.Dispose();
    Destroy(page);
    menu.Frame();
    return passed.count();
}

void TimeIdleValues(Menu& menu)
{
    SceneObject& page = menu.canvas.Object().AddChild("Values", Fill());
    auto& source = page.Add<DataSource>();
    constexpr const char* k_paths[] = {
        "player.name", "player.trophies", "player.hc", "player.sc", "player.timeUntilAdsReset"};
    for (int i = 0; i < k_values; ++i)
        BindText(AddText(page, Top(12).Down(12 * static_cast<float>(i)), Type::small), k_paths[i % 5]);
    CompositeDisposable group;
    {
        const auto screen = Scope::Create("Screen", [&](ScopeBuilder& builder) {
            builder.RegisterInstance(std::ref(menu.player)).As<IObservablePlayerData>();
            builder.RegisterInstance(std::ref(menu.time)).As<IObservableTimeProvider>();
        });
        Propagator::AutoPriorityProvider provider(k_views);
        Propagator::NodeGroupComposer composer(menu.graph, provider, group);
        PresentData(
            composer, source, *menu.views,
            Propagator::ConstantValue::Create<std::shared_ptr<const IScreenInstanceData>>(
                std::make_shared<ScreenInstanceData>(0, TypeId(), screen)));
    }
    Renderer renderer;
    menu.Frame();
    menu.Frame();
    renderer.Draw(menu.graphics);
    Bench::Check(renderer.LastFrame().drawCalls > 0, "the values are shown");
    const double idle = Bench::Time([&] {
        menu.Frame();
        renderer.Draw(menu.graphics);
    });
    menu.Frame();
    renderer.Draw(menu.graphics);
    Bench::Check(renderer.LastFrame().drawCalls == 0, "an idle screen isn't drawn again");
    Bench::Row("an idle frame with 100 bound values", idle / 1e3, "us");
    group.Dispose();
}

} // namespace

void Bench::Elements()
{
    Heading("Elements of the menus");
    Menu menu;
    std::vector<double> runs(static_cast<std::size_t>(Runs(51)));
    std::ranges::generate(runs, [&] { return ShowCollection(menu); });
    std::ranges::sort(runs);
    Row("30 cards: built, bound, laid out and batched", runs[runs.size() / 2] * 1e3, "ms", 2);
    TimeIdleValues(menu);
    Bin::Empty();
}
