#include "views/battle/scene/Loading.h"

#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "platform/base/Text.h"
#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "platform/scene/Canvas.h"
#include "platform/text/Text.h"
#include "platform/tween/Tween.h"
#include "views/battle/SecondColors.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/AvatarRenderData.h"
#include "views/widgets/Burst.h"
#include "views/widgets/Style.h"
#include "views/widgets/UIFilledBar.h"

#include <algorithm>
#include <cmath>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr int k_preparing = 300; // ticks at the end, in which "preparing" replaces "loading"
constexpr int k_approach = 900;  // ticks of loading before k_preparing
constexpr int k_last = 4;        // ticks before the battle begins, when the screen's halves slide apart

constexpr float k_seam = 0.535F; // the height at which the two halves meet, as a share of the screen's height
constexpr float k_enter = 0.25F; // seconds that the fighters take to slide in
constexpr float k_wait = 0.15F;
constexpr float k_part = 0.25F;

// Half of the loading screen, which shows one fighter.
struct Side
{
    Image& fighter; // hidden until the picture is loaded, then slides in
    Text& name;
};

Side AddSide(SceneObject& root, const Place& place, const Color& wall, const Color& rays, float nameHeight)
{
    constexpr float k_frame = 12;
    constexpr float k_fighter = 1060; // as wide as the screen, so that the frame hides where arms are cut off
    constexpr float k_above = 60;     // how far the fighter rises above the frame
    Plate& side =
        AddPanel(root, place, {.fill = wall, .line = Palette::ink, .ink = Palette::bone, .lineWidth = k_frame});
    side.Object().AddChild("Rays", Fill().Inset(k_frame, k_frame)).Add<Burst>().SetColor(rays);

    SceneObject& window = side.Object().AddChild(
        "Fighter", Fill().Inset(k_frame, k_frame / 2 - k_above / 2).Up(k_above / 2 + k_frame / 2));
    window.Add<Mask>();
    Image& fighter = AddPicture(window, At({0.5F, 1}, k_fighter, k_fighter));
    fighter.Object().SetActive(false);

    Plate& banner = AddPanel(
        side, Bottom(120).Up(nameHeight).Inset(60, 0), {.fill = Palette::ink, .ink = Palette::bone, .lean = k_lean});
    Text& name = AddText(banner, Fill().Inset(50, 0), Type::title);
    name.SetSmallestSize(Type::strong.size);
    name.SetRich(false);
    return {fighter, name};
}

// Slides half of the loading screen away. It waits for a moment, because the fighters only appear after the
// loading screen has ended.
void Part(SceneObject& half, float way)
{
    SceneObject* canvas = &half;
    while (canvas->Parent())
        canvas = canvas->Parent();
    half.SetParent(canvas, Keep::Place);
    Tween(half, k_anchoredY, half.AnchoredPosition().y + way * half.Size().y, k_part)
        .After(k_wait)
        .Easing(Ease::InQuad)
        .Then([half = Ref(half)] { Destroy(half); });
}

} // namespace

std::string PosterOf(const BattleViewDefinition& battle, int localPlayer, bool isOpponent)
{
    const auto avatar = [&battle](int player) -> const std::string& {
        return battle.battlerViews.at(static_cast<std::size_t>(player)).readyPlayerMeUrl;
    };
    const std::string& own = avatar(localPlayer);
    const std::string& other = avatar(1 - localPlayer);
    return !isOpponent ? own : other == own ? TwinPosterOf(other) : other;
}

SharedValue<std::string> AvatarAddress(
    NodeGroupComposer& composer, const SharedValue<std::shared_ptr<IObservableBattleDefinitionModel>>& definition,
    bool isOpponent)
{
    const auto address = composer.ReactiveProperty<std::string>();
    composer.SmartFunctionNode([=](auto& subscriptions) {
        const auto model = GetValue(subscriptions, definition);
        const auto battle = model ? GetValue(subscriptions, model->BattleViewDefinition()) : nullptr;
        if (!battle)
            return address->SetValue("");
        address->SetValue(PosterOf(*battle, GetValue(subscriptions, model->LocalPlayerIndex()), isOpponent));
    });
    return composer.Convert(address);
}

float LoadingProgress(int adjustedFrame)
{
    const auto left = static_cast<float>(std::max(-adjustedFrame, 0));
    if (left < k_preparing)
        return 0.9F + 0.1F * (1 - left / k_preparing);
    const float elapsed = std::clamp(1 - (left - k_preparing) / k_approach, 0.0F, 1.0F);
    return 0.9F * std::pow(elapsed, 1.5F);
}

void LoadingPresenter::SetAdjustedFrame(int frame)
{
    if (!lowerHalf) // destroyed already, if the server holds the clock just before the first tick
        return;
    if (frame >= -k_last && upperHalf && upperHalf->Parent() == &Object())
    {
        Part(*lowerHalf, -k_seam);
        Part(*upperHalf, 1 - k_seam); // second, so that it's in front: its "VS" spans both halves
    }
    const float progress = LoadingProgress(frame);
    loadingText->Object().SetActive(-frame >= k_preparing);
    preparingText->Object().SetActive(-frame < k_preparing);
    loadingBar->SetValue(progress);
    loadingPercentageText->SetText(Format("{0}%", static_cast<int>(std::lround(progress * 100))));
}

