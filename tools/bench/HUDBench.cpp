#include "battle/content/BattleContent.h"
#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/BattleInputModel.h"
#include "battle/runtime/PlayerInputs.h"
#include "battle/runtime/TestMatch.h"
#include "platform/assets/AssetFolder.h"
#include "platform/base/Preferences.h"
#include "platform/container/ScopeBuilder.h"
#include "platform/drawing/Renderer.h"
#include "platform/localization/Localization.h"
#include "platform/pictures/OpenGL.h"
#include "platform/pictures/PictureAssets.h"
#include "platform/scene/Canvas.h"
#include "platform/scene/Place.h"
#include "platform/scene/Scenes.h"
#include "platform/scene/Screen.h"
#include "platform/scene/VisibleGraphics.h"
#include "platform/tween/Tweens.h"
#include "platform/ui/LayoutPass.h"
#include "tools/bench/Benches.h"
#include "tools/bench/Harness.h"
#include "views/battle/hud/BattleHUD.h"
#include "views/battle/hud/GuardButtonControl.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/CardViewData.h"
#include "views/content/ViewContent.h"

using namespace Platform;
using namespace ZUB;

namespace
{

constexpr Vector2 k_screenSize{720, 1280};
constexpr int k_ticks = 9000;

// Maps the simulation's test cards to real cards, so that the HUD can show them.
struct CardNames final : ISimulationIdToAssetIdMapper
{
    std::vector<std::string> cards{"AxeKick", "EnergyBall", "GroundPound", "DynamicEntry",
                                   "Flurry",  "SpinKick",   "ShieldBash",  "BackstepShot"};
    std::vector<std::string> none;

    const std::string* GetCardId(int index) const override { return &cards.at(static_cast<std::size_t>(index)); }
    const std::string* GetStateId(int) const override { return nullptr; }
    const std::string* GetProjectileStateId(int) const override { return nullptr; }
    const std::string* GetHitId(int) const override { return nullptr; }
    const std::vector<std::string>& GetCardIds() const override { return cards; }
    const std::vector<std::string>& GetStateIds() const override { return none; }
    const std::vector<std::string>& GetProjectileStateIds() const override { return none; }
    const std::vector<std::string>& GetHitIds() const override { return none; }
};

// A fight with random inputs, of which only the HUD is shown.
struct ShownMatch : TestMatch
{
    ShownMatch()
    {
        SetScreen({.size = k_screenSize, .safeArea = {{}, k_screenSize}});
        canvas.SetFillsScreen(true);
        canvas.SetScaleFactor(k_screenSize.x / 1080);
        const std::initializer_list<std::string_view> extensions{".png"};
        RegisterPictures(assets, std::make_shared<AssetFolder>("content/textures", extensions));
        RegisterBattleContent(assets, OpenBattleContent());
        RegisterViewContent(assets);
        for (const std::string& card : CardNames().cards)
            cards.push_back(assets.Load<CardBasicViewData>(card));
        while (std::ranges::any_of(cards, [](const auto& card) { return card.Status() == AssetLoadStatus::None; }))
            frameLoop.Step(0);

        definition.SetBattleView(
            std::make_shared<BattleViewDefinition>(BattleViewDefinition{{{"Ada", ""}, {"Chidi", ""}}, ""}), 0, false);
        model.SetSimulationIdToAssetIdMapper(std::make_shared<CardNames>());
        const auto inputs = TestContent::CreateFight(5, k_ticks);
        for (auto& codes : inputs->players)
            codes.resize(k_ticks);
        TestContent::Settings settings;
        settings.health = 1'000'000; // nobody is knocked out
        Begin(std::make_shared<BattleInputs>(std::vector{inputs->players[0], inputs->players[1]}), settings);

        const auto unowned = [](auto& of) {
            return std::shared_ptr<std::decay_t<decltype(of)>>(std::shared_ptr<void>(), &of);
        };
        BattleHUDPresenter& hud = Instantiate(k_battleHUD, canvas);
        hud.guardButtonControl->Object().SetActive(true);
        Propagator::AutoPriorityProvider provider({10'000, 1'000'000'000});
        Propagator::NodeGroupComposer composer(graph, provider, group);
        const BattleHUDState state = ReadBattle(
            composer,
            {Propagator::ConstantValue::Create<std::shared_ptr<IObservableBattleDefinitionModel>>(unowned(definition)),
             Propagator::ConstantValue::Create<std::shared_ptr<IObservableBattleSimulationModel>>(unowned(model)),
             Propagator::ConstantValue::Create<std::shared_ptr<IObservableBattleInputModel>>(unowned(input))});
        hud.PresentElements(
            composer, state, Propagator::ConstantValue::Create<std::shared_ptr<IMessageBusPublisher>>(nullptr), *views);
    }
    ~ShownMatch() override
    {
        group.Dispose();
        SetScreen({});
    }

    void Show()
    {
        frameLoop.Step(1.0 / 60);
        graph.Propagate(true);
        ArrangeLayouts();
    }

    Tweens tweens{frameLoop};
    Scenes scenes{frameLoop};
    Canvas& canvas = scenes.Active().AddObject("Canvas").Add<Canvas>();
    std::unique_ptr<IPreferences> preferences = OpenPreferences("");
    Localization localization{*preferences};
    BattleDefinitionModel definition{graph, {100, 200}};
    BattleInputModel input{graph, {200, 300}};
    std::shared_ptr<Scope> views = Scope::Create("Views", [this](ScopeBuilder& builder) {
        builder.RegisterInstance(std::ref(graph));
        builder.RegisterInstance(std::ref(assets));
        builder.RegisterInstance(AssetLoaderPriorityIntervals{{9'000, 10'000}, {1'000'000'000, 1'000'001'000}});
        RegisterAssetLoaders(builder);
    });
    std::vector<AssetRequest<CardBasicViewData>> cards;
    CompositeDisposable group;
};

} // namespace

void Bench::HUD()
{
    Heading("The HUD of a fight");
    ShownMatch match;
    int frame = 0;
    const auto step = [&] { match.Frame(++frame % k_ticks); };
    for (int i = 0; i < 600; ++i)
    {
        step();
        match.Show();
    }

    std::vector<double> frames;
    for (int i = 0; i < Runs(3000); ++i)
    {
        step();
        frames.push_back(TimeSpread([&] { match.Show(); }, 1).median);
    }
    std::ranges::sort(frames);
    Row("a frame besides drawing", frames[frames.size() / 2] / 1e3, "us", 100);
    Row("the slowest of 100", frames[frames.size() * 99 / 100] / 1e3, "us", 500);

    Renderer renderer;
    VisibleGraphics graphics;
    const auto draw = [&] {
        renderer.RedrawAll();
        renderer.Draw(graphics);
        glFinish();
    };
    draw();
    Check(renderer.LastFrame().drawCalls > 0, "the HUD can be seen");
    Row("draw calls", static_cast<double>(renderer.LastFrame().drawCalls), "");
    Row("drawing it at 720 x 1280", Time(draw) / 1e6, "ms", 3);
}
