#include "views/battle/scene/Score.h"

#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/ScoreModel.h"
#include "framework/messaging/DialogMessages.h"
#include "platform/audio/AudioClip.h"
#include "platform/container/Scope.h"
#include "platform/drawing/FrostedGlass.h"
#include "platform/drawing/Image.h"
#include "platform/localization/LocalizedText.h"
#include "platform/pictures/RenderTexture.h"
#include "platform/scene/Screen.h"
#include "platform/scene/Turning.h"
#include "platform/stage/Stage.h"
#include "platform/text/Text.h"
#include "platform/ui/LinearGroup.h"
#include "views/battle/scene/BattleMusic.h"
#include "views/battle/scene/Loading.h"
#include "views/binding/Bind.h"
#include "views/content/AssetLoaderDatabase.h"
#include "views/content/AvatarRenderData.h"
#include "views/elements/RewardItem.h"
#include "views/entities/BattleCameraSettings.h"
#include "views/entities/MetagameBattler.h"
#include "views/framework/Instances.h"
#include "views/framework/Music.h"
#include "views/widgets/Disc.h"
#include "views/widgets/Style.h"
#include "views/widgets/TextNumberProvider.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_countingTime = 0.3F; // seconds that each number takes to count up
constexpr Vector2 k_slotSize{210, 265};
constexpr Vector2 k_slotDistance{250, -300};
constexpr int k_columns = 4;
constexpr float k_belowPanel = 390;
constexpr float k_fewScale = 1.28F; // scale of rewards that don't fill a row
constexpr float k_manyScale = 0.8F; // scale of rewards in two rows, which have to fit above the buttons
constexpr float k_manyHeight = 120; // how far everything else moves up for two rows

constexpr const char* k_resultEntries[] = {"score.victory", "score.defeat", "score.draw"};
constexpr Color k_walls[] = {Palette::chili, Palette::haze, Palette::sky};
constexpr Color k_lights[] = {Palette::gold, Palette::haze, Palette::sky};

constexpr float k_fighter = 1100; // wider than the screen, so that cut-off arms aren't visible

// Adds the player's fighter in front of frosted glass, through which the fight can still be seen.
OwnFighter AddOwnFighter(SceneObject& root, SceneObject& content, float up)
{
    constexpr float k_light = 960;
    constexpr float k_away = 900;
    OwnFighter ownFighter;
    ownFighter.glass = root.AddChild("Glass", Fill()).Add<FrostedGlass>();
    ownFighter.glass->Object().MoveFirst();
    ownFighter.light = content.AddChild("Light", At({0.5F, 0}, k_light, k_light).Up(up + 60)).Add<Disc>();
    ownFighter.light->SetTakesTouches(false);
    const Place place = At({0.5F, 0}, k_fighter, k_fighter).Up(up).Left(k_away);
    Image& fighter = AddPicture(content, place);
    fighter.Object().SetLocalScale({-1, 1, 1}); // mirrored, as on the loading screen
    fighter.Object().SetActive(false);
    ownFighter.fighter = fighter;
    ownFighter.beaten = content.AddChild("Beaten", place).Add<RawImage>();
    ownFighter.beaten->SetTakesTouches(false);
    ownFighter.beaten->Object().SetActive(false);
    ownFighter.music = AddMusic(root);
    return ownFighter;
}

// The area of everything but the buttons, centred in the space above them.
SceneObject& AddContent(SceneObject& root)
{
    constexpr float k_buttons = 240;
    return root.AddChild("Content", Centre(k_designWidth, 1680).Up(k_buttons / 2));
}

TextNumberProvider& AddNumber(SceneObject& panel, int line, const char* entry, const Type& type)
{
    constexpr float k_lineHeight = 62;
    const Place place = Top(k_lineHeight).Inset(60, 0).Down(68 + k_lineHeight * static_cast<float>(line));
    AddText(panel, place, type.Left(), entry);
    Text& number = AddText(panel, place, type.Right());
    number.SetText("0");
    return number.Object().Add<TextNumberProvider>();
}

// After matches between friends, which don't change trophies, the trophies are replaced by how often each friend has
// won. Another text tells if the friend wants a rematch.
void AddSeries(SceneObject& root, SceneObject& panel, const Place& place, SceneObject& trophies)
{
    Plate& series =
        AddPanel(panel, place, {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::gold, .lean = k_lean});
    Text& text = BindTexts(AddText(series, Fill().Inset(36, 0), Type::heading, "score.series"), {"match"});
    text.SetWraps(false);
    text.SetSmallestSize(Type::small.size);
    BindActive(series.Object(), "match.canRematch");
    BindInactive(trophies, "match.canRematch");

    Text& challenge = AddText(root, Bottom(90).Inset(Space::wide, 0).Up(250), Type::strong, "score.challenged");
    challenge.SetColor(Palette::gold);
    challenge.SetOutline(6, Palette::ink);
    BindActive(challenge.Object(), "match.isChallenged");
}

