#include "views/battle/scene/Score.h"

#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/ScoreModel.h"
#include "framework/messaging/DialogMessages.h"
#include "platform/drawing/FrostedGlass.h"
#include "platform/localization/LocalizedText.h"
#include "platform/text/Text.h"
#include "platform/ui/LinearGroup.h"
#include "views/binding/Bind.h"
#include "views/elements/RewardItem.h"
#include "views/widgets/Burst.h"
#include "views/widgets/Style.h"
#include "views/widgets/TextNumberProvider.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_countingTime = 0.5F; // seconds for each number
constexpr Vector2 k_slotSize{210, 265};
constexpr Vector2 k_slotDistance{250, -300};
constexpr int k_columns = 4;
constexpr float k_fewScale = 1.3F;   // where a row isn't full
constexpr float k_manyScale = 0.62F; // two rows, above the buttons

constexpr const char* k_resultEntries[] = {"score.victory", "score.defeat", "score.draw"};
constexpr Color k_resultColors[] = {Palette::gold, Palette::haze, Palette::sky};

// What stands before it is still to be seen, but no longer counts.
void AddGlass(SceneObject& root) { root.AddChild("Glass", Fill()).Add<FrostedGlass>().SetColor(Palette::haze); }

TextNumberProvider& AddNumber(SceneObject& panel, int line, const char* entry, const Type& type)
{
    constexpr float k_lineHeight = 84;
    const Place place = Top(k_lineHeight).Inset(60, 0).Down(84 + k_lineHeight * static_cast<float>(line));
    AddText(panel, place, type.Left(), entry);
    Text& number = AddText(panel, place, type.Right());
    number.SetText("0");
    return number.Object().Add<TextNumberProvider>();
}

// In the trophies' place, as a friend costs none: how often each has won, and whether the friend wants more.
void AddSeries(SceneObject& root, SceneObject& trophies)
{
    Plate& series = AddPanel(
        root, Centre(620, 130).Down(190),
        {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::gold, .lean = k_lean});
    BindTexts(AddText(series, Fill().Inset(50, 0), Type::heading, "score.series"), {"match"}).SetWraps(false);
    BindActive(series.Object(), "match.canRematch");
    BindInactive(trophies, "match.canRematch");

    Text& challenge = AddText(root, Bottom(90).Inset(Space::wide, 0).Up(270), Type::strong, "score.challenged");
    challenge.SetColor(Palette::gold);
    BindActive(challenge.Object(), "match.isChallenged");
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
    composer.SmartFunctionNode([=, text = trophiesValue](auto& subscriptions) {
        if (const auto scores = GetValue(subscriptions, score); text && scores)
            text->SetText(SignedNumber(GetValue(subscriptions, scores->TrophiesDelta())));
    });

    const auto rewards =
        ExtractToValue(score, composer, [](const auto& scores) { return scores ? scores->Rewards() : nullptr; });
    composer.SingleFactoryNode(
        rewards, [=, container = rewardsContainer, instance = screen.instance,
                  scope = screen.scope](NodeGroupComposer& child, const SharedList<Reward>& list) {
            if (!container || !list)
                return;
            const auto count = static_cast<int>(list->size());
            container->SetLocalScale(count < k_columns ? k_fewScale : count > k_columns ? k_manyScale : 1);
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
    resultLabel->SetColor(k_resultColors[type]);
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
    AddGlass(root);

    Plate& panel = AddPanel(root, Centre(860, 580).Up(180));
    Plate& name = AddPanel(panel, At({0, 1}, 620, 120).Left(26).Up(66), Surface::chili);
    view.playerNameLabel = AddText(name, Fill().Inset(40, 0), Type::heading);
    view.playerNameLabel->SetWraps(false);
    view.playerNameLabel->SetSmallestSize(Type::strong.size);
    view.playerNameLabel->SetRich(false);
    view.healthValue = AddNumber(panel, 0, "score.health", Type::body);
    view.damageValue = AddNumber(panel, 1, "score.damage", Type::body);
    view.overkillValue = AddNumber(panel, 2, "score.overkill", Type::body);
    view.totalValue = AddNumber(panel, 3, "score.total", Type::strong);
    view.tokensValue = AddNumber(panel, 4, "score.tokens", Type::strong);

    Plate& trophies = AddPanel(
        root, Centre(400, 130).Down(190),
        {.fill = Palette::ink, .line = Palette::ink, .ink = Palette::gold, .lean = k_lean});
    AddPicture(trophies, At({0, 0.5F}, 110, 110).Right(50), "Trophy");
    view.trophiesValue = AddText(trophies, Fill(), Type::heading);
    view.trophiesValue->Object().SetOffsets({160, 0}, {-30, 0}); // beside the trophy
    AddSeries(root, trophies.Object());
    view.rewardsContainer = root.AddChild("Rewards", Centre(1000, 300).Down(455));

    SceneObject& buttons = AddRow(root, Bottom(170).Inset(Space::wide, 0).Up(70), Space::usual);
    AddButton(buttons, Look::quiet, "score.leave", Publish<AcceptMessage>(view));
    // A friend fights once more; among strangers, somebody else comes.
    BindActive(
        AddButton(buttons, Look::primary, "score.rematch", Publish<RematchMessage>(view)).Object(), "match.canRematch");
    BindInactive(
        AddButton(buttons, Look::primary, "score.next-fight", Publish<RematchMessage>(view)).Object(),
        "match.canRematch");

    // In front of all, as it falls onto the screen.
    SceneObject& banner = root.AddChild("Banner", Top(420).Down(72));
    view.resultLabel = AddText(banner, Fill(), Type::shout);
    view.resultLabel->SetWraps(false);
    view.resultLabel->SetSmallestSize(Type::title.size);
    view.resultLabel->SetOutline(14, Palette::ink);

    view.timeline = Sequence(root);
    banner.SetLocalScale(2.5F);
    view.timeline.Append(Tween(banner, k_scale, {1, 1, 1}, 0.18F).Easing(Ease::InQuad));
    for (const auto& number :
         {view.healthValue, view.damageValue, view.overkillValue, view.totalValue, view.tokensValue})
        view.timeline.Append(Tween(number, k_numberFactor, 1, k_countingTime).Easing(Ease::OutQuad));
    return view;
}

TutorialCompletePresenter& BuildTutorialComplete(SceneObject& root)
{
    auto& view = AddScreen<TutorialCompletePresenter>(root);
    AddGlass(root);
    Text& title = AddText(root, Centre(980, 420).Up(240), Type::title, "tutorial.complete");
    title.SetColor(Palette::gold);
    title.SetOutline(12, Palette::ink);
    title.SetSmallestSize(Type::heading.size);
    Text& message = AddText(root, Centre(860, 240).Down(60), Type::strong, "tutorial.complete-message");
    message.SetColor(Palette::bone);
    AddButton(root, Bottom(190).Inset(160, 0).Up(160), Look::primary, "tutorial.leave", Publish<AcceptMessage>(view));
    return view;
}

} // namespace ZUB
