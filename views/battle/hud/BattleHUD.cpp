#include "views/battle/hud/BattleHUD.h"

#include "battle/runtime/BattleDefinitionModel.h"
#include "battle/runtime/BattleInputModel.h"
#include "battle/runtime/BattleTutorialStepModel.h"
#include "battle/runtime/IObservableBattleSimulationModel.h"
#include "framework/messaging/DialogMessages.h"
#include "platform/drawing/Image.h"
#include "platform/tween/Tween.h"
#include "player/settings/BattleHUDConfig.h"
#include "views/battle/hud/ActionWheelControl.h"
#include "views/battle/hud/Announcer.h"
#include "views/battle/hud/Bars.h"
#include "views/battle/hud/BattleTutorial.h"
#include "views/battle/hud/GuardButtonControl.h"
#include "views/battle/hud/Hand.h"
#include "views/battle/hud/HitCounter.h"
#include "views/battle/hud/SuperSequence.h"
#include "views/widgets/SafeArea.h"
#include "views/widgets/Style.h"
#include "views/widgets/Touchable.h"

#include <algorithm>

namespace ZUB
{

using namespace Platform;
using namespace Propagator;

namespace
{

constexpr float k_belowBars = 186;
constexpr float k_handHeight = 400;
constexpr float k_lowerHalf = 760; // the height of the controls, from the hand up to the guard button
constexpr float k_atTheirFeet = 800;
constexpr float k_leaving = 0.3F; // seconds that the controls take to slide out

} // namespace

void BattleHUDPresenter::OnPresent(NodeGroupComposer& composer, const PresentedScreen& screen)
{
    const auto definition = screen.Model<IObservableBattleDefinitionModel>(composer);
    const auto tutorial = screen.Model<IObservableBattleTutorialStepModel>(composer);
    const auto config = screen.Model<IObservableBattleHUDConfig>(composer);
    const BattleHUDState state = ReadBattle(
        composer, {definition, screen.Model<IObservableBattleSimulationModel>(composer),
                   screen.Model<IObservableBattleInputModel>(composer)});

    // The screen's own publisher, null once the screen leaves.
    const auto publisher = composer.ReactiveProperty<std::shared_ptr<IMessageBusPublisher>>();
    composer.FunctionNode(
        [=, view = Ref(*this)] { publisher->SetValue(view ? view->messageBusPublisher : nullptr); }, screen.instance,
        screen.priority);
    PresentElements(composer, state, composer.Convert(publisher), *screen.scope);

    composer.SingleFactoryNode(
        tutorial, [=, view = Ref(*this)](
                      NodeGroupComposer& child, const std::shared_ptr<IObservableBattleTutorialStepModel>& model) {
            if (view && model)
                view->PresentLessons(
                    child,
                    {model->BattleTutorialData(), model->BattleTutorialStep(), model->PendingBattleTutorialTask(),
                     model->TaskEventCounts(), model->LastTaskProgressTick(), state.fittingSuper, state.canPlaySuper});
        });
    composer.SmartFunctionNode([=, view = Ref(*this)](auto& subscriptions) {
        const auto model = GetValue(subscriptions, definition);
        if (view && model)
            view->SetQuitButtonActive(GetValue(subscriptions, model->CanQuit()));
    });
    composer.Parallel().SmartFunctionNode([=, guard = guardButtonControl](auto& subscriptions) {
        const auto current = GetValue(subscriptions, config);
        const bool isLesson = GetValue(subscriptions, tutorial) != nullptr; // lessons need the guard button
        if (guard && (isLesson || current))
            guard->Object().SetActive(isLesson || GetValue(subscriptions, current->GuardButtonEnabled()));
    });
}

void BattleHUDPresenter::SetQuitButtonActive(bool isActive)
{
    quitButton->SetActive(isActive);
    PlaceBelow();
}

void BattleHUDPresenter::PresentLessons(NodeGroupComposer& composer, const BattleTutorialInput& input)
{
    battleTutorialPresenter->Present(composer, input);
    composer.FunctionNode(
        [=, view = Ref(*this)] {
            if (!view)
                return;
            const auto lesson = input.battleTutorialStep->GetSilently();
            view->_lessonHeight = lesson ? BattleTutorialPresenter::HeightOf(*lesson) + Space::usual : 0;
            view->PlaceBelow();
        },
        input.battleTutorialStep);
}

void BattleHUDPresenter::PlaceBelow()
{
    const auto place = [](SceneObject& object, float fromTop) {
        object.SetAnchoredPosition({object.AnchoredPosition().x, -k_belowBars - fromTop});
    };
    const float quitHeight = quitButton->IsActive() ? Space::touch + Space::usual : 0;
    place(hitCounterPresenter->Object(), std::max(_lessonHeight, quitHeight));
    place(sequencePresenter->Object(), _lessonHeight);
    constexpr float k_small = 0.6F; // small enough to fit above the fighters' heads
    hitCounterPresenter->Object().SetLocalScale(_lessonHeight > 0 ? k_small : 1);
}

void BattleHUDPresenter::PresentElements(
    NodeGroupComposer& composer, const BattleHUDState& state,
    const SharedValue<std::shared_ptr<IMessageBusPublisher>>& publisher, Scope& resolver)
{
    messagePresenter->Present(composer, state.message, resolver);
    timePresenter->Present(composer, state.time);
    localBattlerPresenter->Present(composer, state.localBattler);
    targetBattlerPresenter->Present(composer, state.targetBattler);
    sequencePresenter->Present(composer, state.sequence, resolver);
    hitCounterPresenter->Present(composer, state.hitCounter);
    staminaPresenter->Present(composer, state.stamina, state.lacksStamina);
    handPresenter->Present(composer, {state.hand, publisher}, resolver);
    // After the last blow, the controls slide out, so that nothing hides the fighters.
    composer.FunctionNode(
        [=, controls = controls, isOver = state.message.isEndConfirmed] {
            if (!controls)
                return;
            const bool leaves = isOver->GetSilently();
            Tween(controls, k_anchoredY, leaves ? -k_lowerHalf : 0, k_leaving)
                .Easing(leaves ? Ease::InBack : Ease::OutQuad);
        },
        state.message.isEndConfirmed);
    composer.FunctionNode(
        [=, wheel = localActionWheelControl, guard = guardButtonControl] {
            if (wheel)
                wheel->messageBusPublisher = publisher->GetSilently();
            if (guard)
                guard->messageBusPublisher = publisher->GetSilently();
        },
        publisher);
}

namespace
{

ActionWheelControl& AddWheel(SceneObject& parent)
{
    constexpr float k_beyond = 400; // how far the wheel extends beyond the safe area, to take touches beside notches
    SceneObject& object = parent.AddChild("Wheel", Fill());
    object.SetOffsets({-k_beyond, k_handHeight}, {k_beyond, k_beyond});
    object.Add<Touchable>();
    auto& wheel = object.Add<ActionWheelControl>();
    wheel.options = {
        {{-1, 0}, GameInputActions::DodgeLeft},
        {{1, 0}, GameInputActions::DodgeRight},
        {{0, -1}, GameInputActions::Backdash},
        {{0, 1}, GameInputActions::HomingDash}};
    return wheel;
}

GuardButtonControl& AddGuardButton(SceneObject& parent)
{
    constexpr float k_size = 168;
    SceneObject& object = parent.AddChild("Guard", At({1, 0}, k_size, k_size).Left(28).Up(506));
    object.Add<Touchable>();
    auto& guard = object.Add<GuardButtonControl>();
    const Look& look = Look::quiet;
    AddPanel(
        object, Fill().Down(16),
        {.fill = look.lip, .line = Palette::ink, .ink = look.ink, .lineWidth = Line::touch, .lean = k_lean})
        .SetTakesTouches(false);
    Plate& face = AddPanel(
        object, Fill(),
        {.fill = look.fill,
         .gleam = look.gleam,
         .line = Palette::ink,
         .ink = look.ink,
         .lineWidth = Line::touch,
         .lean = k_lean});
    face.SetTakesTouches(false);
    Image& shield = AddPicture(face, Centre(112, 112), "Shield");
    shield.SetTakesTouches(false);
    guard.root = face;
    guard.pressedOffset = {0, -16};
    guard.images = {face};
    guard.pressedColor = Palette::sky; // the colour of blocked blows
    object.SetActive(false);
    return guard;
}

} // namespace

BattleHUDPresenter& BuildBattleHUD(SceneObject& root)
{
    auto& view = AddScreen<BattleHUDPresenter>(root);
    SceneObject& safe = root.AddChild("Safe", Fill());
    root.Add<SafeArea>().panels = {safe};

    view.localActionWheelControl = AddWheel(safe);
    view.localBattlerPresenter = AddBattlerHUD(safe, Side::Left);
    view.targetBattlerPresenter = AddBattlerHUD(safe, Side::Right);
    view.timePresenter = AddTime(safe);
    view.quitButton = AddButton(
        safe, At({0, 1}, 150, Space::touch).Right(28).Down(k_belowBars), Look::quiet, {}, Publish<QuitMessage>(view));
    Image& arrow = AddPicture(FaceOf(*view.quitButton->Find<Button>()), Centre(72, 72), "Arrow");
    arrow.SetColor(Palette::ink);
    arrow.SetTakesTouches(false);
    arrow.Object().SetLocalScale({-1, 1, 1});

    view.sequencePresenter = AddSequence(safe, k_belowBars);
    view.hitCounterPresenter = AddHitCounter(safe, k_belowBars);
    view.SetQuitButtonActive(false);
    SceneObject& controls = safe.AddChild("Controls", Fill());
    view.controls = controls;
    view.staminaPresenter = AddStamina(controls, Bottom(56).Inset(111, 0).Right(75).Up(410));
    view.guardButtonControl = AddGuardButton(controls);
    view.handPresenter = Instantiate(k_hand, controls);
    SceneObject& gestures = safe.AddChild("Gestures", At({0.5F, 0}, 0, 0).Up(k_atTheirFeet));
    view.battleTutorialPresenter = AddBattleTutorial(
        safe, {gestures,
               view.guardButtonControl,
               {view.handPresenter->handCards.begin(), view.handPresenter->handCards.end()},
               view.localActionWheelControl});
    view.messagePresenter = AddAnnouncer(safe);
    return view;
}

} // namespace ZUB
