#include "views/battle/scene/Loading.h"

#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "platform/base/Text.h"
#include "platform/container/Scope.h"
#include "platform/drawing/Image.h"
#include "platform/scene/Canvas.h"
#include "platform/text/Text.h"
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

constexpr int k_preparing = 300; // ticks before the first
constexpr int k_approach = 900;  // before those

// Half of a poster.
struct Side
{
    Image& fighter; // unseen until he has a picture
    Text& name;
};

Side AddSide(SceneObject& root, const Place& place, const Color& wall, const Color& rays, float nameHeight)
{
    constexpr float k_frame = 12;
    constexpr float k_fighter = 1060; // as wide as the screen, so that nobody's arm ends beside the frame
    constexpr float k_above = 60;     // the frame, which he breaks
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

} // namespace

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
        const int player = GetValue(subscriptions, model->LocalPlayerIndex());
        address->SetValue(
            battle->battlerViews.at(static_cast<std::size_t>(isOpponent ? 1 - player : player)).readyPlayerMeUrl);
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
    AddPicture(root, Fill()).SetColor(Palette::ink);
    const Side opponent = AddSide(root, {{0, 0.54F}, {1, 1}, {0.5F, 0.5F}, {}, {}}, Palette::night, Palette::dusk, 92);
    view.opponentBattlerImage = opponent.fighter;
    view.opponentBattlerName = opponent.name;
    const Side local =
        AddSide(root, {{0, 0.16F}, {1, 0.53F}, {0.5F, 0.5F}, {}, {}}, Palette::chili, Palette::ember, 24);
    local.fighter.Object().SetLocalScale({-1, 1, 1}); // towards the other one
    view.localBattlerImage = local.fighter;
    view.localBattlerName = local.name;

    Plate& versus = AddPanel(
        root, {{0.15F, 0.535F}, {0.15F, 0.535F}, {0.5F, 0.5F}, {}, {230, 170}},
        {.fill = Palette::gold, .line = Palette::ink, .ink = Palette::ink, .lineWidth = Line::touch, .lean = k_lean});
    Text& against = AddText(versus, Fill(), Type::title);
    against.SetText("VS");
    against.SetColor(Palette::ink);

    view.loadingText = AddText(root, Bottom(80).Up(190), Type::strong, "battle.loading");
    view.preparingText = AddText(root, Bottom(80).Up(190), Type::strong, "battle.preparing");
    view.loadingBar = AddBar(root, Bottom(72).Up(100).Inset(120, 0), Palette::gold);
    view.loadingPercentageText = AddText(root, Bottom(60).Up(30), Type::small);
    for (const auto& text : {view.loadingText, view.preparingText, view.loadingPercentageText})
        text->SetColor(Palette::bone);
    return view;
}

} // namespace ZUB