// Adds the result in front of everything else, because it falls onto the screen.
Text& AddBanner(SceneObject& content)
{
    SceneObject& banner = content.AddChild("Banner", At({0.5F, 0}, 1000, 300).Up(838));
    banner.SetLocalScale(2.5F);
    Text& result = AddText(banner, Fill(), Type::shout);
    result.SetWraps(false);
    result.SetSmallestSize(Type::title.size);
    result.SetColor(Palette::bone); // readable on each colour of the disc behind the fighter
    result.SetOutline(18, Palette::ink);
    return result;
}

// Everything shakes when the banner lands; then the numbers count up.
Sequence Animate(SceneObject& root, SceneObject& content, const ScorePresenter& view)
{
    constexpr float k_fall = 0.18F;
    Sequence timeline(root);
    timeline.Append(Tween(*view.resultLabel->Object().Parent(), k_scale, {1, 1, 1}, k_fall).Easing(Ease::InQuad));
    for (const auto& number :
         {view.healthValue, view.damageValue, view.overkillValue, view.totalValue, view.tokensValue})
        timeline.Append(Tween(number, k_numberFactor, 1, k_countingTime).Easing(Ease::OutQuad));
    const float height = content.AnchoredPosition().y;
    timeline.Insert(k_fall, Tween(content, k_anchoredY, height - 24, 0.04F))
        .Insert(k_fall + 0.04F, Tween(content, k_anchoredY, height, 0.25F).Easing(Ease::OutBack, 4));
    return timeline;
}

} // namespace

std::string SignedNumber(int number) { return (number > 0 ? "+" : "") + std::to_string(number); }

Vector2 RewardSlotPosition(int index, int count)
{
    const int columns = std::min(count, k_columns);
    const int column = index % columns;
    const int row = index / columns;
    return {
        k_slotDistance.x * (static_cast<float>(column) - static_cast<float>(columns - 1) / 2),
        k_slotDistance.y * (0.5F + static_cast<float>(row))};
}

void OwnFighter::SetColors(const Color& wall, const Color& around) const
{
    glass->SetColor(wall);
    light->SetColor(around);
}

void OwnFighter::Present(
    NodeGroupComposer& composer, const SharedValue<std::string>& address, bool isBeaten, Scope& resolver) const
{
    if (isBeaten)
        ShowBeaten(composer, address, resolver);
    else
        ShowPoster(composer, address, resolver);
}

void OwnFighter::PlayMusicAfter(
    NodeGroupComposer& composer, const std::string& closingTheme, const std::shared_ptr<Scope>& resolver) const
{
    const auto play = [music = music, resolver](NodeGroupComposer& group, float wait) {
        PlayMusic(group, ConstantValue::Create(std::string("ScoreTheme")), music, *resolver, 3, wait);
    };
    if (closingTheme.empty())
        return play(composer, 4);
    composer.SingleFactoryNode(
        resolver->Resolve<IAssetLoaderCreator<AudioClip>>()->LoadAsset(composer, ConstantValue::Create(closingTheme)),
        [play](NodeGroupComposer& child, const std::shared_ptr<const AudioClip>& clip) {
            constexpr float k_lastChord = 1; // seconds
            if (clip)
                play(child, static_cast<float>(clip->Seconds()) - k_lastChord);
        });
}

void OwnFighter::ShowPoster(NodeGroupComposer& composer, const SharedValue<std::string>& address, Scope& resolver) const
{
    const auto portrait =
        resolver.Resolve<IAssetLoaderCreator<LoadingAvatarRenderData>>()->LoadAsset(composer, address);
    composer.FunctionNode(
        [portrait, image = fighter] {
            const auto loaded = portrait->GetSilently();
            if (!image || !loaded || !loaded->texture)
                return;
            image->SetSprite(loaded->texture);
            image->Object().SetActive(true);
            Tween(image->Object(), k_anchoredX, 0, 0.3F).Easing(Ease::OutBack);
        },
        portrait);
}