void LoadingPresenter::ReadyNextPicture()
{
    constexpr std::string_view k_pictures[] = {"Bolt", "Shield", "Arrow", "Finger"};
    if (_readyPictures < std::size(k_pictures))
        SpriteOf(k_pictures[_readyPictures++]);
}

void LoadingPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto definition = screen.Model<IObservableBattleDefinitionModel>(composer);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto model = GetValue(subscriptions, definition);
        const auto battle = model ? GetValue(subscriptions, model->BattleViewDefinition()) : nullptr;
        if (!view || !battle)
            return;
        const int player = GetValue(subscriptions, model->LocalPlayerIndex());
        const auto name = [&](int index) { return battle->battlerViews.at(static_cast<std::size_t>(index)).name; };
        view->localBattlerName->SetText(name(player));
        view->opponentBattlerName->SetText(name(1 - player));
    });

    const auto portraits = screen.scope->Resolve<IAssetLoaderCreator<LoadingAvatarRenderData>>();
    for (const auto& [image, isOpponent] : {std::pair(localBattlerImage, false), {opponentBattlerImage, true}})
    {
        const auto portrait = portraits->LoadAsset(composer, AvatarAddress(composer, definition, isOpponent));
        composer.FunctionNode(
            [=] {
                const auto loaded = portrait->GetSilently();
                if (!image || !loaded || !loaded->texture)
                    return;
                image->SetSprite(loaded->texture);
                image->Object().SetActive(true);
                Tween(image->Object(), k_anchoredX, 0, k_enter).Easing(Ease::OutBack);
            },
            portrait);
    }

    const auto simulation = screen.Model<IObservableBattleSimulationModel>(composer);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        if (const auto model = GetValue(subscriptions, simulation); view && model)
        {
            view->SetAdjustedFrame(GetValue(subscriptions, model->AdjustedFrame()));
            view->ReadyNextPicture();
        }
    });
}

LoadingPresenter& BuildLoading(SceneObject& root)
{
    auto& view = AddScreen<LoadingPresenter>(root);
    SceneObject& lower = root.AddChild("Lower half", Fill());
    SceneObject& upper = root.AddChild("Upper half", Fill());
    view.lowerHalf = lower;
    view.upperHalf = upper;
    AddPicture(lower, {{0, 0}, {1, k_seam}, {0.5F, 0.5F}, {}, {}}).SetColor(Palette::ink);
    AddPicture(upper, {{0, k_seam}, {1, 1}, {0.5F, 0.5F}, {}, {}}).SetColor(Palette::ink);
    const Side opponent = AddSide(upper, {{0, 0.54F}, {1, 1}, {0.5F, 0.5F}, {}, {}}, Palette::night, Palette::dusk, 92);
    constexpr float k_away = 900;
    opponent.fighter.Object().SetAnchoredPosition({k_away, opponent.fighter.Object().AnchoredPosition().y});
    view.opponentBattlerImage = opponent.fighter;
    view.opponentBattlerName = opponent.name;
    const Side local =
        AddSide(lower, {{0, 0.16F}, {1, 0.53F}, {0.5F, 0.5F}, {}, {}}, Palette::chili, Palette::ember, 24);
    local.fighter.Object().SetLocalScale({-1, 1, 1}); // mirrored, to face the opponent
    local.fighter.Object().SetAnchoredPosition({-k_away, local.fighter.Object().AnchoredPosition().y});
    view.localBattlerImage = local.fighter;
    view.localBattlerName = local.name;

    Plate& versus = AddPanel(
        upper, {{0.15F, k_seam}, {0.15F, k_seam}, {0.5F, 0.5F}, {}, {230, 170}},
        {.fill = Palette::gold, .line = Palette::ink, .ink = Palette::ink, .lineWidth = Line::touch, .lean = k_lean});
    Text& against = AddText(versus, Fill(), Type::title);
    against.SetText("VS");
    against.SetColor(Palette::ink);
    versus.Object().SetLocalScale(2.5F);
    Tween(versus.Object(), k_scale, {1, 1, 1}, k_enter).Easing(Ease::InQuad);

    view.loadingText = AddText(lower, Bottom(80).Up(190), Type::strong, "battle.loading");
    view.preparingText = AddText(lower, Bottom(80).Up(190), Type::strong, "battle.preparing");
    view.loadingBar = AddBar(lower, Bottom(72).Up(100).Inset(120, 0), Palette::gold);
    view.loadingPercentageText = AddText(lower, Bottom(60).Up(30), Type::small);
    for (const auto& text : {view.loadingText, view.preparingText, view.loadingPercentageText})
        text->SetColor(Palette::bone);
    return view;
}

} // namespace ZUB
