#pragma once

#include "platform/scene/Template.h"
#include "views/battle/hud/BattleHUDState.h"
#include "views/framework/ScreenPresenter.h"

namespace ZUB
{

class ActionWheelControl;
class BattleTutorialPresenter;
class BattlerHUDPresenter;
class GuardButtonControl;
class HandPresenter;
class HitCounterPresenter;
class MessagePresenter;
class SequencePresenter;
class StaminaPresenter;
class TimePresenter;
struct BattleTutorialInput;

// The screen during a fight. It publishes the player's input as messages, and changes nothing in the battle itself.
class BattleHUDPresenter : public ScreenPresenter
{
public:
    Platform::Ref<ActionWheelControl> localActionWheelControl;
    Platform::Ref<GuardButtonControl> guardButtonControl;
    Platform::Ref<Platform::SceneObject> quitButton;
    Platform::Ref<Platform::SceneObject> controls; // the lower half, which slides out after the last blow

    Platform::Ref<MessagePresenter> messagePresenter;
    Platform::Ref<TimePresenter> timePresenter;
    Platform::Ref<BattlerHUDPresenter> localBattlerPresenter;
    Platform::Ref<BattlerHUDPresenter> targetBattlerPresenter;
    Platform::Ref<SequencePresenter> sequencePresenter;
    Platform::Ref<HitCounterPresenter> hitCounterPresenter;
    Platform::Ref<StaminaPresenter> staminaPresenter;
    Platform::Ref<HandPresenter> handPresenter;
    Platform::Ref<BattleTutorialPresenter> battleTutorialPresenter;

    void SetQuitButtonActive(bool isActive);

    // Everything that shows the battle, without the screen's own buttons.
    void PresentElements(
        Propagator::NodeGroupComposer& composer, const BattleHUDState& state,
        const SharedValue<std::shared_ptr<IMessageBusPublisher>>& publisher, Platform::Scope& resolver);
    void PresentLessons(Propagator::NodeGroupComposer& composer, const BattleTutorialInput& input);

protected:
    void OnPresent(Propagator::NodeGroupComposer& composer, const PresentedScreen& screen) override;

private:
    // Moves the hit counter and the super's cards below the lesson and the quit button, if these are shown.
    void PlaceBelow();

    float _lessonHeight = 0;
};

BattleHUDPresenter& BuildBattleHUD(Platform::SceneObject& root);
inline constexpr Platform::Template<BattleHUDPresenter> k_battleHUD{"Battle HUD", BuildBattleHUD};

} // namespace ZUB