void OwnFighter::ShowBeaten(NodeGroupComposer& composer, const SharedValue<std::string>& address, Scope& resolver) const
{
    if (!beaten)
        return;
    auto& battler = Instantiate(composer, k_metagameBattler);
    battler.Object().SetLayer(Layers::score);
    battler.Present(composer, {address, ConstantValue::Create(std::string("Beaten"))}, resolver);

    const Vector2 screen = CurrentScreen().size;
    const int pixels = static_cast<int>(std::min(screen.x, screen.y * 9 / 16) * k_fighter / k_designWidth);
    const auto target = RenderTexture::Make(pixels, pixels);
    Instantiate(composer, Template<Camera>("Fighter's camera", [target](SceneObject& root) -> Camera& {
                    constexpr Vector3 k_from{-1.2F, 0.95F, 2.85F};
                    constexpr Vector3 k_at{0.07F, 1.32F, 0};
                    root.SetLocalPosition(k_from);
                    root.SetLocalRotation(LookRotation(k_at - k_from));
                    auto& camera = root.Add<Camera>();
                    camera.SetFieldOfView(32);
                    camera.SetLayers(1U << Layers::score);
                    camera.SetTarget(target);
                    return camera;
                }));
    beaten->SetTexture(target);
    beaten->Object().SetActive(true);
    Tween(beaten->Object(), k_anchoredX, 0, 0.3F).Easing(Ease::OutBack);
}

void ScorePresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto score = screen.Model<IObservableScoreModel>(composer);
    const auto definition = screen.Model<IObservableBattleDefinitionModel>(composer);
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto scores = GetValue(subscriptions, score);
        const auto battle = GetValue(subscriptions, definition);
        if (!view || !scores || !battle)
            return;
        const auto result = GetValue(subscriptions, scores->BattleResult());
        const auto views = GetValue(subscriptions, battle->BattleViewDefinition());
        const auto player = static_cast<std::size_t>(GetValue(subscriptions, battle->LocalPlayerIndex()));
        if (result && views)
            view->Show(*result, views->battlerViews.at(player).name);
    });
    const auto result =
        ExtractToValue(score, composer, [](const auto& scores) { return scores ? scores->BattleResult() : nullptr; });
    const auto isDefeat = SelectToValue(result, composer, [](const auto& current) {
        return current && current->resultType == BattleResult::ResultTypes::Defeat;
    });
    composer.SingleFactoryNode(
        isDefeat, [fighter = ownFighter, address = AvatarAddress(composer, definition, false), scope = screen.scope](
                      NodeGroupComposer& child, bool isBeaten) { fighter.Present(child, address, isBeaten, *scope); });
    const auto closingTheme = SelectToValue(
        result, composer, [](const auto& current) { return current ? ClosingTheme(*current) : std::string(); });
    composer.SingleFactoryNode(
        closingTheme, [fighter = ownFighter, scope = screen.scope](NodeGroupComposer& child, const std::string& theme) {
            fighter.PlayMusicAfter(child, theme, scope);
        });

    composer.SmartFunctionNode([=, text = trophiesValue](auto& subscriptions) {
        if (const auto scores = GetValue(subscriptions, score); text && scores)
            text->SetText(SignedNumber(GetValue(subscriptions, scores->TrophiesDelta())));
    });
    PresentRewards(composer, score, screen);
}

void ScorePresenter::PresentRewards(
    NodeGroupComposer& composer, const SharedValue<std::shared_ptr<IObservableScoreModel>>& score,
    const PresentedScreen& screen)
{
    const auto rewards =
        ExtractToValue(score, composer, [](const auto& scores) { return scores ? scores->Rewards() : nullptr; });
    composer.SingleFactoryNode(
        rewards, [=, container = rewardsContainer, upper = upperPart, instance = screen.instance,
                  scope = screen.scope](NodeGroupComposer& child, const SharedList<Reward>& list) {
            if (!container || !upper || !list)
                return;
            const auto count = static_cast<int>(list->size());
            container->SetLocalScale(count < k_columns ? k_fewScale : count > k_columns ? k_manyScale : 1);
            const float up = count > k_columns ? k_manyHeight : 0;
            upper->SetAnchoredPosition({0, up});
            container->SetAnchoredPosition({0, k_belowPanel + up});
            for (int i = 0; i < count; ++i)
            {
                const Vector2 position = RewardSlotPosition(i, count);
                SceneObject& slot = container->AddChild(
                    Format("Slot {0}", i), {{0.5F, 1}, {0.5F, 1}, {0.5F, 0.5F}, position, k_slotSize});
                child.RegisterOnDispose([slot = Ref(slot)] { Destroy(slot); });
                Instantiate(child, k_rewardItem, slot)
                    .Present(
                        child,
                        {instance, slot, ConstantValue::True(),
                         ConstantValue::Create((*list)[static_cast<std::size_t>(i)])},
                        scope, true);
            }
        });
}

void ScorePresenter::Show(const BattleResult& result, const std::string& playerName)
{
    const auto type = static_cast<std::size_t>(result.resultType);
    Localized(*resultLabel).SetReference("Core", k_resultEntries[type]);
    ownFighter.SetColors(k_walls[type], k_lights[type]);
    playerNameLabel->SetText(playerName);
    healthValue->baseValue = result.health;
    damageValue->baseValue = result.damage;
    overkillValue->baseValue = result.overkill;
    totalValue->baseValue = result.health + result.damage + result.overkill;
    tokensValue->baseValue = result.dailyTrainingProgress;
    timeline.SetTime(0);
    timeline.Play();
}

