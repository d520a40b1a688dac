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

// What the player sees and touches during a fight. It tells the flow what the player wants, and changes nothing itself.
class BattleHUDPresenter : public ScreenPresenter
{
public:
    Platform::Ref<ActionWheelControl> localActionWheelControl;
    Platform::Ref<GuardButtonControl> guardButtonControl;
    Platform::Ref<Platform::SceneObject> quitButton;
    Platform::Ref<Platform::SceneObject> controls; // the lower half, which leaves with the last blow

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
    // Moves the hit counter and the super below whatever else is at the top.
    void PlaceBelow();

    float _lessonHeight = 0;
};

BattleHUDPresenter& BuildBattleHUD(Platform::SceneObject& root);
inline constexpr Platform::Template<BattleHUDPresenter> k_battleHUD{"Battle HUD", BuildBattleHUD};

} // namespace ZUB