ScorePresenter& BuildScore(SceneObject& root)
{
    auto& view = AddScreen<ScorePresenter>(root);
    SceneObject& content = AddContent(root);
    SceneObject& upper = content.AddChild("Upper part", Fill());
    view.upperPart = upper;
    view.ownFighter = AddOwnFighter(root, upper, 670);

    Plate& panel = AddPanel(upper, At({0.5F, 0}, 960, 400).Up(404));
    Plate& name = AddPanel(panel, At({0, 1}, 520, 112).Right(26).Up(60), Surface::chili);
    view.playerNameLabel = AddText(name, Fill().Inset(34, 0), Type::heading);
    view.playerNameLabel->SetWraps(false);
    view.playerNameLabel->SetSmallestSize(Type::strong.size);
    view.playerNameLabel->SetRich(false);
    view.healthValue = AddNumber(panel, 0, "score.health", Type::body);
    view.damageValue = AddNumber(panel, 1, "score.damage", Type::body);
    view.overkillValue = AddNumber(panel, 2, "score.overkill", Type::body);
    view.totalValue = AddNumber(panel, 3, "score.total", {Type::Face::Display, 64});
    view.tokensValue = AddNumber(panel, 4, "score.tokens", Type::strong);

    const Place corner = At({1, 1}, 340, 112).Left(26).Up(60);
    Plate& trophies =
        AddPanel(panel, corner, {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::gold, .lean = k_lean});
    AddPicture(trophies, At({0, 0.5F}, 100, 100).Right(40), "Trophy");
    view.trophiesValue = AddText(trophies, Fill(), Type::heading);
    view.trophiesValue->Object().SetOffsets({140, 0}, {-30, 0}); // beside the trophy
    AddSeries(root, panel, corner, trophies.Object());
    view.rewardsContainer =
        content.AddChild("Rewards", {{0.5F, 0}, {0.5F, 0}, {0.5F, 1}, {0, k_belowPanel}, {1000, 300}});

    SceneObject& buttons = AddRow(root, At({0.5F, 0}, k_designWidth - 2 * Space::wide, 170).Up(70), Space::usual);
    AddButton(buttons, Look::quiet, "score.leave", Publish<AcceptMessage>(view));
    // Friends can have a rematch. After a match with a stranger, the next opponent is somebody else.
    BindActive(
        AddButton(buttons, Look::primary, "score.rematch", Publish<RematchMessage>(view)).Object(), "match.canRematch");
    BindInactive(
        AddButton(buttons, Look::primary, "score.next-fight", Publish<RematchMessage>(view)).Object(),
        "match.canRematch");

    // They lie where the cards were. If they took touches at once, the last taps of the fight would press them.
    auto& group = buttons.Add<CanvasGroup>();
    group.SetTakesTouches(false);
    group.SetAlpha(0);
    Tween(group, k_alpha, 1, 0.2F).After(0.4F).Then([group = Ref(group)] { group->SetTakesTouches(true); });

    view.resultLabel = AddBanner(upper);
    view.timeline = Animate(root, content, view);
    return view;
}

void TutorialCompletePresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    ownFighter.Present(
        composer, AvatarAddress(composer, screen.Model<IObservableBattleDefinitionModel>(composer), false), false,
        *screen.scope);
    ownFighter.PlayMusicAfter(composer, "", screen.scope);
}

TutorialCompletePresenter& BuildTutorialComplete(SceneObject& root)
{
    auto& view = AddScreen<TutorialCompletePresenter>(root);
    SceneObject& content = AddContent(root);
    view.ownFighter = AddOwnFighter(root, content, 500);
    view.ownFighter.SetColors(k_walls[0], k_lights[0]);
    Plate& panel = AddPanel(content, At({0.5F, 0}, 960, 280).Up(300));
    AddText(panel, Fill().Inset(70, 40).Down(25), Type::strong, "tutorial.complete-message");
    Text& title = AddText(content, At({0.5F, 0}, 1000, 240).Up(500), {Type::Face::Display, 170}, "tutorial.complete");
    title.SetColor(Palette::bone);
    title.SetOutline(14, Palette::ink);
    title.SetWraps(false);
    title.SetSmallestSize(Type::heading.size);
    AddButton(root, At({0.5F, 0}, 760, 190).Up(160), Look::primary, "tutorial.leave", Publish<AcceptMessage>(view));
    return view;
}

} // namespace ZUB
